namespace Vantorel.Engine;

/// <summary>How a sign looks in one cut of a typeface, and how far the pen moves after it, in parts of the font size.</summary>
readonly record struct Glyph(ushort Id, float Advance);
