/*
 * Opens the page of arena 2 in a small tool of its own and compares its texts, crates and cards
 * with the rules. The tool's window callback subscribes to the clicks and fills the page; the
 * clicks then land in one list, in their order. The test also checks that the data of arenas 0 to
 * 9 fit the page.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class ArenaInformationTests : FormTest
{
    [Fact]
    public void The_page_of_an_arena_shows_what_there_is_and_tells_what_is_pressed()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        var heard = new List<string>();
        var screen = new Screen(page =>
        {
            page.RewardWidgetClickedEvent.Subscribe(pressed => heard.Add($"crate {UIBase.UIAction<UIArenaRewardInfoWidget>.ValueIn(pressed).Data!.code}"));
            page.CardWidgetClickedEvent.Subscribe(pressed => heard.Add($"card {UIBase.UIAction<UIProfileCardWidget>.ValueIn(pressed).Data.Code}"));
            page.RefreshBase(InfoAboutArenaData.Of(2));
        });
        screen.SetupTool();
        Settle();
        var page = Scene.First<UIInfoAboutArenaWidget>()!;
        Assert.Equal(("From 400 Shine", "x15", "x2"), (page.TrophyLimitText.text, page.RequestCommonCounter.text, page.RequestRareCounter.text));
        Assert.Equal((6, 6), (page.rewardWidgets.Count(static crate => crate.Object.Active), page.cards.Count(static card => card.Object.Active)));
        // Nobody who joins anywhere is left out, nor any crate.
        Assert.All(Enumerable.Range(0, 10).Select(InfoAboutArenaData.Of), arena =>
        {
            // The page has a fixed set of widgets, so an arena with more cards than these could
            // not show them all; one with none would leave the page bare.
            Assert.InRange(arena.CardsData.Count, 1, page.cards.Count);
            Assert.InRange(arena.HarvesterData.Count, 1, page.rewardWidgets.Count);
        });
        page.rewardWidgets[1].OnItemClick();
        page.cards[0].OnClick();
        // Crate first, then card, as they were pressed; each event must carry the data of its own
        // widget.
        Assert.Equal(["crate 302", $"card {page.cards[0].Data.Code}"], heard);
        screen.Destroy();
    }

    sealed class Screen : ToolBase
    {
        /// <summary>
        /// The base class gets no parent; the window hands its content widget to fill, which does
        /// all the work.
        /// </summary>
        public Screen(Action<UIInfoAboutArenaContentWidget> fill) : base(null) =>
            HasWindow<UIInfoAboutArenaContentWidget>(new UWData(), (page, _) => fill(page));
    }
}
