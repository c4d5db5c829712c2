namespace Vantorel.Engine;

/// <summary>
/// All sounds of the game by name, read from the texts in content/sounds. A sound can have several takes, so that it does
/// not tire the ear when it comes often: "name", "name_2", "name_3" are clips of their own.
/// </summary>
public static class SoundBook
{
    static Dictionary<string, SoundEntry>? entries;
    static Dictionary<string, AudioClip>? clips;

    /// <summary>Every sound once, with what the game has to know to play it.</summary>
    public static IReadOnlyCollection<SoundEntry> Entries => All().Values;

    public static SoundEntry? Find(string name) => All().GetValueOrDefault(name);

    /// <summary>A sound or one of its takes; null when there is none of that name.</summary>
    public static AudioClip? Clip(string name)
    {
        clips ??= All().Values.SelectMany(e => e.Takes).ToDictionary(c => c.Name);
        return clips.GetValueOrDefault(name);
    }

    static Dictionary<string, SoundEntry> All() => entries ??= SoundBookReader.Read(ContentFolder.Files("sounds", ".xml"));
}

/// <summary>A sound as the game plays it.</summary>
/// <param name="Takes">The clips to choose from.</param>
/// <param name="Group">The mixer group that it belongs to.</param>
/// <param name="Limit">The most that sound at once; 0 for no limit.</param>
public sealed record SoundEntry(string Name, IReadOnlyList<AudioClip> Takes, string Group, bool Loop, int Limit);
