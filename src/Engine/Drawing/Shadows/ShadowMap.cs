using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// What the light meets first, seen from where it comes. Whoever is lit asks it whether something stands in the way. It is fitted to the bodies that a
/// camera sees. Where rays spread, those near the camera get a finer part of their own; parallel ones see everything equally large.
/// </summary>
static class ShadowMap
{
    // The map's edges move in such steps, in metres. Otherwise all shadows would tremble when anybody walks.
    const float Step = 4;

    /// <summary>How far below the lowest body shadows still fall, in metres: over the gap lies nothing but air.</summary>
    const float Below = 2;

    /// <summary>A body keeps all of the light away or none of it: less than this counts as none.</summary>
    public const float LeastStrength = 0.25f;

    static readonly DrawList List = new();
    static readonly Lazy<Material> caster = new(static () => new(Shaders.Need("Caster"))), shade = new(static () => new(Shaders.Need("SceneryShade")));

    static DepthPicture? picture;

    /// <summary>Makes everything that it draws with, so that nothing is compiled when the first shadow falls.</summary>
    public static IEnumerable<Material> Materials => [caster.Value, shade.Value];

    /// <summary>The material with which scenery is drawn once more, to lay shadows over it.</summary>
    public static Material Shade => shade.Value;

    /// <summary>Answers the space into which shadows fall, which is empty when nobody casts one.</summary>
    public static Box Draw(Camera camera)
    {
        // Bodies that are drawn into the map must not ask it.
        ShadowValues.None.Use();
        if (Light.Casting(camera.LayerMask) is not { } light)
            return Box.Empty;
        var (view, turn) = (camera.See(), light.Object.Rotation);
        var (all, bodies) = Measure(camera, view, Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(turn)));
        if (all.IsEmpty)
            return Box.Empty;
        var settings = Shadows.Settings;
        if (picture?.Size != settings.Resolution)
        {
            picture?.Dispose();
            picture = new DepthPicture(settings.Resolution);
        }
        picture.Begin();
        var parts = view.Projection.M44 == 1 ? 1 : Math.Clamp(settings.Cascades, 1, ShadowValues.MostParts);
        var values = new ShadowValues(parts, settings.Distance, settings.Resolution);
        var from = camera.Near;
        for (var part = 0; part < parts; part++)
        {
            var to = part == parts - 1 ? settings.Distance : settings.Distance * settings.CascadeSplits[part];
            var map = Fit(parts == 1 ? bodies : Slice(view, from, to, turn, bodies), settings, turn, settings.Resolution / values.Side);
            picture.Use(part % values.Side, part / values.Side, values.Side);
            List.GatherCasters(camera, map, caster.Value);
            List.Draw(DrawQueue.Solid, DrawQueue.Solid);
            values.Set(part, map, to);
            from = to;
        }
        picture.End();
        values.Use();
        return new Box(all.Min - new Vector3(Step, Below, Step), all.Max + new Vector3(Step));
    }

    /// <summary>The space that the bodies fill, in the world and as the light sees it.</summary>
    static (Box World, Box Light) Measure(Camera camera, in View view, in Matrix4x4 toLight)
    {
        var (world, light) = (Box.Empty, Box.Empty);
        var ground = ShadowGround.For(camera);
        foreach (var renderer in Renderer.All)
            if (renderer is MeshRenderer body && body.ShadowFor(camera) > LeastStrength && body.Bounds is var bounds && view.Sees(bounds, leaning: true)
                // Sparks and splinters that fly far away would make all shadows coarser.
                && ground?.Carries(bounds) != false)
                (world, light) = (world.With(bounds), light.With(bounds.Transform(toLight)));
        return (world, light);
    }

    // A square that moves by whole pixels only.
    static View Fit(Box area, in ShadowSettings settings, Quaternion turn, int pixels)
    {
        var size = MathF.Ceiling(MathF.Max(area.Size.X, area.Size.Y) / Step + 0.5f) * Step;
        var pixel = size / pixels;
        var (x, y) = (MathF.Round(area.Center.X / pixel) * pixel, MathF.Round(area.Center.Y / pixel) * pixel);
        var eye = new Vector3(x, y, area.Min.Z - settings.NearPlaneOffset);
        // What lies behind the last body is lit or not, too.
        var depth = settings.NearPlaneOffset + area.Size.Z + 2 * Step;
        return new View(Vector3.Transform(eye, turn), turn, Camera.Parallel(size / 2, 1, 0, depth), 0);
    }

    /// <summary>The part of the bodies' space that a camera sees between two distances.</summary>
    static Box Slice(in View view, float from, float to, Quaternion turn, Box bodies)
    {
        var toLight = Quaternion.Conjugate(turn);
        var seen = Box.Empty;
        foreach (var distance in (ReadOnlySpan<float>)[from, to])
            foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            {
                var wide = view.Projection.M34 * distance + view.Projection.M44;
                var at = view.Eye + view.Forward * distance + view.Right * (x * wide / view.Projection.M11) + view.Up * (y * wide / view.Projection.M22);
                seen = seen.With(Vector3.Transform(at, toLight));
            }
        // Light comes from before whatever is seen.
        var (low, high) = (Vector3.Max(seen.Min, bodies.Min) with { Z = bodies.Min.Z }, Vector3.Min(seen.Max, bodies.Max) with { Z = bodies.Max.Z });
        return new Box(Vector3.Min(low, high), Vector3.Max(low, high));
    }
}
