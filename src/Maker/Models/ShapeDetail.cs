namespace Vantorel;

/// <summary>How finely shapes are cut for one density.</summary>
readonly record struct ShapeDetail(ModelDensity Density)
{
    /// <summary>Smaller than five pixels in a battle: left out there, unless it is lit.</summary>
    public const float LeastSize = 0.19f;

    bool Coarse => Density == ModelDensity.Battle;
    bool Fine => Density == ModelDensity.Portrait;

    public int Segments(int written) =>
        Fine && written >= 5 ? (int)MathF.Ceiling(written * 1.7f)
        : !Coarse ? written
        : written switch { >= 12 => 9, >= 10 => 7, >= 8 => 6, >= 6 => 5, >= 5 => 4, _ => written };

    /// <summary>From pole to pole of a ball.</summary>
    public int BallRings(int written) => Fine ? (int)(written * 1.6f) : !Coarse ? written : written >= 6 ? 4 : written >= 4 ? 3 : written;

    /// <summary>Around the wire of a ring.</summary>
    public int WireSides(int written) => Fine ? (int)(written * 1.6f) : !Coarse ? written : written > 5 ? 4 : written >= 4 ? 3 : written;

    /// <summary>A thin ring is no more than a band in a battle.</summary>
    public bool IsBand(float thickness) => Coarse && thickness < 0.075f;

    /// <summary>A cut edge that nobody could see is none.</summary>
    public float Bevel(float written, float leastSeen) => Coarse && written < leastSeen ? 0 : written;

    /// <summary>The edges of a flat thing, by half its thickness.</summary>
    public float RimBevel(float written, float halfDepth) => Coarse && halfDepth < 0.12f ? 0 : written;

    public int Bends(int written) => Fine ? Math.Max(3, written * 2) : written;
}
