namespace Vantorel;

/// <summary>The language files that the game serves: English from its table, any other from content/texts once it is complete.</summary>
public static class LanguageFiles
{
    const string English = "en";

    /// <summary>The languages that a player can choose.</summary>
    public static IReadOnlyList<string> Locales { get; } =
        [English, .. ContentFolder.Files("texts", ".json")
            .Where(file => Path.GetDirectoryName(file) == "texts").Select(Path.GetFileNameWithoutExtension).Where(IsComplete!)!];

    /// <summary>The file of one language, as <see cref="Config.LoadLocaleFromJSON"/> reads it.</summary>
    public static JsonMap Read(string locale)
    {
        var language = locale.ToUpperInvariant();
        var entries = new JsonMap();
        if (locale == English)
            foreach (var (key, text) in GlobalConstants.EnglishTexts)
                entries[key] = new JsonMap { [language] = text };
        else
            foreach (var (key, text) in ContentFolder.Map($"texts/{locale}.json"))
                entries[key] = new JsonMap { [language] = text };
        return new JsonMap { ["l10n"] = entries };
    }

    // A player must not meet a screen that is half in one language.
    static bool IsComplete(string locale)
    {
        var texts = ContentFolder.Map($"texts/{locale}.json");
        var missing = GlobalConstants.EnglishTexts.Count(t => texts.GetValueOrDefault(t.Key) is not string);
        if (missing > 0)
            wzLog.Info(nameof(LanguageFiles), $"{locale} is not offered: {missing} texts are missing.");
        return missing == 0;
    }
}
