using System.Numerics;

namespace Vorrak;

/// <summary>What a preview of somebody looks like.</summary>
public sealed class ArenaGhostFxHolder
{
    public const string INSTANCE_PATH = "ArenaGhostFxHolder";

    /// <summary>The colour with which his own colours are multiplied, and how much of him can be seen.</summary>
    public Vector4 FillColor = Vector4.One;
    public float GhostMinFillLevel = 0.5f;
}
