/*
 * Checks how actors move and what their movement does to fights: crossing the river, charging,
 * leaping, hiding, being thrown back or frozen. Each test places a few actors on a Battlefield and
 * runs it until something shows, then looks at places, states or the ticks that RunUntil returns.
 * Prey mostly has neither speed nor damage, so that only the other one acts. Where it has to be
 * elsewhere, the test writes its next destination itself.
 */
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

public class MovementTests
{
    const string Still = "Speed = 0, Damage = 0";

    [Theory]
    [InlineData("", StateType.Moving, 3500, 7000)] // over a crossing, or nearly: walkers cut corners
    [InlineData("JumpEnabled = true, JumpSpeed = 160", StateType.Jumping, 0, 300)]
    public void Walkers_take_a_crossing_and_jumpers_the_river(string walkerIs, StateType inTheMiddle, int leastAside, int mostAside)
    {
        // The prey is 8000 away, so ScanRange has to be large for the walker to head for it.
        var field = new Battlefield([("walker", "ScanRange = 15000, " + walkerIs), ("prey", Still)]);
        var walker = field.Add("walker", b, 12000, 9000);
        field.Add("prey", r, 20000, 9000);

        // Stops in the middle of the river. Both start and goal are at y = 9000, so the distance
        // from there shows whether the walker went round by a crossing or straight on.
        field.RunUntil(() => walker.x() > 15900);

        Assert.Equal(inTheMiddle, walker.ActorData.NextState.LogicalState.Type());
        Assert.InRange(Math.Abs(walker.y() - 9000), leastAside, mostAside);
    }

    [Fact]
    public void Who_runs_far_enough_hits_harder_once()
    {
        var field = new Battlefield([("rider", "ChargeDistance = 30, ChargeSpeedMultiplier = 500, DamageSpecial = 50, Speed = 100, "
            + "AttackCooldown = 10"), ("prey", Still)]);
        var rider = field.Add("rider", b, 10000, 12000);
        var prey = field.Add("prey", r, 13000, 12000);

        Assert.InRange(field.RunUntil(() => rider.ActorData.Charge), 3, 6);
        Assert.Equal(150, rider.GetSpeed());
        // The charged blow takes DamageSpecial, 100 - 50. The next takes the usual 10; if it were
        // charged again, it would leave 0, and never 40.
        field.RunUntil(() => prey.ActorData.HP == 50);
        field.RunUntil(() => prey.ActorData.HP == 40);
    }

    /// <summary>
    /// The prey is 3000 away, just within DashMaxRange. The cat first stands still for the 10 ticks
    /// of DashCooldown, then leaps. NoDmgDash makes it lose nothing in the air. The landing takes
    /// 30 about 10 ticks later, which fits 3000 at a JumpSpeed of 300.
    /// </summary>
    [Fact]
    public void A_leap_begins_after_a_pause_and_hurts_where_it_lands()
    {
        var field = new Battlefield([("cat", "DashMinRange = 1000, DashMaxRange = 3000, DashCooldown = 10, DashDamage = 30, JumpSpeed = 300, "
            + "NoDmgDash = true"), ("prey", Still)]);
        var cat = field.Add("cat", b, 10000, 12000);
        var prey = field.Add("prey", r, 13000, 12000);

        field.RunUntil(() => cat.ActorData.DashAt > 0);
        Assert.Equal(0, cat.GetSpeed());
        Assert.Equal(10, field.RunUntil(cat.Dashing));
        cat.ReceiveDamage(50, prey);
        Assert.Equal(100, cat.ActorData.HP);

        Assert.InRange(field.RunUntil(() => prey.ActorData.HP == 70), 8, 12);
    }

    [Fact]
    public void Two_that_leap_at_each_other_arrive_together()
    {
        var field = new Battlefield([("cat", "DashMinRange = 1000, DashMaxRange = 4000, DashCooldown = 10, DashDamage = 30, JumpSpeed = 300")]);
        var (one, other) = (field.Add("cat", b, 10000, 12000), field.Add("cat", r, 13500, 12000));

        // Stops at the first loss on either side. Both must have lost their 30 in that same tick,
        // so neither gains from being moved first.
        field.RunUntil(() => one.ActorData.HP < 100 || other.ActorData.HP < 100);

        Assert.Equal((70, 70), (one.ActorData.HP, other.ActorData.HP));
    }

    [Fact]
    public void Who_hides_comes_up_to_hit_and_can_only_be_hit_then()
    {
        var field = new Battlefield([("trap", "IsUnit = false, IsBuilding = true, HidesWhenNotAttacking = true, HideTime = 5, UpTime = 5, Speed = 0"),
            ("prey", "ScanRange = 1")]);
        var trap = field.Add("trap", b, 10000, 12000);
        var prey = field.Add("prey", r, 10800, 12000);
        field.RunUntil(() => prey.ActorData.HP < 100);
        Assert.False(trap.ActorData.Hidden);

        // Takes the prey 2000 away, so that the trap has nothing left to hit and goes down again.
        prey.ActorData.NextState.Destination = new(12000, 12000);
        field.RunUntil(() => trap.ActorData.Hidden);

        Assert.False(prey.IsValidTarget(trap, false));
    }

    /// <summary>
    /// The ghost can't be chosen as a target until it has struck. Once its prey is gone, it stays
    /// in sight for at least the 15 ticks of InvisibleUpTime; the wider range leaves room for a
    /// blow that had already begun.
    /// </summary>
    [Fact]
    public void Who_is_out_of_sight_shows_itself_by_hitting()
    {
        var field = new Battlefield([("ghost", "InvisibleWhenNotAttacking = true, InvisibleUpTime = 15"), ("prey", Still)]);
        var ghost = field.Add("ghost", b, 10000, 12000);
        var prey = field.Add("prey", r, 12000, 12000);
        Assert.False(prey.IsValidTarget(ghost, false));

        field.RunUntil(() => prey.ActorData.HP < 100);
        Assert.True(prey.IsValidTarget(ghost, false));

        prey.ActorData.NextState.Destination = new(16000, 6000);
        Assert.InRange(field.RunUntil(() => ghost.ActorData.Invisible), 15, 30);
    }

    /// <summary>
    /// A push of 100 moves nobody. IgnorePushback withstands one of 1200, unless the hunter has
    /// PushbackAll.
    /// </summary>
    [Theory]
    [InlineData("Pushback = 1200", "", 1200)]
    [InlineData("Pushback = 100", "", 0)] // only interrupts
    [InlineData("Pushback = 1200", "IgnorePushback = true", 0)]
    [InlineData("Pushback = 1200, PushbackAll = true", "IgnorePushback = true", 1200)]
    public void A_blow_throws_back_in_steps(string hunterIs, string preyIs, int distance)
    {
        var field = new Battlefield([("hunter", hunterIs), ("prey", $"{Still}, {preyIs}")]);
        field.Add("hunter", b, 10000, 12000);
        var prey = field.Add("prey", r, 10700, 12000);
        field.RunUntil(() => prey.ActorData.HP < 100);

        // Enough for the whole throw, but fewer than the 20 ticks until the next blow, which would
        // push again.
        field.Run(15);

        Assert.Equal((10700 + distance, 12000), (prey.x(), prey.y()));
    }

    /// <summary>
    /// The ice comes at tick 5, in the middle of the wind-up, and the blow is late by just as long:
    /// 13 - 5 = 8 ticks remain without it, and 15 with 7 ticks of ice. What was wound up before is
    /// not lost.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(7, 7)]
    public void Ice_holds_a_blow_for_as_long_as_it_lasts(int frozen, int late)
    {
        const int FirstBlow = 13;
        var field = new Battlefield([("hunter", ""), ("prey", Still), ("frost", $"BuffCode = {Battlefield.Ice}")]);
        var (hunter, prey) = (field.Add("hunter", b, 10000, 12000), field.Add("prey", r, 10700, 12000));
        var frost = field.Add("frost", r, 20000, 4000);
        field.Run(5);

        hunter.AddBuff(frost, Battlefield.Ice, 5 + frozen, 5);

        Assert.Equal(FirstBlow - 5 + late, field.RunUntil(() => prey.ActorData.HP < 100));
    }

    [Fact]
    public void A_well_fills_its_sides_energy_bar()
    {
        var field = new Battlefield([("well", "IsUnit = false, IsBuilding = true, Speed = 0, ManaCollectAmount = 1, ManaGenerateTime = 40")]);
        var energy = field.GetCardManagerBySide(b).EnergyMgr;
        energy.Init(0, 10, 0, -1, -1); // nothing comes by itself
        field.Add("well", b, 10000, 12000);
        // The first point takes one tick more than ManaGenerateTime, as the well has to start.
        // After that, they come every 40.
        Assert.Equal(41, field.RunUntil(() => energy.Energy == 1));
        Assert.Equal(40, field.RunUntil(() => energy.Energy == 2));
    }
}
