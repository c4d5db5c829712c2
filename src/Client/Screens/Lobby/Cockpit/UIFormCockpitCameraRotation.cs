using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a new player that he can look around: a hand drags the view of the bridge to the right, to the left and back.</summary>
public sealed class UIFormCockpitCameraRotation : UIForm
{
    static bool isWanted;

    Action? completed;
    Job? simulation;
    float slope, offset;

    public UIRect HandPointer = null!;

    /// <summary>The hand tilts as it moves.</summary>
    public bool HandRotation;

    /// <summary>It reaches this part of the screen's width to each side.</summary>
    public float ScreenRotationRangeMultiplier = 3.5f;

    /// <summary>In degrees, at the ends of its way.</summary>
    public float MaxHandRotationAngle = 50;

    // Ways a second, outwards and back
    public float Speed = 1.5f, SpeedBack = 1.5f;

    /// <summary>Whoever has a level has looked around already.</summary>
    public static bool NeedToShowRotations
    {
        get => isWanted && RulesContext.Client.User.level == 1;
        set => isWanted = value;
    }

    /// <summary>The bridge follows this hand and no other.</summary>
    public static bool CameraRotationSimulationEnabled { get; private set; }

    public static Touch DragSimulationTouch { get; private set; } = new(0, Vector2.Zero, TouchPhase.Canceled);

    /// <param name="completed">Called once, however it ends.</param>
    public void StartDragSimulation(Action completed, float startDelay, float finalDelay)
    {
        KillDragSimulation();
        Cockpit?.ActivateTrigger();
        this.completed = completed;
        simulation = new Job(Simulate(startDelay, finalDelay), shouldStart: false);
        simulation.jobComplete.Subscribe(End);
        simulation.start();
    }

    public void KillDragSimulation() => JobHelper.kill_job(simulation);

    public void InvokeDragSimulationCompletedCallback()
    {
        var callback = completed;
        completed = null;
        callback?.Invoke();
    }

    /// <summary>The hand is upright in the middle, and leans most at the ends.</summary>
    public void InitAngleFunc(float range, float centerX, float maxAbsAngle) => (slope, offset) = (-maxAbsAngle / range, maxAbsAngle / range * centerX);

    public float GetAngle(float x) => slope * x + offset;

    protected override void OnDisabled()
    {
        KillDragSimulation();
        base.OnDisabled();
    }

    static CockpitController? Cockpit => ArenaLobbyMgr.Initialized ? ArenaLobbyMgr.instance.Cockpit : null;

    IEnumerator<Wait?> Simulate(float startDelay, float finalDelay)
    {
        var center = new Vector2(Window.Width, Window.Height) / 2;
        var range = Window.Width / ScreenRotationRangeMultiplier;
        CameraRotationSimulationEnabled = true;
        InitAngleFunc(range, center.X, MaxHandRotationAngle);
        yield return Wait.Real(startDelay);

        // A stick drags nothing. That the view turns tells enough.
        HandPointer.Object.Active = !Input.PadInUse;
        var x = center.X;
        foreach (var (end, speed) in new[] { (center.X + range, Speed), (center.X, SpeedBack), (center.X - range, Speed), (center.X, SpeedBack) })
        {
            var from = x;
            for (var part = 0f; part < 1; part += Math.Clamp(Clock.UnscaledDelta * speed, 0, 1))
            {
                x = float.Lerp(from, end, part);
                Touch(TouchPhase.Moved, new(x, center.Y));
                yield return null;
                MoveHand(x);
            }
        }
        Touch(TouchPhase.Moved, center);
        HandPointer.Object.Active = false;
        yield return Wait.Real(finalDelay);
        Touch(TouchPhase.Ended, center);
        yield return null;
    }

    void MoveHand(float x)
    {
        if (HandRotation)
            HandPointer.Object.LocalRotation = Turn.FromEuler(0, 0, GetAngle(x));
        var units = Canvas.LayoutSize(Window.Width, Window.Height).X / Window.Width;
        HandPointer.AnchoredPosition = HandPointer.AnchoredPosition with { X = (x - Window.Width / 2f) * units };
    }

    void End(bool wasKilled)
    {
        Cockpit?.DeactivateTrigger();
        simulation = null;
        HandPointer.Object.Active = false;
        if (wasKilled)
            Touch(TouchPhase.Ended, new Vector2(Window.Width, Window.Height) / 2);
        CameraRotationSimulationEnabled = false;
        InvokeDragSimulationCompletedCallback();
    }

    static void Touch(TouchPhase phase, Vector2 at) => DragSimulationTouch = new(0, at, phase);
}
