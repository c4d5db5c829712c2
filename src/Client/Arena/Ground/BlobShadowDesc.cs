using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>What lies under one kind of actor.</summary>
/// <param name="Scale">Its width in metres.</param>
/// <param name="Ring">Whether the ring of the side lies around the shadow.</param>
/// <param name="Away">How far it lies from its owner's place for the blue player, away from the light.</param>
public readonly record struct BlobShadowDesc(float Scale, bool Ring, Vector3 Away, float Opacity)
{
    // Feet neither vanish under a hat nor fill the field. In metres before the body is scaled.
    const float SmallestRadius = 0.46f, LargestRadius = 0.95f;
    const float WidthForRadius = 2.4f;

    /// <summary>A ring goes around the body, not around its oars, nets and blades.</summary>
    const float RadiusForSpread = 1.15f;

    /// <summary>Who hovers higher than this has his shadow beside him.</summary>
    const float Flies = 1;
    const float FlyersOpacity = 0.5f;

    static readonly Vector3 flyersWay = new(1.1f, 0, -0.75f), towersWay = new(0.9f, 0, -0.75f);

    /// <summary>Measures the body of a view; null when it has none.</summary>
    public static BlobShadowDesc? Of(SceneObject view, int actorCode)
    {
        if (view.GetBelow<ModelRenderer>(inactiveToo: true) is not { Mesh: { } mesh } body)
            return null;
        // Scale and flying height sit in the figure between the object and its bones.
        var figure = body.Bones[0].Parent!;
        var bounds = mesh.Bounds;
        var reach = MathF.Min(MathF.Max(bounds.Max.Z, -bounds.Min.Z), bounds.Max.X);
        var radius = Math.Clamp(MathF.Min(reach, mesh.Spread() * RadiusForSpread), SmallestRadius, LargestRadius);
        // Its height, since one body may be the mirror image of another.
        var width = radius * figure.LocalScale.Y * WidthForRadius;
        return figure.LocalPosition.Y > Flies ? new(width, false, flyersWay, FlyersOpacity)
            : AI.IsMainOrSecondaryTower(actorCode) ? new(width, false, towersWay, 1)
            : new(width, true, Vector3.Zero, 1);
    }
}
