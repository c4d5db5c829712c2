/*
 * Checks which hint a new player gets on the Bridge, and when it makes way for something else.
 * Hint, IsShown and Bridge look at the scene anew whenever they are read, so the Await conditions
 * can poll them. A test brings the player into a state with Change or ComeBackWith, or presses and
 * opens things as he would, and then waits for the message that has to follow.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>A new player on the Bridge, who is told one thing at a time.</summary>
public sealed class HintTests : StartedGameTest
{
    /// <summary>
    /// Null when no tutorial form is open, when its dialog has not started, and also when the
    /// dialog has no message. IsShown tells the last case apart: it is true for a hint that only
    /// points.
    /// </summary>
    static string? Hint => Scene.First<UIFormTutorial>()?.DialogsWidget is { Current.Started: true } dialogs ? dialogs.Current.Message : null;

    static bool IsShown => Scene.First<UIFormTutorial>()?.DialogsWidget.Current.Started == true;

    /// <summary>
    /// Whatever tool the map view has active at the moment; in the Hangar this is a
    /// DeckAndHeroManagementTool.
    /// </summary>
    static ToolBase Bridge => App.get.VorrakBuilderMapView!.ActiveTool!;

    [Fact]
    public void Hints_lead_from_the_Free_Crate_to_a_raise_and_the_lessons_and_block_nothing()
    {
        StartGame();
        AwaitHint("tutorial_msg_11");
        // With the next free crate ten minutes away there is nothing to open, so the hint moves
        // on.
        Change("vx_packs", "free", "at", Rules.ServerTimeSec + 600);
        AwaitHint("tutorial_msg_16");
        // Three Porters make one better one.
        Change("vx_techs", "150001", "count", 3);
        AwaitHint("tutorial_msg_12");
        // Without minerals the raise is no longer offered, and the hint falls back to the one
        // before.
        Change("user", "stats", "minerals", 0);
        AwaitHint("tutorial_msg_16");

        // The words lie in the window; what is pressed goes on being pressed.
        Click(Scene.First<UIFormCentralMonitors>()!.ShopButton.Object);
        Await(static () => Scene.First<UIFormTutorial>() == null && Bridge.ChildTool is ArenaShopTool);
        Bridge.RemoveChildTool();
        AwaitHint("tutorial_msg_16");
    }

    [Fact]
    public void Whoever_needs_no_help_any_more_still_hears_of_a_new_offer()
    {
        StartGame();
        ComeBackWith(("$.user.stats.level", "5"), ("$.vx_packs.stars", """json('{"packs_opened": 1}')"""));
        AwaitHint("tutorial_msg_17");
    }

    [Fact]
    public void Whoever_has_won_all_Lessons_of_the_arena_is_led_out_of_the_list()
    {
        StartGame();
        AwaitLobby();
        // FindAll has finished its own list before the first state is set, so the changes cannot
        // disturb the loop.
        foreach (var lesson in AcademyHelper.GetLessons().FindAll(static lesson => lesson.Available))
            Rules.Model.Set("lessons", $"{lesson.LessonCode}", "state", LessonData.RESTART_STATE);
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
        Click(Scene.First<UIFormCentralMonitors>()!.AcademyButton);
        Await(static () => Scene.First<UIFormUniversal>()?.IsIdleState() == true);
        var list = (TVTool)Bridge.ChildTool!;
        // With no lesson left to start or claim, the method falls back to the button that closes
        // the window.
        Assert.Equal(Scene.First<UIFormUniversal>()!.CloseButton, list.GetStartOrClaimWidgetButtonOrCloseBtn(out var button));
        Assert.Equal("Close Button", button);
    }

    [Fact]
    public void A_hint_of_the_Hangar_stays_there_when_one_screen_follows_another()
    {
        StartGame();
        AwaitLobby();
        App.get.VorrakBuilderMapView!.EnterHangarViewMode();
        Await(static () => Bridge is DeckAndHeroManagementTool && Hint != null);
        Bridge.Open(new SettingsTool(Bridge.View));
        Frames(20);
        Bridge.AddArenaShopChildTool();
        // Looked at after each frame, because a hint that closed the shop for a moment only would
        // go unnoticed at the end.
        for (var i = 0; i < 60; i++)
        {
            Frames(1);
            Assert.True(Bridge.ChildTool is ArenaShopTool);
        }
        Assert.Null(Hint);
    }

    /// <summary>It still flies to its place when the next hint is chosen.</summary>
    [Fact]
    public void With_the_last_card_in_the_deck_only_the_way_back_is_shown()
    {
        StartGame();
        // Empties one place of the deck and leaves no deck active, so that exactly one card is
        // missing.
        ComeBackWith(("$.user.stats.active_deck_id", "0"), ("$.vx_decks.\"1\".\"1\"", "0"));
        App.get.VorrakBuilderMapView!.EnterHangarViewMode();
        AwaitHint("tutorial_msg_13");
        var pupil = new Pupil();
        Await(() =>
        {
            // The pupil acts each time the condition is checked, until his steps have made the
            // deck active.
            pupil.Act();
            return PresetManager.Instance.HasActiveDeck();
        });
        // The old hint has to be seen going first; otherwise the next wait would be content with
        // it.
        Await(static () => Bridge.ChildTool == null && !IsShown);
        Await(static () => IsShown);
        Assert.Null(Hint);
    }

    [Fact]
    public void The_way_out_of_a_crate_is_shown_once_its_last_card_has_been_celebrated()
    {
        StartGame();
        AwaitLobby();
        Click(Scene.First<UIFormFreeAndStarsPack>()!.FreePackIcon.Object);
        // Each check puts away the card being celebrated, if there is one, until the crate has no
        // child left and the hint stands.
        Await(static () =>
        {
            (Bridge.GetLatestChildOrOurself() as CardDiscoveredTool)?.Destroy();
            return Bridge.ChildTool is ArenaPackInfoTool { ChildTool: null } && IsShown;
        });
        var crate = Bridge.ChildTool!;
        // One more card has to hide the hint while it is open, and closing it must bring the hint
        // back.
        crate.Open(new CardDiscoveredTool(crate.View, 150001, default, null, UIFormCardsDiscovered.CardType.PackItem));
        Await(static () => !IsShown);
        crate.RemoveChildTool();
        Await(static () => IsShown);
        // The hint must also stay, not just flash up once.
        Frames(20);
        Assert.True(IsShown);
    }

    /// <summary>Whoever nods means no battle, but the next Enter does.</summary>
    [Fact]
    public void Enter_ends_what_Marigold_says()
    {
        StartGame();
        AwaitHint("tutorial_msg_11");
        // Pressing alone ends nothing; the dialog goes when the key is released. No child tool may
        // have opened by then, or the same Enter would have counted for the Bridge as well.
        Input.Feed(InputEvent.Press(Key.Enter));
        Frames(2);
        Assert.True(IsShown);
        Input.Feed(InputEvent.Release(Key.Enter));
        Await(static () => !IsShown);
        Assert.Null(Bridge.ChildTool);
    }

    /// <summary>Who presses Battle with a gamepad touches nothing, and neither does whoever the server calls.</summary>
    [Fact]
    public void Neither_a_hint_nor_a_bubble_stands_over_the_flight_into_a_battle()
    {
        StartGame();
        AwaitHint("tutorial_msg_11");
        Bridge.ShowUniversalPopup<UIUniversalPopupInfoTextWidget>(null, UIUniversalPopupWidget.ArrowPosition.none, new SceneObject("Anchor").Add<UIRect>());
        Frames(5);
        // Both must really be there first, or their absence later would prove nothing.
        Assert.True(IsShown && App.get.MessagesTool!.UniversalPopupShowed());
        // Goes into battle without a click, so neither of them can be closed by one.
        App.get.Enter(new() { IsOffline = true });
        Await(static () => !IsShown && !App.get.MessagesTool!.UniversalPopupShowed());
        Assert.True(App.get.IsOnWayIntoBattle);
    }

    /// <summary>
    /// Writes one value into the model, commits it and has the Bridge choose its hint anew, as the
    /// new value alone is not relied on to do that.
    /// </summary>
    static void Change(string section, string what, string name, int value)
    {
        Rules.Model.Set(section, what, name, value);
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
        Bridge.CheckTutorialBuilderTool();
    }

    static void AwaitHint(string message) => Await(() => Hint == message);
}
