namespace Vantorel;

/// <summary>What one voice plays in a sound.</summary>
sealed record SoundPart(Voice Voice, IReadOnlyList<ScoreNote> Notes)
{
    /// <summary>Beats after which the part begins.</summary>
    public float At { get; init; }

    /// <summary>A factor for its loudness.</summary>
    public float Level { get; init; } = 1;

    /// <summary>From -1, left, to 1, right.</summary>
    public float Pan { get; init; }

    /// <summary>Semitones that everything is played higher.</summary>
    public float Up { get; init; }

    /// <summary>Seconds that each note may come too late, by chance: people and clockwork are never quite together.</summary>
    public float Loose { get; init; }

    /// <summary>Plays the notes so many times; the curves go from 0, the first time, to 1, the last.</summary>
    public int Times { get; init; } = 1;

    /// <summary>Beats from one time to the next.</summary>
    public Curve Every { get; init; } = Curve.Constant(0);

    /// <summary>Semitones higher at each time.</summary>
    public Curve Slide { get; init; } = Curve.Constant(0);

    /// <summary>A factor for the loudness of each time.</summary>
    public Curve Swell { get; init; } = Curve.Constant(1);
}
