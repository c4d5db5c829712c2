using System.Numerics;

namespace Vantorel.Engine;

/// <summary>One card of light or haze.</summary>
public sealed class Glow
{
    public ParticleLook Look { get; set; }

    public Vector3 At { get; set; }

    /// <summary>Where it ends, if it is a shaft between two points and no card that faces the camera.</summary>
    public Vector3? To { get; set; }

    /// <summary>Width and height; of a shaft the widths at both ends.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    public Vector4 Color { get; set; } = Vector4.One;

    /// <summary>At the end of a shaft.</summary>
    public Vector4? EndColor { get; set; }

    /// <summary>1 only lights up what lies behind it, 0 covers it.</summary>
    public float Light { get; set; }
}
