using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Somebody's hold on the pace of the game: a pause, slow motion or hurry, until he ends it. Of several the slowest wins, and without any the game runs
/// as usual. Nobody else sets the clock's pace.
/// </summary>
public sealed class PaceHold
{
    const float Usual = 1;

    static Dictionary<PaceHold, float> Holds => Registry.instance.Holds;

    /// <summary>What it asks for.</summary>
    public float Pace => Holds.GetValueOrDefault(this, Usual);

    /// <summary>The battle is left, or the program ends: whatever was held, was held there.</summary>
    public static void EndAll()
    {
        Holds.Clear();
        Apply();
    }

    /// <param name="pace">0 stops the game. The usual pace, which is 1, needs no hold, and ends this one.</param>
    public void Begin(float pace = 0)
    {
        if (pace == Usual)
            Holds.Remove(this);
        else
            Holds[this] = pace;
        Apply();
    }

    public void End() => Begin(Usual);

    static void Apply() => Clock.Scale = Holds.Count == 0 ? Usual : Holds.Values.Min();

    sealed class Registry : ClassSingleton<Registry>
    {
        public Dictionary<PaceHold, float> Holds { get; } = [];
    }
}
