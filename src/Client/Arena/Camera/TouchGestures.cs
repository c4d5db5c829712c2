/*
 * Runs a state machine over the fingers that ArenaTouchControl gathered at the end of the previous
 * frame. VorrakCamera calls Update each frame unless a hold, a cinematic flight or the AR mode
 * keeps touches back; the handler of the current state reads the fingers and may pick the next
 * state. Taps, drags and rests only raise events through the rig, whereas a pinch moves the camera
 * itself by way of CameraFly. After a pinch the rig is asked to fly back to its pose.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Turns fingers into what they mean on the arena: a tap, a drag, or two of them that zoom and turn it.</summary>
sealed class TouchGestures(VorrakCamera rig)
{
    enum State { None, Touched, TwoFingers, Dragging, Pinching, PinchOver }

    /// <summary>How much of their way from the first touch the two fingers do not count.</summary>
    const float PINCH_CENTER_LERP = 0.7f;

    /// <summary>Distances between fingers are meant for a screen of this density.</summary>
    const float ReferenceDpi = 300;

    State state;
    Vector2 firstPoint;
    Vector3 firstHit, secondHit;
    double touchedAt, tappedAt;
    bool toldRest;

    /// <summary>What the pinch shows of the height that the camera sees at rest.</summary>
    float shown = 1;

    /// <summary>
    /// Turns false as soon as a finger lifts, before the camera has flown back.
    /// </summary>
    public bool IsPinching => state == State.Pinching;

    static ArenaTouchControl Control => ArenaTouchControl.get;
    int Count => Control.touchCount;

    /// <summary>
    /// The rig calls this when it starts a flight to the battle, the lobby or a script's pose, so
    /// that the next zoom counts from full height. The state stays as it is.
    /// </summary>
    public void ResetPinch()
    {
        shown = 1;
        firstHit = secondHit = Vector3.Zero;
    }

    public void Update()
    {
        if (Control.Lock)
            return;
        // Once EndPinch succeeds the state is Touched or None, and the switch below handles that
        // in the same frame.
        if (state == State.PinchOver && !EndPinch())
            return;
        switch (state)
        {
            case State.None: Begin(); break;
            case State.Touched: WatchFinger(); break;
            case State.TwoFingers: WaitForPinch(); break;
            case State.Dragging: Drag(); break;
            case State.Pinching: Pinch(); break;
        }
    }

    VorrakCamera.RayAndHitData First => rig.GetRayAndHit(Control.firstTouch.Position);
    VorrakCamera.RayAndHitData Second => rig.GetRayAndHit(Control.secondTouch.Position);

    void Begin()
    {
        if (Count == 0)
            return;
        touchedAt = Clock.RealNow;
        if (Count == 2 && rig.CameraMode == VorrakCamera.Mode.battle)
        {
            BeginTwoFingers();
            return;
        }
        var at = First;
        (firstPoint, firstHit, state) = (Control.firstTouch.Position, at.Hit, State.Touched);
        rig.RaiseTouchDown(at);
    }

    void BeginTwoFingers()
    {
        (firstPoint, firstHit, secondHit) = (Control.firstTouch.Position, First.Hit, Second.Hit);
        state = State.TwoFingers;
    }

    void WatchFinger()
    {
        if (Count == 2)
        {
            BeginTwoFingers();
            return;
        }
        if (Count != 1)
        {
            End(State.None);
            return;
        }
        var touch = Control.firstTouch;
        switch (touch.Phase)
        {
            case TouchPhase.Ended:
                // The point is taken and the state cleared before listeners hear of the tap, so
                // they find the gesture finished.
                var at = First;
                End(State.None);
                rig.RaiseTouch(at);
                break;
            case TouchPhase.Stationary:
                Rest();
                break;
            // The distance counts from where the finger came down, so slow movement adds up. With
            // a limit of 6 pixels, 4 across and 5 up still make a tap.
            case TouchPhase.Moved when MathF.Abs(touch.Position.X - firstPoint.X) > rig.MinDragPoint
                || MathF.Abs(touch.Position.Y - firstPoint.Y) > rig.MinDragPoint:
                state = State.Dragging;
                break;
        }
    }

    void Rest()
    {
        var now = Clock.RealNow;
        // With a delay of 0.5 and an interval of 0.1 the first tap comes just after half a second,
        // because tappedAt is still 0, and later ones at least 0.1 apart.
        if (now - touchedAt > rig.AutoTouchDelay && now - tappedAt > rig.AutoTouchInterval)
        {
            tappedAt = now;
            rig.RaiseAutoTouch(First.Hit);
        }
        if (!toldRest && now - touchedAt > rig.StationaryEventDelay)
        {
            toldRest = true;
            rig.RaiseStationary(First.Hit);
        }
    }

    /// <summary>
    /// Listeners hear of a drag in each frame, even if the finger rests, and of a touch when it
    /// lifts. A second finger is ignored meanwhile.
    /// </summary>
    void Drag()
    {
        if (Count == 0)
        {
            state = State.None;
            return;
        }
        var at = First;
        rig.RaiseDrag(at.Hit);
        if (Control.firstTouch.Phase != TouchPhase.Ended)
            return;
        End(State.None);
        rig.RaiseTouch(at);
    }

    /// <summary>
    /// Fingers that scroll side by side don't get past this, as TwoFingers then reports a distance
    /// change of 0.
    /// </summary>
    void WaitForPinch()
    {
        if (Count < 2)
            End(Count == 1 ? State.Touched : State.None);
        else if (rig.ZoomingEnabled && MathF.Abs(Control.PinchDistanceDelta) >= rig.HeightMinForce
            && Vector2.Distance(Control.firstTouch.Position, Control.secondTouch.Position) >= rig.Min2FingerDistance * ReferenceDpi / Window.Dpi)
            state = State.Pinching;
    }

    // The arena follows the fingers: what lay under them when they came down shall lie there again.
    void Pinch()
    {
        if (Count < 2)
        {
            End(State.PinchOver);
            return;
        }
        // Only 0.3 of the way counts in each frame, which smooths the motion. Points first 4
        // metres apart and now 8 in the same direction give 5.2, so shown goes from 1 to about
        // 0.77.
        Vector3 a = Vector3.Lerp(First.Hit, firstHit, PINCH_CENTER_LERP), b = Vector3.Lerp(Second.Hit, secondHit, PINCH_CENTER_LERP);
        Vector3 center = (a + b) / 2, wantedCenter = (firstHit + secondHit) / 2;
        Vector3 between = a - b, wantedBetween = firstHit - secondHit;
        if (between.Length() == 0)
            return;
        shown = Math.Clamp(shown * wantedBetween.Length() / between.Length(), rig.MinPercent, 1);
        var fly = rig.CameraFlyManager;
        fly.SetFovAndPosDiff(wantedCenter - center, fly.NormalFOV * shown, fly.BattleSize * shown);
        TurnAround((center + wantedCenter) / 2, AngleBetween(between, wantedBetween));
        // The flight begun above still aims at the old rotation and would undo the turn on
        // arrival.
        fly.SaveTargetRot(rig.TransitionCamera.Object.Rotation);
    }

    void TurnAround(Vector3 point, float degrees)
    {
        var camera = rig.TransitionCamera.Object;
        var turn = Turn.About(Vector3.UnitY, degrees);
        camera.SetPose(point + Vector3.Transform(camera.Position - point, turn), Quaternion.Normalize(turn * camera.Rotation));
    }

    static float AngleBetween(Vector3 from, Vector3 to)
    {
        var lengths = from.Length() * to.Length();
        if (lengths == 0)
            return 0;
        // Rounding can push the quotient just past 1, where Acos gives NaN.
        var angle = float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(from, to) / lengths, -1, 1)));
        return Vector3.Cross(from, to).Y < 0 ? -angle : angle;
    }

    // False while two fingers are still down on an arena that is not back yet.
    bool EndPinch()
    {
        if (shown != 1 && Count > 1)
            return false;
        End(Count == 1 ? State.Touched : State.None);
        rig.RestoreCameraAfterPinch(VorrakCamera.PINCH_COMEBACK_TIME);
        return true;
    }

    void End(State next)
    {
        state = next;
        (touchedAt, tappedAt, toldRest) = (0, 0, false);
    }
}
