using System.Text.RegularExpressions;

namespace Vantorel;

/// <summary>
/// The language files that the game serves: English from its table, any other from its folder in content/texts. The build refuses one that lacks a text.
/// Drafts are still being written, lie in a folder of their own, and are English where they lack a text.
/// </summary>
public static partial class LanguageFiles
{
    const string Folder = "texts", English = "en", BeforeTheGame = "start", DraftsFolder = "drafts";

    /// <summary>The languages that a player can choose.</summary>
    public static IReadOnlyList<string> Locales { get; } = [English, .. FoldersIn(Folder).Except([English, BeforeTheGame, DraftsFolder])];

    /// <summary>Those that only testers can choose.</summary>
    public static IReadOnlyList<string> Drafts { get; } = [.. FoldersIn($"{Folder}/{DraftsFolder}").Except(Locales)];

    /// <summary>The file of one language, as <see cref="Config.LoadLocaleFromJSON"/> reads it.</summary>
    public static JsonMap Read(string locale) => new()
    {
        ["l10n"] = locale == English ? Entries(locale, GlobalConstants.EnglishTexts.Select(text => KeyValuePair.Create(text.Key, (object?)text.Text)))
            : Drafts.Contains(locale) ? OfDraft(locale, TextsIn($"{Folder}/{DraftsFolder}/{locale}"))
            : Entries(locale, TextsIn($"{Folder}/{locale}")),
    };

    internal static JsonMap OfDraft(string locale, IEnumerable<KeyValuePair<string, object?>> texts)
    {
        var all = GlobalConstants.EnglishTexts.ToDictionary(text => text.Key, text => (object?)text.Text);
        foreach (var (key, text) in texts)
            // What English says by now may need other parameters than it did when this was written.
            if (!all.TryGetValue(key, out var english) || Parameters(english).SetEquals(Parameters(text)))
                all[key] = text;
        return Entries(locale, all);
    }

    static JsonMap Entries(string locale, IEnumerable<KeyValuePair<string, object?>> texts)
    {
        var (language, entries) = (locale.ToUpperInvariant(), new JsonMap());
        foreach (var (key, text) in texts)
            entries[key] = new JsonMap { [language] = text };
        return entries;
    }

    static IEnumerable<KeyValuePair<string, object?>> TextsIn(string folder) => ContentFolder.Files(folder, ".json").SelectMany(ContentFolder.Map);

    static IEnumerable<string> FoldersIn(string folder) =>
        ContentFolder.Files(folder, ".json").Select(file => file[(folder.Length + 1)..].Split('/')[0]).Distinct();

    static HashSet<string> Parameters(object? text) => [.. Parameter().Matches(text as string ?? "").Select(match => match.Groups[1].Value)];

    [GeneratedRegex(@"\{(\d+)")]
    private static partial Regex Parameter();
}
