namespace Vantorel.Engine;

/// <summary>The pictures that particles, trails and lines are made of. They are white; the emitter gives the colour.</summary>
public enum ParticleLook
{
    /// <summary>A spot of light without an edge.</summary>
    Soft,
    Disc,
    Ring,
    /// <summary>The four-pointed spark.</summary>
    Star,
    Puff,
    /// <summary>Soft on two sides: streaks, columns, trails.</summary>
    Streak,
    Shadow,
    Shard,
    /// <summary>Shadow and ring under the feet of a crew: a circle for blue, an octagon for red.</summary>
    BlueFeet,
    RedFeet,
    Scorch,
    Plus,
    Rays,
    /// <summary>The dial of a clock.</summary>
    Dial,
    Box,
    /// <summary>Another puff.</summary>
    Cloud,
    /// <summary>A thin sickle: gusts and blows.</summary>
    Arc,
    /// <summary>Lightning, upright.</summary>
    Bolt,
    /// <summary>A moth from above, its head up.</summary>
    Moth,
    /// <summary>A thin ring with sharp edges: it tells a radius exactly.</summary>
    Hoop,
    /// <summary>A disc with a sharp edge that is clearer in its middle: puddles and fields.</summary>
    Pool,
    Flake,
    /// <summary>Three arms that wind inwards.</summary>
    Spiral,
    /// <summary>What is screwed onto a bolt.</summary>
    Nut,
    /// <summary>What a nut is screwed onto.</summary>
    Screw,
    /// <summary>The rings of the sides without a shadow in them.</summary>
    BlueRing,
    RedRing,
    /// <summary>All of the material's own picture.</summary>
    Picture,
}
