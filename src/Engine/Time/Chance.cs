namespace Vantorel.Engine;

/// <summary>Chance for what is only seen and heard. The battle has its own.</summary>
public static class Chance
{
    const int Steps = 1 << 24;

    static Random random = new();

    /// <summary>From then on the same numbers come in the same order, as pictures and tests need.</summary>
    public static void Seed(int seed) => random = new Random(seed);

    /// <summary>A whole number from the first up to, but not including, the second.</summary>
    public static int Range(int from, int below) => below <= from ? from : random.Next(from, below);

    /// <summary>A number between the two, either of them included.</summary>
    public static float Range(float from, float to) => from + (to - from) * (random.Next(Steps + 1) / (float)Steps);
}
