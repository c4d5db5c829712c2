/*
 * Guards the English texts and the lists of languages against gaps and slips. Configuration and
 * texts are read once into static fields that the tests share. Some tests build the keys that must
 * exist from enums, configuration and text classes, while others go through the wording itself for
 * parameters, colour tags, forbidden words and length. Most checks over many texts gather or name
 * the offending keys, so that a failure says what to mend.
 */
using System.Text.RegularExpressions;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What the English texts must hold, whoever adds to them.</summary>
public partial class EnglishTextsTests
{
    /// <summary>
    /// Static fields are initialised from top to bottom, so config has to stay above texts, and all
    /// above prose.
    /// </summary>
    static readonly Config config = ContentParts.Read().ToConfig();
    static readonly Texts texts = new(config);
    /// <summary>
    /// ToDictionary throws on a key that occurs twice. As this is a static initialiser, a duplicate
    /// text key would make the tests of this class fail together.
    /// </summary>
    static readonly Dictionary<string, string> all = GlobalConstants.EnglishTexts.ToDictionary(t => t.Key, t => t.Text);

    // Texts for machines, not for eyes.
    static readonly IEnumerable<KeyValuePair<string, string>> prose = all.Where(t => !t.Key.StartsWith("filter_") && !t.Value.Contains("://")
        && !t.Value.StartsWith("{0}/fb_"));

    [Fact]
    public void Every_text_that_screens_read_is_there()
    {
        // This fills the static members of the text classes, so it has to run before Loading and
        // FbProductOgUrl are read below.
        texts.LocalizeMessagesInTypes(GlobalConstants.TextClasses);
        // A text that is not there comes back as "", so an empty text counts as missing too.
        // Members without a key are passed over.
        Assert.Empty(GlobalConstants.TextClasses.SelectMany(c => c.Members).Where(m => m.Key != null && texts.GetLocalizedL10NInfo(m.Key) == "")
            .Select(m => m.Key));
        Assert.Equal("Loading...", GlobalConstants.LoadingTextStrings.Loading);
        Assert.Equal("{0}/fb_product?product_id={1}", GlobalConstants.PaymentsStrings.FbProductOgUrl);
        // The escape stands for a Cyrillic letter that looks like a Latin c. Typed as a Latin c,
        // this would be a different key.
        Assert.Equal("Next", texts.GetLocalizedL10NInfo("fd\u0441_next_card_label"));
    }

    [Fact]
    public void Every_language_that_there_is_can_be_chosen()
    {
        // The order counts as well: supported_languages has to list the locales in the sequence of
        // LanguageFiles.Locales.
        Assert.Equal(LanguageFiles.Locales, config.Constants.supported_languages!);
        Assert.All(LanguageFiles.Locales, locale => Assert.Equal(locale, config.Value<string>("locales_map", locale)));
        // A draft must come out with at least as many texts as English has, whatever its
        // translators have left open.
        Assert.All(LanguageFiles.Drafts, draft => Assert.True(LanguageFiles.Read(draft).Map("l10n")!.Count >= all.Count));
        var silent = LanguageFiles.Locales.Except(GlobalConstants.HintsStrings.PreloaderMessages.Keys).ToList();
        Assert.True(silent.Count == 0, $"content/texts/start lacks {string.Join(", ", silent)}");
        // Drafts are included here, so a language needs its entry in languageMap before its draft
        // is finished.
        var unknown = LanguageFiles.Locales.Concat(LanguageFiles.Drafts).Except(GlobalConstants.languageMap.Values).ToList();
        Assert.True(unknown.Count == 0, $"src/Rules/Texts/GlobalConstants/Languages.cs lacks {string.Join(", ", unknown)}");
    }

    [Fact]
    public void A_draft_speaks_English_where_its_own_text_is_missing_or_does_not_fit()
    {
        // Three samples: a text with {0}, one without any brace, and the last text, which the
        // draft does not translate. That last one has to be a different text from the other two.
        var (whole, plain, english) = (all.First(text => text.Value.Contains("{0}")), all.First(text => !text.Value.Contains('{')), all.Last());
        var draft = LanguageFiles.OfDraft("de", [new(whole.Key, "Ahoi"), new(plain.Key, "Ahoi")]);
        // "Ahoi" lacks the {0} of the first text, so English is kept there. The second text takes
        // the translation and the third falls back. The results, English ones included, are stored
        // under the locale in capitals.
        Assert.Equal([whole.Value, "Ahoi", english.Value], new[] { whole.Key, plain.Key, english.Key }.Select(key => draft.Map(key)!["DE"]));
    }

    [Fact]
    public void Everything_that_has_a_value_has_a_word()
    {
        // The keys are derived from names in the code and the configuration, so a new enum value,
        // quest or card fails here until it has its text. Two names are special: redmin is looked
        // up as "spice", and the crystal type "none" needs no word.
        string[] keys =
        [
            .. Enum.GetNames<RarityType>().SelectMany(name => new[] { "rarity_" + name, "rt_" + name.ToLowerInvariant() }),
            .. Enum.GetNames<SquadType>().Select(name => "sqtlv_" + name),
            .. Enum.GetNames<SquadMemberRole>().Select(name => "sqmrlv_" + name),
            .. new[] { "Slow", "Medium", "Fast", "VeryFast" }.Select(name => "speed_type_" + name),
            .. Enum.GetNames<TimeMemberType>().Select(name => "tmtpl_" + name),
            .. Enum.GetNames<ResourceType>().Select(name => "rtpl_" + (name == "redmin" ? "spice" : name)),
            .. Enum.GetNames<CrystalType>().Where(name => name != "none").Select(name => "crtpl_" + name),
            .. Enumerable.Range(1, 26).Select(number => $"tutorial_msg_{number}"),
            .. Enumerable.Range(1, 6).Select(level => $"league_name_level_{level}"),
            .. GlobalConstants.languageMap.Values.Select(locale => "lang_" + locale),
            .. config.Value<JsonMap>("quests")!.Values.Cast<JsonMap>().SelectMany(quest => new[] { quest.Get("name", ""), quest.Get("description", "") }),
            .. config.Value<JsonMap>("vorrak_cards")!.Keys.SelectMany(code => new[] { code, "does_" + code }),
        ];
        var missing = keys.Distinct().Except(all.Keys).ToList();
        Assert.True(missing.Count == 0, $"content/texts/en lacks {string.Join(", ", missing)}");
    }

    [Theory]
    [InlineData("vorrak_cards", "name_")]
    [InlineData("vorrak_arenas", "arena_name_")]
    [InlineData("vorrak_packs", "base_pack_name_")]
    public void Names_are_those_of_the_configuration(string section, string prefix)
    {
        // Entries that are not maps, or that have no name, take no part in the comparison.
        var named = config.Value<JsonMap>(section)!.Where(record => record.Value is JsonMap map && map.Get("Name", "") != "");
        // The names are compared pair by pair. A text that is missing gives null and fails like
        // one that differs.
        Assert.Equal(named.Select(record => ((JsonMap)record.Value!).Get("Name", "")), named.Select(record => all.GetValueOrDefault(prefix + record.Key)));
    }

    [Fact]
    public void Parameters_and_mark_up_are_whole()
    {
        // Its first parameter names a picture that we have no use for.
        foreach (var (key, text) in prose.Where(t => t.Key != "iaas_cards_rewarded"))
        {
            // The parameters have to run from 0 without a gap, in any order and as often as
            // needed. "{0} of {2}" gives 0 and 2 where 0 and 1 are expected, and fails. A text
            // without parameters passes.
            var numbers = Parameter().Matches(text).Select(m => int.Parse(m.Groups[1].Value)).Distinct().Order().ToList();
            Assert.True(numbers.SequenceEqual(Enumerable.Range(0, numbers.Count)), $"{key} leaves a parameter out: {text}");
            // Each parameter gets a number as text, so that plural forms can be chosen too. A
            // brace that is still there afterwards belongs to no parameter.
            var filled = texts.GetPluralized(text, [.. numbers.Select(_ => "7")]);
            Assert.False(filled.Contains('{') || filled.Contains('}'), $"{key} has a brace too many: {text}");
            Assert.True(ColorTag().Count(text) == EndTag().Count(text), $"{key} has a colour without an end: {text}");
            // A key that ends in "_format" promises a parameter, except where it ends in
            // "_no_format" and for the one key named here.
            Assert.True(!key.EndsWith("_format") || numbers.Count > 0 || key.EndsWith("_no_format") || key == "fsqc_searching_format",
                $"{key} has no parameter: {text}");
        }
    }

    [Fact]
    public void One_word_stands_for_one_thing()
    {
        // The first hint is skipped, so the number in "tip 1" is also the index of that tip in the
        // list.
        foreach (var (key, text) in prose.Concat(GlobalConstants.HintsStrings.Hints["en"].Skip(1)
            .Select((tip, i) => new KeyValuePair<string, string>($"tip {i + 1}", tip))))
        {
            Assert.False(string.IsNullOrWhiteSpace(text), $"{key} is blank");
            // Icons are cut out first, because the name inside a sprite tag is not read by anyone
            // and may contain a forbidden word.
            var word = Forbidden().Match(Icon().Replace(text, ""));
            Assert.False(word.Success, $"{key} says \"{word.Value}\", which nobody on the islands does: {text}");
        }
    }

    [Fact]
    public void Tips_fit_under_the_loading_bar()
    {
        var tips = GlobalConstants.HintsStrings.Hints["en"];
        // The count includes the first entry, which the word test skips. Whoever adds or removes a
        // tip has to change it here.
        Assert.Equal(39, tips.Count);
        // The tutorial hints are exempt from the limit of 90 characters. They are skipped by their
        // number, so they have to stand at the front of the list.
        Assert.DoesNotContain(tips.Skip(GlobalConstants.TutorialOnlyHintIndexes.Count), tip => tip.Length > 90);
    }

    [Fact]
    public void A_tip_speaks_of_no_card_that_waits_further_on()
    {
        // Cutting the final "s" lets a plural card name be found in a tip that uses the singular.
        // A card without UnlockArena counts as known from arena 0.
        var cards = config.Value<JsonMap>("vorrak_cards")!.Values.OfType<JsonMap>()
            .Select(card => (Name: card.Get("Name", "").TrimEnd('s'), Arena: card.Get("UnlockArena", 0)));
        // The position in HintsKnownInArena is the arena, and the value is how many tips from the
        // front of the list are checked for it. For arena 2, none of those may name a card that
        // unlocks in arena 3 or later.
        foreach (var (arena, known) in GlobalConstants.HintsKnownInArena.Index())
            Assert.DoesNotContain(GlobalConstants.HintsStrings.Hints["en"].Take(known),
                tip => cards.Any(card => card.Arena > arena && tip.Contains(card.Name)));
    }

    /// <summary>
    /// The closing brace is not part of the pattern, so a parameter with a format, such as {0:N0},
    /// is counted as well.
    /// </summary>
    [GeneratedRegex(@"\{(\d+)")]
    private static partial Regex Parameter();

    /// <summary>
    /// The character after # has to be a letter or @, so the first # of an end tag does not match.
    /// </summary>
    [GeneratedRegex(@"#[A-Za-z@]")]
    private static partial Regex ColorTag();

    [GeneratedRegex("##")]
    private static partial Regex EndTag();

    [GeneratedRegex("<sprite[^>]*>")]
    private static partial Regex Icon();

    // What the rules call things, and what is never said.
    [GeneratedRegex(@"\b(kill\w*|die[sd]?|dying|dead|death|wars?|enem(y|ies)|units?|minerals|redmins?|spice|uranium|fame|energy|hero(es|ic)?|"
        + @"towers?|packs?|containers?|perks?|techs?|harvesters?|attractor|commander|donat\w+)\b", RegexOptions.IgnoreCase)]
    private static partial Regex Forbidden();
}
