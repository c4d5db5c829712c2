using System.Numerics;

namespace Vorrak;

/// <summary>What those look like who are not there yet: a body of light with an outline.</summary>
public sealed class ArenaGhostFxHolder
{
    public const string INSTANCE_PATH = "ArenaGhostFxHolder";

    public Vector4 FillColor = Vector4.One, OutlineColor = Vector4.One;

    /// <summary>How much the fill covers at least, and how wide the outline is, as parts of the whole.</summary>
    public float GhostMinFillLevel, OutlineWide;

    /// <summary>Over how many metres the ghost gives way to the body that arrives.</summary>
    public float GhostFadeoutWide;
}
