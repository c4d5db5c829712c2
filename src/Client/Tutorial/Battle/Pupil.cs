using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Somebody who does what Marigold says, and nothing else: presses her button, clicks what an arrow points at, and repeats what the hand shows. For
/// pictures of her lines, and for the proof that they lead to the end.
/// </summary>
sealed class Pupil
{
    /// <summary>Seconds between two deeds.</summary>
    const double Thought = 0.4;

    /// <summary>With that much Oil any card of the first deck can be played.</summary>
    const int EnoughOil = 5;

    const int DragSteps = 8;

    // Before the left bridge
    static readonly Vector3 place = new(13, 0, 13.5f);

    // One a frame, as from a real mouse
    readonly Queue<InputEvent> deeds = new();
    Vector2 handFrom, handTo;
    bool sawHand, knowsAll;
    double nextDeed;

    /// <summary>The number of the line that is shown; 0 between two.</summary>
    public static int Line => Spoken?.Id ?? 0;

    /// <summary>The line that is shown; none between two.</summary>
    public static TutorialTool.Setup? Spoken => Scene.First<UIFormTutorial>()?.DialogsWidget.Current is { Started: true } line ? line : null;

    /// <summary>Looks at the screen, and moves the mouse; once a frame.</summary>
    public void Act()
    {
        if (deeds.TryDequeue(out var deed))
            Input.Feed(deed);
        else if (Clock.RealNow >= nextDeed && (Spoken != null ? Follow(Scene.First<UIFormTutorial>()!) : knowsAll && PlayCard()))
            nextDeed = Clock.RealNow + Thought;
        knowsAll |= Line == FirstBattleScript.LastLine;
    }

    bool Follow(UIFormTutorial form)
    {
        if (form.HandPointerMarkerWidget is { AlphaGroup.Alpha: > 0 } hand)
        {
            handTo = OnScreen(hand.Object.Position);
            if (!sawHand)
                handFrom = handTo;
            sawHand = true;
            return false;
        }
        if (sawHand)
            Drag(handFrom, handTo);
        else if (form.DialogsWidget.ContinueButton.Object.ActiveInTree)
            Click(form.DialogsWidget.ContinueButton.Object.Get<UIRect>()!.MiddleOnScreen());
        else if (Scene.First<UICursorMarkerWidget>() is { SavedData.DirectUi: true } arrow)
            Click(OnScreen(arrow.SavedData.Position));
        else
            return false;
        sawHand = false;
        return true;
    }

    // What she has taught, again and again
    bool PlayCard()
    {
        if (App.get.VorrakMapView is not { BattleStarted: true, BattleFinished: false } battle
            || battle.GetCardManagerBySide(battle.GetOurSide()).EnergyMgr.EffectiveEnergy < EnoughOil
            || Scene.First<UIFormDeployVorrak>()?.Cards.Find(card => card is { Visible: true, HeroControlMoveCard: false }) is not { } card)
            return false;
        Drag(card.rectTransform.MiddleOnScreen(), VorrakCamera.get.GetActiveCamera().ToScreen(place).AsVector2());
        return true;
    }

    void Click(Vector2 at)
    {
        deeds.Enqueue(InputEvent.Press(at));
        deeds.Enqueue(InputEvent.Release(at));
    }

    void Drag(Vector2 from, Vector2 to)
    {
        deeds.Enqueue(InputEvent.Press(from));
        for (var i = 1; i <= DragSteps; i++)
            deeds.Enqueue(InputEvent.Move(Vector2.Lerp(from, to, i / (float)DragSteps)));
        deeds.Enqueue(InputEvent.Release(to));
    }

    static Vector2 OnScreen(Vector3 place) => UICamera.get.Camera.ToScreen(place).AsVector2();
}
