using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Covers ground that is not the player's, and draws a bright line where his own ends. Its z leads away from the player.</summary>
public sealed class ForbiddenGround : QuadRenderer
{
    /// <summary>Over how many metres the ground takes its full colour.</summary>
    const float Dawn = 2.5f;

    /// <summary>Strips of ground side by side: from and to along x, and where the player's own ground ends along z.</summary>
    public List<Strip> Strips = [];

    // Along z: where the ground behind the gap begins, where it ends, and how much its corners are cut there.
    public float Bank, Far, Corner;
    public float LineWidth = 0.14f;
    public Vector4 Ground = Vector4.One, Border = Vector4.One, Line = Vector4.One;

    public sealed class Strip
    {
        public float From, To, Near;
    }

    public override Box Bounds
    {
        get
        {
            var box = Box.Empty;
            foreach (var strip in Strips)
                box = box.With(new Vector3(strip.From, 0, strip.Near)).With(new Vector3(strip.To, 0, Far));
            return box.Transform(Object.WorldMatrix);
        }
    }

    protected override void Build(Quads quads, in View view)
    {
        Rgba ground = Rgba.From(Ground), border = Rgba.From(Border), line = Rgba.From(Line);
        var half = LineWidth / 2;
        for (var i = 0; i < Strips.Count; i++)
        {
            var (from, to, near) = (Strips[i].From, Strips[i].To, Strips[i].Near);
            var begin = Math.Max(near, Bank);
            Add(quads, from, to, begin, begin + Dawn, border, ground);
            Add(quads, from, to, begin + Dawn, Far - Corner, ground, ground);
            Add(quads, from, to, Far - Corner, Far, ground, ground, i == 0 ? Corner : 0, i == Strips.Count - 1 ? Corner : 0);
            Add(quads, from, to, near - half, near + half, line, line);
            if (i == 0)
                continue;
            var before = Strips[i - 1].Near;
            Add(quads, from - half, from + half, Math.Min(before, near) - half, Math.Max(before, near) + half, line, line);
        }
    }

    void Add(Quads quads, float left, float right, float near, float far, Rgba nearColor, Rgba farColor, float cutLeft = 0, float cutRight = 0) =>
        quads.Add(At(left, near, nearColor), At(left + cutLeft, far, farColor), At(right - cutRight, far, farColor), At(right, near, nearColor));

    Vertex At(float x, float z, Rgba color) => new(Object.ToWorld(new Vector3(x, 0, z)), Vector2.Zero, color);
}
