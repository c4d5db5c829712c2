using System.Numerics;

namespace Vantorel;

/// <summary>The dawn light of content/shaders/light.glsl, thrown from beside the camera by a large lamp, with a stronger rim.</summary>
sealed class PortraitLight
{
    // As many places on the lamp as a pixel has parts: each part looks at another one, so shadows are soft.
    const int Places = PortraitPainter.Parts * PortraitPainter.Parts;

    // How wide the lamp is, seen from the figures, and how much of its light reaches a place that does not see it.
    const float Width = 0.42f;
    const float Least = 0.45f;

    const float FloorReach = 0.9f;

    // Who stands further back is paler, so that a crowd doesn't run into one.
    const float HazeAtMetre = 0.16f;
    const float MostHaze = 0.5f;

    static readonly Vector3 KeyColor = new(0.70f, 0.58f, 0.40f), Sky = new(0.60f, 0.65f, 0.78f), Ground = new(0.44f, 0.38f, 0.44f),
        Rim = new(0.80f, 0.85f, 1), Haze = new(0.70f, 0.78f, 0.98f);

    readonly Vector3 key, toViewer, halfway;
    readonly float farthest;
    readonly Vector3[] lamp = new Vector3[Places];
    readonly TriangleTree figures;

    /// <param name="first">The figure that the picture is about.</param>
    public PortraitLight(in View camera, PortraitCorner[] first, PortraitCorner[] corners, bool fromRight)
    {
        key = Vector3.Normalize(camera.Up * 0.85f - camera.Forward * 0.55f + camera.Right * (fromRight ? 0.5f : -0.5f));
        toViewer = -camera.Forward;
        farthest = first.Max(c => Vector3.Dot(c.Position, -toViewer));
        halfway = Vector3.Normalize(key + toViewer);
        var aside = Vector3.Normalize(Vector3.Cross(key, Vector3.UnitY));
        var above = Vector3.Cross(aside, key);
        for (var i = 0; i < Places; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * 2.39996323f);
            lamp[i] = Vector3.Normalize(key + (aside * cosine + above * sine) * (MathF.Sqrt((i + 0.5f) / Places) * Width));
        }
        figures = new TriangleTree([.. corners.Chunk(3).Select(c => new ModelTriangle(Corner(c[0]), Corner(c[1]), Corner(c[2]), 0, 0, 0))]);

        static ModelCorner Corner(in PortraitCorner corner) => new(corner.Position, corner.Normal, 0);
    }

    /// <summary>The colour that a place on a figure has for the viewer.</summary>
    /// <param name="part">Which part of a pixel sees it.</param>
    public Vector3 Shade(in PortraitCorner at, int part)
    {
        var behind = Vector3.Dot(at.Position, -toViewer) - farthest;
        return Vector3.Lerp(Lit(at, part), Haze, Math.Clamp(behind * HazeAtMetre, 0, MostHaze));
    }

    Vector3 Lit(in PortraitCorner at, int part)
    {
        var (color, shine, normal) = (at.Color, at.Shine, at.Normal);
        var up = normal.Y / 2 + 0.5f;
        if (shine >= 0.75f)
            return color * (0.90f + 0.24f * up);
        var light = Math.Clamp(Vector3.Dot(normal, key) * 0.9f + 0.12f, 0, 1);
        if (light > 0 && !figures.IsFree(at.Position + normal * 0.02f, lamp[part], 6))
            light *= Least;
        var gloss = shine * 2;
        var edge = MathF.Pow(1 - MathF.Abs(Vector3.Dot(normal, toViewer)), 3) * up;
        var spot = MathF.Pow(MathF.Max(Vector3.Dot(normal, halfway), 0), 16) * light;
        return color * (Vector3.Lerp(Ground, Sky, up) + KeyColor * light) + Rim * edge * (0.4f + 0.6f * gloss) + KeyColor * spot * gloss * 0.7f;
    }

    /// <summary>How much of the sky the figures hide from a place on the floor, from 0 to 1.</summary>
    public float FloorShade(Vector3 at)
    {
        const int rays = 64;
        var shade = 0f;
        for (var i = 0; i < rays; i++)
        {
            var height = (i + 0.5f) / rays;
            var (sine, cosine) = MathF.SinCos(i * 2.39996323f);
            var flat = MathF.Sqrt(1 - height * height);
            shade += 1 - figures.Distance(at + new Vector3(0, 0.01f, 0), new Vector3(cosine * flat, height, sine * flat), FloorReach) / FloorReach;
        }
        return shade / rays;
    }
}
