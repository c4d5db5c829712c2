using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// What stands around a place, soft and small, for whatever has gloss to mirror. The picture is a sphere unfolded into a square: its middle is what lies above,
/// its corners what lies below.
/// </summary>
public static class Surrounding
{
    internal const int Size = 64;

    /// <summary>The one that is mirrored everywhere.</summary>
    public static Texture? Current { get; set; }

    /// <summary>Gloss mirrors it. The player may not want that.</summary>
    public static bool IsMirrored { get; set; } = true;

    internal static Texture? Seen => IsMirrored ? Current : null;

    /// <param name="isTurned">As the player of the red side sees that arena.</param>
    public static string FileOf(string place, bool isTurned) => $"made/surroundings/{place}{(isTurned ? "_r" : "")}.webp";

    /// <summary>The way into which a place of the picture looks, counted from its top left.</summary>
    internal static Vector3 WayAt(int x, int y)
    {
        var at = new Vector2(x + 0.5f, Size - y - 0.5f) / Size * 2 - Vector2.One;
        var up = 1 - MathF.Abs(at.X) - MathF.Abs(at.Y);
        if (up < 0)
            at = (Vector2.One - Vector2.Abs(new(at.Y, at.X))) * new Vector2(MathF.CopySign(1, at.X), MathF.CopySign(1, at.Y));
        return Vector3.Normalize(new(at.X, up, at.Y));
    }
}
