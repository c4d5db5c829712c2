namespace Vantorel;

/// <summary>Random numbers between -1 and 1, always the same ones for a seed.</summary>
struct Noise(uint seed)
{
    uint state = seed * 2654435761u | 1;

    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / 2147483648f);
    }
}
