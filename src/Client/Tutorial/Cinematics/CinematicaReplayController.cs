using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>Sits on a camera that films a replay: while it is there, the battle's own camera and the health bars for it are not.</summary>
public sealed class CinematicaReplayController : Component
{
    Camera? replaced;

    public void StartReplay()
    {
        if (!VorrakCamera.isInstantinated)
            return;
        replaced = VorrakCamera.get.GetActiveCamera();
        replaced.Enabled = false;
        ProgressBblArenaMgr.instance.Enable = false;
    }

    /// <summary>The battle is seen as its player sees it again, unless the game has gone elsewhere meanwhile.</summary>
    public void StopReplay()
    {
        if (replaced == null)
            return;
        replaced = null;
        ProgressBblArenaMgr.instance.Enable = true;
        if (!VorrakCamera.isInstantinated || VorrakCamera.get is not { CameraMode: VorrakCamera.Mode.battle } rig)
            return;
        rig.RestoreCameraAfterPinch(0);
        rig.CameraFlyManager.CompleteFlight(1);
        rig.SetOrthoCamera(true);
    }

    protected override void OnEnabled() => StartReplay();

    protected override void OnDisabled() => StopReplay();
}
