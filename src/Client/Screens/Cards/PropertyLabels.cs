/*
 * Gives each kind of number its display name and the key of its icon, through a single switch
 * without state. PropertySets decides which kinds a card lists and PropertyValues works out their
 * values, so the three must be kept in step when a kind is added. A kind without an arm gets an
 * empty name and a null icon instead of an exception, so a forgotten one shows up only on the
 * page.
 */
using static Vorrak.InfoSetup.InfoData.InfoType;
using InfoType = Vorrak.InfoSetup.InfoData.InfoType;
using Names = Vantorel.GlobalConstants.CardPropertiesConstants;

namespace Vorrak;

/// <summary>What each kind of a card's numbers is called, and its sign.</summary>
static class PropertyLabels
{
    /// <summary>
    /// Some kinds share an arm or an icon key, so changing one can touch several rows: Damage and
    /// AreaDamage differ in name but both use "area_damage". Range is written with its type because
    /// the bare word could also mean System.Range.
    /// </summary>
    public static (string Name, string? Icon) Of(InfoType type) => type switch
    {
        Hitpoints => (Names.Hitpoints, "hitpoints"),
        ShieldHitponts => (Names.ShieldHitponts, "shield_hitpoints"),
        Damage => (Names.Damage, "area_damage"),
        ChargeDamage => (Names.ChargeDamage, "charge_damage"),
        AreaDamage => (Names.AreaDamage, "area_damage"),
        DeathDamage => (Names.DeathDamage, "death_damage"),
        MainTowerDamage => (Names.CrownTowerDamage, "jump_damage"),
        MainTowerDamagePerSec => (Names.CrownTowerDamagePerSec, "jump_damage"),
        SpawnDamage => (Names.AppearanceDamage, "jump_damage"),
        Targets => (Names.Targets, "targets"),
        InfoType.Range or Distance => (Names.Range, "range"),
        Radius => (Names.Radius, "radius"),
        RageEffect => (Names.RageEffect, "rage_effect"),
        Boost => (Names.Boost, "rage_effect"),
        DpS or DpSFromBuff => (Names.Dps, "dps"),
        Speed => (Names.Speed, "speed"),
        HitSpeed => (Names.HitSpeed, "hit_speed"),
        SpawnSpeed => (Names.SpawnSpeed, "spawn_speed"),
        ProductionSpeed => (Names.ProductionSpeed, "production_speed"),
        DeployTime => (Names.DeployTime, "deploy_time"),
        Duration => (Names.Duration, "duration"),
        FreezeDuration => (Names.FreezeDuration, "freeze_duration"),
        StunDuration or SpawnStunDuration => (Names.StunDuration, "stun_duration"),
        LifeTime => (Names.LifeTime, "life_time"),
        Count or DevastatorShotCount => (Names.Count, "lvl"),
        WaspCount => (Names.WaspCount, "lvl"),
        CardSummonLevel or OrbLevel => (Names.OrbsLevel, "lvl"),
        FragmentLevel => (Names.FragmentLevel, "lvl"),
        MorosSphereLevel => (Names.MorosSphereLevel, "lvl"),
        WaspLevel => (Names.WaspLevel, "lvl"),
        MaterializationCommonLevel => (Names.MaterializationCommonLevel, "lvl"),
        MaterializationRareLevel => (Names.MaterializationRareLevel, "lvl"),
        MaterializationEpicLevel => (Names.MaterializationEpicLevel, "lvl"),
        MaterializationLegendaryLevel => (Names.MaterializationLegendaryLevel, "lvl"),
        MarineLevel => (Names.MarineLevel, "lvl"),
        Width => (Names.Width, "radius"),
        _ => ("", null),
    };
}
