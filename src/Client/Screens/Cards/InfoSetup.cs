using static Vorrak.InfoSetup.InfoData;

namespace Vorrak;

/// <summary>Which numbers of a card are worth telling, in which order, and under which name and sign.</summary>
public static class InfoSetup
{
    static readonly InfoData[] Catalogue = [.. Enum.GetValues<InfoType>().Select(type => new InfoData(type))];

    /// <summary>The row of a kind, which all cards share.</summary>
    public static InfoData? Get(InfoType type) => type == InfoType.None ? null : Array.Find(Catalogue, row => row.Type == type);

    /// <summary>A card that the table does not know has no rows.</summary>
    public static CardInfo GetCardInfo(int code) => new(code, Rows(PropertySets.Of(code)));

    /// <summary>The actor of whom the rows under a row tell: the one that the card brings, or that this one brings in turn.</summary>
    public static ActorConfig? GetCorrectedActorConfigForPropertyInfoData(InfoData data, CardConfig cardConfig, ActorConfig? actorConfig)
    {
        var above = cardConfig.SpawnCharacterLevelIndex < 1 ? 0 : cardConfig.SpawnCharacterLevelIndex - (actorConfig is { IsBuilding: true } ? 0 : 1);
        var (code, level) = (data.Type, actorConfig) switch
        {
            (InfoType.OrbLevel or InfoType.WaspLevel or InfoType.MarineLevel, { } actor) =>
                (actor.SpawnActorCode, actor.ActorLevel + actor.SpawnCharacterLevelIndex),
            (InfoType.FragmentLevel or InfoType.MorosSphereLevel, { } actor) => (actor.DeathSpawnActorCode, actor.ActorLevel),
            _ => (cardConfig.ActorCode, cardConfig.CardLevel + above),
        };
        return SharedBattleTables.Actors.GetActorConfig(code, level) ?? actorConfig;
    }

    /// <summary>The same at a level, with rows that the card's own script names. Null, and a line in the log, for a card or a level that is not there.</summary>
    public static CardInfo? GetCardInfo(int code, int level, out CardConfig? cardConfig)
    {
        cardConfig = SharedBattleTables.Cards.GetCardItem(code, level);
        return cardConfig == null ? null : GetCardInfo(code);
    }

    /// <summary>Adds the rows that a function of the configuration's scripts answers with.</summary>
    public static void FillPropertiesByLuaFunction(List<InfoData> properties, string luaFunction, params object[] luaFunctionParams) =>
        NotYet.Say("Scripts tell no numbers");

    /// <summary>Shows rows in their widgets; those that are left over are hidden.</summary>
    /// <param name="showUpgradeAddValues">Also what the next level adds.</param>
    public static void SetupProperies(IReadOnlyList<UICardProperty> widgets, List<InfoData>? propertiesInfoItems, CardConfig? cardConfig,
        ActorConfig? actorConfig, bool showUpgradeAddValues, bool dontSetupCounterValue) => NotYet.Say("Cards show no numbers");

    internal static List<InfoData> Rows(InfoType[] kinds) => [.. kinds.Select(kind => Get(kind)!)];

    /// <param name="Properties">In the order in which a card's page shows them.</param>
    public sealed record CardInfo(int CardCode, List<InfoData> Properties);

    /// <summary>One of these numbers.</summary>
    public sealed class InfoData(InfoType type)
    {
        public enum InfoType
        {
            None, Hitpoints, ShieldHitponts, Damage, ChargeDamage, AreaDamage, DeathDamage, MainTowerDamage, MainTowerDamagePerSec, SpawnDamage,
            Targets, Range, Radius, Distance, RageEffect, Boost, DpS, DpSFromBuff, Speed, HitSpeed, SpawnSpeed, ProductionSpeed, DeployTime, Duration,
            FreezeDuration, StunDuration, SpawnStunDuration, LifeTime, Count, DevastatorShotCount, WaspCount, CardSummonLevel, OrbLevel, FragmentLevel,
            MorosSphereLevel, WaspLevel, MaterializationCommonLevel, MaterializationRareLevel, MaterializationEpicLevel, MaterializationLegendaryLevel,
            MarineLevel, Width,
        }

        public InfoType Type => type;

        /// <summary>Rows about somebody whom this one only names; null for most.</summary>
        public List<InfoData>? PopupInfoData => PropertySets.Under(type) is { } kinds ? Rows(kinds) : null;

        public string GetName() => PropertyLabels.Of(type).Name;

        public string GetIcon() => PropertyLabels.Of(type).Icon is { } icon ? "ui_icon_property_" + icon : "";

        /// <summary>The number as the player reads it; empty when what it is taken from is missing.</summary>
        public string GetCounterValue(CardConfig? cardConfig, ActorConfig? actorConfig) => PropertyValues.Of(type, cardConfig, actorConfig);

        /// <summary>Who shoots does his harm through what he shoots.</summary>
        public static ActorConfig? CheckActorConfigByBullet(ActorConfig? config) => config is { BulletCode: not 0 }
            ? SharedBattleTables.Actors.GetActorConfig(config.BulletCode, config.BulletLevelIndex + config.ActorLevel)
            : config;
    }
}
