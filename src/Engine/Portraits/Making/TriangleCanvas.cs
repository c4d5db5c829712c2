using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Fills triangles pixel by pixel; the nearest one stays.</summary>
sealed class TriangleCanvas(int width, int height)
{
    readonly float[] depth = [.. Enumerable.Repeat(float.PositiveInfinity, width * height)];

    public int Width => width;
    public int Height => height;

    /// <summary>Four bytes a pixel, from the top row down; where nothing was drawn they are 0.</summary>
    public byte[] Pixels { get; } = new byte[width * height * 4];

    /// <param name="shade">Gives the colour of a pixel from the surface's colour, shine and normal.</param>
    public void Draw(in Matrix4x4 toClip, in ModelVertex a, in ModelVertex b, in ModelVertex c, Func<Vector3, float, Vector3, Vector3> shade)
    {
        var (pa, pb, pc) = (Place(toClip, a), Place(toClip, b), Place(toClip, c));
        var area = Edge(pa, pb, pc);
        // Pixels count downwards, so what turns clockwise for the viewer has a positive area.
        if (area <= 0)
            return;
        var (left, right) = Span(pa.X, pb.X, pc.X, width);
        var (top, bottom) = Span(pa.Y, pb.Y, pc.Y, height);
        for (var y = top; y <= bottom; y++)
            for (var x = left; x <= right; x++)
            {
                var at = new Vector3(x + 0.5f, y + 0.5f, 0);
                var (u, v, w) = (Edge(pb, pc, at) / area, Edge(pc, pa, at) / area, Edge(pa, pb, at) / area);
                var z = pa.Z * u + pb.Z * v + pc.Z * w;
                if (u < 0 || v < 0 || w < 0 || z >= depth[y * width + x])
                    continue;
                depth[y * width + x] = z;
                var normal = Vector3.Normalize(Normal(a) * u + Normal(b) * v + Normal(c) * w);
                Set(x, y, shade(Color(a) * u + Color(b) * v + Color(c) * w, (a.Shine * u + b.Shine * v + c.Shine * w) / 255, normal));
            }
    }

    void Set(int x, int y, Vector3 color)
    {
        var pixel = Pixels.AsSpan((y * width + x) * 4, 4);
        for (var i = 0; i < 3; i++)
            pixel[i] = (byte)(Math.Clamp(color[i], 0, 1) * 255 + 0.5f);
        pixel[3] = 255;
    }

    Vector3 Place(in Matrix4x4 toClip, in ModelVertex corner)
    {
        var at = Vector4.Transform(corner.Position, toClip);
        return new Vector3((at.X / at.W + 1) / 2 * width, (1 - at.Y / at.W) / 2 * height, at.Z / at.W);
    }

    static (int From, int To) Span(float a, float b, float c, int size) =>
        (Math.Max(0, (int)MathF.Min(a, MathF.Min(b, c))), Math.Min(size - 1, (int)MathF.Max(a, MathF.Max(b, c))));

    static float Edge(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    static Vector3 Normal(in ModelVertex corner) => new(corner.NormalX, corner.NormalY, corner.NormalZ);

    static Vector3 Color(in ModelVertex corner) => new Vector3(corner.R, corner.G, corner.B) / 255;
}
