/*
 * Tests how energy grows with time, is spent and is reserved, starting from 5 of at most 10. RunTo
 * updates the store before it advances the field, so it handles the ticks below the given one but
 * not that tick itself.
 */
namespace Vorrak.Tests;

public class EnergyManagerTests
{
    readonly Battlefield field = new([]);
    readonly EnergyManager energy = new();

    public EnergyManagerTests() => energy.Init(5, 10, EnergyManager.ENERGY_TICKS, 2400, 3600);

    void RunTo(int tick)
    {
        while (field.World.CurrentTick < tick)
        {
            energy.UpdateEnergy(field.World, ActorSide.b);
            field.Run(1);
        }
    }

    /// <summary>
    /// The new rate holds from the named tick on: 56 is halved to 28 at 2400, and a third of it,
    /// cut to 18, holds from 3600.
    /// </summary>
    [Theory]
    [InlineData(2399, 56)]
    [InlineData(2400, 28)]
    [InlineData(3600, 18)]
    public void Points_come_faster_late_in_the_battle(int tick, int ticks) => Assert.Equal(ticks, energy.EnergyTicks(tick));

    [Fact]
    public void Spending_from_a_full_store_starts_the_count_one_tick_early()
    {
        RunTo(1000);
        Assert.Equal(10, energy.Energy);
        Assert.True(energy.UseEnergy(3, field.World));
        Assert.False(energy.UseEnergy(8, field.World));
        // Spent at tick 1000, the count starts at 999 and the point falls due at 1055. RunTo(1055)
        // stops just before that tick is handled.
        RunTo(1055);
        Assert.Equal(7, energy.Energy);
        RunTo(1056);
        Assert.Equal(8, energy.Energy);
    }

    [Fact]
    public void Converted_ticks_count_as_if_they_had_passed()
    {
        RunTo(47); // the next point is ten ticks away, after the one that begins every battle
        Assert.Equal(6, energy.Energy);
        energy.AddEnergyFromTicks(field.World, ActorSide.b, 9 + 56);
        Assert.Equal(9, energy.Energy);
    }

    [Fact]
    public void What_is_reserved_cannot_be_planned_with()
    {
        energy.ReserveEnergy(8);
        energy.ReserveEnergy(5);
        // Reservations of 8 and 5 count as 11 here, not 13.
        Assert.Equal(5 - 11, energy.EffectiveEnergy);
        energy.FreeReservedEnergy(20);
        energy.ReserveEnergy(1);
        // Freeing 20 leaves a reserve of zero, not a negative one: 5 - 1, plus 14 of 56 ticks,
        // makes 4.25.
        Assert.Equal(4.25f, energy.ExpectedEnergy(field.World, 14));
    }
}
