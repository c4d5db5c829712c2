using static Vorrak.InfoSetup.InfoData;

namespace Vorrak;

/// <summary>Which numbers of a card are worth telling, in which order, and under which name and sign.</summary>
public static class InfoSetup
{
    /// <summary>The script for cards of which nothing else says what to tell.</summary>
    const string UsualInfo = "info_crew";

    static readonly InfoData[] Catalogue = [.. Enum.GetValues<InfoType>().Select(type => new InfoData(type))];

    /// <summary>The row of a kind, which all cards share.</summary>
    public static InfoData? Get(InfoType type) => type == InfoType.None ? null : Array.Find(Catalogue, row => row.Type == type);

    /// <summary>A card that the table does not know has no rows.</summary>
    public static CardInfo GetCardInfo(int code) => new(code, Rows(PropertySets.Of(code)));

    /// <summary>The same at a level. Where its configuration names a script, that one writes the rows. Null when there is no such card.</summary>
    public static CardInfo? GetCardInfo(int code, int level, out CardConfig? cardConfig)
    {
        cardConfig = SharedBattleTables.Cards.GetCardItem(code, level);
        if (cardConfig == null)
        {
            wzLog.Error(nameof(InfoSetup), $"CardConfig for current cardCode - {code} and level - {level} not found");
            return null;
        }
        var info = GetCardInfo(code);
        var function = cardConfig.InfoFunc != "" ? cardConfig.InfoFunc : info.Properties.Count == 0 ? UsualInfo : "";
        if (function == "")
            return info;
        info.Properties.Clear();
        var now = Ask(cardConfig);
        AddRows(info.Properties, now, SharedBattleTables.Cards.GetCardItem(code, cardConfig.CardLevel + 1) is { } next ? Ask(next) : now);
        return info;

        List<LuaLineData> Ask(CardConfig card) => RowsOf(function, card.CardCode, card.CardLevel);
    }

    /// <summary>Adds the rows that a function of the configuration's scripts writes.</summary>
    public static void FillPropertiesByLuaFunction(List<InfoData> properties, string luaFunction, params ReadOnlySpan<int> luaFunctionParams)
    {
        var rows = RowsOf(luaFunction, luaFunctionParams);
        AddRows(properties, rows, rows);
    }

    /// <summary>Shows rows in their widgets; widgets that are left over are hidden.</summary>
    /// <param name="showUpgradeAddValues">Also what the next level adds.</param>
    /// <param name="dontSetupCounterValue">Leaves the values to whoever lets them count.</param>
    public static void SetupProperies(IReadOnlyList<UICardProperty> widgets, List<InfoData>? propertiesInfoItems, CardConfig? cardConfig,
        ActorConfig? actorConfig, bool showUpgradeAddValues, bool dontSetupCounterValue)
    {
        if (propertiesInfoItems == null)
            return;
        // Some rows only count for others of their kind: whoever Hushes nobody has no time for it.
        var rows = propertiesInfoItems.FindAll(row => row.GetValue(cardConfig, actorConfig, alone: false).TellsSomething);
        for (var i = 0; i < widgets.Count; i++)
        {
            widgets[i].Object.Active = i < rows.Count;
            if (i >= rows.Count)
                continue;
            widgets[i].ShowRow(rows[i]);
            if (!dontSetupCounterValue)
                widgets[i].ShowValue(rows[i].GetValue(cardConfig, actorConfig, alone: !showUpgradeAddValues));
        }
    }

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

    internal static List<InfoData> Rows(InfoType[] kinds) => [.. kinds.Select(kind => Get(kind)!)];

    static List<LuaLineData> RowsOf(string function, params ReadOnlySpan<int> arguments)
    {
        var given = new Lua.LuaValue[arguments.Length];
        for (var i = 0; i < given.Length; i++)
            given[i] = arguments[i];
        return LuaLineData.GreateInfo(RulesContext.Client.Lua.CallLuaFunctionFillResult(function, given));
    }

    static void AddRows(List<InfoData> rows, List<LuaLineData> now, List<LuaLineData> next)
    {
        if (next.Count != now.Count)
        {
            wzLog.Debug(nameof(InfoSetup), "The next level has other rows: what it adds is not shown.");
            next = now;
        }
        rows.AddRange(now.Zip(next, (line, then) => new InfoData(line, then)));
    }

    /// <param name="Properties">In the order in which a card's page shows them.</param>
    public sealed record CardInfo(int CardCode, List<InfoData> Properties)
    {
        /// <summary>What is told of a light, which is no card of the player's: its reach is told in metres, however short. Empty for anybody else.</summary>
        public string GetValueByCustomSetupDelegate(InfoType type, ActorConfig actorConfig) =>
            CardCode is not (AI.MAIN_TOWER_CODE or AI.SECONDARY_TOWER_CODE) ? ""
            : type == InfoType.Range ? PropertyFormats.ConvertToStringFloatValue(ConvertToMeters(actorConfig.AttackRange), PropertyFormats.Metres).Text
            : type is InfoType.Hitpoints or InfoType.Damage or InfoType.HitSpeed ? Get(type)!.GetCounterValue(null, actorConfig)
            : "";
    }

    /// <summary>One of these numbers: of a kind that the program knows, or written by a script.</summary>
    public sealed class InfoData
    {
        /// <summary>Who reaches less far, in metres, hits close by.</summary>
        public const float RangeMeleeValue = 2;

        readonly LuaLineData? line, nextLine;

        internal InfoData(InfoType type) => Type = type;

        internal InfoData(LuaLineData line, LuaLineData nextLine)
        {
            (this.line, this.nextLine) = (line, nextLine);
            PopupInfoData = line.PopupData?.Select((below, i) => new InfoData(below, nextLine.PopupData?.ElementAtOrDefault(i) ?? below)).ToList();
        }

        public enum InfoType
        {
            None, Hitpoints, ShieldHitponts, Damage, ChargeDamage, AreaDamage, DeathDamage, MainTowerDamage, MainTowerDamagePerSec, SpawnDamage,
            Targets, Range, Radius, Distance, RageEffect, Boost, DpS, DpSFromBuff, Speed, HitSpeed, SpawnSpeed, ProductionSpeed, DeployTime, Duration,
            FreezeDuration, StunDuration, SpawnStunDuration, LifeTime, Count, DevastatorShotCount, WaspCount, CardSummonLevel, OrbLevel, FragmentLevel,
            MorosSphereLevel, WaspLevel, MaterializationCommonLevel, MaterializationRareLevel, MaterializationEpicLevel, MaterializationLegendaryLevel,
            MarineLevel, Width,
        }

        /// <summary>None for a row of a script.</summary>
        public InfoType Type { get; }

        [Given] public bool IsItLuaInfo => line != null;

        /// <summary>Rows about somebody whom this one only names; null for most.</summary>
        public List<InfoData>? PopupInfoData => field ?? (PropertySets.Under(Type) is { } kinds ? Rows(kinds) : null);

        public string GetName() => line != null ? L10N.GetLocalizedOrInputValue(line.Name) : PropertyLabels.Of(Type).Name;

        public string GetIcon() => line?.Icon ?? (PropertyLabels.Of(Type).Icon is { } icon ? "ui_icon_property_" + icon : "");

        /// <summary>The number as the player reads it; empty when what it is taken from is missing.</summary>
        /// <param name="info">Without what the next level adds.</param>
        /// <param name="callback">Gets the numbers in the text, and what they are filled into.</param>
        public string GetCounterValue(CardConfig? cardConfig, ActorConfig? actorConfig, bool info = true,
            Action<CounterDigitalValues, string?>? callback = null)
        {
            var value = GetValue(cardConfig, actorConfig, info);
            callback?.Invoke(value.Digits, value.Format);
            return value.Text;
        }

        /// <summary>Who shoots does his harm through what he shoots.</summary>
        public static ActorConfig? CheckActorConfigByBullet(ActorConfig? config) => config is { BulletCode: not 0 }
            ? SharedBattleTables.Actors.GetActorConfig(config.BulletCode, config.BulletLevelIndex + config.ActorLevel)
            : config;

        /// <summary>To one decimal, halves away from zero.</summary>
        public static float Round(float val) => (float)Math.Round((double)val, 1, MidpointRounding.AwayFromZero);

        public static float ConvertToMeters(float val) => Round(val / 1000);

        public static float ConvertTicksToSeconds(float val) => Round(BattleContext.UsualTickLength * val / 1000);

        internal PropertyText GetValue(CardConfig? card, ActorConfig? actor, bool alone) =>
            line != null ? line.GetValue(alone ? null : nextLine) : new PropertyValues(card, actor, alone).Of(Type);

        /// <summary>Up to four numbers of a row's text.</summary>
        public readonly record struct CounterDigitalValues
        {
            /// <summary>There are any.</summary>
            public bool Result { get; init; }

            /// <summary>Thousands stand apart.</summary>
            public bool ToDigitNumbers { get; init; }

            // Which of them are whole
            public bool FloorToIntAll { get; init; }
            public bool FloorToInt1 { get; init; }
            public bool FloorToInt2 { get; init; }
            public bool FloorToInt3 { get; init; }
            public bool FloorToInt4 { get; init; }

            public float Value1 { get; init; }
            public float Value2 { get; init; }
            public float Value3 { get; init; }
            public float Value4 { get; init; }
        }
    }
}
