using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A ray that stands upright on whatever ground there is, with a spot where it meets it. Over the gap it goes down into the clouds.</summary>
public sealed class DevastatorTargetingRayViewController : Component
{
    readonly PropertyBlock light = new();
    readonly Vector3[] points = new Vector3[4];
    float pointHeight;

    /// <summary>The layers of the ground.</summary>
    public int MeshColliderLayerMask = 1;

    /// <summary>The ray, and how long it is, in metres.</summary>
    public Line RayLineRenderer = null!;
    public float RayLength = 12;
    public Renderer GroundPointRenderer = null!;

    /// <summary>From how high the ground is looked for, and how far below 0; without any the ray ends so deep. In metres.</summary>
    public float RayStartCastOffset = 5, MaxUndergroundOffset = 2, UndergroundOffsetIfMiss = 6;

    public void UpdatePosAndOpacity(Vector3 in_position, Vector4 in_color)
    {
        Object.Position = in_position;
        light.Set(ShaderPropertyIDHolder.Color, in_color);
        RayLineRenderer.SetBlock(light);
        GroundPointRenderer.SetBlock(light);
        Stand();
    }

    protected override void OnCreated() => pointHeight = GroundPointRenderer.Object.LocalPosition.Y;

    void Stand()
    {
        var from = Object.Position with { Y = RayStartCastOffset };
        var isHit = Physics.Cast(new Ray(from, -Vector3.UnitY), RayStartCastOffset + MaxUndergroundOffset, MeshColliderLayerMask, out var hit);
        var foot = isHit ? hit.Point.Y : -UndergroundOffsetIfMiss;
        var top = isHit ? foot + RayLength : RayLength;
        // Softly out of the ground.
        (points[0].Y, points[1].Y, points[2].Y, points[3].Y) = (foot, foot + 0.6f, (foot + top) / 2, top);
        RayLineRenderer.SetPoints(points);
        GroundPointRenderer.Object.Active = isHit;
        GroundPointRenderer.Object.LocalPosition = new(0, foot + pointHeight, 0);
    }
}
