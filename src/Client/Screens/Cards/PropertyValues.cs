using System.Globalization;
using static Vorrak.InfoSetup.InfoData;
using static Vorrak.InfoSetup.InfoData.InfoType;

namespace Vorrak;

/// <summary>Works out the numbers of a card. So far it knows those that a glance during a battle needs.</summary>
static class PropertyValues
{
    public static string Of(InfoType type, CardConfig? card, ActorConfig? actor) => type switch
    {
        Hitpoints => Whole(actor?.Hitpoints),
        ShieldHitponts => Whole(actor?.ShieldHitpoints),
        Damage => CheckActorConfigByBullet(actor) is { } hit ? Harm(hit, hit.Damage, hit.MultipleTargets) : "",
        AreaDamage => CheckActorConfigByBullet(actor) is { } hit ? Harm(hit, hit.Damage, 0) : "",
        ChargeDamage => CheckActorConfigByBullet(actor) is { } hit ? Harm(hit, hit.DamageSpecial, 0) : "",
        MainTowerDamage => CheckActorConfigByBullet(actor) is { } hit ? Whole(hit.Damage + hit.Damage * hit.CrownTowerDamagePercent / 100) : "",
        DeathDamage => Whole(LeftBehindBy(actor)?.DeathDamage),
        SpawnDamage => Whole(SpawnedBy(actor)?.Damage),
        DpSFromBuff => Whole(actor == null ? null : Actor(actor.BuffCode, actor.ActorLevel)?.DamagePerSecond),
        Duration => Seconds(actor?.LifeDuration),
        FreezeDuration or StunDuration => Seconds(CheckActorConfigByBullet(actor)?.BuffTime),
        SpawnStunDuration => Seconds(SpawnedBy(actor)?.BuffTime),
        MaterializationCommonLevel => CopyLevel(card, RarityType.Common),
        MaterializationRareLevel => CopyLevel(card, RarityType.Rare),
        MaterializationEpicLevel => CopyLevel(card, RarityType.Epic),
        MaterializationLegendaryLevel => CopyLevel(card, RarityType.Legendary),
        None => "",
        _ => Unknown(),
    };

    static ActorConfig? Actor(int code, int level) => SharedBattleTables.Actors.GetActorConfig(code, level);

    static ActorConfig? SpawnedBy(ActorConfig? actor) => actor == null ? null : Actor(actor.SpawnObject, actor.ActorLevel + actor.SpawnObjectLevelIndex);

    // Some do no harm by falling, but leave somebody who does.
    static ActorConfig? LeftBehindBy(ActorConfig? actor) =>
        actor is { DeathDamage: < 1, DeathSpawnActorCode: > 0 } ? Actor(actor.DeathSpawnActorCode, actor.ActorLevel) : actor;

    // Harm that grows while it lasts is told from its least to its most.
    static string Harm(ActorConfig hit, int damage, int targets) =>
        (hit.VariableDamage3 < 1 ? Whole(damage) : $"{damage}-{hit.VariableDamage3}") + (targets >= 1 ? $" x{targets}" : "");

    static string CopyLevel(CardConfig? mirror, RarityType rarity) =>
        Whole(mirror == null ? null : SharedBattleTables.Cards.GetMirroredLevelByRarity(mirror, rarity, 1));

    static string Whole(int? value) => value is { } number ? L10N.ToDigitNumber(number) : "";

    static string Seconds(int? ticks) => ticks is not int count || count == 0 ? ""
        : string.Create(CultureInfo.InvariantCulture,
            $"{Math.Round(count * BattleContext.UsualTickLength / 1000.0, 1, MidpointRounding.AwayFromZero)} {GlobalConstants.FormUtilityConstants.secp}");

    static string Unknown()
    {
        wzLog.InfoOnce(nameof(InfoSetup), "Speeds, ranges, counts and levels of cards are not worked out yet.");
        return "";
    }
}
