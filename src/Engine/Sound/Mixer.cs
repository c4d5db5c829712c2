namespace Vantorel.Engine;

/// <summary>
/// Everything that is heard. Once a frame it hands a snapshot of all playing sounds to the thread that mixes them; that
/// thread never sees a living object.
/// </summary>
public static class Mixer
{
    /// <summary>The level, in decibels, from which on down nothing is heard.</summary>
    public const float Silence = -80;

    // Seconds that the loudspeakers may be behind.
    const double LongestDelay = 0.3;

    static readonly MixerGroup Master = new("Master", null, "MasterVolume");
    static readonly MixerGroup Sounds = new("Sounds", Master, "SoundsVolume");
    static readonly MixerGroup[] Groups =
    [
        Master,
        new("Music", Master, "MusicVolume"),
        Sounds,
        new("ArenaSounds", Sounds, "ArenaSoundsVolume"),
        new("HiPriorityArenaSounds", Sounds, "HiPrioritySoundsVolume"),
        new("Cockpit", Sounds, "CockpitSoundsVolume"),
        new("UI", Sounds, null),
    ];

    static readonly List<SoundPlayer> Players = [];
    static readonly List<(Sounding Sound, double Until)> Ending = [];
    static readonly SoundMix Mix = new();
    static double lastStep;

    /// <summary>The ears. Without them every sound is heard as if it were near.</summary>
    public static SceneObject? Listener { get; set; }

    public static MixerGroup? Group(string name) => Array.Find(Groups, g => g.Name == name);

    internal static IEnumerable<string> GroupNames => Groups.Select(g => g.Name);

    /// <summary>A group's level by the level's own name; false when there is none of that name.</summary>
    public static bool Get(string level, out float decibels)
    {
        var group = Array.Find(Groups, g => g.LevelName == level);
        decibels = group?.Level ?? 0;
        return group != null;
    }

    public static void Set(string level, float decibels)
    {
        if (Array.Find(Groups, g => g.LevelName == level) is { } group)
            group.Level = decibels;
    }

    /// <summary>Lets the sounds out into the room. Without a device everything goes on as if it were heard.</summary>
    public static void Open() => AudioDevice.Open(Mix);

    public static void Close() => AudioDevice.Close();

    internal static void Add(SoundPlayer player)
    {
        if (!Players.Contains(player))
            Players.Add(player);
    }

    internal static void Step()
    {
        var now = Clock.RealNow;
        var ears = Listener.OrNull();
        var next = Mix.Begin();
        for (var i = Players.Count - 1; i >= 0; i--)
        {
            var player = Players[i];
            var sound = player.IsPlaying ? player.Sounding(ears) : null;
            player.Go(now - lastStep);
            if (!player.IsPlaying)
            {
                Players.RemoveAt(i);
                // What has come to its end here may still be heard there.
                if (sound is { } rest)
                    Ending.Add((rest, now + LongestDelay));
            }
            else if (player.Sounding(ears) is { } heard)
                next.Add(heard);
        }
        Ending.RemoveAll(e => e.Until < Clock.RealNow);
        foreach (var (sound, _) in Ending)
            next.Add(sound);
        Mix.Hand(next);
        lastStep = now;
        AudioDevice.Step();
    }

    internal static void Reset()
    {
        Players.Clear();
        Ending.Clear();
        Mix.Clear();
        Listener = null;
        lastStep = 0;
        foreach (var group in Groups)
            group.Level = 0;
    }

    /// <summary>Mixes the next samples, left and right by turns. For tests, which have no device.</summary>
    internal static void Read(Span<float> into) => Mix.Read(into);
}
