using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>How a bolt looks.</summary>
public sealed class LightningProperties
{
    /// <summary>In seconds.</summary>
    public float redrawPeriod = 0.02f;

    /// <summary>In metres.</summary>
    public float segmentLength = 0.2f;

    /// <summary>How far its points lie aside along the bolt's own axes, in metres, and which part of that from its source, 0, to its target, 1.</summary>
    public Vector3 randomness = new(1, 1, 0);
    public Curve curveRandomness = Curve.Constant(1);

    /// <summary>How much of that its glow follows, and how far the glow reaches beyond both ends, as a part of the length.</summary>
    public float glowDistortK = 1, glowEndsOffset = 0.5f;
}
