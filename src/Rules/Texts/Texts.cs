using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorel;

/// <summary>
/// Everything that the player reads, in the player's language: finds a text by its key, chooses plural forms, fills in parameters.
/// </summary>
public sealed partial class Texts
{
    const string GenitiveLocalizationKeyPostfix = "_genetive";
    const string ShownForMissing = "!!!!";

    static readonly NumberFormatInfo commas = new() { NumberDecimalSeparator = "," };

    readonly Config config;

    // Texts are cleaned when they are first asked for, so that asking again costs nothing.
    readonly Dictionary<string, string?> known = [];

    public Texts(Config config)
    {
        this.config = config;
        config.LocaleChanged += LanguageChanged;
        LanguageChanged();
    }

    /// <summary>The language in capitals, as the language files write it.</summary>
    public string Localization { get; private set; } = "EN";

    /// <summary>For testers: missing texts show as their keys or as "!!!!" instead of nothing.</summary>
    public bool ShowsMissing { get; set; }

    /// <summary>How the language writes what stands behind the whole number: 0,6 or 0.6.</summary>
    public NumberFormatInfo Fractions => Localization is "RU" or "DE" or "FR" or "ES" or "IT" or "PTBR" or "VI" ? commas : NumberFormatInfo.InvariantInfo;

    /// <summary>What stands for a text that does not exist.</summary>
    public string Empty => ShowsMissing ? ShownForMissing : "";

    /// <summary>Puts whole classes of texts into the language that is loaded now.</summary>
    public void LocalizeMessagesInTypes(params ReadOnlySpan<TextClass> classes)
    {
        foreach (var one in classes)
            one.Localize(this);
    }

    /// <summary>The text of a key.</summary>
    /// <param name="returnGenitiveIfExists">Prefers the text's genitive, for languages that have one.</param>
    public string GetLocalizedL10NInfo(string? key, bool returnGenitiveIfExists = false, bool keyIfNotFound = false)
    {
        if (string.IsNullOrEmpty(key))
            return Empty;
        var text = (returnGenitiveIfExists ? Find(key + GenitiveLocalizationKeyPostfix) : null) ?? Find(key);
        if (text != null)
            return text.Length > 0 ? text : Empty;
        if (GlobalConstants.HintsStrings.GetPreloaderMessages(config.CurrentLocale).GetValueOrDefault(key) is { } builtIn)
            return Clean(builtIn);
        return keyIfNotFound || ShowsMissing ? key : Empty;
    }

    /// <summary>The language file's entry of a key; null when there is none.</summary>
    public JsonMap? GetL10NItem(string key) => config.Locale<JsonMap>("l10n", key) is { Count: > 0 } item ? item : null;

    /// <summary>The text of the key, or the key itself.</summary>
    public string GetLocalizedOrInputValue(string text) => GetLocalizedL10NInfo(text) is var found && found != Empty ? found : text;

    /// <summary>Fills the parameters in only when there is one for each placeholder.</summary>
    public string GetLocalizedL10NInfoWithParams(string? key, params string?[] parameters)
    {
        if (string.IsNullOrEmpty(key))
            return "";
        var text = GetLocalizedL10NInfo(key);
        return text != Empty && Placeholder().Count(text) == parameters.Length ? Fill(text, parameters) : text;
    }

    public string GetLocalizedOrInputValueWithParams(string text, params string?[] parameters) =>
        GetPluralized(GetLocalizedOrInputValue(text), parameters);

    /// <summary>Puts the parameters themselves into the player's language first, in the caller's array.</summary>
    public string GetLocalizedOrInputValueWithLocalizedParams(string text, params string[] parameters)
    {
        for (var i = 0; i < parameters.Length; i++)
            parameters[i] = GetLocalizedOrInputValue(parameters[i]);
        return GetLocalizedOrInputValueWithParams(text, parameters);
    }

    public string Format(string text, IReadOnlyList<object?>? parameters) =>
        GetLocalizedOrInputValueWithParams(text, [.. (parameters ?? []).Select(StringUtils.TextForm)]);

    /// <summary>Chooses plural forms, each behind its number, and fills the parameters in.</summary>
    public string GetPluralized(string? text, params string?[] parameters) => Pluralized(text, false, parameters);

    /// <summary>The same without the numbers of the plural forms.</summary>
    public string GetPluralizedWithoutDigitalValue(string? text, params string?[] parameters) => Pluralized(text, true, parameters);

    /// <summary>Chooses plural forms and leaves placeholders alone.</summary>
    public string ControlPluralInOneFewManyOtherFormat(string? text, bool withoutDigitalValue, params string?[] parameters) =>
        PluralForms.Resolve(text ?? "", parameters, withoutDigitalValue ? null : ToDigitNumber, config.IsRtlLocale, Localization.ToLowerInvariant());

    // The number with the name of what is counted, such as "3 days".

    public string GetPluralOfTimeMemberTypeEnum(int count, TimeMemberType value) =>
        PluralOf("tmtpl_" + value, value, count, withoutDigitalValue: false, genetive: false);

    public string GetPluralOfResorceTypeEnum(int count, ResourceType value, bool withoutDigitalValue = false, bool genetive = false) =>
        PluralOf(value == ResourceType.redmin ? "rtpl_spice" : "rtpl_" + value, value, count, withoutDigitalValue, genetive);

    public string GetPluralOfCrystalTypeEnum(int count, CrystalType value, bool withoutDigitalValue = false, bool genetive = false) =>
        PluralOf("crtpl_" + value, value, count, withoutDigitalValue, genetive);

    public string GetPluralOfRarityTypeEnum(int count, Vorrak.RarityType value, bool withoutDigitalValue = false, bool genetive = false) =>
        PluralOf("rt_" + value.ToString().ToLowerInvariant(), value, count, withoutDigitalValue, genetive);

    public string GetArenaName(string code, string? nameFromConfig) => NameOf(GlobalConstants.ArenaNameLocalizationPrefix + code, nameFromConfig);

    public string GetCardName(string code, string? nameFromConfig) => NameOf("name_" + code, nameFromConfig);

    public string GetSpecialOfferItemName(string code) => NameOrKey(GlobalConstants.SpecialOfferItemPrefix, code);

    public string GetSpecialOfferTypeName(string type) => NameOrKey(GlobalConstants.SpecialOfferTypePrefix, type);

    // What the player calls a value; its own name when there is none.

    public string GetLocalizedEnumTypeValueRarityType(Vorrak.RarityType value) => NameOf("rarity_", value);

    /// <param name="value">The speed's name; battles know it as a number.</param>
    public string GetLocalizedEnumTypeValueSpeedType(Enum value) => NameOf("speed_type_", value);

    public string GetLocalizedEnumTypeValueSquadType(SquadType value) => NameOf("sqtlv_", value);

    public string GetLocalizedEnumTypeValueSquadMemberRole(SquadMemberRole value) => NameOf("sqmrlv_", value);

    public string ToDigitNumber(int number) => ToDigitNumber(number.ToString(CultureInfo.InvariantCulture));

    public string ToDigitNumber(string number) => TextHelper.GroupDigits(number, config.CurrentLocale == "ko" ? ',' : TextHelper.NonBreakingSpace);

    public string ToDigitNumber(float number)
    {
        // A decimal knows no exponent, but ends earlier.
        if (!(Math.Abs(number) < (float)decimal.MaxValue))
            return number.ToString(CultureInfo.InvariantCulture);
        var parts = ((decimal)number).ToString(CultureInfo.InvariantCulture).Split('.');
        parts[0] = ToDigitNumber(parts[0]);
        return string.Join(Fractions.NumberDecimalSeparator, parts);
    }

    string PluralOf(string key, Enum value, int count, bool withoutDigitalValue, bool genetive)
    {
        var text = GetLocalizedL10NInfo(genetive ? key + GenitiveLocalizationKeyPostfix : key);
        return text == "" ? value.ToString() : ControlPluralInOneFewManyOtherFormat(text, withoutDigitalValue, count.ToString(CultureInfo.InvariantCulture));
    }

    string NameOf(string prefix, Enum value) => GetLocalizedL10NInfo(prefix + value) is { Length: > 0 } name ? name : value.ToString();

    string NameOf(string key, string? nameFromConfig) =>
        GetLocalizedL10NInfo(key) is var name && name != Empty || string.IsNullOrEmpty(nameFromConfig) ? name : nameFromConfig;

    string NameOrKey(string prefix, string code) =>
        GetLocalizedL10NInfo(prefix + code) is var name && name != Empty || code == "" ? name : prefix + code;

    void LanguageChanged()
    {
        known.Clear();
        Localization = config.CurrentLocale?.ToUpperInvariant() ?? "EN";
    }

    // Null without an entry, nothing when the entry lacks this language.
    string? Find(string key)
    {
        if (!known.TryGetValue(key, out var text))
        {
            var item = GetL10NItem(key);
            text = item == null ? null : ControlRtlParmBrackets(Clean(StringUtils.TextForm(item.GetValueOrDefault(Localization))));
            known[key] = text;
        }
        return text;
    }

    string Clean(string text) =>
        // Language files hold the apostrophe of an old Windows character set.
        Ordinals(text.Replace('\u0092', '\'')).Replace("\\n", "\n");

    bool IsEnglish => Localization == "EN";

    string Ordinals(string text) => IsEnglish ? EnglishNumbers.Mark(text) : text;

    // Editing from right to left turns the braces of {0} round.
    string ControlRtlParmBrackets(string text) => config.IsRtlLocale ? TurnedPlaceholder().Replace(text, "{${d}}") : text;

    string Pluralized(string? text, bool withoutDigitalValue, string?[] parameters) =>
        Ordinals(Fill(ControlPluralInOneFewManyOtherFormat(text, withoutDigitalValue, parameters), parameters));

    static string Fill(string text, string?[] parameters)
    {
        if (!text.Contains('{') && !text.Contains('}'))
            return text;
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, parameters);
        }
        catch (FormatException e)
        {
            wzLog.Error(e);
            return text;
        }
    }

    [GeneratedRegex(@"\{\d+\}")]
    private static partial Regex Placeholder();

    [GeneratedRegex(@"[{](?<d>\d)[{]|[}](?<d>\d)[}]")]
    private static partial Regex TurnedPlaceholder();
}
