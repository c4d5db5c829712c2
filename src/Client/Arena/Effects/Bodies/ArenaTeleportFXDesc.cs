using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>How a kind of actor is built up by the light of its arrival.</summary>
public sealed class ArenaTeleportFXDesc
{
    /// <summary>The height above which the body stands there already, at the beginning and at the end, in metres.</summary>
    public Vector2 IncinerationRange;

    /// <summary>The grid that runs down the body: its lines, and the surface on which they are drawn, if that is not the usual one.</summary>
    public Texture? GridTexture;
    public Mesh? GridMesh;
}
