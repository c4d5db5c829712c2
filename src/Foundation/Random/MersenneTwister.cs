namespace Vantorel;

/// <summary>
/// The seeded generator behind every draw that two machines must share: the same seed and the same calls give the same numbers.
/// MT19937 with the seeding of 1998, so its sequences differ from the later, more common seeding.
/// </summary>
public class MersenneTwister : Random
{
    public const uint DEFAULT_SEED = 5489;

    const int N = 624;
    const int M = 397;
    const uint MATRIX_A = 0x9908B0DF;
    const uint UPPER_MASK = 0x80000000;
    const uint LOWER_MASK = 0x7FFFFFFF;
    const uint TEMPERING_MASK_B = 0x9D2C5680;
    const uint TEMPERING_MASK_C = 0xEFC60000;
    const uint SEED_FACTOR = 69069;
    const double PerOutput = 1.0 / 4294967296.0;
    const double LargestOutput = 4294967295.0;

    readonly uint[] mt = new uint[N];
    int mti = N;

    public MersenneTwister() : this(DEFAULT_SEED) { }

    public MersenneTwister(uint seed)
    {
        mt[0] = seed;
        for (var i = 1; i < N; i++)
            mt[i] = SEED_FACTOR * mt[i - 1];
    }

    public override int Next() => Next(int.MaxValue);

    /// <summary>From 0 up to but not including the limit. A limit of 0 or 1 gives 0 and draws nothing.</summary>
    public override int Next(int maxValue)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(maxValue);
        return maxValue <= 1 ? 0 : (int)(maxValue * NextDouble());
    }

    /// <summary>From the first value up to but not including the second. Equal values draw nothing.</summary>
    public override int Next(int minValue, int maxValue)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(minValue, maxValue);
        return minValue == maxValue ? minValue : minValue + Next(maxValue - minValue);
    }

    public override double NextDouble() => GenerateUInt() * PerOutput;

    public override void NextBytes(byte[] buffer)
    {
        ArgumentNullException.ThrowIfNull(buffer);
        NextBytes(buffer.AsSpan());
    }

    public override void NextBytes(Span<byte> buffer)
    {
        foreach (ref var b in buffer)
            b = (byte)Next(256);
    }

    public virtual uint NextUInt() => GenerateUInt();

    // These two divide by 2^32 - 1, not by 2^32, and in this order: the order of every battle deck rests on it.
    // For the largest output they return the limit itself.

    public virtual uint NextUInt(uint maxValue) => (uint)(GenerateUInt() / (LargestOutput / maxValue));

    public virtual uint NextUInt(uint minValue, uint maxValue)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(minValue, maxValue);
        return (uint)(minValue + GenerateUInt() / (LargestOutput / (maxValue - minValue)));
    }

    protected override double Sample() => NextDouble();

    uint GenerateUInt()
    {
        if (mti >= N)
            Regenerate();
        var y = mt[mti++];
        y ^= y >> 11;
        y ^= (y << 7) & TEMPERING_MASK_B;
        y ^= (y << 15) & TEMPERING_MASK_C;
        return y ^ (y >> 18);
    }

    void Regenerate()
    {
        for (var i = 0; i < N - M; i++)
            mt[i] = mt[i + M] ^ Twist(mt[i], mt[i + 1]);
        for (var i = N - M; i < N - 1; i++)
            mt[i] = mt[i + M - N] ^ Twist(mt[i], mt[i + 1]);
        mt[N - 1] = mt[M - 1] ^ Twist(mt[N - 1], mt[0]);
        mti = 0;
    }

    static uint Twist(uint word, uint next)
    {
        var y = (word & UPPER_MASK) | (next & LOWER_MASK);
        return (y >> 1) ^ ((y & 1) == 0 ? 0 : MATRIX_A);
    }
}
