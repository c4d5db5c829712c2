namespace Vantorel.Engine;

/// <summary>What everything that makes, plays or measures sound agrees on.</summary>
static class SoundUnits
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 44100;

    public static int Samples(float seconds) => (int)MathF.Ceiling(seconds * Rate);

    /// <summary>The factor that a level in decibels stands for.</summary>
    public static float Decibels(float level) => MathF.Pow(10, level / 20);
}
