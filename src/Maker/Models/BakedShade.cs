using System.Numerics;

namespace Vantorel;

/// <summary>Finds how much of the sky each corner of a model sees, and writes it into the corners.</summary>
static class BakedShade
{
    const int Rays = 40;

    /// <param name="range">How far away a thing still throws shade, in metres.</param>
    /// <param name="strength">How dark the darkest place becomes, from 0 to 1.</param>
    /// <param name="onFloor">The model stands on a floor at height 0.</param>
    public static void Bake(List<ModelTriangle> model, float range, float strength, bool onFloor)
    {
        if (strength <= 0)
            return;
        var tree = new TriangleTree(model);
        var directions = Spread(Rays);

        // Corners that meet are shaded once. Their order is that of the text, so every run gives the same model.
        var known = new Dictionary<(Vector3, Vector3), int>();
        var corners = new List<(ModelCorner Corner, Vector3 Center)>();
        var numbers = new int[model.Count * 3];
        for (var i = 0; i < numbers.Length; i++)
        {
            var corner = model[i / 3][i % 3];
            var key = (Rounded(corner.Position, 500), Rounded(corner.Normal, 20));
            if (!known.TryGetValue(key, out numbers[i]))
            {
                known[key] = numbers[i] = corners.Count;
                corners.Add((corner, model[i / 3].Center));
            }
        }
        var light = new float[corners.Count];
        Parallel.For(0, corners.Count, i => light[i] = 1 - strength * MathF.Min(1, 1.25f * Shade(corners[i].Corner, corners[i].Center)));
        for (var i = 0; i < numbers.Length; i++)
        {
            var triangle = model[i / 3];
            triangle[i % 3] = triangle[i % 3] with { Light = light[numbers[i]] };
            model[i / 3] = triangle;
        }

        float Shade(in ModelCorner corner, Vector3 center)
        {
            var normal = corner.Normal;
            var x = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY));
            var y = Vector3.Cross(normal, x);
            // A little off the surface and into its own triangle, or its neighbours would shade it.
            var from = corner.Position + normal * 0.012f + (center - corner.Position) * 0.04f;
            var shade = 0f;
            foreach (var d in directions)
            {
                var direction = x * d.X + y * d.Y + normal * d.Z;
                var free = tree.Distance(from, direction, range);
                if (onFloor && direction.Y < 0 && from.Y > 0)
                    free = MathF.Min(free, from.Y / -direction.Y);
                shade += 1 - free / range;
            }
            return shade / directions.Length;
        }
    }

    // Evenly over the half sphere around +z, denser towards its top, as light falls.
    static Vector3[] Spread(int count)
    {
        var directions = new Vector3[count];
        for (var i = 0; i < count; i++)
        {
            var z = MathF.Sqrt(1 - (i + 0.5f) / count);
            var (sine, cosine) = MathF.SinCos(i * 2.39996323f);
            directions[i] = new Vector3(cosine * MathF.Sqrt(1 - z * z), sine * MathF.Sqrt(1 - z * z), z);
        }
        return directions;
    }

    static Vector3 Rounded(Vector3 v, float steps) => new(MathF.Round(v.X * steps), MathF.Round(v.Y * steps), MathF.Round(v.Z * steps));
}
