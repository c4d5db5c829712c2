/*
 * Makes a mesh out of points that hold only the numbers of their colours. Paint looks up each
 * colour once for the side and tier, mixes two of them by height for every point, and Vertex
 * darkens the result by the baked light. The points stay unchanged, so one shape can be painted
 * again for another side.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>The triangles of a model at one tier.</summary>
sealed record ModelShape(ModelPoint[] Points, uint[] Triangles)
{
    public Mesh Paint(string name, ModelPalette palette, IReadOnlyList<string> colors, ModelSide side, int tier, IReadOnlyList<ModelBone> bones)
    {
        // Keeps the order of colors, because Lower and Upper are indices into it.
        var paints = colors.Select(c => palette.Find(c, side, tier)).ToArray();
        var mesh = new Mesh { Name = name };
        mesh.Write(Array.ConvertAll(Points, p => Vertex(p, ModelColor.Mix(paints[p.Lower], paints[p.Upper], p.Height / 255f))),
            Triangles, [.. bones.Select(b => b.Joint)]);
        return mesh;
    }

    static ModelVertex Vertex(in ModelPoint point, ModelColor color)
    {
        // Light 255 keeps the colour whole; 0 leaves 0.12 of its red, 0.10 of its green and 0.26
        // of its blue.
        var light = color.IsLit ? 1 : point.Light / 255f;
        // Dark places drift to indigo, never to black.
        var seen = color.Color * (new Vector3(light) + (1 - light) * new Vector3(0.12f, 0.10f, 0.26f));
        return new ModelVertex
        {
            Position = new Vector3(point.X, point.Y, point.Z),
            NormalX = point.NormalX,
            NormalY = point.NormalY,
            NormalZ = point.NormalZ,
            Bone = point.Bone,
            R = Byte(seen.X),
            G = Byte(seen.Y),
            B = Byte(seen.Z),
            Shine = Byte(color.Shine),
        };
    }

    static byte Byte(float part) => (byte)Math.Clamp(MathF.Round(part * 255), 0, 255);
}
