/*
 * Checks how much a hit takes, from whom and when: blows, shields, healing, areas, beams, decay
 * and death. Each test describes its characters in a few words, places them on a Battlefield of
 * its own, and either runs the ticks or calls ReceiveDamage directly. What isn't described has a
 * default; the numbers here rest on 100 hitpoints and 10 damage. HP is what an actor has now,
 * NextHP what will be left after the shots under way. RunUntil returns the ticks it took, which
 * the tests on timing compare.
 */
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

public class DamageTests
{
    const string Still = "Speed = 0, Damage = 0";

    [Fact]
    public void A_blow_falls_one_tick_after_its_wind_up_and_comes_again_after_the_pause()
    {
        var field = new Battlefield([("hunter", ""), ("prey", Still)]);
        var hunter = field.Add("hunter", b, 10000, 9000);
        var prey = field.Add("prey", r, 10700, 9000);
        // DealDamage is set a tick before the prey feels it, so its hitpoints are still full here.
        field.RunUntil(() => hunter.ActorData.DealDamage);
        Assert.Equal(100, prey.ActorData.HP);

        field.Run(1);

        Assert.Equal(90, prey.ActorData.HP);
        // From one blow to the next it takes 20 ticks with the default cooldown and delay. Other
        // tests count on that.
        Assert.Equal(20, field.RunUntil(() => prey.ActorData.HP == 80));
    }

    /// <summary>
    /// While the shield lasts, HP shows what is left of it: 100 - 30 = 70. The next hit of 150 is
    /// 80 more than that, but the rest is lost, and the body begins with all its 300.
    /// </summary>
    [Fact]
    public void A_shield_takes_a_whole_hit_however_hard_it_is()
    {
        var field = new Battlefield([("hunter", ""), ("prey", "ShieldHitpoints = 100, Hitpoints = 300")]);
        var (hunter, prey) = (field.Add("hunter", b, 2000, 2000), field.Add("prey", r, 20000, 9000));
        prey.ReceiveDamage(30, hunter);
        Assert.Equal((70, true), (prey.ActorData.HP, prey.ActorData.HasShield));

        prey.ReceiveDamage(150, hunter);

        Assert.Equal((300, 300, false), (prey.ActorData.HP, prey.ActorData.NextHP, prey.ActorData.HasShield));
    }

    /// <summary>
    /// Negative damage heals. HP goes from 50 to 80, and NextHP from 10 to 40, so the 40 of the
    /// shot stay between them. Of the 500, only 20 fit below the limit of 100, and NextHP gets the
    /// same 20.
    /// </summary>
    [Fact]
    public void Healing_also_outlives_the_shots_that_are_on_their_way()
    {
        var field = new Battlefield([("archer", "BulletCode = arrow"),
            ("arrow", "IsUnit = false, IsBullet = true, Homing = true, OnlyEnemies = true, Damage = 60")]);
        var (archer, prey) = (field.Add("archer", b, 2000, 2000), field.Add("archer", r, 20000, 9000));
        prey.ReceiveDamage(50, archer);
        prey.ActorData.NextHP -= 40; // a shot flies

        prey.ReceiveDamage(-30, archer);

        Assert.Equal((80, 40), (prey.ActorData.HP, prey.ActorData.NextHP));
        prey.ReceiveDamage(-500, archer);
        Assert.Equal((100, 60), (prey.ActorData.HP, prey.ActorData.NextHP));
    }

    /// <summary>
    /// The three stand 700 in front, 800 behind, and 2000 aside. A radius of 1000 around the hunter
    /// reaches the first two. Around the end of the swing, 400 reach only the one in front, and
    /// without a radius only the target is hit.
    /// </summary>
    [Theory]
    [InlineData("AreaDamageRadius = 1000, SelfAsAoeCenter = true", new[] { 90, 90, 100 })]
    [InlineData("AreaDamageRadius = 400", new[] { 90, 100, 100 })] // around the end of the swing
    [InlineData("", new[] { 90, 100, 100 })]
    public void A_swing_hits_all_within_its_area(string hunterIs, int[] left)
    {
        var field = new Battlefield([("hunter", hunterIs), ("prey", Still)]);
        field.Add("hunter", b, 10000, 9000);
        Actor[] prey = [field.Add("prey", r, 10700, 9000), field.Add("prey", r, 9200, 9000), field.Add("prey", r, 10000, 11000)];

        field.RunUntil(() => prey[0].ActorData.HP < 100);

        Assert.Equal(left, prey.Select(p => p.ActorData.HP));
    }

    [Theory]
    [InlineData(2, new[] { 90, 90, 100 })]
    [InlineData(1, new[] { 80 })] // alone, it takes both hits
    public void Some_hit_two_at_once(int count, int[] left)
    {
        var field = new Battlefield([("hunter", "MultipleTargets = 2, AttackRange = 600"), ("prey", Still)]);
        field.Add("hunter", b, 10000, 9000);
        // Rows of count, 650 apart, and each row 1500 further away. With 2, the third comes to x =
        // 12200, out of reach. With 1, a single one stands at 10700 and loses 2 × 10.
        var prey = left.Select((_, i) => field.Add("prey", r, 10700 + 1500 * (i / count), 9000 + 650 * (i % count))).ToList();

        field.RunUntil(() => prey[0].ActorData.HP < 100);

        Assert.Equal(left, prey.Select(p => p.ActorData.HP));
    }

    /// <summary>
    /// The radius of 2000 covers both. The first hit goes to the one with 200 hitpoints and leaves
    /// the other at 100; the second passes over it, though it still has the most, since it was hit
    /// already.
    /// </summary>
    [Fact]
    public void The_strongest_of_those_in_reach_is_hit_each_only_once()
    {
        var field = new Battlefield([("rain", "IsUnit = false, IsAreaEffect = true, Hitpoints = 0, LifeDuration = 100, AttackCooldown = 10, "
            + "RechargeDelay = 0, SplashRadius = 2000, HitBiggestTargets = true, OnlyEnemies = true, HitsGround = true"),
            ("prey", Still), ("big", Still + ", Hitpoints = 200")]);
        field.Add("rain", b, 10000, 9000);
        Actor prey = field.Add("prey", r, 10700, 9000), big = field.Add("big", r, 9200, 9000);
        field.RunUntil(() => big.ActorData.HP < 200);
        Assert.Equal(100, prey.ActorData.HP);

        field.RunUntil(() => prey.ActorData.HP < 100);

        Assert.Equal(190, big.ActorData.HP);
    }

    [Fact]
    public void A_beam_grows_hotter_on_the_same_target()
    {
        var field = new Battlefield([("beam", "Damage = 1, VariableDamage2 = 5, VariableDamage3 = 20, VariableDamageTime1 = 20, "
            + "VariableDamageTime2 = 20, AttackCooldown = 10, RechargeDelay = 5"), ("prey", Still)]);
        field.Add("beam", b, 10000, 9000);
        var prey = field.Add("prey", r, 10700, 9000);
        // Each entry is what one hit took. The damage itself can't be seen from outside, so it is
        // read from the drop in hitpoints.
        var hits = new List<int>();
        while (hits.Count < 5)
        {
            var before = prey.ActorData.HP;
            field.RunUntil(() => prey.ActorData.HP < before);
            hits.Add(before - prey.ActorData.HP);
        }
        // Each of the first two stages lasts for two hits, then the third begins.
        Assert.Equal([1, 1, 5, 5, 20], hits);
    }

    /// <summary>
    /// CrownTowerDamagePercent is added to the whole: 7 and half of it are 10.5, cut to 10. Others
    /// take the 7 as they are.
    /// </summary>
    [Fact]
    public void Towers_take_their_own_share()
    {
        var field = new Battlefield([("hunter", "CrownTowerDamagePercent = 50"), ("prey", Still)]);
        var hunter = field.Add("hunter", b, 2000, 2000);
        Assert.Equal(10, hunter.GetDamageForTarget(field.AddTower(AI.SECONDARY_TOWER_CODE, r, 25500, 3500), 7));
        Assert.Equal(7, hunter.GetDamageForTarget(field.Add("prey", r, 20000, 9000), 7));
    }

    /// <summary>
    /// 300 hitpoints in 600 ticks are half a point per tick. Decay starts a tick late and the rest
    /// is rounded up, so 299.5 still shows as 300. Both versions of the rules must give the same
    /// row.
    /// </summary>
    [Theory]
    [InlineData(34)]
    [InlineData(31)] // counted in hundredths then, in ten-thousandths now
    public void Buildings_fall_apart_by_themselves(int rules)
    {
        var field = new Battlefield([("hut", "IsUnit = false, IsBuilding = true, ActivationTime = 1, Damage = 0, Hitpoints = 300, LifeTime = 600")],
            context: s => new(s, new([], [])) { RuleVersion = rules });
        var hut = field.Add("hut", b, 10000, 9000);
        field.RunUntil(() => hut.IsDeployed);
        foreach (var hitpoints in new[] { 300, 300, 300, 299, 299, 298 })
        {
            Assert.Equal(hitpoints, hut.ActorData.HP);
            field.Run(1);
        }
    }

    /// <summary>
    /// The bomb has lost all its hitpoints at once, but hurts nobody until the ice has gone, and
    /// then a tick later. Without ice, only that tick passes. The near one is 1000 away and loses
    /// 40, the far one 3000, twice the radius.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(60)] // in ice, it explodes when that melts
    public void Who_explodes_hurts_those_around_it_when_it_dies(int frozen)
    {
        var field = new Battlefield([("bomb", "DeathDamage = 40, DeathDamageRadius = 1500, Damage = 0, Speed = 0"), ("prey", Still),
            ("frost", $"BuffCode = {Battlefield.Ice}")]);
        var bomb = field.Add("bomb", b, 10000, 9000);
        Actor near = field.Add("prey", r, 11000, 9000), far = field.Add("prey", r, 13000, 9000);

        bomb.AddBuff(field.Add("frost", b, 2000, 2000), Battlefield.Ice, frozen, 0);

        bomb.ReceiveDamage(100, near);
        field.Run(frozen);
        Assert.Equal(100, near.ActorData.HP);
        field.Run(1);

        Assert.Equal((60, 100), (near.ActorData.HP, far.ActorData.HP));
        // The dead stay among the actors for a while, and have to be gone after these ticks.
        field.Run(12);
        Assert.DoesNotContain(bomb, field.World.Actors);
    }

    [Fact]
    public void Who_hits_once_only_dies_of_it()
    {
        var field = new Battlefield([("ram", "Kamikaze = true"), ("prey", Still)]);
        var ram = field.Add("ram", b, 10000, 9000);
        var prey = field.Add("prey", r, 10700, 9000);

        field.RunUntil(() => ram.ActorData.Dead);
        // Long enough for several more blows, if the ram could still strike.
        field.Run(100);

        Assert.Equal(90, prey.ActorData.HP);
    }

    /// <summary>
    /// Learner names the side that is still learning. The other's damage is cut when its character
    /// is made: 10 / 3 is 3 in whole numbers.
    /// </summary>
    [Fact]
    public void Opponents_hit_a_third_as_hard_until_the_game_is_learned()
    {
        var field = new Battlefield([("walker", "")], context: s => new(s, new([], [])) { Learner = b });
        Assert.Equal((10, 3), (field.Add("walker", b, 2000, 2000).Properties.Damage, field.Add("walker", r, 20000, 2000).Properties.Damage));
    }
}
