using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What holds for all labels.</summary>
public sealed class WzTextSettings : Thing
{
    /// <summary>For labels that name no style.</summary>
    public WzFontStyle defaultFontStyle = null!;

    public Vector4 grayscaleColor;
}
