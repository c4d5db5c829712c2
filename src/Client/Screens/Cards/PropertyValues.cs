/*
 * Works out a card's numbers from the configuration tables, at its own level and one above. The
 * configs of the next level are looked up once, on construction. Of then picks, for each kind,
 * whom the number is read from: the card, the actor, what it fires, its buff, or somebody it
 * spawns or leaves behind. Helpers such as Whole, Fraction and Between run the same reading on
 * both levels and pass the results to PropertyFormats, which finds the gain and writes the text.
 * Where the needed config is missing, the result is PropertyText.Empty.
 */
using static Vorrak.InfoSetup.InfoData;
using static Vorrak.InfoSetup.InfoData.InfoType;
using static Vorrak.PropertyFormats;
using Names = Vantorel.GlobalConstants.CardPropertiesConstants;

namespace Vorrak;

/// <summary>Works out the numbers of a card at one level, and what the next level adds to them.</summary>
/// <param name="card">Null in the rows about somebody whom a card only brings.</param>
/// <param name="alone">Without what the next level adds.</param>
readonly struct PropertyValues(CardConfig? card, ActorConfig? actor, bool alone)
{
    /// <summary>
    /// At the highest level the lookup finds nothing and the card stands in for its own successor,
    /// so the gain is zero and is not written. It is null only when the card is, which OfCard
    /// relies on.
    /// </summary>
    readonly CardConfig? nextCard = alone ? card : card == null ? null : SharedBattleTables.Cards.GetCardItem(card.CardCode, card.CardLevel + 1) ?? card;
    /// <summary>
    /// Follows the same rule, so SpeedName can use it once the actor is known to be there.
    /// </summary>
    readonly ActorConfig? nextActor = alone ? actor : actor == null ? null : Actor(actor.ActorCode, actor.ActorLevel + 1) ?? actor;

    /// <summary>
    /// Some kinds need arithmetic. SpawnSpeed adds the gaps within a wave to the pause: three
    /// spawns have two gaps, so a pause of 100 and an interval of 10 make 120 ticks. RageEffect and
    /// Boost show what exceeds 100, so a multiplier of 135 reads 35%. DevastatorShotCount divides
    /// whole numbers, dropping a started shot, and gives 0 for a cooldown of 0 instead of dividing
    /// by it. OnLights adds a percentage of the damage to it, so 100 at -70 percent leaves 30.
    /// </summary>
    public PropertyText Of(InfoType type) => type switch
    {
        Hitpoints => Whole(actor, nextActor, one => one.Hitpoints),
        ShieldHitponts => Whole(actor, nextActor, one => one.ShieldHitpoints),
        Damage => Harm(one => one.Damage, countsTargets: true),
        ChargeDamage => Harm(one => one.DamageSpecial, countsTargets: false),
        AreaDamage => Harm(one => one.Damage, countsTargets: false),
        DeathDamage => Whole(LeftBehindBy(actor), LeftBehindBy(nextActor), one => one.DeathDamage),
        MainTowerDamage => Whole(CheckActorConfigByBullet(actor), CheckActorConfigByBullet(nextActor), one => OnLights(one, one.Damage)),
        MainTowerDamagePerSec => Whole(BuffOf(actor), BuffOf(nextActor), one => OnLights(one, one.DamagePerSecond)),
        SpawnDamage => Whole(SpawnedBy(actor), SpawnedBy(nextActor), one => one.Damage),
        Targets => actor == null ? PropertyText.Empty : new(TargetsOf(actor)),
        InfoType.Range => actor == null ? PropertyText.Empty
            : ConvertToMeters(actor.AttackRange) < RangeMeleeValue ? new(Names.Melee)
            : ConvertToStringFloatValue(ConvertToMeters(actor.AttackRange), Metres),
        Radius => Length(one => one.SplashRadius),
        Distance => Length(one => one.ProjectileRange),
        Width => Length(one => one.ProjectileRadius * 2),
        RageEffect or Boost => Fraction(BuffOf(actor), BuffOf(nextActor), one => one.AttackCooldownMultiplier - 100, "%"),
        DpS => HarmPerSecond(),
        DpSFromBuff => Whole(BuffOf(actor), BuffOf(nextActor), one => one.DamagePerSecond),
        Speed => SpeedName(),
        HitSpeed => Time(actor, nextActor, one => one.AttackCooldown),
        SpawnSpeed => Time(actor, nextActor, one => one.SpawnPauseTime + one.SpawnInterval * (one.SpawnNumber - 1)),
        ProductionSpeed => Time(actor, nextActor, one => one.ManaGenerateTime),
        DeployTime => ArrivalTime(),
        Duration => Time(actor, nextActor, one => one.LifeDuration),
        FreezeDuration or StunDuration => Time(CheckActorConfigByBullet(actor), CheckActorConfigByBullet(nextActor), one => one.BuffTime),
        SpawnStunDuration => Time(SpawnedBy(actor), SpawnedBy(nextActor), one => one.BuffTime),
        LifeTime => Time(actor, nextActor, one => one.LifeTime),
        Count => card == null ? PropertyText.Empty : GetXCountFormat(card.SummonNumber),
        DevastatorShotCount => card == null || actor == null ? PropertyText.Empty
            : GetXCountFormat(actor.AttackCooldown == 0 ? 0 : actor.LifeDuration / actor.AttackCooldown),
        WaspCount => actor == null ? PropertyText.Empty : GetXCountFormat(actor.SpawnCharacterCount),
        CardSummonLevel => OfCard(one => LevelOf(one.ActorCode, one.GetSpawnCharacterLevel())),
        OrbLevel or WaspLevel or MarineLevel => Whole(actor, nextActor, one => LevelOf(one.SpawnActorCode, one.ActorLevel + one.SpawnCharacterLevelIndex)),
        FragmentLevel or MorosSphereLevel => Whole(actor, nextActor, one => LevelOf(one.DeathSpawnActorCode, one.ActorLevel)),
        MaterializationCommonLevel => CopyLevel(RarityType.Common),
        MaterializationRareLevel => CopyLevel(RarityType.Rare),
        MaterializationEpicLevel => CopyLevel(RarityType.Epic),
        MaterializationLegendaryLevel => CopyLevel(RarityType.Legendary),
        _ => PropertyText.Empty,
    };

    public static string TargetsOf(ActorConfig actor)
    {
        // What works on a place aims at nobody, but hits whoever is there.
        var (air, ground) = actor.IsAreaEffect ? (actor.HitsAir, actor.HitsGround) : (actor.AttacksAir, actor.AttacksGround);
        // The order decides: an earlier answer wins over later ones. One who ignores buildings but
        // hits only the ground fails the second test and is told as ground.
        return actor.TargetOnlyBuildings ? Names.TargetsBuildings
            : actor is { IgnoreBuildings: true, HitsAir: true, HitsGround: true } ? Names.TroopsBuildings
            : !air ? Names.TargetsGround
            : ground ? Names.TargetsAll
            : Names.TargetsAir;
    }

    // Whole numbers, lengths and times

    PropertyText Whole(ActorConfig? now, ActorConfig? next, Func<ActorConfig, int> value) =>
        now == null ? PropertyText.Empty : Whole(value(now), value(next ?? now));

    /// <summary>
    /// The selector has already run on both levels here; alone only chooses the writer without a
    /// gain.
    /// </summary>
    PropertyText Whole(int now, int next) => alone ? ConvertToStringIntValue(now) : ConvertToStringIntValuePlusGreen(now, next);

    PropertyText OfCard(Func<CardConfig, int> value) => card == null ? PropertyText.Empty : Whole(value(card), value(nextCard!));

    /// <summary>
    /// A missing next config falls back to the current one, so a buff that has no higher level
    /// shows no gain.
    /// </summary>
    PropertyText Fraction(ActorConfig? now, ActorConfig? next, Func<ActorConfig, float> value, string unit = "") =>
        now == null ? PropertyText.Empty
        : alone ? ConvertToStringFloatValue(value(now), unit)
        : ConvertToStringFloatValuePlusGreen(value(now), value(next ?? now), unit);

    /// <summary>
    /// Converts inside the selector, so the gain is a difference of metres and not of raw lengths.
    /// </summary>
    PropertyText Length(Func<ActorConfig, int> length) => Fraction(actor, nextActor, one => ConvertToMeters(length(one)), Metres);

    /// <summary>
    /// Ticks become seconds before the levels are compared, so the gain is in seconds too.
    /// </summary>
    PropertyText Time(ActorConfig? now, ActorConfig? next, Func<ActorConfig, int> ticks) =>
        Fraction(now, next, one => ConvertTicksToSeconds(ticks(one)), Seconds);

    PropertyText ArrivalTime()
    {
        if (card == null)
            return PropertyText.Empty;
        // The card counts in milliseconds and the actor in ticks, so each is turned into seconds
        // before they are added. The card's part is a local because a lambda in a struct cannot
        // reach the constructor's parameters. It is the same for both levels, so a gain comes from
        // ActivationTime alone.
        var ofCard = Round(card.CardDeployTime / 1000f);
        return Fraction(actor, nextActor, one => ConvertTicksToSeconds(one.ActivationTime) + ofCard, Seconds);
    }

    // Levels are told as cards and crews wear them.

    static bool ByRarity => RulesContext.Client.Application.IsLevelByRarityOn;

    /// <summary>
    /// The level that is shown can differ from the one used for the lookup, so the actor is asked
    /// for it. If the table has no such actor, the plain level is told.
    /// </summary>
    static int LevelOf(int code, int level) => Actor(code, level)?.VisualLevel(ByRarity) ?? level;

    /// <summary>
    /// OfCard runs this for the card and for its next level, so the gain is the difference between
    /// the levels as shown. With levels by rarity on, the relative level is added to the mirrored
    /// one.
    /// </summary>
    PropertyText CopyLevel(RarityType rarity) => OfCard(mirror =>
    {
        var level = SharedBattleTables.Cards.GetMirroredLevelByRarity(mirror, rarity, 1);
        return ByRarity ? level + SharedBattleTables.Cards.GetMirrorRelativeLevel(level, rarity) : level;
    });

    // Harm that grows while it lasts is told from its least to its most.

    PropertyText Harm(Func<ActorConfig, int> damage, bool countsTargets)
    {
        // Damage belongs to what hits, which need not be the actor himself. If nothing hits, there
        // is no number to show.
        if (CheckActorConfigByBullet(actor) is not { } hit)
            return PropertyText.Empty;
        var next = CheckActorConfigByBullet(nextActor) ?? hit;
        // VariableDamage3 is the upper end, even when the selector reads DamageSpecial. The count
        // of targets is the current level's; 0 keeps it out of the text.
        return Between(damage(hit), hit.VariableDamage3, damage(next), next.VariableDamage3, countsTargets ? hit.MultipleTargets : 0);
    }

    PropertyText HarmPerSecond()
    {
        if (actor == null || CheckActorConfigByBullet(actor) is not { } hit)
            return PropertyText.Empty;
        var next = CheckActorConfigByBullet(nextActor) ?? hit;
        // Who shoots sets the pace, whatever he shoots. Rounded as the page shows it, it would be too far off for the quick ones.
        var pause = BattleContext.UsualTickLength * actor.AttackCooldown / 1000f;
        // Both levels are divided by the same pause, so the gain here comes from damage alone.
        return Between(EachSecond(hit.Damage), EachSecond(hit.VariableDamage3), EachSecond(next.Damage), EachSecond(next.VariableDamage3), hit.MultipleTargets);

        // With a pause of 1.5 seconds, 150 damage gives 100 each second. Without a pause the
        // damage of one hit stands as it is, which avoids dividing by zero.
        int EachSecond(int damage) => (int)Round(pause == 0 ? damage : damage / pause);
    }

    /// <summary>
    /// An upper end below 1 means that the harm does not grow, and a single number is shown. Least
    /// 10 and next 12 give "10#G+2##"; with an upper end of 40 growing to 45 it becomes
    /// "10-40#G+2/5##".
    /// </summary>
    PropertyText Between(int least, int most, int nextLeast, int nextMost, int targets) =>
        most < 1 && alone ? ConvertToStringIntValue(least, multipleTargets: targets)
        : most < 1 ? ConvertToStringIntValuePlusGreen(least, nextLeast, multipleTargets: targets)
        : alone ? ConvertToStringTwoIntValuesFormatMinus(least, most, multipleTargets: targets)
        : ConvertToStringTwoIntValuesFormatMinusPlusGreenFormatSlash(least, most, nextLeast, nextMost, multipleTargets: targets);

    PropertyText SpeedName()
    {
        // The local is needed by NameOf below, since a local function in a struct cannot use the
        // constructor's parameters.
        if (actor is not { } who)
            return PropertyText.Empty;
        var (now, next) = (ActorConfig.ConvertSpeedToEnumForLocalization(who), ActorConfig.ConvertSpeedToEnumForLocalization(nextActor!));
        // Speeds are compared as named steps, so a small change within one step shows no gain. No
        // digits are passed, as there is nothing to count.
        return new(now == next ? NameOf(now) : $"{NameOf(now)} #G({NameOf(next)})##");

        // The key for flyers is built from the enum member's name, so renaming a member of
        // SpeedType would lose its text.
        string NameOf(SpeedType speed) => who.FlyingHeight > 0 ? L10N.GetLocalizedL10NInfo($"flies_{speed}") : L10N.GetLocalizedEnumTypeValueSpeedType(speed);
    }

    // Whom the numbers are taken from

    static int OnLights(ActorConfig hit, int damage) => damage + damage * hit.CrownTowerDamagePercent / 100;

    /// <summary>
    /// Null when the table has no such code and level; callers take this as "nobody" or as "no
    /// higher level".
    /// </summary>
    static ActorConfig? Actor(int code, int level) => SharedBattleTables.Actors.GetActorConfig(code, level);

    /// <summary>
    /// The buff's level moves with the actor's, so asking for the next actor's buff gives the
    /// stronger one if the table has it.
    /// </summary>
    static ActorConfig? BuffOf(ActorConfig? actor) => actor == null ? null : Actor(actor.BuffCode, actor.ActorLevel + actor.BuffLevelIndex);

    /// <summary>
    /// Uses an index of its own for the level, apart from the one for buffs.
    /// </summary>
    static ActorConfig? SpawnedBy(ActorConfig? actor) => actor == null ? null : Actor(actor.SpawnObject, actor.ActorLevel + actor.SpawnObjectLevelIndex);

    // Some do no harm by falling, but leave somebody who does.
    static ActorConfig? LeftBehindBy(ActorConfig? actor) =>
        actor is { DeathDamage: < 1, DeathSpawnActorCode: > 0 } ? Actor(actor.DeathSpawnActorCode, actor.ActorLevel) : actor;
}
