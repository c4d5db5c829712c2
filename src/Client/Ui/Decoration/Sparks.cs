using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Small things that appear in its rectangle, fly and go out: confetti, fireworks, glitter.</summary>
public sealed class Sparks : MovingGraphic
{
    public Sprite Sprite = null!;

    /// <summary>Each takes one of these.</summary>
    public Gradient Colors = Gradient.Constant(Vector4.One);

    public int Count = 20;

    /// <summary>In seconds.</summary>
    public float Life = 1;

    /// <summary>Seconds until the first, and from the end of each until it comes again; without a pause it comes once.</summary>
    public float Delay;
    public float? Pause;

    /// <summary>All come at the same moment from one spot, instead of one by one anywhere.</summary>
    public bool Together;

    /// <summary>How far they are thrown, at least and at most; they slow down on the way.</summary>
    public Vector2 Throw;

    /// <summary>How far they sink in their life, or rise.</summary>
    public float Fall;

    /// <summary>How far they sway aside; what sways also tumbles like paper.</summary>
    public float Flutter;

    /// <summary>The sprite's scale over a life from 0 to 1, for the largest of them.</summary>
    public Curve Size = Curve.Constant(1);

    protected override void Build(Quads quads)
    {
        for (var i = 0; i < Count; i++)
        {
            var period = Life + (Pause ?? 0);
            var age = Age - Delay - (Together ? 0 : period * i / Count);
            var round = Pause == null ? 0 : (int)(age / period);
            var part = (age - round * period) / Life;
            if (part is > 0 and < 1)
                Add(quads, i, round, part);
        }
    }

    void Add(Quads quads, int index, int round, float part)
    {
        var own = round * Count + index;
        var origin = Together ? round + (int)(Delay * 100) : own;
        var place = Rect.Corner + Rect.Size * new Vector2(Lot(origin, 0), Lot(origin, 1));
        var (sine, cosine) = MathF.SinCos((index + Lot(own, 2)) / Count * MathF.Tau);
        place += new Vector2(sine, cosine) * float.Lerp(Throw.X, Throw.Y, Lot(own, 3)) * (1 - MathF.Pow(1 - part, 4));
        place.Y -= Fall * (Together ? part * part : part);

        var scale = new Vector2(Size.At(part) * float.Lerp(0.55f, 1, Lot(own, 4)));
        var angle = 0f;
        if (Flutter > 0)
        {
            var swing = (part * Life * float.Lerp(0.35f, 0.7f, Lot(own, 5)) + Lot(own, 6)) * MathF.Tau;
            place.X += Flutter * MathF.Sin(swing);
            scale.X *= MathF.Cos(swing * 2.3f);
            angle = swing;
        }
        var color = Colors.Keys[(int)(Lot(own, 7) * Colors.Keys.Count)].Color;
        Stamp(quads, Sprite, new(0.5f), Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(angle) * Matrix3x2.CreateTranslation(place),
            Rgba.From(color * Color));
    }

    /// <summary>A number from 0 to below 1 that looks like chance, and is the same whenever that one is asked that question.</summary>
    static float Lot(int one, int question)
    {
        var bits = unchecked((uint)(one * 8 + question + 1) * 0x9E3779B1);
        bits = unchecked((bits ^ bits >> 15) * 0x85EBCA6B);
        bits = unchecked((bits ^ bits >> 13) * 0xC2B2AE35);
        return (bits >> 8) / (float)(1 << 24);
    }
}
