using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Movements of scenery that no arena has, each doing what it does. Made for strips.</summary>
public class MoversSheet : ShotScene
{
    /// <summary>Degrees by which the camera looks down, as in a battle.</summary>
    const float Down = 54.129f;

    /// <summary>How much is seen, as a part of what a battle shows.</summary>
    const float Zoom = 0.55f;

    public override string Name => "movers";

    public override void Build()
    {
        Services.StartWithContent();
        Resources.Load<SceneObject>(GetType().Name)!.Copy().Active = true;
        // Some turn to the camera of the scene.
        var camera = VorrakCamera.get;
        camera.SetOrthoCamera(true);
        var place = Vector3.Transform(Vector3.UnitZ, Turn.FromEuler(Down, 0, 0)) * -50;
        camera.SetupCameraLua(0, place.X, place.Y, place.Z, Down, 0, 0, Zoom, ortho: true);
        camera.CameraFlyManager.CompleteFlight(1);
    }
}
