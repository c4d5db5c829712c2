/*
 * Checks where a bot sends its Captain. Begin starts a battle between two equal sides and
 * activates the red Captain, a test then changes the field, and PlaceFor asks a new bot for its
 * orders and picks out the Captain's. Red's home is at high x, so a smaller x means further
 * forward.
 */
namespace Vorrak.Tests;

public class BotHeroTests
{
    const int Deckhand = 50010;

    static PlayerBattleData Side
    {
        // Builds new data at each read, so that blue and red don't share one object.
        get
        {
            var side = new PlayerBattleData { player_lvl = 9, ai_version = BattleContext.NewestRules };
            side.SetDeck(BotCardsDecks.ToCardData(BotCardsDecks.GetForLevel(0, 0)));
            side.SetHero(BotCardsDecks.GetHeroForLevel(0));
            return side;
        }
    }

    [Theory]
    [InlineData(false, false, 100, 23500, 9000)] // before the lights
    [InlineData(true, false, 100, 24000, 14500)] // where one is out
    [InlineData(false, true, 100, 12500, 3500)] // behind his crew
    [InlineData(true, true, 40, 24000, 14500)] // too hurt to cross
    public void A_captain_without_opponents_stays_in_sight(bool lightIsOut, bool hasCrew, int health, int x, int y)
    {
        var (battle, captain) = Begin();
        if (lightIsOut)
            battle.AIInst.SecondaryTowers.Find(light => light.Side == ActorSide.r)!.ReceiveDamage(10000, captain);
        if (hasCrew)
            Add(battle, ActorSide.r, new(10000, 3500));
        captain.SetHP(captain.Properties.Hitpoints * health / 100);
        // Any place less than 1000 from the expected one will do. With crew at x = 10000 he keeps
        // about 2500 behind them, at 12500.
        var place = PlaceFor(battle)!.Value;
        Assert.True(place.GetDistanceSquared(new(x, y)) < 1000 * 1000, $"{place}");
    }

    [Fact]
    public void A_captain_meets_whoever_has_come_across_unless_he_is_to_stay()
    {
        var (battle, _) = Begin();
        // The field is 32000 wide, so the one at 19000 has crossed the middle and the one at 12000
        // hasn't. The Captain goes near the first but keeps 1500 to 3500 away; heroStays leaves
        // him without any order.
        Add(battle, ActorSide.b, new(19000, 14000));
        Add(battle, ActorSide.b, new(12000, 9000));
        var place = PlaceFor(battle)!.Value;
        Assert.InRange((place - new Int2(19000, 14000)).GetMagnitude(), 1500, 3500);
        Assert.Null(PlaceFor(battle, BotActivityFeatures.heroStays));
    }

    static (BattleProcessor, Actor Captain) Begin()
    {
        var battle = new BattleProcessor(BattleContent.NewContext());
        battle.StartBattle(new() { battle_options = new() { blue = Side, red = Side } });
        // The Captain is looked up only after the first tick, and Activate spares the tests the
        // wait until he acts.
        battle.ExecuteTick(1);
        var captain = battle.AIInst.MainActor((int)ActorSide.r)!;
        captain.Activate();
        return (battle, captain);
    }

    static void Add(BattleProcessor battle, ActorSide side, Int2 place) => battle.AIInst.CreateActor(Deckhand, 9, side, place, battle.AIInst.Deploy);

    /// <summary>Where the red side's bot sends its Captain.</summary>
    static Int2? PlaceFor(BattleProcessor battle, BotActivityFeatures restraint = 0)
    {
        var bot = new Bot(battle, ActorSide.r);
        bot.AddBotActivityFlag(restraint);
        // The orders may also hold card plays, so only the attractor's code counts. Null means
        // that the Captain got no order.
        foreach (var order in bot.Decide(battle.RedCardManager, tick: 100))
            if (order.Code == HeroicCardsHelper.AttractorCode)
                return order.Point;
        return null;
    }
}
