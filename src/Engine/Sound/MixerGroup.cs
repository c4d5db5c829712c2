namespace Vantorel.Engine;

/// <summary>Sounds that are turned up and down together, as part of a larger group.</summary>
public sealed class MixerGroup : Thing
{
    internal MixerGroup(string name, MixerGroup? parent, string? level)
    {
        Name = name;
        Parent = parent;
        LevelName = level;
    }

    public MixerGroup? Parent { get; }

    /// <summary>The name under which the game reads and writes the level; null for a group that has none of its own.</summary>
    public string? LevelName { get; }

    /// <summary>Decibels; 0 leaves the sounds as they are, -80 is silence.</summary>
    public float Level { get; internal set; }

    internal float Gain => (Level <= Mixer.Silence ? 0 : SoundUnits.Decibels(Level)) * (Parent?.Gain ?? 1);
}
