namespace Vantorel;

/// <summary>A language in the list of all, or the row that leads to the translators.</summary>
/// <param name="Translator">It is that row.</param>
public sealed record LanguageSelectItem(string LocaleName, string LanguageName, int FlagId, int ScrollIndex, bool Translator = false) : IScrollItemData
{
    public const string Usual = GlobalConstants.LanguageFlagIcons.EnglishLocale;

    const int NoFlag = -1;

    static readonly IReadOnlyList<string> DefaultLanguagesSet = [Usual];

    string? IScrollItemData.Name => null;

    public static IReadOnlyList<string> SupportedLanguages =>
        RulesContext.Client.Config.Constants.supported_languages is { Count: > 0 } languages ? languages : DefaultLanguagesSet;

    public static string NameOf(string locale) => L10N.GetLocalizedL10NInfo("lang_" + locale);

    public static LanguageSelectItem Of(string locale, int index) =>
        new(locale, NameOf(locale), GlobalConstants.LanguageFlagIcons.LanguageToIconsMap.GetValueOrDefault(locale, NoFlag), index);
}
