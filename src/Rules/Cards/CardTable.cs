using System.Collections.Concurrent;
using Vantorel;

namespace Vorrak;

/// <summary>All cards at all levels, made from the configuration when they are first asked for. Any thread may ask.</summary>
/// <param name="cards">The section "vorrak_cards": cards by their code.</param>
/// <param name="rarities">The section "vorrak_rarities": a record for each level of each rarity.</param>
public sealed class CardTable(JsonMap cards, JsonMap rarities)
{
    readonly ConcurrentDictionary<(int Code, int Level), CardConfig?> made = new();

    /// <summary>Each card on its first level, the Captain's parts included.</summary>
    public IEnumerable<CardConfig> All => cards.Keys.Select(code => GetCardItem(int.Parse(code), 1)!);

    /// <summary>Null for code 0 and for a card that the configuration lacks. Levels begin at 1.</summary>
    public CardConfig? GetCardItem(int cardCode, int level) =>
        cardCode == 0 ? null : made.GetOrAdd((cardCode, Math.Max(level, 1)), static (key, table) => table.Make(key), this);

    /// <summary>The card that a mirror card plays: the copied one, at the level that the mirror's own gives in its rarity.</summary>
    public CardConfig? GetMirroredCardItem(int cardCode, int level, CardConfig mirrorConfig) =>
        GetCardItem(cardCode, level) is { } copied ? GetCardItem(cardCode, GetMirroredLevelByRarity(mirrorConfig, copied.Rarity, copied.CardLevel)) : null;

    /// <summary>What a card costs to play; a mirror card also costs the card that it copies.</summary>
    /// <param name="cardCode">The card that a mirror card would copy.</param>
    public int GetEnergyCostWithMirrorCheck(int cardCode, int level, CardConfig? config) =>
        config == null ? int.MaxValue : config.EnergyCost + (config.Mirror ? GetCardItem(cardCode, level)?.EnergyCost ?? 0 : 0);

    public int GetMirroredLevelByRarity(CardConfig mirrorConfig, RarityType rarity, int level) =>
        Math.Max(1, mirrorConfig.CardLevel + GetRelativeLevel(mirrorConfig.CardLevel, mirrorConfig.Rarity) - GetMirrorRelativeLevel(level, rarity));

    public int GetRelativeLevel(int level, RarityType rarity) => Read(Record(rarity, level), "RelativeLevel", 0);

    /// <summary>How many levels a rarity begins above the common ones.</summary>
    public int GetMirrorRelativeLevel(int level, RarityType rarity) => Read(Record(rarity, level), "MirrorRelativeLevel", 0);

    CardConfig? Make((int Code, int Level) key)
    {
        if (!cards.TryGetValue(key.Code.ToString(), out var found) || found is not JsonMap card)
            return null;
        var rarityName = Read(card, "Rarity", "");
        var rarity = Enum.TryParse<RarityType>(rarityName, out var parsed) ? parsed : RarityType.Common;
        // A level above the last one has the limits of the last one.
        var upgrade = Records(rarityName).FirstOrDefault(r => Read(r, "Level", -1) == key.Level) ?? Records(rarityName).MaxBy(r => Read(r, "Level", -1));
        return new()
        {
            CardCode = key.Code,
            CardLevel = key.Level,
            Name = Read(card, "Name", ""),
            Rarity = rarity,
            EnergyCost = Read(card, "EnergyCost", 0),
            Mirror = Read(card, "Mirror", false),
            ActorCode = Read(card, "ActorCode", 0) is not 0 and var actor ? actor : Read(card, "BulletCode", 0),
            SummonNumber = Math.Max(1, Read(card, "SummonNumber", 1)),
            SpawnCharacterLevelIndex = Read(card, "SpawnCharacterLevelIndex", 0),
            ActorCode2 = Read(card, "ActorCode2", 0),
            SummonNumber2 = Read(card, "SummonNumber2", 0),
            SpawnCharacterLevelIndex2 = Read(card, "SpawnCharacterLevelIndex2", 0),
            CanDeployOnEnemySide = Read(card, "CanDeployOnEnemySide", false),
            CanPlaceOnBuildings = Read(card, "CanPlaceOnBuildings", false),
            DeployInterval = Read(card, "DeployInterval", 0),
            CardDeployTime = Read(card, "CardDeployTime", 0),
            StartAngle = Read(card, "StartAngle", 0),
            DeployFunc = Read(card, "DeployFunc", ""),
            InfoFunc = Read(card, "InfoFunc", ""),
            Slot = Read(card, "slot", ""),
            Arena = Read(card, "UnlockArena", 0),
            StartAt = Read(card, "start_at", 0),
            NotInUse = Read(card, "NotInUse", false),
            MirrorRelativeLevel = GetMirrorRelativeLevel(key.Level, rarity),
            LevelCount = Read(upgrade, "LevelCount", 0),
            UpgradeMaterialCount = Read(upgrade, "UpgradeMaterialCount", 0),
            UpgradeCost = Read(upgrade, "UpgradeCost", 0),
            UpgradeExp = Read(upgrade, "UpgradeExp", 0),
        };
    }

    IEnumerable<JsonMap> Records(string rarity) => rarities.Values.OfType<JsonMap>().Where(r => Read(r, "Name", "") == rarity);
    JsonMap? Record(RarityType rarity, int level) => Records(rarity.ToString()).FirstOrDefault(r => Read(r, "Level", 0) == level);

    static T Read<T>(JsonMap? record, string key, T missing) =>
        record == null || !record.TryGetValue(key, out var value) || value == null ? missing
        : value is T fitting ? fitting
        : throw new InvalidCastException($"{key} is {value}, which is no {typeof(T).Name}.");
}
