using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorel.Engine;

/// <summary>A corner of a flat picture: interface, particles, bars, painted ground.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector3 position, Vector2 uv, Rgba color)
{
    public Vector3 Position = position;
    public Vector2 UV = uv;
    public Rgba Color = color;
}
