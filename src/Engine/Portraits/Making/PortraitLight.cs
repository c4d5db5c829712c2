/*
 * Computes the colour of a surface point from sky and ground light, one key light, a highlight and
 * a rim. The directions hang on the camera and are worked out once, so Shade can run for each
 * pixel.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>The dawn light of the game, thrown from beside the camera, with a stronger rim.</summary>
sealed class PortraitLight
{
    static readonly Vector3 KeyColor = new(0.70f, 0.58f, 0.40f), Sky = new(0.60f, 0.65f, 0.78f), Ground = new(0.44f, 0.38f, 0.44f), Rim = new(0.80f, 0.85f, 1);

    readonly Vector3 key, toViewer, halfway;

    public PortraitLight(in View camera)
    {
        key = Vector3.Normalize(camera.Up * 0.85f - camera.Forward * 0.55f - camera.Right * 0.5f);
        toViewer = -camera.Forward;
        halfway = Vector3.Normalize(key + toViewer);
    }

    public Vector3 Shade(Vector3 color, float shine, Vector3 normal)
    {
        var up = normal.Y / 2 + 0.5f;
        // Such a surface skips key light and rim, and only varies from 0.90 facing down to 1.14
        // facing up.
        if (shine >= 0.75f)
            return color * (0.90f + 0.24f * up);
        var light = Math.Clamp(Vector3.Dot(normal, key) * 0.9f + 0.12f, 0, 1);
        var gloss = shine * 2;
        // Grows towards the outline, where the normal stands across the view, and fades to 0 on
        // what faces down.
        var edge = MathF.Pow(1 - MathF.Abs(Vector3.Dot(normal, toViewer)), 3) * up;
        var spot = MathF.Pow(MathF.Max(Vector3.Dot(normal, halfway), 0), 16);
        return color * (Vector3.Lerp(Ground, Sky, up) + KeyColor * light) + Rim * edge * (0.4f + 0.6f * gloss) + KeyColor * spot * gloss * 0.7f;
    }
}
