/*
 * Checks how BuffsManager changes an actor's numbers while buffs last, and gives the old ones back
 * afterwards. xUnit makes a new instance for each test, so body and manager start fresh and are
 * joined by Begin in the constructor. Give then places a character and applies the buff it
 * carries, and the tests read the outcome from body or from the manager. Ticks are passed in by
 * hand, so no battle has to run.
 */
namespace Vorrak.Tests;

public class BuffsManagerTests
{
    readonly ActorConfig body = new() { AttackCooldown = 1000, RechargeDelay = 500, Speed = 60, JumpSpeed = 100 };
    readonly BuffsManager buffs = new();
    readonly Battlefield field = new(
    [
        ("soup", "DamagePerSecond = 100, HitFrequency = 10, CrownTowerDamagePercent = 50"),
        ("tea", "AttackCooldownMultiplier = 150, SpeedMultiplier = 150"),
        ("haste", "AttackCooldownMultiplier = 120"),
        ("glue", "AttackCooldownMultiplier = -100, SpeedMultiplier = -100"),
        ("cook", "BuffCode = soup"), ("host", "BuffCode = tea"), ("drummer", "BuffCode = haste"), ("prankster", "BuffCode = glue"),
    ]);

    public BuffsManagerTests() => buffs.Begin(body);

    Actor Give(string giver, int till, int tick = 100)
    {
        var owner = field.Add(giver, ActorSide.b, 5000, 5000);
        buffs.AddBuff(owner, owner.Properties.BuffCode, till, tick);
        return owner;
    }

    /// <summary>
    /// The renewal comes at tick 105, but the hits stay at 110 and 120, counted from the first cup
    /// at 100. A new start would move them to 115. Only the end moves, from 112 to 120, and the
    /// last tick still hurts. A crown tower takes 50% more: 75 instead of 50.
    /// </summary>
    [Fact]
    public void Damage_over_time_keeps_its_rhythm_when_the_buff_is_renewed()
    {
        var cook = Give("cook", till: 112);
        buffs.AddBuff(cook, cook.Properties.BuffCode, 120, 105);
        Assert.Equal([110, 120], Enumerable.Range(100, 40).Where(tick => buffs.GetDmgPerSec(tick, false).Damage == 50));
        Assert.Equal(new DamageAndLastBuffOwner(75, cook), buffs.GetDmgPerSec(110, crownTower: true));
    }

    /// <summary>
    /// A multiplier of 150 takes 50% off a cooldown, and one of 120 takes 20%: 1000 becomes 500,
    /// then 400. If the second tea counted too, it would be 200.
    /// </summary>
    [Fact]
    public void Different_buffs_multiply_and_of_equal_ones_the_first_to_end_counts()
    {
        Give("host", till: 200);
        Give("host", till: 150);
        Give("drummer", till: 170);
        Assert.Equal((400, 200, 90), (body.AttackCooldown, body.RechargeDelay, body.Speed));
        buffs.CleanupBuffs(150); // the other cup of tea takes over, now after the drum
        Assert.Equal((400, 90), (body.AttackCooldown, body.Speed));
        // The drum has ended at 170, which leaves the tea that lasts till 200.
        buffs.CleanupBuffs(199);
        Assert.Equal((500, 90), (body.AttackCooldown, body.Speed));
        buffs.CleanupBuffs(200);
        Assert.Equal((1000, 60), (body.AttackCooldown, body.Speed));
    }

    /// <summary>
    /// At -100, nothing is left of the speed, and the cooldown becomes endless, as int.MaxValue.
    /// </summary>
    [Fact]
    public void A_full_brake_stops_everything_but_jumps()
    {
        Give("prankster", till: 200);
        Assert.Equal((int.MaxValue, 0, 100), (body.AttackCooldown, body.Speed, body.JumpSpeed));
    }

    /// <summary>
    /// The order of the list shows the slots. The tea's end frees the first one, and the soup stays
    /// in the second. The backup has to bring back which slot is free, too, or the glue would land
    /// elsewhere than the haste did before the step back.
    /// </summary>
    [Fact]
    public void A_new_buff_takes_the_slot_that_was_freed_last_after_a_step_back_too()
    {
        string List() =>
            string.Join(' ', buffs.GetAppliedBuffsCodes().Select(code => new[] { "tea", "soup", "haste", "glue" }.First(n => field.Code(n) == code)));

        Give("host", till: 110);
        Give("cook", till: 300);
        buffs.CleanupBuffs(120);
        buffs.SaveBackup();
        Give("drummer", till: 300);
        Assert.Equal("haste soup", List());
        buffs.RestoreBackup();
        Give("prankster", till: 300);
        Assert.Equal("glue soup", List());
        Assert.Equal($"b:{field.Code("glue")} = 300{field.Code("soup")} = 300", buffs.ToString());
    }
}
