/*
 * Tests how playing a card checks the deck, takes energy and creates actors. The constructor deals
 * six known cards, of which the first four are in hand and Porter is next. Use goes through
 * UseCard with its checks of hand and energy, while the last test calls UseCardNoDeckCheck for a
 * card outside the deck.
 */
namespace Vorrak.Tests;

public class CardDeployManagerTests
{
    const int Whirls = 150003, Deckhands = 150009, Encore = 152007, Porter = 150001;

    readonly Battlefield field = new([], context: _ => BattleContent.NewContext());
    readonly CardDeployManager cards;

    public CardDeployManagerTests()
    {
        cards = field.GetCardManagerBySide(ActorSide.b);
        cards.Init(10, 10, 56, -1, -1);
        // This seed deals the deck in its order.
        cards.InitDeck(-1, [new(Whirls, 1), new(Encore, 1), new(Deckhands, 1), new(150005, 1), new(Porter, 1), new(150016, 1)]);
    }

    int CostOf(int card) => field.Context.GetCardItem(card, 1)!.EnergyCost;
    bool Use(int card) => cards.UseCard(card, 1, new(10000, 4000), field.World, field.World.CurrentTick);

    [Fact]
    public void A_card_costs_its_energy_and_brings_its_crew_for_equal_shares()
    {
        // The cost in ticks is split by whole division: a cost of 4 would be 224 ticks, 74 for
        // each of three, and the remainder is dropped.
        Assert.True(Use(Deckhands));
        Assert.Equal(10 - CostOf(Deckhands), cards.EnergyMgr.Energy);
        Assert.Equal(3, field.World.Actors.Count);
        Assert.All(field.World.Actors, a => Assert.Equal((50010, 56 * CostOf(Deckhands) / 3, StateType.Deploy),
            (a.Properties.ActorCode, a.EnergyCostInTicks, a.ActorData.NextState.LogicalState.Type())));
    }

    [Fact]
    public void Encore_repeats_the_last_card_for_one_more()
    {
        Use(Whirls);
        Assert.True(Use(Encore));
        // The first play takes the cost and the repeat takes the cost plus one, hence twice the
        // cost and 1 more.
        Assert.Equal(10 - 2 * CostOf(Whirls) - 1, cards.EnergyMgr.Energy);
        Assert.Equal([50003, 50003, 50003, 50003, 50003, 50003], field.World.Actors.Select(a => a.Properties.ActorCode));
        // Common cards begin five steps below the epic Encore.
        Assert.Equal([1, 6], field.World.Actors.Select(a => a.Properties.ActorLevel).Distinct());
    }

    /// <summary>
    /// Each case fails for a different reason, and energy, hand and field must all be as before.
    /// The store is set anew for each case, since only Deckhands needs it too low.
    /// </summary>
    [Theory]
    [InlineData(Porter, 10)] // next, but not yet in hand
    [InlineData(Encore, 10)] // nothing to repeat
    [InlineData(Deckhands, 2)] // too dear
    [InlineData(999, 10)]
    [InlineData(HeroicCardsHelper.ActivateHeroCode, 10)] // no hero
    [InlineData(HeroicCardsHelper.AttractorCode, 10)]
    public void A_refused_card_changes_nothing(int card, int energy)
    {
        cards.EnergyMgr.Init(energy, 10, 56, -1, -1);
        var hand = cards.DeckMgr.ToString();
        Assert.False(Use(card));
        Assert.Equal((energy, hand, 0), (cards.EnergyMgr.Energy, cards.DeckMgr.ToString(), field.World.Actors.Count));
    }

    [Fact]
    public void Who_flies_in_starts_at_the_own_main_tower()
    {
        var tower = field.AddTower(AI.MAIN_TOWER_CODE, ActorSide.b, 3000, 9000);
        cards.UseCardNoDeckCheck(152001, 1, new(20000, 5000), field.World, 0);
        // The newest actor is last in the list, so the index from the end finds the arrival
        // whatever stood there before.
        Assert.Equal((tower.Position, new Int2(20000, 5000)), (field.World.Actors[^1].DeployPos, field.World.Actors[^1].ActorData.TargetData.Position));
    }
}
