/*
 * Follows red's three towers through what their loss causes: the main tower waking, stars being
 * counted and the battle ending. The constructor builds them on a fresh field for each test, and
 * the tests destroy them directly with ReceiveDamage at chosen ticks, with a blue walker as the
 * source. That walker deals no damage itself, so nothing falls at an unplanned moment. The hero
 * test uses a separate field, where the main tower's actor is reconfigured to walk.
 */
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

public class TowerTests
{
    readonly Battlefield field = new([("walker", "Damage = 0, Speed = 0, Hitpoints = 10000")]);
    readonly Actor right, left, main;

    public TowerTests()
    {
        // The order in which CreateTowers adds its actors matters here: right, left and then main.
        field.World.CreateTowers(r, null, new(29000, 9000), new(25500, 14500), new(25500, 3500), 1, null);
        (right, left, main) = (field.World.Actors[0], field.World.Actors[1], field.World.Actors[2]);
    }

    [Fact]
    public void The_main_tower_sleeps_until_a_light_goes_out_or_it_is_hit()
    {
        // The walker stands 1500 from the main tower's place, so for 100 ticks there is an enemy
        // close by that must not wake it.
        var walker = field.Add("walker", b, 27500, 9000);
        field.Run(100);
        Assert.False(main.ActorData.Activated);

        left.ReceiveDamage(1000, walker);

        Assert.True(main.ActorData.Activated);
        Assert.Equal(0, main.GetActivatingProgress());
        field.Run(35);
        // Half the activation is over after 35 ticks, so the whole takes 70, and the first attack
        // may follow only after at least 35 more.
        Assert.Equal(0.5f, main.GetActivatingProgress());
        Assert.InRange(field.RunUntil(() => main.ActorData.AttackWas), 35, 50);
    }

    [Fact]
    public void Each_light_is_a_star_and_the_main_tower_all_that_are_left()
    {
        var walker = field.Add("walker", b, 10000, 9000);
        field.Run(50);
        left.ReceiveDamage(1000, walker);
        // Stars belong to the side that destroyed the tower, not to the one that lost it.
        Assert.Equal((1, 0), (field.World.GetStarsBySide(b), field.World.GetStarsBySide(r)));
        Assert.False(field.World.BattleEnded(field.World.CurrentTick, out _));
        Assert.Equal(TowersDestroyed.left, field.World.GetTowersDestroyed(b));

        field.Run(10);
        main.ReceiveDamage(1000, walker);

        Assert.Equal(3, field.World.GetStarsBySide(b));
        Assert.True(field.World.BattleEnded(field.World.CurrentTick, out var end));
        // The main tower fell at tick 60, after 50 and 10 ticks, and it adds the two missing stars
        // to the one already won.
        Assert.Equal((BattleResult.blue_victory, 60), (field.World.GetBattleResult(), end));
    }

    [Fact]
    public void What_falls_after_the_end_does_not_count()
    {
        var walker = field.Add("walker", b, 10000, 9000);
        field.Run(50);
        left.ReceiveDamage(1000, walker);
        field.Run(10);
        right.ReceiveDamage(1000, walker);

        // The end is set back to 55, between the two losses at 50 and 60, so only the first still
        // counts.
        field.World.EndBattle(55);

        Assert.Equal(1, field.World.GetStarsBySide(b));
    }

    [Fact]
    public void A_hero_walks_only_to_its_attractor()
    {
        // The script turns the main tower's actor into a walking unit and defines the attractor
        // under code 1.
        var heroes = new Battlefield("""
            actors[51001].Speed, actors[51001].AttackRange, actors[51001].IsUnit, actors[51001].IsBuilding = 60, -1000, true, false
            actors[51001].MaxTicksNotApproachingAttractor = 20
            actors[1] = { Name = 'attractor', Hitpoints = 1 }
            """, ("prey", "Speed = 0, Damage = 0"));
        var parts = new HeroData { TorsoCode = 1, LeftArmCode = 1, RightArmCode = 1 };
        var hero = heroes.World.CreateActor(AI.MAIN_TOWER_CODE, 1, b, new(4000, 12000), heroes.World.Deploy, new() { HeroData = parts });
        heroes.Add("prey", r, 5500, 12000);
        heroes.World.ActivateHero((int)b);
        heroes.Run(100);
        // An enemy only 1500 away does not draw the hero from its place in 100 ticks.
        Assert.Equal(new(4000, 12000), hero.Position);

        heroes.World.CreateActor(HeroicCardsHelper.AttractorCode, 1, b, new(6000, 14000), heroes.World.Deploy);
        heroes.World.CreateActor(HeroicCardsHelper.AttractorCode, 1, b, new(6000, 15000), heroes.World.Deploy);

        // The second attractor ends the first, which leaves one alive; the hero then has to reach
        // y 15000, not 14000.
        Assert.Equal(1, heroes.World.Attractors.Count(a => !a.ActorData.Dead));
        heroes.RunUntil(() => hero.Position == new Int2(6000, 15000));
        // Once the hero has arrived, the attractor must go within 40 ticks, or it would hold him
        // there.
        heroes.RunUntil(() => !heroes.World.HasAttractor((int)b), 40);
    }
}
