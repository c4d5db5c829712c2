using System.Globalization;
using System.Text;

namespace Vantorel.Engine;

/// <summary>
/// All sounds of the game by name, as the build has made them from the texts in content/sounds. A sound can have several takes, so that it
/// does not tire the ear when it comes often: "name", "name_2", "name_3" are clips of their own.
/// </summary>
public static class SoundBook
{
    static Dictionary<string, SoundEntry>? entries;
    static Dictionary<string, AudioClip>? clips;

    /// <summary>Every sound once, with what the game has to know to play it.</summary>
    public static IReadOnlyCollection<SoundEntry> Entries => All.Values;

    public static SoundEntry? Find(string name) => All.GetValueOrDefault(name);

    /// <summary>A sound or one of its takes; null when there is none of that name.</summary>
    public static AudioClip? Clip(string name)
    {
        clips ??= All.Values.SelectMany(e => e.Takes).ToDictionary(c => c.Name);
        return clips.GetValueOrDefault(name);
    }

    static Dictionary<string, SoundEntry> All => entries ??= Encoding.UTF8.GetString(ContentFolder.Bytes(SoundFile.List))
        .Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(SoundEntry.Read).ToDictionary(e => e.Name);
}

/// <summary>A sound as the game plays it.</summary>
/// <param name="Takes">The clips to choose from.</param>
/// <param name="Group">The mixer group that it belongs to.</param>
/// <param name="Limit">The most that sound at once; 0 for no limit.</param>
public sealed record SoundEntry(string Name, IReadOnlyList<AudioClip> Takes, string Group, bool Loop, int Limit)
{
    /// <summary>A line of the list: name, group, loop, limit, channels, and the seconds of each take.</summary>
    internal static SoundEntry Read(string line)
    {
        var words = line.Split('\t');
        var (name, channels) = (words[0], int.Parse(words[4], CultureInfo.InvariantCulture));
        return new SoundEntry(name, [.. words[5..].Select(Take)], words[1], words[2] == "loop", int.Parse(words[3], CultureInfo.InvariantCulture));

        AudioClip Take(string seconds, int number) =>
            new(TakeName(name, number), channels, float.Parse(seconds, CultureInfo.InvariantCulture),
                () => SoundFile.Read(() => ContentFolder.Open(SoundFile.Of(name)), number));
    }

    internal static string TakeName(string sound, int number) => number == 0 ? sound : $"{sound}_{number + 1}";
}
