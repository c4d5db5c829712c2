namespace Vantorel;

/// <summary>The two ends of a range.</summary>
public class MinMax
{
    public float min, max;

    public MinMax() { }
    public MinMax(float min, float max) => (this.min, this.max) = (min, max);
    public MinMax(MinMax other) : this(other.min, other.max) { }
}
