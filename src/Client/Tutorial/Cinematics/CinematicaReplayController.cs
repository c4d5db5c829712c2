using Vantorel.Engine;

namespace Vantorel;

/// <summary>Sits on a camera that films a replay: while it is there, the battle's own camera is off, and so are the health bars, which need that one.</summary>
public sealed class CinematicaReplayController : Component
{
    readonly BubblesHold bubbles = new();
    bool films;

    public void StartReplay()
    {
        if (!VorrakCamera.isInstantinated)
            return;
        films = true;
        var rig = VorrakCamera.get;
        rig.GetActiveCamera().Enabled = false;
        // Only who is seen from the battle's own place has to lean.
        rig.TransitionCamera.Lean = 0;
        bubbles.Begin();
    }

    /// <summary>The battle is seen as its player sees it again, unless the next camera films already or the game has gone elsewhere.</summary>
    public void StopReplay()
    {
        if (!films)
            return;
        films = false;
        bubbles.End();
        if (!VorrakCamera.isInstantinated || Scene.First<CinematicaReplayController>() is { films: true })
            return;
        var rig = VorrakCamera.get;
        rig.TransitionCamera.Lean = rig.OrthoCamera.Lean;
        if (rig.CameraMode != VorrakCamera.Mode.battle)
            return;
        rig.RestoreCameraAfterPinch(0);
        rig.CameraFlyManager.CompleteFlight(1);
        rig.SetOrthoCamera(true);
    }

    protected override void OnEnabled() => StartReplay();

    protected override void OnDisabled() => StopReplay();
}
