/*
 * Drives the testers' debug panel in a started game: who gets it, what its entries do, and where
 * those that leave the current view lead. The big test walks the tree of entries and presses them
 * in the lobby and in battle, leaving out the departures listed at the top. Some of those have
 * tests of their own, which wait for the new view instead. The last test feeds touches straight to
 * EdgeSwipe, without a game.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class DebugPanelTests : StartedGameTest
{
    /// <summary>What stands in these folders begins the game anew.</summary>
    static readonly string[] DeparturesOf = ["[Platform]", "[PLAY DECK]", "[Change arena]"];

    /// <summary>These lead away from where the tester is, or begin something long.</summary>
    static readonly string[] Departures =
    [
        "AUTOPLAY MODE", "Run prewarm data helper RED", "Run prewarm data helper BLUE", "Two Bots", "Epic Bots", "Ai Bots", "Teach Bots",
        "Reload ai from external", "Show ArenaInfo RISE", "Show ArenaInfo FALL", "DeckManagementTool", "Play Intro", "Houston",
        "Change uid to random", "Clear PlayerPrefs", "SIMULATE ANOTHER NETWORK", "Fetch the world anew", "Take the last world again",
    ];

    /// <summary>
    /// Read by Settle when the game starts, so a test has to change it before StartGame.
    /// </summary>
    bool isForTesters = true;

    protected override ServerSettings Settle(ServerSettings usual) => base.Settle(usual) with { ForTesters = isForTesters, StartingWorld = "practised" };

    [Fact]
    public void Nobody_else_has_a_panel()
    {
        isForTesters = false;
        StartGame();
        new LobbyDoors(App.get.VorrakBuilderMapView!.ActiveTool as MainVorrakBuilderTool ?? throw new InvalidOperationException()).DebugClickHandler();
        Frames(5);
        Assert.Null(Scene.First<UIFormDebugPanel>());
        Assert.False(DebugInfo.get.AskInit);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_entry_acts_or_says_why_not(bool inBattle)
    {
        StartGame();
        if (inBattle)
        {
            App.get.EnterVorrakBattleOffline();
            Await(() => App.get.VorrakMapView is { BattleStarted: true, Initialized: true }, 0.05);
        }
        // Taken before the first press, as PressAll compares the current view with it after each
        // entry.
        var view = App.get.GetCurrentMapView()!;
        var pressed = 0;
        PressAll(DebugPanelEntries.Root());
        // Guards against a walk that passes because it skipped nearly everything.
        Assert.True(pressed > 150, $"{pressed}");

        // Folders are opened and not pressed; entries without rows are pressed unless they say why
        // not or are listed as departures. Folder titles need only contain a listed mark, while
        // entry titles must match exactly.
        void PressAll(IEnumerable<UIDebugPanelItem> rows)
        {
            foreach (var row in rows)
            {
                if (row is { Rows: not null, WhyNot: null } && !Array.Exists(DeparturesOf, row.Title.Contains))
                    PressAll(row.Rows());
                if (row.Rows != null || row.WhyNot != null || Departures.Contains(row.Title))
                    continue;
                var was = row.CurrentCheckState;
                row.Press();
                Frames(2, 0.02);
                // A check box that changed is pressed back, so that later entries don't run under
                // its setting.
                if (row.IsCheckBox && row.CurrentCheckState != was)
                    row.Press();
                Assert.True(App.get.GetCurrentMapView() == view && view.ActiveTool != null, $"{row.Title} leads away.");
                // Closes what the entry may have opened, before the next one is pressed.
                view.ActiveTool.RemoveChildTool();
                pressed++;
            }
        }
    }

    [Theory]
    [InlineData("[MISC]", "SIMULATE ANOTHER NETWORK")]
    [InlineData("[CONNECTION]", "Fetch the world anew")]
    [InlineData("[CONNECTION]", "Take the last world again")]
    public void A_world_that_comes_anew_leads_back_to_the_Bridge(string folder, string title)
    {
        StartGame();
        var before = App.get.VorrakBuilderMapView;
        DebugPanelEntries.Root().First(row => row.Title.Contains(folder)).Rows!().First(row => row.Title.Contains(title)).Press();
        // The old view is initialized too, so only a different instance shows that the world came
        // anew.
        Await(() => App.get.VorrakBuilderMapView is { Initialized: true } bridge && bridge != before, 0.05);
    }

    [Fact]
    public void Whoever_leaves_a_prewarm_run_ends_it()
    {
        StartGame();
        PrewarmRun.Run(ActorSide.r);
        Await(() => App.get.VorrakMapView is { BattleStarted: true, Kind.Recorder: not null }, 0.05);
        App.get.LoadCityBuilderScene();
        AwaitLobby();
        Assert.False(PrewarmDataHelper.instance.PrewarmMode);
    }

    /// <summary>
    /// A start at 50 still counts as the edge and 51 doesn't, though that swipe is longer: 89
    /// against 50. The third one starts at the edge, but on a widget. The further move of 60 must
    /// not report a second time.
    /// </summary>
    [Theory]
    [InlineData(50, 100, false, true)]
    [InlineData(51, 140, false, false)]
    [InlineData(20, 90, true, false)]
    public void A_swipe_from_the_edge_counts_once(float from, float to, bool isOnWidget, bool opens)
    {
        var swipe = new EdgeSwipe();
        Assert.False(swipe.Follow(new() { Phase = TouchPhase.Began, Position = new(from, 300) }, isOnWidget));
        Assert.Equal(opens, swipe.Follow(new() { Phase = TouchPhase.Moved, Position = new(to, 300) }, isOnWidget));
        Assert.False(swipe.Follow(new() { Phase = TouchPhase.Moved, Position = new(to + 60, 300) }, isOnWidget));
    }
}
