using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets a camera see as much to both sides in a narrow window as in an upright one of the usual shape.</summary>
public sealed class NarrowWindowCamera : Component
{
    const float UsualAspect = Canvas.ReferenceWidth / Canvas.ReferenceHeight;

    float authoredFov;

    public Camera Camera = null!;

    /// <summary>The angle that a camera takes there in place of its own, both in degrees.</summary>
    public static float Fov(float authored, float aspect) =>
        2 * MathF.Atan(MathF.Tan(authored * MathF.PI / 360) * MathF.Max(1, UsualAspect / aspect)) * 180 / MathF.PI;

    protected override void OnCreated() => authoredFov = Camera.Fov;

    protected override void OnFrame() => Camera.Fov = Fov(authoredFov, Camera.Aspect);
}
