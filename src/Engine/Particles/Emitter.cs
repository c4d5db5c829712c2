using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Where new particles begin, and which way they fly.</summary>
public enum EmitShape
{
    /// <summary>From a point along the object's z, up to <see cref="Emitter.Angle"/> degrees aside.</summary>
    Cone,
    /// <summary>To all sides.</summary>
    Ball,
    /// <summary>To all sides but down.</summary>
    Dome,
    /// <summary>Outwards over the ground.</summary>
    Circle,
    /// <summary>Somewhere in <see cref="Emitter.BoxSize"/>, along the object's z.</summary>
    Box,
}

/// <summary>How the picture of a particle stands in the world.</summary>
public enum Stance
{
    Camera,
    Ground,
    /// <summary>Drawn out along its flight; where it stands still, forward along the object's z.</summary>
    Streak,
    /// <summary>Rises from the particle, and turns to the camera about its own axis only.</summary>
    Column,
    /// <summary>As <see cref="Particle.Turn"/> says.</summary>
    Free,
}

/// <summary>One kind of particles in a system: when and where they come, how they move and how they look.</summary>
public sealed class Emitter
{
    /// <summary>How many come at once, <see cref="At"/> seconds after the system's beginning.</summary>
    public Amount Count { get; set; } = 0;
    public float At { get; set; }

    /// <summary>How many come each second.</summary>
    public Amount Rate { get; set; } = 0;

    public Amount Life { get; set; } = 1;
    public Amount Speed { get; set; } = 0;

    /// <summary>Metres.</summary>
    public Amount Size { get; set; } = 1;
    public Tint Color { get; set; } = Tint.White;

    /// <summary>Degrees at its birth, and degrees a second.</summary>
    public Amount Turn { get; set; } = 0;
    public Amount Spin { get; set; } = 0;

    public EmitShape Shape { get; set; }
    public float Angle { get; set; }
    public float Radius { get; set; }

    /// <summary>Metres along z over which a cone's particles begin.</summary>
    public float Length { get; set; }
    public Vector3 BoxSize { get; set; } = Vector3.One;

    /// <summary>Degrees of the circle that are used.</summary>
    public float Arc { get; set; } = 360;

    /// <summary>From the object, in its own space.</summary>
    public Vector3 Offset { get; set; }

    /// <summary>How quickly the air brakes it: with 5 most of its speed is gone after a fifth of a second.</summary>
    public float Drag { get; set; }

    /// <summary>Metres a second, each second, downwards.</summary>
    public float Gravity { get; set; }

    /// <summary>Metres a second upwards that the air does not brake.</summary>
    public float Rise { get; set; }

    /// <summary>A factor for its size over its life, from 0 to 1.</summary>
    public Curve? Grow { get; set; }

    /// <summary>A factor for its colour over its life.</summary>
    public Gradient? Fade { get; set; }

    public ParticleLook Look { get; set; } = ParticleLook.Soft;

    /// <summary>With 0 it covers what lies behind it, with 1 it is only light.</summary>
    public float Light { get; set; }

    public Stance Stance { get; set; }

    /// <summary>Height in sizes, or the length of a streak.</summary>
    public float Stretch { get; set; } = 1;

    /// <summary>How wide a streak's tail or a column's top is, and how opaque, as parts of its head's or its foot's.</summary>
    public float Tail { get; set; } = 1;
    public float TailOpacity { get; set; }

    /// <summary>Metres that it stands nearer to the camera than it is, so that bodies do not swallow it.</summary>
    public float Nearer { get; set; } = 2.2f;
}
