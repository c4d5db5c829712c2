/*
 * Takes triangles in a shape's own space and adds them to the model's list. Quad hands two halves
 * to Triangle, which has Corner work out height, taper, place and normal for each point, then
 * drops what has no area and winds the rest to match its normals. Place, colours and taper are
 * fixed in the constructor, so a shape that differs in them needs its own writer.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Puts the triangles of one shape into the model: in their place, facing outwards, with their height between the two colours.</summary>
sealed class ShapeWriter
{
    readonly List<ModelTriangle> model;
    readonly Matrix4x4 place, turn;
    readonly float taper, low, high;
    readonly byte bone, upper, lower;

    /// <param name="taper">How wide the top is, compared to the foot.</param>
    /// <param name="low">Where the shape begins along its own y axis.</param>
    public ShapeWriter(List<ModelTriangle> model, in Matrix4x4 place, byte bone, (byte Upper, byte Lower) colors, float low, float high, float taper = 1)
    {
        (this.model, this.place, this.bone, this.low, this.high, this.taper) = (model, place, bone, low, high, taper);
        (upper, lower) = colors;
        Matrix4x4.Invert(place, out var back);
        // Normals need the inverse transposed, or they would tilt off their faces where place
        // scales unevenly.
        turn = Matrix4x4.Transpose(back);
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normalA, Vector3 normalB, Vector3 normalC, Vector3 normalD)
    {
        Triangle(a, b, c, normalA, normalB, normalC);
        Triangle(a, c, d, normalA, normalC, normalD);
    }

    public void Triangle(Vector3 a, Vector3 b, Vector3 c, Vector3 normalA, Vector3 normalB, Vector3 normalC)
    {
        var (first, second, third) = (Corner(a, normalA), Corner(b, normalB), Corner(c, normalC));
        var face = Vector3.Cross(second.Position - first.Position, third.Position - first.Position);
        if (face.LengthSquared() < 1e-14f)
            return;
        // Whole corners are swapped, so each keeps its own normal and height.
        if (Vector3.Dot(face, first.Normal + second.Normal + third.Normal) < 0)
            (second, third) = (third, second);
        model.Add(new ModelTriangle(first, second, third, bone, upper, lower));
    }

    ModelCorner Corner(Vector3 at, Vector3 normal)
    {
        // From 0 to 2, a point at 0.5 gets 0.25. The least span avoids dividing by zero for a flat
        // shape.
        var height = Math.Clamp((at.Y - low) / MathF.Max(1e-4f, high - low), 0, 1);
        if (taper != 1)
            Taper(ref at, ref normal);
        return new ModelCorner(Vector3.Transform(at, place), Vector3.Normalize(Vector3.TransformNormal(normal, turn)), height);
    }

    void Taper(ref Vector3 at, ref Vector3 normal)
    {
        var growth = (taper - 1) / (high - low);
        // With taper 0.5 from 0 to 2 the width is 0.75 at 1 and 0.5 at 2. It stays above zero
        // because the normal is divided by it.
        var width = MathF.Max(0.01f, 1 + growth * (at.Y - low));
        // Needs the position before it is narrowed, so it comes first.
        normal = new Vector3(normal.X / width, normal.Y - (at.X * normal.X + at.Z * normal.Z) * growth / width, normal.Z / width);
        at = new Vector3(at.X * width, at.Y, at.Z * width);
    }
}
