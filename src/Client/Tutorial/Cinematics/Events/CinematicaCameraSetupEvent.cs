/*
 * Moves a camera under a node, turns it towards its target and switches it on; if none is linked,
 * creation looks below the track's actor.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Hangs the camera somewhere else, and lets it look at something.</summary>
public sealed class CinematicaCameraSetupEvent : CinematicaEventBase
{
    public LookAtController? cameraToSetup;
    public SceneObject node = null!;
    public SceneObject lookAt = null!;

    public override void DoEvent()
    {
        if (cameraToSetup is not { } camera)
            return;
        camera.Object.SetParent(node, keepWorld: false);
        // The parent must be set first, since this direction is measured from the camera's new
        // position.
        camera.Object.Rotation = Turn.Look(lookAt.Position - camera.Object.Position);
        camera.target = lookAt;
        camera.Object.Active = true;
    }

    public override string ToString() => "Camera setup";

    protected override void OnCreated() => cameraToSetup ??= ActorOfTrack?.GetBelow<LookAtController>(inactiveToo: true);
}
