using Vantorel.Engine;

namespace Vorrak;

/// <summary>The edge of a body that is being built up by light.</summary>
public sealed class ArenaTeleportFxHolder
{
    public const string INSTANCE_PATH = "ArenaTeleportFxHolder";

    /// <summary>Its colours from the outside in, for the player's own side and for the other one.</summary>
    public Texture? GradientBlue, GradientRed;

    /// <summary>In metres.</summary>
    public float IncinerationWide;
}
