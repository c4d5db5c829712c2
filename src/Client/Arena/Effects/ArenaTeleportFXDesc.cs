using System.Numerics;

namespace Vorrak;

/// <summary>How a kind of actor is built up by the light of its arrival.</summary>
public sealed class ArenaTeleportFXDesc
{
    /// <summary>The height up to which the body stands already, at the beginning and at the end, in metres.</summary>
    public Vector2 IncinerationRange;
}
