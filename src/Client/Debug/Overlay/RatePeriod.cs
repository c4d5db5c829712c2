/*
 * Keeps running sums instead of the rates; Mean divides by their number, not by Seconds, and is 0
 * while empty.
 */
namespace Vantorel;

/// <summary>Rates that were seen over some time.</summary>
struct RatePeriod
{
    float sum;

    public int Count { get; private set; }
    public float Seconds { get; private set; }
    public readonly float Mean => Count == 0 ? 0 : sum / Count;

    public void Add(float rate, float seconds) => (sum, Count, Seconds) = (sum + rate, Count + 1, Seconds + seconds);
}
