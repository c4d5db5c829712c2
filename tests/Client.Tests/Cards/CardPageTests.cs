/*
 * The tests open a card's page through its tool, press its buttons and watch both the page and the
 * world's data. Open stores the tool for Dispose and records in one list when the card is used and
 * when the page is closed. Raising is the main path: the data change at once, while the page
 * catches up in an animation that a static flag announces. Waiting for that flag to rise and then
 * to fall keeps the tests in step.
 */
using Vantorel.Engine;
using Vorrak;
using ButtonsVisibility = Vorrak.UIFormCardInfo.ButtonsVisibility;

namespace Vantorel.Tests;

/// <summary>The page of a card, and how it shows that the card has been raised.</summary>
public sealed class CardPageTests : FormTest
{
    const int Deckhands = 150009, GrannyMoth = 150008, ShipsCat = 150034;
    const int Deckhand = 50010, Moth = 50009;

    /// <summary>
    /// Live maps of the world the client uses, not copies: writing here sets up a test, and reading
    /// shows what the game has done.
    /// </summary>
    readonly JsonMap card, stats;
    readonly List<string> heard = [];
    CardInfoTool? tool;

    public CardPageTests()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        card = rules.Model.our_world.Map("vx_techs")!.Map($"{Deckhands}")!;
        stats = rules.Model.our_world.Map("user")!.Map("stats")!;
    }

    /// <summary>
    /// Looked up anew at each use, so it must not be touched once the page has closed.
    /// </summary>
    UIFormCardInfo Page => Shown<UIFormCardInfo>()!;
    /// <summary>
    /// Value and addition of the first row joined, such as "100+10". It parses as a number only
    /// while no addition is shown.
    /// </summary>
    string Health => Page.Properties[0].PropertyValueMain.text + Page.Properties[0].PropertyValueAdd!.text;

    public override void Dispose()
    {
        // The tool goes before the base class clears up, and may be null if a test failed before
        // Open.
        tool?.Destroy();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    static int HealthOf(int actor, int level) => SharedServices.SharedBattleTables.Actors.GetActorConfig(actor, level)!.Hitpoints;

    [Fact]
    public void Raising_a_card_costs_Brass_and_counts_its_numbers_up()
    {
        int health = HealthOf(Deckhand, 1), next = HealthOf(Deckhand, 2);
        card["count"] = 10;
        Open(Deckhands, celebrate => celebrate(true));
        Assert.Equal(("1", $"{health}+{next - health}", "10/3"), (Page.LevelCounter.text, Health, Page.ProgressCounter.text));
        Page.UpgradeButon.OnPointerClick(null);
        Until(() => UIFormCardInfo.UpgradeAnimationIsPlaying);
        // The 10 Brass are already gone while the animation still runs.
        Assert.Equal(90, stats["minerals"]);
        // The addition has to vanish before the text parses, so this waits until the counting
        // itself is under way.
        Until(() => int.TryParse(Health, out var counted) && counted > health);
        // Pressed again, it only hurries, even if the numbers have just come to rest.
        Page.UpgradeButon.OnPointerClick(null);
        Until(() => !UIFormCardInfo.UpgradeAnimationIsPlaying);
        Page.UpgradeButon.OnPointerClick(null);
        Settle();
        // Of 10 copies level 2 has used 3, which leaves 7 of the 6 that level 3 needs.
        Assert.Equal(("2", "7/6"), (Page.LevelCounter.text, Page.ProgressCounter.text));
        Assert.StartsWith($"{next}", Health);
        // Three presses so far, yet only one level was paid for.
        Assert.Equal((90, 2), (stats["minerals"], card["level"]));
        // Once all is at rest, a press is a new raise again, and 7 copies are enough for it.
        Page.UpgradeButon.OnPointerClick(null);
        Assert.Equal(3, card["level"]);
    }

    /// <summary>
    /// Level 2 takes 3 copies. Of 3 none remain and the group disappears; of 10 there are 7 left,
    /// enough for the next 6, so it has to stay in sight throughout.
    /// </summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(10, true)]
    public void Miles_that_have_flown_make_room_for_the_next_ones_if_there_are_any(int copies, bool more)
    {
        card["count"] = copies;
        Open(Deckhands, celebrate => celebrate(true));
        Page.UpgradeButon.OnPointerClick(null);
        Until(() => UIFormCardInfo.UpgradeAnimationIsPlaying);
        var seen = new List<string>();
        // Looks at every frame of the animation, because a gap of a single frame would be lost in
        // the end state.
        while (UIFormCardInfo.UpgradeAnimationIsPlaying)
        {
            Frames(1, 1 / 30.0);
            seen.Add(Page.UpgradeExpGroup.Active ? Page.UpgradeExpCounter.Counter.text : "");
        }
        Assert.Equal(!more, seen.Contains(""));
        // At 30 frames a second, a counter may rest at nothing for 0.4 seconds at most.
        Assert.InRange(seen.Count(text => text.StartsWith("+0")), 0, 12);
    }

    [Fact]
    public void Who_lacks_copies_or_Brass_is_told_so_and_nothing_changes()
    {
        card["count"] = 0;
        Open(Deckhands, celebrate => celebrate(true));
        Assert.False(Page.CanUpgradeCard());
        Page.UpgradeButon.OnPointerClick(null);
        Settle();
        Assert.Equal((100, 1), (stats["minerals"], card["level"]));
        // A raise that did not happen must not leave the resources locked either.
        Assert.False(UIFormResources.lockUpdateResources);

        (card["count"], stats["minerals"]) = (4, 3);
        Page.UpgradeButon.OnPointerClick(null);
        Settle();
        var question = Shown<UIFormMessageBox>()!;
        // Closes the question without agreeing to it, so the 3 Brass and the level have to remain.
        question.InvokeUIAction(question.CloseClickEvent);
        Settle();
        Assert.Equal((3, 1, "1"), (stats["minerals"], card["level"], Page.LevelCounter.text));
        Assert.False(UIFormResources.lockUpdateResources);
    }

    [Fact]
    public void A_row_tells_about_those_whom_it_names_and_back_closes_that_first()
    {
        Open(GrannyMoth, null);
        Page.Properties.Find(row => row.Data?.PopupInfoData != null)!.InfoButton!.OnPointerClick(null);
        Settle();
        Assert.True(Page.PropertiesPopup.Visible);
        // The level of the named actor is left open: its health at any level from 1 to 10 will do.
        Assert.Contains(Page.PopupProperties[0].PropertyValueMain.text, Enumerable.Range(1, 10).Select(level => $"{HealthOf(Moth, level)}"));
        // The first Close takes only the popup away, the second the page, and only then is the
        // closing reported, once.
        Page.Close();
        Settle();
        Assert.False(Page.PropertiesPopup.Visible);
        Page.Close();
        Settle();
        Assert.Null(Shown<UIFormCardInfo>());
        Assert.Equal(["closed"], heard);
    }

    [Fact]
    public void The_last_level_has_a_full_bar_and_nothing_more_to_offer()
    {
        (card["level"], card["count"], stats["minerals"]) = (16, 2105, 1000000);
        Open(Deckhands, celebrate => celebrate(true));
        Page.UpgradeButon.OnPointerClick(null);
        // Both waits are needed: the second alone could be satisfied before the animation has
        // begun.
        Until(() => UIFormCardInfo.UpgradeAnimationIsPlaying);
        Until(() => !UIFormCardInfo.UpgradeAnimationIsPlaying);
        // The raise to 17 uses 2100 of the 2105 copies, and the 5 left over are counted without a
        // next goal.
        Assert.Equal(("17", "5/Top level", "Top level"), (Page.LevelCounter.text, Page.ProgressCounter.text, Page.UpgradeButon.Text));
        Assert.Equal((1, false, $"{HealthOf(Deckhand, 17)}"), (Page.Progress.Sprite!.FillAmount, Page.UpgradeExpGroup.Active, Health));
    }

    [Fact]
    public void A_card_whose_page_was_read_is_no_longer_new()
    {
        card["seen"] = 0;
        Assert.Equal(1, PresetManager.Instance.GetNewCardsCount());
        Open(Deckhands, null);
        Assert.Equal(0, PresetManager.Instance.GetNewCardsCount());
    }

    [Fact]
    public void A_card_is_used_when_its_page_has_gone()
    {
        Open(Deckhands, null);
        Page.UseButon.OnPointerClick(null);
        // One frame after the press the page is still leaving, and the use must not be reported
        // yet.
        Frames(1);
        Assert.DoesNotContain("used", heard);
        Until(() => heard.Contains("used"));
        Assert.Null(Shown<UIFormCardInfo>());
    }

    [Fact]
    public void A_ships_cat_shows_both_its_looks()
    {
        Open(ShipsCat, null);
        // While there is no cat to look at, the comparison with null is false, so both waits also
        // cover its loading.
        Until(() => Cat()?.IsHiden == true);
        Until(() => Cat()?.IsHiden == false);

        LurkerViewController? Cat() => Page.IconRenderer.ObjectToRender?.Get<LurkerViewController>();
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ru")]
    public void Every_card_says_what_it_does_and_nothing_is_cut_in_the_smallest_window(string language)
    {
        Window.Resize(360, 640);
        // Texts are replaced before the page opens, so that it is built in the language under
        // test.
        ContentParts.Read().Fill(RulesContext.Client.Config, language);
        L10N.LocalizeMessagesInTypes(GlobalConstants.TextClasses);
        Open(Deckhands, null);
        var held = RulesContext.Client.Model.our_world!.Map("vx_techs")!;
        var listed = ArenaObjectsPool.get.request_object(nameof(UICardItemWidget))!.Get<UICardItemWidget>()!;
        var cut = new List<string>();
        // A code can occur more than once in the table, and one visit is enough.
        foreach (var code in SharedServices.SharedBattleTables.Cards.All.Where(one => !one.NotInUse).Select(one => one.CardCode).Distinct())
        {
            // Whoever can be raised has most to tell.
            held[$"{code}"] = new JsonMap { ["level"] = 1, ["count"] = 9999 };
            Page.SetupForm(new(code, 1, Buttons: ButtonsVisibility.All));
            Frames(2);
            Assert.NotEqual("", Page.WhatItDoes.text);
            var note = Page.WhatItDoes.Object.Parent!;
            // Compares what the visible children need with the height there is, for the note and
            // for the column around it.
            if (Taken(note) > HeightOf(note) || Taken(note.Parent!) > HeightOf(note.Parent!))
                cut.Add($"{code}: {Page.WhatItDoes.text}");
            listed.Refresh(PresetManager.Instance.GetCardItem(code), forceRefreshAll: false);
            if (listed.Caption!.GetTextWidth() > listed.Caption.rectTransform.Size.X)
                cut.Add(listed.Caption.text);
            // Value and addition share one line, so their widths count together. Hidden rows are
            // passed over.
            cut.AddRange(Page.Properties.Where(row => row.Object.Active && row.PropertyValueMain.GetTextWidth() + row.PropertyValueAdd!.GetTextWidth() > 190)
                .Select(row => $"{code}: {row.PropertyValueMain.text} {row.PropertyValueAdd!.text}"));
        }
        // Compares text instead of a count, so that a failure prints whatever is cut.
        Assert.Equal("", string.Join("\n", cut));

        static float HeightOf(SceneObject one) => one.Get<UIRect>()!.Size.Y;
        static float Taken(SceneObject column) => column.Children.Where(one => one.Active).Sum(HeightOf);
    }

    /// <summary>
    /// Settles before it returns, so the page is up. A null callback suits tests that raise
    /// nothing.
    /// </summary>
    void Open(int code, Action<Action<bool>>? raised)
    {
        tool = new(null, code, 1, () => heard.Add("used"), raised, CardInfoTool.UseChangeButtonMode.Use, ButtonsVisibility.All,
            completedCallback: () => heard.Add("closed"));
        tool.SetupTool();
        Settle();
    }
}
