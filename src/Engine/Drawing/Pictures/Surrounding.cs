namespace Vantorel.Engine;

/// <summary>
/// What lies around a place, soft and small, for whatever has gloss to mirror. The picture is a sphere unfolded into a square: its middle is what lies above,
/// its corners what lies below.
/// </summary>
public static class Surrounding
{
    /// <summary>The one that is mirrored everywhere.</summary>
    public static Texture? Current { get; set; }

    /// <summary>Gloss mirrors it. The player may not want that.</summary>
    public static bool IsMirrored { get; set; } = true;

    internal static Texture? Seen => IsMirrored ? Current : null;

    /// <param name="isTurned">As the player of the red side sees that arena.</param>
    public static string FileOf(string place, bool isTurned) => $"made/surroundings/{place}{(isTurned ? "_r" : "")}.webp";
}
