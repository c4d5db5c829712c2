/*
 * Checks how a bot chooses a card and a point from a table of wished values. Row and Table write
 * such a table as text, CardAiTables.Parse reads it and SetCardAi puts it in place of the shipped
 * one. FindCardWithPoint then compares the wishes with groups of friends and enemies, in this
 * order, and returns the card with the smallest error.
 */
namespace Vorrak.Tests;

public class CardAiTests
{
    const ActorSide Blue = ActorSide.b, Red = ActorSide.r;

    readonly BattleContext context = BattleContent.NewContext();
    readonly CardAi ai;
    readonly CardDeployManager cards;

    public CardAiTests()
    {
        ai = new(context);
        cards = new(context, Blue);
        cards.InitDeck(1, [.. Enumerable.Range(150001, 8).Select(code => new CardData(code, 1))]);
    }

    /// <summary>
    /// Only the two hit point columns have a weight, so they alone decide the error; the wish for
    /// the own side is fixed at 0.1. The first coefficient and the enemy value stand in quotes so
    /// that they may contain a comma.
    /// </summary>
    static string Row(int code, string coefficientA, string coefficientB, string enemyHp, string weight) =>
        $"{code},\"{coefficientA}\",{coefficientB},0,0,\"{enemyHp}\",{weight},0,0,0,0,0,0,0,0,0.1,{weight},0,0,0,0,0,0,0,0";

    static string Table(params string[] rows) =>
        "Code,CoofA,CoofB,EnemyActorsValue,EnemyActorsWeight,EnemyHpValue,EnemyHpWeight,EnemyDmgValue,EnemyDmgWeight,"
        + "EnemyBulletDmgValue,EnemyBulletDmgWeight,EnemyDensityValue,EnemyDensityWeight,"
        + "OurActorsValue,OurActorsWeight,OurHpValue,OurHpWeight,OurDmgValue,OurDmgWeight,"
        + "OurBulletDmgValue,OurBulletDmgWeight,OurDensityValue,OurDensityWeight,OurDistanceValue,OurDistanceWeight\r\n"
        + string.Join("\r\n", rows);

    static ActorCluster Cluster(int x, int y, float hp) => new() { Center = new(x, y), SumHp = hp };

    [Fact]
    public void Numbers_may_have_a_comma_and_only_the_coefficients_may_be_negative()
    {
        // The negative enemy value is raised to 0, while both coefficients keep their sign. A
        // table without all the columns is refused.
        var card = CardAiTables.Parse(Table(Row(150001, "-0,3", "0.5", "-0.3", "1")))[150001];
        Assert.Equal((-0.3, 0.5, 0), (card.CoofA, card.CoofB, card.Enemy.Hp.Value));
        Assert.Throws<KeyNotFoundException>(() => CardAiTables.Parse("Code,CoofA\n150001,1"));
    }

    /// <summary>
    /// The point starts in the middle of both groups and moves by CoofA times the way from there to
    /// the enemies, plus CoofB times the way to the friends. With -3 that is 15000 - 3 * 5000 = 0,
    /// held at 500, and 6000 + 3 * 2000 = 12000. Red gets the same turned by half a circle.
    /// </summary>
    [Theory]
    [InlineData("0", "0", 15000, 6000)] // the middle
    [InlineData("1", "0", 20000, 4000)] // at the enemies
    [InlineData("0", "1", 10000, 8000)] // at the friends
    [InlineData("-3", "0", 500, 12000)] // not beyond the edge
    public void A_card_stands_between_those_it_fights_and_those_it_helps_alike_for_both_sides(string coefficientA, string coefficientB, int x, int y)
    {
        ai.SetCardAi(CardAiTables.Parse(Table(Row(150001, coefficientA, coefficientB, "0.1", "1"))));
        Assert.Equal(new Int2(x, y), ai.FindCardWithPoint(Blue, 0, cards, [Cluster(10000, 8000, 0.1f)], [Cluster(20000, 4000, 0.1f)])!.Point);
        Assert.Equal(new Int2(32000 - x, 18000 - y), ai.FindCardWithPoint(Red, 0, cards, [Cluster(22000, 10000, 0.1f)], [Cluster(12000, 14000, 0.1f)])!.Point);
    }

    [Fact]
    public void The_card_that_fits_best_is_chosen_but_never_the_last_one_again()
    {
        var deck = cards.DeckMgr;
        // Card3 wishes for exactly the 0.2 of the enemies at 5000, so its error is 0. Given its
        // code as the last one played, another card is chosen. Without friends there is no choice
        // at all.
        ai.SetCardAi(CardAiTables.Parse(Table([.. deck.AvailableCards.Select(c => Row(c.Code, "1", "0",
            c == deck.Card3 ? "0.2" : c == deck.Card2 ? "0.3" : "0.9", "1"))])));
        CardAiPointsData? Find(int skip) =>
            ai.FindCardWithPoint(Blue, skip, cards, [Cluster(1000, 1000, 0.1f)], [Cluster(9000, 1000, 0.9f), Cluster(5000, 1000, 0.2f)]);
        Assert.Equal(deck.Card3, Find(0)!.Card);
        Assert.Equal(0, Find(0)!.Error, 1e-6);
        Assert.NotEqual(deck.Card3, Find(deck.Card3.Code)!.Card);
        Assert.Null(ai.FindCardWithPoint(Blue, 0, cards, [], [Cluster(5000, 1000, 0.2f)]));
    }

    [Fact]
    public void Testers_read_what_was_found_under_its_own_heading()
    {
        ai.SetCardAi(CardAiTables.Parse(Table(Row(150001, "1", "0", "0.5", "1"))));
        var choice = ai.FindCardWithPoint(Blue, 0, cards, [Cluster(1000, 1000, 0.25f)], [Cluster(5000, 1000, 0.75f)]);
        // The value found stands before the arrow and the wish from the table after it. Columns
        // without weight don't appear.
        Assert.Equal("#REnemy##: \nHp:0.75=>0.5;\n#BOur##: \nHp:0.25=>0.1;\n", $"{choice}");
    }

    [Fact]
    public void Without_any_weight_a_card_is_played_last()
    {
        // With no weight anywhere the error is a fixed 2, which puts the card behind those that
        // fit better.
        ai.SetCardAi(CardAiTables.Parse(Table(Row(150001, "1", "0", "0", "0"))));
        Assert.Equal(2, ai.FindCardWithPoint(Blue, 0, cards, [Cluster(0, 0, 1)], [Cluster(0, 0, 1)])!.Error);
    }
}
