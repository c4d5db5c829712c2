namespace Vantorel;

/// <summary>How a sound is made, and how the game is to play it. It stands as text in content/sounds.</summary>
sealed record SoundRecipe(string Name)
{
    public IReadOnlyList<SoundPart> Parts { get; init; } = [];

    /// <summary>Beats a minute.</summary>
    public float Tempo { get; init; } = 60;

    /// <summary>Begins again without a seam.</summary>
    public bool Loop { get; init; }

    /// <summary>The length of a loop, in beats.</summary>
    public float Beats { get; init; }

    /// <summary>How loud the loudest moment is, in decibels below all that fits: -30 a tick, -24 a click, -16 a fanfare.</summary>
    public float Loud { get; init; }

    /// <summary>How much of a room is heard, from 0 to 1, and the seconds until it is silent.</summary>
    public (float Share, float Seconds) Room { get; init; }

    /// <summary>Warms and thickens: 0 leaves it as it is.</summary>
    public float Drive { get; init; }

    public bool Stereo { get; init; }

    /// <summary>Decides everything that is left to chance.</summary>
    public uint Seed { get; init; }

    /// <summary>Seconds after which it has faded away at the latest.</summary>
    public float Cut { get; init; } = float.MaxValue;

    /// <summary>So many versions, which differ in chance and by up to <see cref="Spread"/> semitones.</summary>
    public int Takes { get; init; } = 1;

    public float Spread { get; init; }

    /// <summary>The mixer group that it is played in.</summary>
    public string Group { get; init; } = "";

    /// <summary>The most that sound at once; 0 for no limit.</summary>
    public int Limit { get; init; }

    public int Channels => Stereo ? 2 : 1;

    public IEnumerable<SoundRecipe> AllTakes => Enumerable.Range(0, Takes).Select(Take);

    public float Length => Loop ? Beats * 60 / Tempo : MathF.Min(Cut, SoundRenderer.LengthOf(this));

    SoundRecipe Take(int take) => take == 0 ? this : this with
    {
        Seed = Seed + (uint)take * 101,
        Parts = [.. Parts.Select(p => p with { Up = p.Up + Spread * ((take & 1) == 0 ? take : -take) / Takes })],
    };
}
