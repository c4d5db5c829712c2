using System.Numerics;

namespace Vantorel.Engine;

/// <summary>One sign of a text whose mark-up has been read. Lengths are parts of the font size.</summary>
struct Sign
{
    public SignKind Kind;
    public ushort Glyph;
    public float Advance;

    /// <summary>Whether it lies in a passage with a colour of its own.</summary>
    public bool Colored;
    public Vector4 Color;

    public Sprite? Picture;
}

enum SignKind : byte
{
    Letter,
    Blank,
    Picture,
    LineEnd,
}
