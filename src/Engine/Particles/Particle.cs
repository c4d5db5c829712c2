using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A living particle. Callers may read, change and write back all of it.</summary>
public struct Particle
{
    /// <summary>In the world, or in the space of the system's object.</summary>
    public Vector3 Position;
    public Vector3 Velocity;

    /// <summary>Degrees; what faces the camera turns by z alone.</summary>
    public Vector3 Turn;

    /// <summary>Degrees a second about z.</summary>
    public float Spin;

    /// <summary>Metres at its birth.</summary>
    public float StartSize;
    public Vector4 StartColor;

    /// <summary>Seconds it was given.</summary>
    public float StartLife;

    /// <summary>Seconds it still has. With 0 or less it is gone.</summary>
    public float Life;

    /// <summary>A number of its own, for those who want to know it again.</summary>
    public uint Seed;

    /// <summary>The number of the emitter whose look it has.</summary>
    public int Emitter;
}

/// <summary>What a caller decides about new particles; the emitter decides the rest.</summary>
public struct EmitParams
{
    public Vector3? Position;
    public Vector3? Velocity;
    public Vector3? Turn;
    public float? Size;
    public Vector4? Color;
    public float? Life;
    public uint? Seed;
    public int Emitter;
}
