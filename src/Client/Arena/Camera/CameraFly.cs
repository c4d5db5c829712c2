using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Flies a camera to another place, together with its way of seeing.</summary>
public sealed class CameraFly : Component
{
    const float Close = 0.98f;

    Vector3 startPosition, targetPosition;
    Quaternion startRotation = Quaternion.Identity, targetRotation = Quaternion.Identity;
    Matrix4x4 startProjection, targetProjection;
    float startSize, targetSize, time;
    double startedAt;

    public Camera MainCamera = null!;

    /// <summary>In degrees, where rays spread.</summary>
    public float NormalFOV = 40;

    /// <summary>Half of the height that a battle's picture shows, in metres.</summary>
    public float BattleSize = 18;

    /// <summary>The same right now, during a flight and after it.</summary>
    public float DynamicSize = 18;

    public bool FlyDone { get; private set; } = true;

    /// <summary>So little of the way is left that it can hardly be seen.</summary>
    public bool IsClose { get; private set; } = true;

    /// <summary>The flight ends with parallel rays.</summary>
    public bool Ortho { get; private set; }

    /// <param name="targetSize">Half of the height that the picture shows in the end, where rays are parallel.</param>
    public void SetTargetPosAndTime(Vector3 target, Quaternion targetRot, float time, bool ortho, float targetFOV, float targetSize)
    {
        (startPosition, startRotation) = (MainCamera.Object.Position, MainCamera.Object.Rotation);
        (targetPosition, targetRotation) = (target, targetRot);
        (startSize, this.targetSize) = (this.targetSize, targetSize);
        startProjection = MainCamera.Projection ?? Perspective(NormalFOV);
        targetProjection = !ortho
            ? Perspective(targetFOV)
            : targetSize > 0 ? Camera.Parallel(targetSize, MainCamera.Aspect, MainCamera.Near, MainCamera.Far)
            : startProjection;
        (this.time, startedAt, Ortho, FlyDone, IsClose) = (time, Clock.RealNow, ortho, false, false);
    }

    /// <summary>Jumps from the present target to one beside it, seen nearer or farther. It arrives in the next frame.</summary>
    public void SetFovAndPosDiff(Vector3 targetDiff, float targetFOV, float targetSize) =>
        SetTargetPosAndTime(targetPosition + targetDiff, targetRotation, 0, Ortho, Math.Clamp(targetFOV, 1, NormalFOV), Math.Clamp(targetSize, 1, BattleSize));

    [Given] public void SaveTargetPos(Vector3 position) => targetPosition = position;
    public void SaveTargetRot(Quaternion rotation) => targetRotation = rotation;
    [Given] public Matrix4x4 GetTargetMatrix() => targetProjection;

    /// <summary>Takes the camera to a part of its way, from 0 to 1. Once it has arrived nothing moves any more.</summary>
    public void CompleteFlight(float progress)
    {
        if (FlyDone)
            return;
        var part = Math.Clamp(progress, 0, 1);
        var projection = Matrix4x4.Lerp(startProjection, targetProjection, progress);
        // The window may have got another shape since the last flight, or during this one.
        projection.M11 = projection.M22 / MainCamera.Aspect;
        MainCamera.Projection = projection;
        // It looks at its goal before it gets there.
        MainCamera.Object.SetPose(
            Vector3.Lerp(startPosition, targetPosition, part * part),
            Quaternion.Slerp(startRotation, targetRotation, MathF.Sqrt(Math.Min(1, part * 1.5f))));
        DynamicSize = float.Lerp(startSize, targetSize, progress);
        (FlyDone, IsClose) = (progress >= 1, progress >= Close);
    }

    protected override void OnFrame()
    {
        if (FlyDone)
            return;
        var passed = time < 1e-5f ? 1 : Math.Clamp((float)(Clock.RealNow - startedAt) / time, 0, 1);
        CompleteFlight(passed == 1 ? 1 : Ortho ? 1 - MathF.Pow(1 - passed, 3) : (1 - MathF.Cos(MathF.PI * passed)) / 2);
    }

    Matrix4x4 Perspective(float fov) => Camera.Perspective(fov, MainCamera.Aspect, MainCamera.Near, MainCamera.Far);
}
