using Lua;

namespace Vorrak;

/// <summary>The energy of one side: whole points that come by themselves, faster late in the battle, and are spent on cards.</summary>
[LuaObject]
public sealed partial class EnergyManager
{
    public const int ENERGY_TICKS = 56;
    public const int MAX_ENERGY = 10;
    public const int START_ENERGY = 5;

    int reserved, savedEnergy, savedLastTick;
    float progress; // of the next point, for the energy bar alone

    /// <summary>Ticks for one point before it comes faster.</summary>
    [LuaMember] public int EnergyTicksSpeed { get; set; } = ENERGY_TICKS;
    [LuaMember] public int Energy { get; private set; }
    [LuaMember] public int MaxEnergy { get; set; }

    /// <summary>What is left when all deploys are paid that were sent and have not come back yet.</summary>
    [LuaMember] public int EffectiveEnergy => Energy - reserved;

    /// <summary>From this tick on, energy comes twice as fast; never when negative.</summary>
    [LuaMember] public int X2EnergyTick { get; private set; } = -1;
    [LuaMember] public int X3EnergyTick { get; private set; } = -1;

    /// <summary>The tick of the last point that came; the next one counts from it.</summary>
    [LuaMember] public int LastEnergyTick { get; private set; }

    [LuaMember]
    public void Init(int energy, int maxEnergy, int energySpeed, int x2EnergyTick, int x3EnergyTick) =>
        (Energy, MaxEnergy, EnergyTicksSpeed, X2EnergyTick, X3EnergyTick) = (energy, maxEnergy, energySpeed, x2EnergyTick, x3EnergyTick);

    [LuaMember]
    public int EnergyTicks(int tick) =>
        X3EnergyTick >= 0 && tick >= X3EnergyTick ? EnergyTicksSpeed / 3
        : X2EnergyTick >= 0 && tick >= X2EnergyTick ? EnergyTicksSpeed / 2
        : EnergyTicksSpeed;

    /// <summary>One tick of income.</summary>
    public void UpdateEnergy(AI ai, ActorSide side)
    {
        var ticks = EnergyTicks(ai.CurrentTick);
        if (ticks == 0)
            return;
        var passed = (ai.CurrentTick - LastEnergyTick) % ticks;
        if (passed == 0)
            Gain(ai, side, 1);
        else
            progress = Math.Max((float)passed / ticks, progress);
    }

    [LuaMember]
    public void AddEnergy(int amount) => Energy = Math.Min(Energy + amount, MaxEnergy);

    void Gain(AI ai, ActorSide side, int energy)
    {
        AddEnergy(energy);
        LastEnergyTick = ai.CurrentTick;
        progress = 0;
        ai.BattleLogger.AddEnergyLog(ai.CurrentTick, side, Energy);
    }

    /// <summary>Pays, if there is enough.</summary>
    public bool UseEnergy(int energy, AI ai)
    {
        if (Energy < energy)
            return false;
        if (Energy == MaxEnergy)
            LastEnergyTick = ai.CurrentTick - 1;
        Energy -= energy;
        return true;
    }

    /// <summary>Turns ticks into income, as if they had passed.</summary>
    public void AddEnergyFromTicks(AI ai, ActorSide side, int ticksToConvert)
    {
        var ticks = EnergyTicks(ai.CurrentTick);
        if (ticksToConvert < 1 || ticks == 0 || Energy == MaxEnergy)
            return;
        var untilNext = LastEnergyTick + ticks - ai.CurrentTick;
        if (untilNext < ticksToConvert)
        {
            Gain(ai, side, 1);
            var left = ticksToConvert - untilNext;
            Gain(ai, side, left / ticks);
            LastEnergyTick = ai.CurrentTick - left % ticks;
        }
        else
        {
            LastEnergyTick -= ticksToConvert;
        }
        UpdateEnergy(ai, side);
    }

    /// <summary>What the energy bar shows between two points.</summary>
    /// <param name="tickProgress">Ticks since the last simulated one, with their fraction.</param>
    public float ExpectedEnergy(AI ai, float tickProgress)
    {
        if (EffectiveEnergy < 0)
            return 0;
        var ticks = EnergyTicks(ai.CurrentTick);
        return Energy == MaxEnergy || ticks == 0 ? Energy : EffectiveEnergy + Math.Clamp(tickProgress / ticks + progress, 0, 1);
    }

    public void ReserveEnergy(int energy) => reserved = Math.Min(MaxEnergy + 1, reserved + energy);
    public void FreeReservedEnergy(int energy) => reserved = Math.Max(0, reserved - energy);
    public void ResetReservedEnergy() => reserved = 0;

    public void Backup() => (savedEnergy, savedLastTick) = (Energy, LastEnergyTick);
    public void RestoreBackup() => (Energy, LastEnergyTick) = (savedEnergy, savedLastTick);

    public void AddTo(ref StateHash hash)
    {
        hash.Add(Energy);
        hash.Add(LastEnergyTick);
    }
}
