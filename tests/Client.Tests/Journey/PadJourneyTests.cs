/*
 * Plays the game in a hidden window through a virtual gamepad. The test takes each entry of the
 * table of ways, compares a value before and after its presses, and then goes through a battle, a
 * replay and a lesson. Choose steps the marker from control to control and presses South, while
 * Aim leads it with the stick over a battle. Both recognise controls with Is, read the marker from
 * Marked and let frames pass through Watch. GoBack ends each part, so the next one can start from
 * the Bridge.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The game in the hands of somebody on a sofa: every screen is reached from the Bridge, used and left with nothing but a gamepad.</summary>
[Collection(WindowTest.Last)]
public sealed class PadJourneyTests : PlayedGameTest
{
    /// <summary>
    /// Y grows upwards here, as it does in the Middle of a control: Choose multiplies these ways
    /// with the distance to its goal, and a lower row has the smaller Y.
    /// </summary>
    static readonly (PadButton Button, Vector2 Way)[] cross =
        [(PadButton.Up, Vector2.UnitY), (PadButton.Down, -Vector2.UnitY), (PadButton.Left, -Vector2.UnitX), (PadButton.Right, Vector2.UnitX)];

    /// <summary>What is pressed one after the other, by the name of a control or its widget, or by its caption; and what has changed then.</summary>
    static readonly (string[] Presses, Func<object?> Changed)[] ways =
    [
        (["Free Crate", "PackContentCloseButton"], static () => Rules.Model.VorrakMinerals),
        (["HangarButton", "UICardInPresetItemWidget", "Change", FreeCard, "UseButon"], Deck),
        (["HangarButton", "heroslot", "ChangeButton"], static () => Scene.First<UIFormHeroHangarDisplay>()?.State),
        (["AchievementsButton", "ClaimButton"], static () => (Rules.Model.VorrakMinerals, Rules.Model.VorrakRedmin)),
        (["SquadButton", "Early Kettles (bots)", "JoinButton"], static () => Rules.Model.Squad.IsInSquad),
        (["SquadButton", "DonateRequestButton", CardToAskFor], static () => Rules.Model.Squad.NextDonateRequest()),
        (["ShopButton", "availableTechLayout", "One"], static () => Rules.Model.VorrakMinerals),
        (["SettingsButton", GlobalConstants.FormSettingsConstants.SoundText, GlobalConstants.FormSettingsConstants.On],
            static () => WzAudioManager.get.IsMusicOn()),
        (["TopButton"], static () => Scene.First<UITopContentWidget>() != null),
    ];

    /// <summary>The sign that opens the page of a card outside of the deck.</summary>
    const string FreeCard = "a card to choose";

    /// <summary>The sign for a card of the deck of which there can be more: legendary ones and those at their peak are grey.</summary>
    const string CardToAskFor = "a card to ask for";

    /// <summary>
    /// The marker has to rest on its goal for more than 12 checks in a row. At 30 frames a second
    /// that is about 0.4 seconds of the game's time.
    /// </summary>
    const int Thought = 12; // frames
    const double Pause = 0.7;

    readonly VirtualPad pad;

    public PadJourneyTests()
    {
        Window.OpenHidden(640, 960);
        Gpu.Muted = true;
        pad = new();
    }

    protected override bool OpensWindow => true;

    /// <summary>
    /// A target that is dead or culled counts as no marker at all, so callers need only one test
    /// for null.
    /// </summary>
    static UINavigation? Marked => Navigation.get.Target is { } control && control.Alive() && !control.Cull() ? control : null;

    protected override ServerSettings Settle(ServerSettings usual) => base.Settle(usual) with { StartingWorld = "practised" };

    public override void Dispose()
    {
        // The pad goes first and the game runs two frames without it. An error in those frames
        // still fails the test, because the base class looks at the log afterwards.
        pad.Dispose();
        Frames(2);
        base.Dispose();
    }

    [Fact]
    public void Every_screen_is_used_and_left_with_a_gamepad()
    {
        StartGame();
        ChooseName();
        Tap(PadButton.Down);
        // All entries share one running game, so their order matters: the squad has to be joined
        // before a card can be asked for in it.
        foreach (var (presses, changed) in ways)
        {
            // Read before Choose, because the last press in there may already bring the change.
            var before = changed();
            Choose(presses);
            // South is repeated only while the value is still the old one, so a switch that has
            // already turned is not turned back.
            Insist($"what {string.Join(", ", presses)} changes", () => !Equals(changed(), before), () => Tap(PadButton.South));
            GoBack();
            // GoBack returns only with a marker on the screen. The message needs that too, since
            // its text is built even when the check holds.
            Assert.True(Is(Marked!, presses[0]), $"The marker left {presses[0]}, and came back to {Marked!.Object.Name}.");
        }
        SailEvening();
        WatchReplay();
        LeaveLesson();
    }

    void SailEvening()
    {
        Choose("BattleButton");
        AwaitHand();
        var hand = Scene.First<UIFormDeployVorrak>()!;
        Tap(PadButton.Left);
        var card = hand.Card1.Code;
        // One press may come to nothing, so West is tapped on each pass until the first place of
        // the hand holds another code than the one noted above.
        Watch("the card to go", () =>
        {
            Tap(PadButton.West);
            return hand.Card1.Code != card;
        });
        Aim("Talk");
        Choose("GoodLuck");
        Watch("the emoticon to be sent", static () => !UIFormEmoticons.Shown);
        LeaveResult();
    }

    void WatchReplay()
    {
        Choose("BattleLogButton", "ReplayButton");
        Watch("the replay", static () => App.get.VorrakMapView is { ReplayMode: true, BattleStarted: true });
        Choose("Pause");
        Watch("the replay to stand", static () => Scene.First<UIFormReplayButtons>() is { speedText.text: "" });
        Tap(PadButton.East);
        AwaitLobby();
        GoBack();
    }

    void LeaveLesson()
    {
        Choose("AcademyButton", "StartButton");
        AwaitHand();
        Aim("Back");
        AwaitLobby();
        GoBack();
    }

    void LeaveResult()
    {
        const double Quick = 1 / 12.0;
        // Longer frames bring the end of the battle nearer: a minute of it takes 720 passes at
        // this length instead of 1800, which matters because Watch gives up after a fixed span of
        // real time.
        Watch("the result", static () => Marked is { } control && Is(control, "Home"), Quick);
        Tap(PadButton.South);
        AwaitLobby();
        GoBack();
    }

    /// <summary>
    /// Besides the started battle this asks for a clock that runs and for four cards that have
    /// landed. SailEvening relies on it when it takes the form without a test for null.
    /// </summary>
    static void AwaitHand() => Watch("the cards", static () => App.get.VorrakMapView is { BattleStarted: true } && Clock.Scale > 0
        && Scene.First<UIFormDeployVorrak>() is { IsInUse: true } hand && hand.Cards.Take(4).All(static card => card is { Visible: true, IsFlying: false }));

    /// <summary>Steps to one control after the other, and presses it.</summary>
    void Choose(params string[] all)
    {
        foreach (var what in all)
        {
            // Remembers which direction was already tried from which control, for this goal alone.
            // Without it the marker could go back and forth between two controls for good.
            var tried = new HashSet<(UINavigation, PadButton)>();
            var (rests, lost) = (0, Clock.RealNow);
            Watch($"the way to \"{what}\"", () =>
            {
                // Whoever sees no mark looks for it with a step.
                if (Marked != null)
                    lost = Clock.RealNow;
                else if (Clock.RealNow > lost + Pause)
                {
                    Tap(PadButton.Down);
                    lost = Clock.RealNow;
                }
                if (Marked is { } reached && Is(reached, what))
                    // Nobody presses in the very moment in which a screen is there.
                    return ++rests > Thought;
                // The count starts anew whenever the marker is elsewhere or gone, so only an
                // unbroken rest leads to the press.
                rests = 0;
                // Without a marker, or as long as no control that works bears the name, nothing is
                // pressed and the next frame is awaited.
                if (Marked is not { } from || UINavigation.All.FirstOrDefault(one => one.Works && Is(one, what)) is not { } known)
                    return false;
                if (UINavigation.All.FirstOrDefault(one => Is(one, what) && !one.Cull()) is not { } goal)
                {
                    // Further down in a list, perhaps
                    if (known.Middle.Y < from.Middle.Y)
                        Tap(PadButton.Down);
                    return false;
                }
                // The direction that points most towards the goal comes first. From (100, 100) to
                // (300, 150) the distance is (200, 50), so Right scores 200, Up 50, Down -50 and
                // Left -200. If Right leaves the marker where it was, Up is next. Once all four
                // are used up the result is the default button, which therefore must not be one of
                // these four.
                var step = cross.Where(one => !tried.Contains((from, one.Button))).OrderByDescending(one => Vector2.Dot(one.Way, goal.Middle - from.Middle))
                    .Select(static one => one.Button).FirstOrDefault();
                // What was in the way may be gone.
                if (step == default)
                    tried.Clear();
                else if (tried.Add((from, step)))
                    Tap(step);
                return false;
            });
            Tap(PadButton.South);
        }
    }

    /// <summary>Over a battle the stick leads to the buttons.</summary>
    void Aim(string what)
    {
        Watch($"the marker on \"{what}\"", () =>
        {
            if (Marked is { } reached && Is(reached, what))
                return true;
            // The place is looked up again on each pass, so a control that moves is still
            // followed. First throws if there is none of that name, so it has to exist before Aim
            // is called.
            pad.Guide(UINavigation.All.First(one => Is(one, what)).Middle);
            return false;
        });
        // The stick returns to its centre before the press, so that it does not pull the marker
        // off the control.
        pad.Lean(PadStick.Left, default);
        Tap(PadButton.South);
    }

    /// <summary>
    /// East comes only after a pause away from the Bridge, which gives a screen that closes by
    /// itself the time to do so. On the Bridge nothing is pressed, and only the marker is awaited.
    /// </summary>
    void GoBack() => Insist("the Bridge", static () => Visitor.IsOnBridge && Marked != null, () =>
    {
        if (!Visitor.IsOnBridge)
            Tap(PadButton.East);
    });

    /// <summary>
    /// The frames after the release keep two taps of the same button apart; without them they could
    /// pass for one long press. A tap takes five frames, a sixth of a second of the game's time.
    /// </summary>
    void Tap(PadButton button)
    {
        pad.Hold(button, true);
        Frames(2, Frame);
        pad.Hold(button, false);
        Frames(3, Frame);
    }

    static bool Is(UINavigation control, string what)
    {
        if (what == FreeCard)
            return control.Object.Name == "OptionalButton"
                && control.Object.GetAbove<UICardItemWidget>() is { Data.State: CardItemWidgetState.Normal };
        if (what == CardToAskFor)
            return control.Object.GetAbove<UICardToChangeItemWidget>() is { Data.State: CardItemWidgetState.Normal };
        // The name may belong to the control or to anything above it, so "heroslot" also fits a
        // button inside "heroslot(Clone)". The climb ends below the form, or else the form's name
        // would fit every control on it.
        for (var one = control.Object; one != null && one.Get<UIForm>() == null; one = one.Parent)
            if (one.Name == what || one.Name == what + "(Clone)")
                return true;
        var captions = new List<WzText>();
        control.Object.GetAllBelow(captions);
        return captions.Exists(caption => caption.text == what);
    }

    /// <summary>
    /// The codes are joined to one text because texts are equal by content: a changed card shows,
    /// while an unchanged deck read twice does not.
    /// </summary>
    static string Deck() => string.Join(", ", PresetManager.Instance.GetTechsForPresetNew(PresetManager.Instance.GetSelectedOrActivePreset()).Values);
}
