/*
 * Checks which enemy an actor picks and how ranges are measured. Most tests put a blue hunter and
 * red prey on a Battlefield, let two ticks pass and read the hunter's target; the last two call
 * the static range and half checks directly. Distances run between centres, and the radii of 300
 * on both sides are added to the scan range.
 */
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

public class TargetingTests
{
    [Fact]
    public void The_nearest_enemy_is_chosen_and_the_older_one_of_equally_near_ones()
    {
        // The prey 700 away is the hunter's own side and doesn't count. Of the enemies, one is
        // 3000 away and two are 2000 away, and the one added first wins.
        var field = new Battlefield([("hunter", ""), ("prey", "Speed = 0, Damage = 0")]);
        var hunter = field.Add("hunter", b, 10000, 9000);
        field.Add("prey", b, 10700, 9000);
        field.Add("prey", r, 13000, 9000);
        var first = field.Add("prey", r, 10000, 11000);
        field.Add("prey", r, 10000, 7000);

        field.Run(2);

        Assert.Same(first, hunter.ActorData.TargetData.Actor);
    }

    /// <summary>
    /// The prey is 2000 away, so a scan range of 1000 reaches only 1000 + 300 + 300 = 1600, and a
    /// minimum range of 3000 rules it out from the other end. In the last row SightClipSide alone
    /// decides, since the same building is chosen without it.
    /// </summary>
    [Theory]
    [InlineData("AttacksAir = false", "FlyingHeight = 1500", false)]
    [InlineData("AttacksAir = true", "FlyingHeight = 1500", true)]
    [InlineData("AttacksAir = true, AttacksGround = false", "", false)]
    [InlineData("TargetOnlyBuildings = true", "", false)]
    [InlineData("TargetOnlyBuildings = true", "IsUnit = false, IsBuilding = true", true)]
    [InlineData("", "InvisibleWhenNotAttacking = true", false)]
    [InlineData("MinimumRange = 3000", "", false)]
    [InlineData("ScanRange = 1000", "", false)]
    [InlineData("ScanRange = 1400", "", true)] // 2000 away, and a radius of 300 on each side
    [InlineData("SightClipSide = 3700, TargetOnlyBuildings = true", "IsUnit = false, IsBuilding = true", false)]
    public void Only_what_an_actor_can_see_and_hit_becomes_its_target(string hunterIs, string preyIs, bool isChosen)
    {
        var field = new Battlefield([("hunter", hunterIs), ("prey", "Speed = 0, Damage = 0, " + preyIs)]);
        var hunter = field.Add("hunter", b, 10000, 9000);
        field.Add("prey", r, 10000, 11000);

        field.Run(2);

        Assert.Equal(isChosen, hunter.ActorData.TargetData.Actor != null);
    }

    [Fact]
    public void Towers_are_seen_from_any_distance_as_long_as_both_stand_then_only_the_one_of_the_own_lane_and_the_main_one()
    {
        var field = new Battlefield([("walker", "")]);
        var left = field.AddTower(AI.SECONDARY_TOWER_CODE, r, 25500, 14500);
        var right = field.AddTower(AI.SECONDARY_TOWER_CODE, r, 25500, 3500);
        var main = field.AddTower(AI.MAIN_TOWER_CODE, r, 29000, 9000);
        // The towers are far beyond the scan range of 5000. Once the left one falls, the right one
        // is nearer than the main one, about 19900 against 22500, and is still passed over because
        // it lies in the other half.
        var walker = field.Add("walker", b, 6500, 9500);
        field.Run(2);
        Assert.Same(left, walker.ActorData.TargetData.Actor);

        left.ReceiveDamage(5000, walker);
        field.Run(1);

        Assert.Same(main, walker.ActorData.TargetData.Actor);
        Assert.NotSame(right, walker.ActorData.TargetData.Actor);
    }

    [Fact]
    public void The_last_target_stays_in_sight_while_both_speeds_cover_the_gap()
    {
        var field = new Battlefield([("hunter", "ScanRange = 2000"), ("prey", "Damage = 0, AttacksGround = false")]);
        // At 2500 the prey is first seen within 2000 + 300 + 300 = 2600. Only as the last target
        // does it also get both speeds of 60, which makes 2720.
        var (hunter, prey) = (field.Add("hunter", b, 10000, 9000), field.Add("prey", r, 12500, 9000));
        field.Run(2);
        Assert.Equal(2000 + 300 + 300 + 60 + 60, hunter.GetScanRangeToTarget(prey));
    }

    /// <summary>
    /// WithinRange takes the squared distance, and both limits are inclusive. The radius widens the
    /// range at both ends: up to 1000 + 300 = 1300, and with a minimum of 500 from 500 - 300 = 200
    /// on.
    /// </summary>
    [Theory]
    [InlineData(300, 1000, 0, 1300, true)]
    [InlineData(300, 1000, 0, 1301, false)]
    [InlineData(300, 1000, 0, 0, true)]
    [InlineData(300, 1000, 500, 199, false)]
    [InlineData(300, 1000, 500, 200, true)]
    public void A_range_counts_to_the_edge_of_the_target(int radius, int max, int min, int distance, bool isWithin) =>
        Assert.Equal(isWithin, Actor.WithinRange(radius, max, min, distance * distance, false));

    [Fact]
    public void The_middle_line_belongs_to_the_half_above_it()
    {
        Assert.True(Actor.SameVerticalHalf(new(0, 9000), new(0, 9001)));
        Assert.False(Actor.SameVerticalHalf(new(0, 9000), new(0, 8999)));
    }
}
