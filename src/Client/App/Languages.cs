using Vantorel.Engine;

namespace Vantorel;

/// <summary>Which language the player reads: their own choice, else that of the device, as far as the game has it.</summary>
static class Languages
{
    const string Usual = "en";

    /// <summary>The game's typeface has no letters for these.</summary>
    static readonly string[] OtherScripts = ["ko", "ja", "zh", "hi", "fa"];

    static ConfigConstants Constants => RulesContext.Client.Config.Constants;

    /// <summary>As a code; nobody asks here whether the game has texts in it.</summary>
    public static string Preferred()
    {
        var choice = Prefs.GetString(UserInfo.LOCALE_SET_KEY, "");
        return GlobalConstants.languageMap.GetValueOrDefault(choice != "" ? choice : SystemLanguageHelper.CurrentLanguage(), Usual);
    }

    /// <summary>The one in which the game speaks before it has read its texts.</summary>
    public static string OfStart() => Preferred() is var language && OtherScripts.Contains(language) ? Usual : language;

    /// <summary>The language to load. Before there is a configuration, nobody knows which ones there are.</summary>
    public static string Current() =>
        Preferred() is var language && (Constants.supported_languages?.Contains(language) ?? true) && IsDrawn(language) ? language : Usual;

    /// <summary>Whether the game's typefaces have the language's letters. Nobody wants to read rows of boxes.</summary>
    public static bool IsDrawn(string language) =>
        language == Usual || GlobalConstants.HintsStrings.GetPreloaderMessages(language).Values.All(CharsFilterHelper.ContainsAll);

    public static IReadOnlyList<string> SupportedOfWindowsStore() =>
        Constants.supported_languages_wsa is { Count: > 0 } own ? own : Constants.supported_languages ?? [];

    /// <summary>Starts the game anew in that language, for good.</summary>
    public static void Change(string locale)
    {
        Prefs.Set(UserInfo.LOCALE_SET_KEY, locale);
        Prefs.Save();
        var config = RulesContext.Client.Config;
        // The loading screen and the login come before the texts.
        (config.CurrentLocale, config.LocaleLoaded) = (OfStart(), false);
        // They are kept as they were shown.
        UserProfileHelper.ResetAllProfiles();
        App.get.RestartApp(false);
    }
}
