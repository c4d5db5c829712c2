namespace Vantorel.Engine;

/// <summary>How an image fills its rectangle.</summary>
public enum ImageType
{
    /// <summary>The whole sprite as large as the rectangle.</summary>
    Simple,
    /// <summary>Corners keep their size, edges and middle are stretched.</summary>
    Sliced,
    /// <summary>Corners keep their size, edges and middle are repeated, always whole.</summary>
    Tiled,
    /// <summary>A part of it, as large as the fill amount. A sprite with borders keeps its ends.</summary>
    Filled,
}
