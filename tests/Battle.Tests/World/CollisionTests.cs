/*
 * Puts motionless, harmless bodies into a small battle and reads how collisions alone shift them.
 * Touch builds a fresh field for two bodies on one side, runs a single tick and returns both
 * positions, from which the pair tests judge mass, height and an exact overlap. The crowd test
 * makes its own field and runs it for 100 ticks, since nine bodies need time to settle.
 * RuleVersion picks the collision rules, so 34 and 29 are compared where they matter.
 */
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

public class CollisionTests
{
    const string Still = "Speed = 0, Damage = 0, AttacksGround = false";

    /// <summary>Two bodies of one side, 400 apart where they need 600, after one tick.</summary>
    static (Int2 First, Int2 Second) Touch(string firstIs, string secondIs, int rules = 34, int apart = 400)
    {
        var field = new Battlefield([("first", $"{Still}, {firstIs}"), ("second", $"{Still}, {secondIs}")],
            context: s => new BattleContext(s, new([], [])) { RuleVersion = rules });
        var (first, second) = (field.Add("first", b, 10000, 12000), field.Add("second", b, 10000 + apart, 12000));
        field.Run(1);
        return (first.Position, second.Position);
    }

    [Fact]
    public void The_heavier_one_yields_less()
    {
        var (first, second) = Touch("Mass = 9", "Mass = 3");
        // The lighter body has a third of the mass and should yield about three times as far;
        // asking for more than twice leaves room for whole-number rounding.
        Assert.True(10000 - first.x is > 0 and var light && (second.x - 10400) > 2 * light);
    }

    [Theory]
    [InlineData("FlyingHeight = 1000", "")] // one above the other
    [InlineData("Mass = 0", "Mass = 0")]
    public void Some_pairs_share_their_place(string firstIs, string secondIs) =>
        Assert.Equal((new(10000, 12000), new(10400, 12000)), Touch(firstIs, secondIs));

    [Fact]
    public void Who_weighs_nothing_does_not_move()
    {
        var (first, second) = Touch("Mass = 0", "");
        Assert.Equal(new(10000, 12000), first);
        Assert.True(second.x > 10400);
    }

    [Theory]
    [InlineData(34, true)]
    [InlineData(29, false)]
    public void Two_at_the_very_same_place_part_since_the_newer_rules(int rules, bool part)
    {
        var (first, second) = Touch("", "", rules, apart: 0);
        Assert.Equal(part, first != second);
    }

    [Theory]
    [InlineData(34)]
    [InlineData(29)]
    public void A_crowd_spreads_until_nobody_overlaps_much(int rules)
    {
        var field = new Battlefield([("walker", Still)], context: s => new BattleContext(s, new([], [])) { RuleVersion = rules });
        // The nine start as a 3 by 3 grid with steps of 200; number 4, for example, stands at
        // 10200, 12200.
        var crowd = Enumerable.Range(0, 9).Select(i => field.Add("walker", b, 10000 + i % 3 * 200, 12000 + i / 3 * 200)).ToList();

        field.Run(100);

        var least = crowd.SelectMany(a => crowd.Where(o => o != a), (a, o) => (a.Position - o.Position).GetMagnitude()).Min();
        // The floor of 570 tolerates a slight overlap of the 600 they need.
        Assert.InRange(least, 570, 700);
    }
}
