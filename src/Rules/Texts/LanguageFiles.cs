namespace Vantorel;

/// <summary>
/// The language files that the game serves: English from its table, any other from its folder in content/texts. The build refuses one that lacks a text.
/// </summary>
public static class LanguageFiles
{
    const string Folder = "texts", English = "en", BeforeTheGame = "start";

    /// <summary>The languages that a player can choose.</summary>
    public static IReadOnlyList<string> Locales { get; } =
        [English, .. ContentFolder.Files(Folder, ".json").Select(file => file.Split('/')[1]).Distinct().Except([English, BeforeTheGame])];

    /// <summary>The file of one language, as <see cref="Config.LoadLocaleFromJSON"/> reads it.</summary>
    public static JsonMap Read(string locale)
    {
        var language = locale.ToUpperInvariant();
        var entries = new JsonMap();
        if (locale == English)
            foreach (var (key, text) in GlobalConstants.EnglishTexts)
                entries[key] = new JsonMap { [language] = text };
        else
            foreach (var (key, text) in ContentFolder.Files($"{Folder}/{locale}", ".json").SelectMany(ContentFolder.Map))
                entries[key] = new JsonMap { [language] = text };
        return new JsonMap { ["l10n"] = entries };
    }
}
