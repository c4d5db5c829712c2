/*
 * Reads one shape element at a time and appends its triangles to the list that ModelBuilder owns.
 * Write picks the method by the element's kind; each reads its sizes, lets ShapeDetail coarsen or
 * refine them, and gives a ShapeWriter the shape's lowest and highest y. Cylinders, balls, lathes
 * and rings are all outlines of radius and height that go through Sweep to LatheShape, while the
 * others have cutters of their own.
 */
using System.Numerics;

namespace Vantorel;

/// <summary>Reads the shapes of a model's text.</summary>
sealed class ModelShapes(List<ModelTriangle> model, ShapeDetail detail)
{
    const float Degree = MathF.PI / 180;

    /// <summary>
    /// ModelBuilder shows this when Write returns false, so it has to name the same kinds as the
    /// switch there.
    /// </summary>
    public const string Names = "box, cyl, ball, lathe, ring, extrude and tube";

    /// <summary>Cuts one shape; false when the element is none.</summary>
    public bool Write(ContentElement e, in Matrix4x4 place, byte bone, (byte Upper, byte Lower) colors)
    {
        switch (e.Kind)
        {
            case "box": Box(e, place, bone, colors); break;
            case "cyl": Cylinder(e, place, bone, colors); break;
            case "ball": Ball(e, place, bone, colors); break;
            case "lathe": Lathe(e, place, bone, colors); break;
            case "ring": Ring(e, place, bone, colors); break;
            case "extrude": Extrude(e, place, bone, colors); break;
            case "tube": Tube(e, place, bone, colors); break;
            default: return false;
        }
        return true;
    }

    void Box(ContentElement e, in Matrix4x4 place, byte bone, (byte, byte) colors)
    {
        var half = ModelText.Vector(e, "size", Vector3.One) / 2;
        // Unless written, the bevel is 0.3 of the shortest half side: a side of 0.4 gives 0.06,
        // which is under 0.085 and so becomes 0 at battle density.
        var bevel = detail.Bevel(e.Number("bevel", MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.3f), 0.085f);
        BoxShape.Write(new ShapeWriter(model, place, bone, colors, -half.Y, half.Y, e.Number("taper", 1)), half, bevel);
    }

    void Cylinder(ContentElement e, in Matrix4x4 place, byte bone, (byte, byte) colors)
    {
        var radius = e.Number("r", 0.5f);
        var top = e.Number("r2", radius);
        var height = e.Number("h", 1);
        var bevel = detail.Bevel(e.Number("bevel", MathF.Min(radius, height) * 0.16f), 0.04f);
        // The outline starts on the axis at the bottom, goes out and up, and returns to the axis
        // at the top, which closes both ends.
        List<Vector2> outline = [Vector2.Zero];
        if (bevel > 0 && radius > bevel)
            outline.AddRange([new(radius - bevel, 0), new(radius, bevel)]);
        else
            outline.Add(new(radius, 0));
        // Each end is bevelled only if its radius exceeds the bevel, so a narrow top can stay
        // sharp above a bevelled foot. With r2 at 0 the top is a single point, and the shape a
        // cone.
        if (bevel > 0 && top > bevel)
            outline.AddRange([new(top, height - bevel), new(top - bevel, height), new(0, height)]);
        else if (top > 0)
            outline.AddRange([new(top, height), new(0, height)]);
        else
            outline.Add(new(0, height));
        Sweep(e, new ShapeWriter(model, place, bone, colors, 0, height), outline, 50);
    }

    void Ball(ContentElement e, in Matrix4x4 place, byte bone, (byte, byte) colors)
    {
        var radii = ModelText.Vector(e, "r", new Vector3(0.5f));
        var segments = e.Whole("seg", 10);
        var rings = detail.BallRings(e.Whole("rings", Math.Max(4, segments / 2)));
        var (from, to) = (e.Number("from", -90), e.Number("to", 90));
        List<Vector2> outline = [];
        // A ball cut short of a pole gets a point on the axis at the height of the cut, which
        // closes it with a flat disc; "to" at 0 gives a closed lower half.
        if (from > -90)
            outline.Add(new(0, MathF.Sin(from * Degree)));
        for (var i = 0; i <= rings; i++)
        {
            var (sine, cosine) = MathF.SinCos((from + (to - from) * i / rings) * Degree);
            // In floats the cosine of 90 degrees is not quite 0; snapping it puts the pole exactly
            // on the axis.
            outline.Add(new(MathF.Abs(cosine) < 1e-4f ? 0 : cosine, sine));
        }
        if (to < 90)
            outline.Add(new(0, MathF.Sin(to * Degree)));
        // The outline has radius 1, so the radii are applied as a scale before the place, and the
        // heights passed on are plain sines.
        Sweep(e, new ShapeWriter(model, Matrix4x4.CreateScale(radii) * place, bone, colors, MathF.Sin(from * Degree), MathF.Sin(to * Degree)), outline, 50);
    }

    void Lathe(ContentElement e, in Matrix4x4 place, byte bone, (byte, byte) colors)
    {
        var outline = ModelText.Points(e);
        Sweep(e, new ShapeWriter(model, place, bone, colors, outline.Min(p => p.Y), outline.Max(p => p.Y)), outline, e.Number("crease", 40));
    }

    void Ring(ContentElement e, in Matrix4x4 place, byte bone, (byte, byte) colors)
    {
        var radius = e.Number("r", 0.5f);
        var thickness = e.Number("t", 0.1f);
        var tall = e.Number("tall", 1);
        var sides = detail.WireSides(e.Whole("rings", 6));
        List<Vector2> outline = [];
        // The band has four points and is not closed: nothing joins the last to the first on the
        // inner side.
        if (detail.IsBand(thickness))
            outline.AddRange(
            [
                new(radius - thickness * 0.3f, -thickness), new(radius + thickness, -thickness * 0.45f),
                new(radius + thickness, thickness * 0.45f), new(radius - thickness * 0.3f, thickness),
            ]);
        else
            for (var i = 0; i <= sides; i++)
            {
                // Starting half a step off gives the wire a flat outer side, with corners at 45
                // degrees for four sides. The angle falls so that the outer side runs upwards, as
                // in a cylinder; the last step repeats the first point and closes the wire.
                var (sine, cosine) = MathF.SinCos(MathF.PI / sides - i * 2 * MathF.PI / sides);
                outline.Add(new(radius + cosine * thickness, -sine * thickness * tall));
            }
        Sweep(e, new ShapeWriter(model, place, bone, colors, -thickness, thickness), outline, 80);
    }

    void Sweep(ContentElement e, ShapeWriter to, List<Vector2> outline, float crease)
    {
        var arc = e.Numbers("arc", 0, 360);
        if (arc.Length != 2)
            throw e.Fault("arc takes two angles");
        LatheShape.Write(to, outline, detail.Segments(e.Whole("seg", 10)), e.Flag("flat"), arc[0], arc[1], crease);
    }

    void Extrude(ContentElement e, in Matrix4x4 place, byte bone, (byte, byte) colors)
    {
        var outline = ModelText.Points(e);
        var half = e.Number("d", 0.1f) / 2;
        // With nothing written, half is 0.05 and the bevel 0.025; battle density drops it, as half
        // is below 0.12.
        var bevel = detail.RimBevel(e.Number("bevel", MathF.Min(0.03f, half * 0.5f)), half);
        ExtrudeShape.Write(new ShapeWriter(model, place, bone, colors, outline.Min(p => p.Y), outline.Max(p => p.Y)),
            outline, half, bevel, e.Number("crease", 40));
    }

    void Tube(ContentElement e, in Matrix4x4 place, byte bone, (byte, byte) colors)
    {
        var path = ModelText.Path(e);
        var radius = e.Number("r", 0.05f);
        // The small addition keeps the top above the bottom when the whole path is level.
        var to = new ShapeWriter(model, place, bone, colors, path.Min(p => p.Y), path.Max(p => p.Y) + 1e-3f);
        TubeShape.Write(to, path, radius, e.Number("r2", radius), detail.Segments(e.Whole("seg", 6)), detail.Bends(e.Whole("smooth", 0)));
    }
}
