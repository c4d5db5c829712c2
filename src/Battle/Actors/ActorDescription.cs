using System.Reflection;
using Lua;

namespace Vorrak;

/// <summary>
/// What an actor remembers from tick to tick. A checkpoint copies it whole, so it holds plain values and references only.
/// The fields that begin with Rend tell the views what happened in the tick; the simulation never reads them.
/// </summary>
public struct ActorDescription
{
    static readonly FieldInfo[] plainFields =
        [.. typeof(ActorDescription).GetFields().Where(field => field.FieldType == typeof(int) || field.FieldType == typeof(bool))];

    public ActorState NextState;
    public AITargetData TargetData;

    /// <summary>The second target of those who hit two, or the target of a dash.</summary>
    public Actor? Target2;

    /// <summary>Hit points now; points of the shield while that holds.</summary>
    public int HP;

    /// <summary>Hit points when everything that already flies towards it has hit.</summary>
    public int NextHP;
    public bool HasShield;

    /// <summary>Hit points under a shield that opened in the middle of a battle.</summary>
    public int ShieldedHP;

    /// <summary>The next point to walk to, and the target for which it was found.</summary>
    public Int2? PathPoint;
    public int DistanceCoveredSqr;
    public bool Jumping;

    /// <summary>Still walking from where it appeared; it can't be hit before it arrives.</summary>
    public bool SpawnPathfind;
    public Actor? OldTarget;

    /// <summary>Looks for a new target at the next look around.</summary>
    public bool NeedTarget;
    public bool AttackWas;
    public int NextAttackCanBeStartedAt;

    // Damage to deal at the next look around.
    public bool DealDamage;
    public bool DealDamageOnDeath;
    public bool DealDashDamage;

    public bool WasFreezedLastTick;

    /// <summary>The tick of the next spawn; 0 before the first wave is set.</summary>
    public int NextSpawnTick;
    public int SpawnsLeft;
    public bool SpawnOnDamage;

    public bool Dead;
    public Actor? DestroyedByWptr;

    /// <summary>Main towers and what is attached to them sleep until something wakes them.</summary>
    public bool Activated;

    /// <summary>Parts of a hit point lost to old age and not yet taken.</summary>
    public int HPX100Decreased;
    public int NextEnergyTick;

    public int ChargeRunDistance;
    public bool Charge;

    public int PushedBackTick;

    /// <summary>The way of each tick while pushed back.</summary>
    public Int2 PushedBackTo;

    /// <summary>How long a beam has stayed on one target.</summary>
    public int SameTargetTicks;

    public bool Hidden;
    public bool ChangeHiddenTo;
    public int ChangedAtTick;

    public bool BoomerangBack;

    public bool Invisible;
    public int InvisibleAt;

    /// <summary>The tick at which a dash begins, and where it goes while it lasts.</summary>
    public int DashAt;
    public Int2? DashTo;

    public bool Clone;
    public bool AttachedToParent;

    public bool UseHeroAbilityWhenReady;
    public int HeroAbilityReadyIn;
    public int NotApproachingAttractorTicks;

    /// <summary>Chain bullets: targets left. Those who hit as they land: the tick of that hit.</summary>
    public int R1_Int;

    /// <summary>Path cells nearer than this are skipped. Set where bodies of the older rules slide along each other.</summary>
    public int pathPointMinDistanceSqr;

    public bool RendSpawnWasThisTick;
    public bool RendDamageDoneThisTick;
    public bool RendReceivedDamage;
    public int RendReceivedDamageValueOnDeath;
    public int RendActivateAtTick;
    public bool EnergyAddedThisThisTick;
    public bool RendHeroAbilityCastThisTick;

    internal readonly void AddTo(ref StateHash hash)
    {
        hash.Add(NextState.Destination);
        hash.Add(NextState.DestinationPrevious);
        hash.Add(NextState.Velocity);
        hash.Add(NextState.Tick);
        hash.Add(NextState.TickPrevious);
        hash.Add(NextState.LogicalState.Id);
        hash.Add(NextState.LogicalStatePrevious.Id);
        TargetData.AddTo(ref hash);
        hash.Add(Target2);
        hash.Add(HP);
        hash.Add(NextHP);
        hash.Add(ShieldedHP);
        hash.Add(PathPoint);
        hash.Add(DistanceCoveredSqr);
        hash.Add(OldTarget);
        hash.Add(NextAttackCanBeStartedAt);
        hash.Add(NextSpawnTick);
        hash.Add(SpawnsLeft);
        hash.Add(HPX100Decreased);
        hash.Add(NextEnergyTick);
        hash.Add(ChargeRunDistance);
        hash.Add(PushedBackTick);
        hash.Add(PushedBackTo);
        hash.Add(SameTargetTicks);
        hash.Add(ChangedAtTick);
        hash.Add(InvisibleAt);
        hash.Add(DashAt);
        hash.Add(DashTo);
        hash.Add(HeroAbilityReadyIn);
        hash.Add(NotApproachingAttractorTicks);
        hash.Add(R1_Int);
        hash.Add(pathPointMinDistanceSqr);
        ReadOnlySpan<bool> flags =
        [
            HasShield, Jumping, SpawnPathfind, NeedTarget, AttackWas, DealDamage, DealDamageOnDeath, DealDashDamage,
            WasFreezedLastTick, SpawnOnDamage, Dead, Activated, Charge, Hidden, ChangeHiddenTo, BoomerangBack, Invisible,
            Clone, AttachedToParent, UseHeroAbilityWhenReady,
        ];
        hash.Add(flags);
    }

    /// <summary>Its numbers and flags, as they are now.</summary>
    internal readonly LuaTable ToScript()
    {
        var table = new LuaTable();
        foreach (var field in plainFields)
            table[field.Name] = field.GetValue(this) is bool flag ? flag : (LuaValue)(int)field.GetValue(this)!;
        return table;
    }
}
