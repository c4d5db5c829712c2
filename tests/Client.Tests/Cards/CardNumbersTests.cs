/*
 * Two sweeps go through the cards of the configuration and collect the offenders in a list, so
 * that one failure names them all. The other tests pin single values: rows for given actors, the
 * formats that put a green addition behind a value, and the rows that scripts describe in JSON.
 * Rows come from the same card info the page uses, and a row turns a card or an actor into text.
 */
using System.Text.RegularExpressions;
using Vorrak;
using static Vorrak.PropertyFormats;
using InfoType = Vorrak.InfoSetup.InfoData.InfoType;

namespace Vantorel.Tests;

/// <summary>What a card's page tells of it.</summary>
public sealed partial class CardNumbersTests : FormTest
{
    [Fact]
    public void Every_card_has_a_name_a_line_and_numbers_in_the_games_own_words()
    {
        // The keys are card codes as text, and one special code is left out. A key that is no
        // number would end the test with an exception.
        var cards = RulesContext.Client.Config.Value<JsonMap>("vorrak_cards")!.Keys.Select(int.Parse).Where(code => code != HeroicCardsHelper.AttractorCode);
        var poor = new List<string>();
        foreach (var code in cards)
        {
            var info = InfoSetup.GetCardInfo(code, 3, out var card)!;
            // The actor is taken at the level at which the card spawns it, which need not be the
            // card's own level 3.
            var actor = SharedBattleTables.Actors.GetActorConfig(card!.ActorCode, card.GetSpawnCharacterLevel());
            var texts = info.Properties.SelectMany(row => Told(row, card, actor))
                .Append(L10N.GetCardName($"{code}", null)).Append(L10N.GetLocalizedL10NInfo($"{code}")).ToList();
            // An underscore betrays a text key that was never translated, such as cpc_melee, and a
            // brace a placeholder that was never filled.
            if (info.Properties.Count == 0 || texts.Exists(text => text == "" || text.Contains('_') || text.Contains('{')))
                poor.Add($"{code}: {string.Join(", ", texts)}");
        }
        Assert.Empty(poor);

        // Calls itself for the rows of a popup. Those speak of another actor, so they get no card
        // and the corrected actor in its place.
        IEnumerable<string> Told(InfoSetup.InfoData row, CardConfig? card, ActorConfig? actor)
        {
            yield return row.GetName();
            yield return row.GetCounterValue(card, actor, info: false);
            if (row.PopupInfoData == null)
                yield break;
            var who = InfoSetup.GetCorrectedActorConfigForPropertyInfoData(row, card!, actor);
            foreach (var text in row.PopupInfoData.SelectMany(below => Told(below, null, who)))
                yield return text;
        }
    }

    [Fact]
    public void No_level_of_any_card_adds_nothing()
    {
        var cards = RulesContext.Client.Config.Value<JsonMap>("vorrak_cards")!.Keys.Select(int.Parse).Where(code => code != HeroicCardsHelper.AttractorCode);
        var empty = new List<string>();
        // Stops at the first level that is the last one or does not exist. The last level is left
        // out because nothing follows it that could add anything.
        foreach (var code in cards)
            for (var level = 1; SharedBattleTables.Cards.GetCardItem(code, level) is { LevelMaxed: false } card; level++)
            {
                var actor = SharedBattleTables.Actors.GetActorConfig(card.ActorCode, card.GetSpawnCharacterLevel());
                foreach (var row in InfoSetup.GetCardInfo(code, level, out _)!.Properties)
                    if (row.GetCounterValue(card, actor, info: false) is var text && Nothing().IsMatch(text))
                        empty.Add($"{code} at level {level}: {row.GetName()} {text}");
            }
        Assert.Empty(empty);
    }

    /// <summary>
    /// Finds an addition of exactly nothing: +0 in "100#G+0##", or /0 in the second half of "+1/0".
    /// The lookahead lets "+0.5" pass, and "+10" does not match because its first digit is 1.
    /// </summary>
    [GeneratedRegex(@"[+/]0(?![\d.,])")]
    private static partial Regex Nothing();

    /// <summary>
    /// All actors are taken at level 3. The expected text goes through the localisation too, so a
    /// key becomes its translation while a plain "40" stays as it is.
    /// </summary>
    [Theory]
    [InlineData(53009, InfoType.Targets, "cpc_targets_all")]
    [InlineData(52024, InfoType.Targets, "cpc_targets_ground")]
    [InlineData(51011, InfoType.DpS, "40")]
    [InlineData(50004, InfoType.Range, "5 m")]
    [InlineData(50005, InfoType.Range, "cpc_melee")]
    [InlineData(50011, InfoType.FragmentLevel, "8")]
    [InlineData(53005, InfoType.DpSFromBuff, "35")]
    [InlineData(51004, InfoType.SpawnSpeed, "7.1 s")]
    public void A_page_tells_what_the_battle_does(int actor, InfoType row, string told) =>
        Assert.Equal(L10N.GetLocalizedOrInputValue(told),
            InfoSetup.Get(row)!.GetCounterValue(null, SharedServices.SharedBattleTables.Actors.GetActorConfig(actor, 3)));

    [Fact]
    public void A_script_tells_metres_with_their_fraction()
    {
        const int BigGlove = 155006;
        var rows = InfoSetup.GetCardInfo(BigGlove, 1, out var card)!.Properties;
        // No actor is passed, so the value has to come from the card alone.
        Assert.Contains("2.2 m", rows.Select(row => row.GetCounterValue(card, null)));
    }

    [Fact]
    public void What_the_next_level_adds_stands_behind_the_value()
    {
        // The second argument is the value at the next level, and the difference is shown: 110 -
        // 100 gives +10. Equal values leave the green part out altogether.
        Assert.Equal("100#G+10##", ConvertToStringIntValuePlusGreen(100, 110).Text);
        Assert.Equal("100", ConvertToStringIntValuePlusGreen(100, 100).Text);
        Assert.Equal("50 x3 #G+10##", ConvertToStringIntValuePlusGreen(50, 60, multipleTargets: 3).Text);
        // The plus sign is fixed, so a value that falls from 1.5 to 1 reads "+-0.5".
        Assert.Equal("1.5 s#G+-0.5 s##", ConvertToStringFloatValuePlusGreen(1.5f, 1, Seconds).Text);
        // Each end of the range has its own difference: 11 - 10 = 1 and 22 - 20 = 2.
        Assert.Equal("10-20#G+1/2##", ConvertToStringTwoIntValuesFormatMinusPlusGreenFormatSlash(10, 20, 11, 22).Text);
        // Thousands are parted by a no-break space, in the additions as well.
        Assert.Equal("1\u00A0200-2\u00A0400#G+1\u00A0000/2\u00A0000##",
            ConvertToStringTwoIntValuesFormatMinusPlusGreenFormatSlash(1200, 2400, 2200, 4400).Text);
        Assert.Equal("10-20 x3", ConvertToStringTwoIntValuesFormatMinus(10, 20, multipleTargets: 3).Text);
        // 2.25 is exact in binary, so this is a true tie: it has to go up to 2.3, where rounding
        // to even would give 2.2.
        Assert.Equal(2.3f, InfoSetup.InfoData.Round(2.25f));
    }

    /// <summary>
    /// Parameters count from 1 and placeholders from 0, so {0} is parameter "1". Placeholders
    /// beyond the parameters take the differences to the next level: with 10 and 20 against 11 and
    /// 23, {2} is 1 and {3} is 3. A divisor of 2 makes 3.5 of "7", 1500 ms reads as 1.5 s, and a
    /// bare true leaves no text.
    /// </summary>
    [Theory]
    [InlineData("""{"val": 120}""", """{"val": 130}""", "120#G+10##")]
    [InlineData("""{"val": 120}""", """{"val": 120}""", "120")]
    [InlineData("""{"val": 1500, "val_type": 3, "interval": "ms"}""", """{"val": 1500, "val_type": 3, "interval": "ms"}""", "1.5 s")]
    [InlineData("""{"val": "7", "val_type": 1, "divisor": 2}""", """{"val": "7", "val_type": 1, "divisor": 2}""", "3.5")]
    [InlineData("""{"val": "{0} to {1}, then {2} and {3} more", "pars": {"1": 10, "2": 20}}""", """{"pars": {"1": 11, "2": 23}}""",
        "10 to 20, then 1 and 3 more")]
    [InlineData("""{"val": 1, "val_upg": "now {0}", "pars_upg": {"1": 5}}""", """{"val": 2}""", "now 5")]
    [InlineData("""{"val": "ds_x_count", "val_type": 2, "pars": {"0": 4}}""", """{"val": ""}""", "x4")]
    [InlineData("""{"val": true, "val_type": 4}""", """{"val": true}""", "")]
    public void A_script_writes_rows_of_its_own(string line, string next, string text)
    {
        Assert.Equal(text, RowOf(line).GetValue(RowOf(next)).Text);

        // Wraps the line in a script with a second, hidden modifier. Single therefore also checks
        // that hidden modifiers make no row.
        static LuaLineData RowOf(string json) =>
            Assert.Single(LuaLineData.GreateInfo(Json.ParseMap("{\"modifiers\": {\"1\": " + json + ", \"2\": {\"hide_in_info\": true}}}")));
    }
}
