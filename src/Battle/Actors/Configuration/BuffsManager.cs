using System.Text;

namespace Vorrak;

/// <summary>The buffs that work on one actor, and what they make of its properties.</summary>
public sealed class BuffsManager
{
    // Every bullet has a manager, and hardly any ever a buff: all of this comes with the first one.
    BuffSlots applied = BuffSlots.None, saved = BuffSlots.None;
    List<BuffData>? byEnd;
    List<int>? countedCodes, codesForView;
    static readonly List<int> NoCodes = [];
    ActorConfig properties = null!;
    int attackCooldown, rechargeDelay, manaGenerateTime, jumpSpeed, spawnPauseTime, spawnInterval;

    /// <param name="properties">The actor's own copy.</param>
    public void Begin(ActorConfig properties)
    {
        this.properties = properties;
        Init();
    }

    /// <summary>Takes the properties as they are for those without buffs: at the beginning, and when a script has changed them.</summary>
    public void Init()
    {
        OriginalSpeed = properties.Speed;
        (attackCooldown, rechargeDelay, manaGenerateTime) = (properties.AttackCooldown, properties.RechargeDelay, properties.ManaGenerateTime);
        (jumpSpeed, spawnPauseTime, spawnInterval) = (properties.JumpSpeed, properties.SpawnPauseTime, properties.SpawnInterval);
    }

    /// <summary>The speed without buffs.</summary>
    public int OriginalSpeed { get; private set; }

    /// <summary>Gives a buff, or renews the one that this actor gave before.</summary>
    public void AddBuff(Actor buffOwner, int buffCode, int till, int tick)
    {
        var slot = applied.Find(buffOwner);
        if (slot >= 0)
        {
            var appliedAt = applied[slot].AppliedAt;
            applied.Replace(slot, new(buffCode, buffOwner, appliedAt >= 1 ? appliedAt : tick, till));
            return;
        }
        if (applied == BuffSlots.None)
            applied = new();
        applied.Add(new(buffCode, buffOwner, tick, till));
        UpdateBuffs();
    }

    /// <summary>Drops the buffs that have ended.</summary>
    public void CleanupBuffs(int currentTick)
    {
        if (applied.Count == 0)
            return;
        var left = 0;
        for (var i = 0; i < applied.Length; i++)
            if (applied[i].Owner != null && applied[i].BuffTill > currentTick)
                left++;
        if (left == applied.Count)
            return;
        if (left == 0)
            applied.Clear();
        for (var i = 0; i < applied.Length; i++)
            if (applied[i].Owner != null && applied[i].BuffTill <= currentTick)
                applied.Remove(i);
        UpdateBuffs();
    }

    /// <summary>Computes all buffed properties afresh from their unbuffed values.</summary>
    public void UpdateBuffs()
    {
        CheckNeedUpdateAppliedBuffsForRender = true;
        properties.Speed = OriginalSpeed;
        (properties.AttackCooldown, properties.RechargeDelay, properties.ManaGenerateTime) = (attackCooldown, rechargeDelay, manaGenerateTime);
        (properties.JumpSpeed, properties.SpawnPauseTime, properties.SpawnInterval) = (jumpSpeed, spawnPauseTime, spawnInterval);

        if (applied.Count == 0)
            return;
        // Of several equal buffs the one that ends first counts; different ones multiply in the order of their ends.
        countedCodes ??= [];
        countedCodes.Clear();
        foreach (var buff in ListByEnd())
        {
            var config = buff.Owner.BuffConfig!;
            if (countedCodes.Contains(config.ActorCode))
                continue;
            countedCodes.Add(config.ActorCode);
            Apply(config, buff.Owner.AIOwner.Context.Fixes.JUMP_BUFF_FIX);
        }
    }

    /// <summary>The damage that is due in this tick, all buffs together.</summary>
    public DamageAndLastBuffOwner GetDmgPerSec(int tick, bool crownTower)
    {
        var sum = new DamageAndLastBuffOwner();
        for (var i = 0; i < applied.Length; i++)
        {
            var buff = applied[i];
            if (buff.Owner?.BuffConfig is not { HitFrequency: not 0 } config || tick == buff.AppliedAt
                || (tick - buff.AppliedAt) % config.HitFrequency != 0 || buff.BuffTill < tick)
                continue;
            var damage = config.DamagePerSecond;
            if (crownTower)
                damage += config.CrownTowerDamagePercent * damage / 100;
            sum = new(sum.Damage + config.HitFrequency * damage / buff.Owner.AIOwner.TicksPerSecond, buff.Owner);
        }
        return sum;
    }

    /// <summary>The actor towards which this one is pulled: the oldest of those that pull.</summary>
    public Actor? GetAttractBuffOwner()
    {
        Actor? oldest = null;
        for (var i = 0; i < applied.Length; i++)
            if (applied[i].Owner is { BuffConfig.AttractPercentage: not 0 } owner && (oldest == null || owner.ActorIndex < oldest.ActorIndex))
                oldest = owner;
        return oldest;
    }

    /// <summary>The last tick at which a buff of this code works; 0 when there is none.</summary>
    public int BuffMaxActiveTill(int buffCode)
    {
        var till = 0;
        for (var i = 0; i < applied.Length; i++)
            if (applied[i].Owner != null && applied[i].BuffCode == buffCode)
                till = Math.Max(till, applied[i].BuffTill);
        return till;
    }

    public void SaveBackup() => Copy(applied, ref saved);

    public void RestoreBackup()
    {
        Copy(saved, ref applied);
        UpdateBuffs();
    }

    public void AddTo(ref StateHash hash)
    {
        for (var i = 0; i < applied.Length; i++)
        {
            if (applied[i].Owner == null)
                continue;
            hash.Add(applied[i].Owner.ActorIndex);
            hash.Add(applied[i].BuffCode);
            hash.Add(applied[i].AppliedAt);
            hash.Add(applied[i].BuffTill);
        }
    }

    // For the view: which buffs to show, and how fast to play beside the unbuffed actor.
    public bool CheckNeedUpdateAppliedBuffsForRender { get; private set; }

    public List<int> GetAppliedBuffsCodes()
    {
        CheckNeedUpdateAppliedBuffsForRender = false;
        if (applied.Count == 0 && codesForView == null)
            return NoCodes;
        codesForView ??= [];
        codesForView.Clear();
        for (var i = 0; i < applied.Length; i++)
            if (applied[i].Owner != null)
                codesForView.Add(applied[i].BuffCode);
        return codesForView;
    }

    public float AttackSpeedRatio => Ratio(attackCooldown, properties.AttackCooldown);
    public float MoveSpeedRatio => Ratio(properties.Speed, OriginalSpeed);
    public float SpawnSpeedRatio => Ratio(spawnPauseTime, properties.SpawnPauseTime);
    [Given] public float ManaGenerateRatio => Ratio(manaGenerateTime, properties.ManaGenerateTime);

    public override string ToString()
    {
        if (applied.Count == 0)
            return "";
        var text = new StringBuilder("b:");
        for (var i = 0; i < applied.Length; i++)
            if (applied[i].Owner != null)
                text.Append(applied[i].BuffCode).Append(" = ").Append(applied[i].BuffTill);
        return text.ToString();
    }

    /// <summary>A multiplier in percent: 130 and 30 less than nothing, -30, are both read from 100.</summary>
    public static int ConvertBuffValueToSane(int value) => value < 1 ? value + 100 : value;

    /// <param name="biggerBetter">A speed or amount grows with the multiplier; a time shrinks by as much.</param>
    public static int GetBuffedValue(int buffMultiplier, int value, bool biggerBetter)
    {
        var percent = ConvertBuffValueToSane(buffMultiplier);
        if (biggerBetter)
            return value * percent / 100;
        return percent switch
        {
            0 => int.MaxValue, // the action never comes
            < 1 => value * (100 - percent) / 100,
            _ => value * (200 - percent) / 100,
        };
    }

    void Apply(ActorConfig buff, bool jumpsUnbuffed)
    {
        if (buff.AttackCooldownMultiplier != 0)
        {
            properties.AttackCooldown = GetBuffedValue(buff.AttackCooldownMultiplier, properties.AttackCooldown, false);
            properties.RechargeDelay = GetBuffedValue(buff.AttackCooldownMultiplier, properties.RechargeDelay, false);
            properties.ManaGenerateTime = GetBuffedValue(buff.AttackCooldownMultiplier, properties.ManaGenerateTime, false);
        }
        if (buff.SpeedMultiplier != 0)
        {
            properties.Speed = GetBuffedValue(buff.SpeedMultiplier, properties.Speed, true);
            if (!jumpsUnbuffed)
                properties.JumpSpeed = GetBuffedValue(buff.SpeedMultiplier, properties.JumpSpeed, true);
        }
        if (buff.SpawnSpeedMultiplier != 0)
        {
            properties.SpawnPauseTime = GetBuffedValue(buff.SpawnSpeedMultiplier, properties.SpawnPauseTime, false);
            properties.SpawnInterval = GetBuffedValue(buff.SpawnSpeedMultiplier, properties.SpawnInterval, false);
        }
    }

    // An insertion sort, since equal ends must keep their order.
    List<BuffData> ListByEnd()
    {
        byEnd ??= [];
        byEnd.Clear();
        for (var i = 0; i < applied.Length; i++)
        {
            if (applied[i].Owner == null)
                continue;
            var at = byEnd.Count;
            while (at > 0 && byEnd[at - 1].BuffTill > applied[i].BuffTill)
                at--;
            byEnd.Insert(at, applied[i]);
        }
        return byEnd;
    }

    static void Copy(BuffSlots from, ref BuffSlots to)
    {
        if (from == to)
            return;
        if (to == BuffSlots.None)
            to = new();
        to.CopyFrom(from);
    }

    static float Ratio(int value, int of) => of == 0 ? 0 : (float)value / of;
}
