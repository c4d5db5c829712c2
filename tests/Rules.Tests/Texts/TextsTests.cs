/*
 * Checks how texts are looked up, cleaned, put into the plural and filled with values, and how
 * numbers are written. Config holds the entries and the current language, and Texts reads both
 * from it, so a test switches language by setting config.CurrentLocale and asking again. xUnit
 * builds the class anew for each case, so no language or entry leaks from one to the next. The
 * constructor loads a small set of entries and leaves the language at "en".
 */
namespace Vantorel.Tests;

public class TextsTests
{
    readonly Config config = new();
    readonly Texts texts;

    public TextsTests()
    {
        texts = new Texts(config);
        Load("en", """
            "a": {"EN": "it\u0092s\\nhere", "RU": "тут"}, "only_en": {"EN": "x"}, "empty": {},
            "a_genetive": {"EN": "of it"}, "rank": {"EN": "{0}~ of {1}"}, "tmtpl_day": {"EN": "{0: day, days}"}, "rtpl_spice": {"EN": "{0: Glint, Glints}"},
            "name_7": {"EN": "Deckhands"}, "two": {"EN": "{0} and {0}"}, "fa": {"FA": "{0{ x }1}"}
            """);
    }

    void Load(string locale, string entries)
    {
        config.LoadLocaleFromJSON("{\"l10n\": {" + entries + "}}");
        config.CurrentLocale = locale;
    }

    [Fact]
    public void A_key_gives_the_cleaned_text_of_the_language()
    {
        Assert.Equal("it's\nhere", texts.GetLocalizedL10NInfo("a"));
        Assert.Equal("of it", texts.GetLocalizedL10NInfo("a", returnGenitiveIfExists: true));
        config.CurrentLocale = "ru";
        Assert.Equal("тут", texts.GetLocalizedL10NInfo("a"));
        // An entry without the current language gives an empty text, and GetLocalizedOrInputValue
        // turns that into the key.
        Assert.Equal("", texts.GetLocalizedL10NInfo("only_en"));
        Assert.Equal("only_en", texts.GetLocalizedOrInputValue("only_en"));
        texts.ShowsMissing = true;
        // With ShowsMissing on, "!!!!" marks an entry that has other languages but not this one,
        // while an unknown key and an entry without languages give the key itself.
        Assert.Equal(["!!!!", "missing", "empty"], new[] { "only_en", "missing", "empty" }.Select(k => texts.GetLocalizedL10NInfo(k)));
        Assert.Equal("Готово", texts.GetLocalizedL10NInfo("done"));
        config.CurrentLocale = "vi";
        Assert.Equal("Done", texts.GetLocalizedL10NInfo("done"));
    }

    /// <summary>
    /// "1 000" is not read as a number, so the first form stands alone, as it does for an index
    /// without a value. 99999999999 is beyond an int and empties the text. One value for three
    /// different places leaves the text as it was.
    /// </summary>
    [Theory]
    [InlineData("{0: card, cards}", "1", "1 card")]
    [InlineData("{0: card, cards}", "2", "2 cards")]
    [InlineData("{0: card, cards}", "21", "21 cards")]
    [InlineData("{0: card, cards}", "11", "11 cards")]
    [InlineData("{0: card, cards}", "1234", "1\u00A0234 cards")]
    [InlineData("{0: card, cards}", "1 000", "card")]
    [InlineData("{3: card, cards}!", "1", "card!")]
    [InlineData("{0: card, cards}", "99999999999", "")]
    [InlineData("{0} of {0: card, cards}, {0}~", "3", "3 of 3 cards, 3rd")]
    [InlineData("{0} {1} {2}", "3", "{0} {1} {2}")]
    public void A_number_takes_the_right_form_of_its_word(string text, string count, string result) =>
        Assert.Equal(result, texts.GetPluralized(text, count));

    /// <summary>
    /// Russian goes by the last digits, except that 11 to 14 take the third form: 21 is like 1, but
    /// 111 like 11. If just two forms are given, 5 takes the last one. French counts 0 as singular,
    /// German doesn't.
    /// </summary>
    [Theory]
    [InlineData("ru", "{0: яблоко, яблока, яблок}", "1 яблоко, 2 яблока, 5 яблок, 0 яблок, 12 яблок, 21 яблоко, 22 яблока, 111 яблок")]
    [InlineData("ru", "{0: яблоко, яблока}", "1 яблоко, 5 яблока, 21 яблоко")]
    [InlineData("de", "{0: Karte, Karten}", "0 Karten, 1 Karte, 2 Karten, 21 Karten")]
    [InlineData("fr", "{0: carte, cartes}", "0 carte, 1 carte, 2 cartes, 21 cartes")]
    [InlineData("ko", "{0: 장}", "1 장, 2 장")]
    public void Every_language_counts_in_its_own_way(string locale, string text, string counted)
    {
        config.CurrentLocale = locale;
        // The expected string is also the input: the number before each space is counted again, so
        // "12 яблок" asks for "12" and must come back whole.
        Assert.Equal(counted, string.Join(", ", counted.Split(", ").Select(one => texts.GetPluralized(text, one.Split(' ')[0]))));
    }

    /// <summary>
    /// 11, 12 and 13 take "th", also after a hundred. A tilde after a letter is dropped, but one
    /// after a placeholder stays for the number still to come.
    /// </summary>
    [Theory]
    [InlineData("0~ 1~ 2~ 3~ 4~ 10~", "0th 1st 2nd 3rd 4th 10th")]
    [InlineData("11~ 12~ 13~ 21~ 101~ 111~ 112~", "11th 12th 13th 21st 101st 111th 112th")]
    [InlineData("a~ {0}~", "a {0}~")]
    public void English_numbers_get_their_endings(string text, string result)
    {
        Load("en", $"\"t\": {{\"EN\": \"{text}\", \"RU\": \"{text}\"}}");
        Assert.Equal(result, texts.GetLocalizedL10NInfo("t"));
        config.CurrentLocale = "ru";
        Assert.Equal(text, texts.GetLocalizedL10NInfo("t"));
    }

    [Fact]
    public void What_editing_from_the_right_turned_round_is_repaired()
    {
        config.CurrentLocale = "fa";
        Assert.Equal("{0} x {1}", texts.GetLocalizedL10NInfo("fa"));
        // Here the forms precede the index and the plural comes first, so 5 takes the first form
        // and 1 the second.
        Assert.Equal("5 دقیقه‌ها و 1 ساعت", texts.GetPluralized("{دقیقه‌ها، دقیقه :0} و {ساعت‌ها، ساعت :1}", "5", "1"));
    }

    [Fact]
    public void Parameters_are_filled_in_only_where_they_fit()
    {
        // The plain call fills in "2" after the endings have been dealt with, so the tilde stays.
        // The call with localized parameters gives "2nd" and also looks up "only_en".
        Assert.Equal("2~ of 9", texts.GetLocalizedL10NInfoWithParams("rank", "2", "9"));
        // Two places for one value are left unfilled, although both ask for the same index.
        Assert.Equal("{0} and {0}", texts.GetLocalizedL10NInfoWithParams("two", "1"));
        Assert.Equal("2nd of x", texts.GetLocalizedOrInputValueWithLocalizedParams("rank", "2", "only_en"));
        Assert.Equal("3 days", texts.GetPluralOfTimeMemberTypeEnum(3, TimeMemberType.day));
        Assert.Equal("hour", texts.GetPluralOfTimeMemberTypeEnum(3, TimeMemberType.hour));
        Assert.Equal("Glints", texts.GetPluralOfResorceTypeEnum(3, ResourceType.redmin, withoutDigitalValue: true));
    }

    [Fact]
    public void A_text_breaks_where_its_style_wraps_it()
    {
        Assert.Equal("abc\nde\nfgh\n", RtlHelper.WordWrap("abcde\nfgh", i => Math.Min(i / 3, 2)));
        Assert.Equal("ab\nc", RtlHelper.WordWrap("ab\nc", _ => 0));
        // If the callback fails, the text comes back unbroken.
        Assert.Equal("ab", RtlHelper.WordWrap("ab", _ => throw new InvalidOperationException()));
        Assert.Equal("cba", RtlBlock.ReverseString("abc"));
    }

    [Fact]
    public void An_answer_of_the_server_shows_its_key_rather_than_nothing()
    {
        var words = new TextClass([new(null, "no_such_text", "built in"), new("bad action", "no_such_text", "")]);
        texts.LocalizeMessagesInTypes(words);
        Assert.Equal(["", "no_such_text"], [words[0], words[1]]);
    }

    [Fact]
    public void Names_fall_back_to_the_configuration()
    {
        // Card 7 has the entry "name_7". Card 8 has none and takes the name passed in, or an empty
        // text for null.
        Assert.Equal(["Deckhands", "Porter", ""], [texts.GetCardName("7", "x"), texts.GetCardName("8", "Porter"), texts.GetCardName("8", null)]);
        Assert.Equal("special_offer_item_9", texts.GetSpecialOfferItemName("9"));
    }

    /// <summary>
    /// The minus is no digit: -123 must not get a separator after its sign.
    /// </summary>
    [Theory]
    [InlineData("en", -1234567, "-1\u00A0234\u00A0567")]
    [InlineData("ko", 123456, "123,456")]
    [InlineData("en", -123, "-123")]
    public void Thousands_stand_apart(string locale, int number, string result)
    {
        config.CurrentLocale = locale;
        Assert.Equal(result, texts.ToDigitNumber(number));
    }

    [Fact]
    public void Composed_numbers_are_tidied()
    {
        Assert.Equal(["1\u00A0234.5", "NaN", "1E+30"], [texts.ToDigitNumber(1234.5f), texts.ToDigitNumber(float.NaN), texts.ToDigitNumber(1e30f)]);
        config.CurrentLocale = "ru";
        Assert.Equal(["1\u00A0234,5", "0,6"], [texts.ToDigitNumber(1234.5f), texts.ToDigitNumber(0.6f)]);
        Assert.Equal("-5 a", TextHelper.CorrectNegativeValuesSigns("+-5 a"));
        Assert.True(TextHelper.CompareDigitNumber("1 234", "1234") && TextHelper.CompareDigitNumber("1,234", "1234"));
    }

    [Fact]
    public void A_look_up_allocates_nothing()
    {
        // The first call stays outside the measurement, so that one-time work isn't counted. The
        // counter belongs to this thread, so tests running in parallel don't disturb it.
        texts.GetLocalizedL10NInfo("a");
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++)
            texts.GetLocalizedL10NInfo("a");
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
