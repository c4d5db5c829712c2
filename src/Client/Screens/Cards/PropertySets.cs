/*
 * Decides which kinds of numbers are listed for a card, and in what order. Of goes by the card's
 * code, and Under by the kind of a row that names another actor, giving the list for the rows
 * below it. Both hand out kinds only: PropertyValues.Of turns them into values and
 * PropertyLabels.Of into names, so a kind used here needs an arm in each. Lists that several codes
 * share are static arrays, and callers receive the array itself, so they must not write into it.
 */
using static Vorrak.InfoSetup.InfoData.InfoType;
using InfoType = Vorrak.InfoSetup.InfoData.InfoType;

namespace Vorrak;

/// <summary>The kinds of numbers that each card shows. They go by its code alone; of a card that is not here, a script tells what there is.</summary>
static class PropertySets
{
    /// <summary>
    /// The field is readonly but its elements are not: writing into it would change the list of
    /// each card that shares it.
    /// </summary>
    public static readonly InfoType[] Standard8PropertiesSet = [Hitpoints, DpS, Damage, HitSpeed, Targets, Speed, InfoType.Range, DeployTime];
    /// <summary>
    /// ChargeDamage is read from DamageSpecial and not from Damage, so it needs a row of its own
    /// beside the usual one.
    /// </summary>
    static readonly InfoType[] Standard8PlusChargeDamagePropertiesSet = [Hitpoints, DpS, Damage, ChargeDamage, HitSpeed, Targets, Speed,
        InfoType.Range, DeployTime];
    /// <summary>
    /// AreaDamage instead of Damage is more than another name: PropertyValues then leaves out the
    /// count of targets, so "50 x3" would read "50".
    /// </summary>
    static readonly InfoType[] Standard8AreaDamagePropertiesSet = [Hitpoints, DpS, AreaDamage, HitSpeed, Targets, Speed, InfoType.Range, DeployTime];
    /// <summary>
    /// Count is taken from the card and not from the actor, so it suits only lists that are shown
    /// with a card.
    /// </summary>
    static readonly InfoType[] Standard8PlusCountPropertiesSet = [Hitpoints, DpS, Damage, HitSpeed, Targets, Speed, InfoType.Range, DeployTime, Count];
    /// <summary>
    /// Says little by itself: health and damage of those summoned are listed under the
    /// CardSummonLevel row, through Under.
    /// </summary>
    static readonly InfoType[] OrbsPropertiesSet = [CardSummonLevel, DeployTime, Count];
    /// <summary>
    /// Has neither DeployTime nor Count, since PropertyValues answers those only when it has a
    /// card, and rows about somebody who is brought have none. The two lists below keep to the same
    /// rule.
    /// </summary>
    static readonly InfoType[] OrbsWaspAndMarineLevelPopupInfoSet = [Hitpoints, Damage, HitSpeed, Targets, Speed];
    static readonly InfoType[] MorosSphereLevelPopupInfoSet = [Hitpoints, Damage, HitSpeed, Speed, InfoType.Range];
    /// <summary>
    /// DeathDamage may come from yet another actor: when this one does none by falling,
    /// PropertyValues looks at whom it leaves behind.
    /// </summary>
    static readonly InfoType[] FragmentLevelPopupInfoSet = [Hitpoints, Damage, DeathDamage, HitSpeed, Targets, Speed];
    /// <summary>
    /// Serves the rows under RageEffect. The card 152003 has its own list, where Boost shows the
    /// same number as RageEffect would.
    /// </summary>
    static readonly InfoType[] RageEffectPropertiesSet = [Duration, Radius];
    /// <summary>
    /// The first two start from the same damage; MainTowerDamage then changes it by the percentage
    /// set for towers.
    /// </summary>
    static readonly InfoType[] Standard3EffectPropertiesSet = [AreaDamage, MainTowerDamage, Radius];
    /// <summary>
    /// StunDuration is the BuffTime of what deals the hit, not of the actor who sends it.
    /// </summary>
    static readonly InfoType[] Standard3EffectPlusStunDurationPropertiesSet = [AreaDamage, MainTowerDamage, Radius, StunDuration];
    /// <summary>
    /// Buildings show LifeTime and no Speed.
    /// </summary>
    static readonly InfoType[] Standard8BuildingsPropertiesSet = [Hitpoints, DpS, Damage, HitSpeed, Targets, InfoType.Range, DeployTime, LifeTime];
    static readonly InfoType[] Standard8BuildingsAreaDamagePropertiesSet = [Hitpoints, DpS, AreaDamage, HitSpeed, Targets, InfoType.Range,
        DeployTime, LifeTime];
    /// <summary>
    /// The list of 150036 below has the same kinds in the same order but is written out there, so a
    /// change here does not reach it.
    /// </summary>
    static readonly InfoType[] Standard8WithDeathDamageForthPropertiesSet = [Hitpoints, DpS, Damage, DeathDamage, HitSpeed, Targets, Speed,
        InfoType.Range, DeployTime];

    /// <summary>
    /// The compiler rejects a code that stands in two arms, so moving a card means taking it out of
    /// its old one. Lists written out in an arm are used by that arm alone, while named ones serve
    /// several cards or may be changed for all of them at once. An unknown code gives an empty
    /// array, never null; Under, in contrast, gives null for a kind with nothing below it.
    /// </summary>
    public static InfoType[] Of(int code) => code switch
    {
        150001 or 150004 or 150005 or 150015 or 150019 or 150022 or 150025 or 150031 or 150037 or 150038 => Standard8PropertiesSet,
        150002 or 150003 or 150006 or 150009 or 150020 or 150023 or 150028 or 150040 => Standard8PlusCountPropertiesSet,
        150012 or 150014 or 150016 or 150018 or 150024 or 150026 or 150035 or 150041 => Standard8AreaDamagePropertiesSet,
        150017 => Standard8PlusChargeDamagePropertiesSet,
        150007 or 150021 => Standard8WithDeathDamageForthPropertiesSet,
        150011 or 150013 => OrbsPropertiesSet,
        152001 or 152002 or 152004 => Standard3EffectPropertiesSet,
        152009 => Standard3EffectPlusStunDurationPropertiesSet,
        151001 or 151004 or 151007 or 151009 => Standard8BuildingsPropertiesSet,
        151003 => Standard8BuildingsAreaDamagePropertiesSet,
        150008 => [Hitpoints, DpS, AreaDamage, OrbLevel, SpawnSpeed, HitSpeed, Targets, Speed, InfoType.Range, DeployTime],
        150010 => [Hitpoints, DpS, Damage, DeathDamage, FragmentLevel, HitSpeed, Targets, Speed, InfoType.Range, DeployTime],
        150027 => [Hitpoints, ShieldHitponts, DpS, AreaDamage, ChargeDamage, HitSpeed, Targets, Speed, InfoType.Range, DeployTime],
        150029 => [Hitpoints, ShieldHitponts, DpS, Damage, HitSpeed, Targets, Speed, InfoType.Range, DeployTime, Count],
        150030 => [Hitpoints, DpS, Damage, MorosSphereLevel, HitSpeed, Targets, Speed, InfoType.Range, DeployTime],
        150032 => [Hitpoints, AreaDamage, FreezeDuration, Targets, Speed, InfoType.Range, DeployTime],
        150033 => [Hitpoints, AreaDamage, Targets, Speed, InfoType.Range, DeployTime, Count],
        150034 => [Hitpoints, DpS, Damage, MainTowerDamage, HitSpeed, Targets, Speed, InfoType.Range, DeployTime],
        150036 => [Hitpoints, DpS, Damage, DeathDamage, HitSpeed, Targets, Speed, InfoType.Range, DeployTime],
        150039 => [Hitpoints, DpS, Damage, SpawnDamage, SpawnStunDuration, HitSpeed, Targets, Speed, InfoType.Range, DeployTime],
        152003 => [Duration, Boost, Radius],
        152005 => [WaspLevel, Radius, WaspCount],
        152006 => [Damage, FreezeDuration, Radius],
        152007 => [MaterializationCommonLevel, MaterializationRareLevel, MaterializationEpicLevel, MaterializationLegendaryLevel],
        152008 => [DevastatorShotCount, StunDuration, Damage, MainTowerDamage, Radius],
        152010 => [DpSFromBuff, MainTowerDamagePerSec, Duration, Radius],
        152011 => [AreaDamage, MainTowerDamage, Targets, Width, Distance],
        152012 => [OrbLevel, SpawnSpeed, Duration, Radius],
        152013 => [DpSFromBuff, Targets, Duration, Radius],
        151002 => [Hitpoints, WaspLevel, SpawnSpeed, DeployTime, LifeTime],
        151005 => [Hitpoints, DpS, AreaDamage, DeathDamage, HitSpeed, Targets, InfoType.Range, DeployTime, LifeTime],
        151006 => [Hitpoints, MarineLevel, SpawnSpeed, DeployTime, LifeTime],
        151008 => [Hitpoints, ProductionSpeed, DeployTime, LifeTime],
        151010 => [Hitpoints, OrbLevel, SpawnSpeed, DeployTime, LifeTime],
        AI.MAIN_TOWER_CODE or AI.SECONDARY_TOWER_CODE => [Hitpoints, Damage, HitSpeed, InfoType.Range],
        _ => [],
    };

    /// <summary>What is told about those whom a row names.</summary>
    public static InfoType[]? Under(InfoType type) => type switch
    {
        RageEffect => RageEffectPropertiesSet,
        OrbLevel or WaspLevel or CardSummonLevel or MarineLevel => OrbsWaspAndMarineLevelPopupInfoSet,
        FragmentLevel => FragmentLevelPopupInfoSet,
        MorosSphereLevel => MorosSphereLevelPopupInfoSet,
        _ => null,
    };
}
