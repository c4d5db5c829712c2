using System.Numerics;

namespace Vantorel;

/// <summary>Finds the place from which a figure fits into the picture.</summary>
static class PortraitCamera
{
    const float Fov = 22;

    // The part of the picture, from -1 to 1, that it may fill: the card's level stands at its foot.
    static readonly Vector2 Low = new(-0.94f, -0.78f), High = new(0.94f, 0.90f);

    public static View Look(Portrait portrait, PortraitCorner[] figure, float aspect)
    {
        // Figures look along +z, towards whoever looks back at them.
        var turn = Turn.FromEuler(portrait.Height, 180 - portrait.Aside, 0);
        var projection = Camera.Perspective(Fov, aspect, 0.1f, 100);
        var forward = Vector3.Transform(Vector3.UnitZ, turn);
        var (middle, distance) = (figure.Aggregate(Box.Empty, (box, c) => box.With(c.Position)).Center, 10f);

        // Perspective changes with the distance, so the place is found in a few steps.
        for (var step = 0; step < 8; step++)
        {
            var view = new View(middle - forward * distance, turn, projection, 0);
            var seen = figure.Aggregate(Box.Empty, (box, c) => box.With(At(view, c.Position)));
            var half = new Vector2(distance * MathF.Tan(Fov * MathF.PI / 360)) * new Vector2(aspect, 1);
            middle += view.Right * (seen.Center.X * half.X) + view.Up * (seen.Center.Y * half.Y);
            distance *= MathF.Max(seen.Size.X / (High - Low).X, seen.Size.Y / (High - Low).Y);
        }
        distance /= portrait.Closeness;
        projection.M31 += portrait.Shift.X * 2;
        projection.M32 += portrait.Shift.Y * 2 + (Low + High).Y / 2;
        return new View(middle - forward * distance, turn, projection, 0);
    }

    static Vector3 At(in View view, Vector3 point)
    {
        var at = Vector4.Transform(point, view.ToClip);
        return new Vector3(at.X, at.Y, at.Z) / at.W;
    }
}
