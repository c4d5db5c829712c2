/*
 * Maps what a device calls its language to the code of our texts, and that code to the icon of a
 * flag. A lookup goes in two steps: languageMap turns "German" or "de" into "de", and
 * LanguageToIconsMap turns "de" into 80004. Both maps compare keys exactly, so "DE" is not found.
 * Vietnamese, Farsi and Hindi have texts but no flag, so the second step needs a check for a
 * missing key.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    /// <summary>The languages of devices, by name or code, and the texts that they get.</summary>
    public static readonly IReadOnlyDictionary<string, string> languageMap = new Dictionary<string, string>
    {
        ["English"] = "en",
        ["en"] = "en",
        ["Russian"] = "ru",
        ["ru"] = "ru",
        ["Korean"] = "ko",
        ["ko"] = "ko",
        ["German"] = "de",
        ["de"] = "de",
        ["French"] = "fr",
        ["fr"] = "fr",
        ["Japanese"] = "ja",
        ["ja"] = "ja",
        ["Spanish"] = "es",
        ["es"] = "es",
        ["Italian"] = "it",
        ["it"] = "it",
        ["Portuguese"] = "ptbr",
        ["ptbr"] = "ptbr",
        ["ChineseSimplified"] = "zh",
        ["ChineseTraditional"] = "zh",
        ["Chinese"] = "zh",
        ["zh"] = "zh",
        ["Vietnamese"] = "vi",
        ["vi"] = "vi",
        ["Farsi"] = "fa",
        ["fa"] = "fa",
        ["Hindi"] = "hi",
        ["hi"] = "hi",
    };

    /// <summary>The flags of languages, as codes of their icons.</summary>
    public static class LanguageFlagIcons
    {
        public const int RussianFlag = 80001;
        public const int EnglishFlag = 80002;
        public const int FrenchFlag = 80003;
        public const int GermanFlag = 80004;
        public const int JapaneseFlag = 80005;
        public const int KoreanFlag = 80006;
        public const int ItalianFlag = 80007;
        public const int SpainFlag = 80008;
        public const int PtBrFlag = 80009;
        public const int ChineseFlag = 80010;

        /// <summary>
        /// These codes must equal the values of languageMap, or a language loses its flag;
        /// Portuguese is "ptbr", without a hyphen.
        /// </summary>
        public const string RussianLocale = "ru";
        public const string EnglishLocale = "en";
        public const string FrenchLocale = "fr";
        public const string GermanLocale = "de";
        public const string JapaneseLocale = "ja";
        public const string KoreanLocale = "ko";
        public const string ItalianLocale = "it";
        public const string SpainLocale = "es";
        public const string PtBrLocale = "ptbr";
        public const string ChineseLocale = "zh";

        public static readonly IReadOnlyDictionary<string, int> LanguageToIconsMap = new Dictionary<string, int>
        {
            [RussianLocale] = RussianFlag,
            [EnglishLocale] = EnglishFlag,
            [FrenchLocale] = FrenchFlag,
            [GermanLocale] = GermanFlag,
            [JapaneseLocale] = JapaneseFlag,
            [KoreanLocale] = KoreanFlag,
            [ItalianLocale] = ItalianFlag,
            [SpainLocale] = SpainFlag,
            [PtBrLocale] = PtBrFlag,
            [ChineseLocale] = ChineseFlag,
        };

        /// <summary>
        /// Keep this below LanguageToIconsMap: static fields are set in the order in which they are
        /// written, and above it the map would still be null. The list is a copy, so it holds the
        /// icons that the map has at that moment.
        /// </summary>
        public static readonly IReadOnlyList<int> FlagsIconCodesList = [.. LanguageToIconsMap.Values];
    }
}
