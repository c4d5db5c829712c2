using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A flight over the arena: from the moment that its track names until it is destroyed, the game's camera follows an object that a clip moves.
/// Flights are made for blue, and mirrored for red.
/// </summary>
// After the object has turned to what it looks at.
[FrameOrder(200)]
public sealed class CinematicaFlyByController : Component
{
    public SceneObject AnimationCameraTransform = null!;

    /// <summary>For clips: 0 is the battle's parallel picture, 1 has perspective.</summary>
    public float Perspective;

    /// <summary>What lies so many metres from the camera is as large in both.</summary>
    public float FocusDistance = 50;

    readonly FlightHold hold = new();
    Camera? driven;

    /// <summary>The flight that is wanted until the battle is left; empty for any.</summary>
    public static string FlyByAnimationName { get; set; } = "";

    public static void PositionAndScaleForRed(SceneObject? flyBy, bool red)
    {
        if (!red || flyBy == null)
            return;
        flyBy.Position = new(MapData.SIZE_X, 0, 0);
        flyBy.LocalScale = new(-1, 1, 1);
    }

    /// <summary>The camera stays where the flight has taken it, and is free to be sent elsewhere.</summary>
    public static void RestoreGameCamera(SceneObject? flyBy)
    {
        if (flyBy.OrNull()?.Get<CinematicaFlyByController>() is not { } flight)
            return;
        flight.Enabled = false;
        flight.hold.Dispose();
    }

    /// <summary>For the film.</summary>
    public void StartFlyBy()
    {
        if (!VorrakCamera.isInstantinated)
            return;
        var rig = VorrakCamera.get;
        rig.CameraFlyManager.CompleteFlight(1);
        hold.Begin();
        rig.SetOrthoCamera(false);
        driven = rig.TransitionCamera;
    }

    protected override void OnLateFrame()
    {
        if (driven == null)
            return;
        driven.Object.SetPose(AnimationCameraTransform.Position, AnimationCameraTransform.Rotation);
        var halfHeight = VorrakCamera.get.CameraFlyManager.BattleSize;
        var fov = 2 * float.RadiansToDegrees(MathF.Atan(halfHeight / FocusDistance));
        // Divided by the distance both weigh the same, and the picture opens evenly.
        driven.Projection = Matrix4x4.Lerp(Camera.Parallel(halfHeight, driven.Aspect, driven.Near, driven.Far),
            Camera.Perspective(fov, driven.Aspect, driven.Near, driven.Far) * (1 / FocusDistance), Perspective);
    }

    protected override void OnDestroyed()
    {
        hold.Dispose();
        driven = null;
        TimeScaleChanger.End();
    }
}
