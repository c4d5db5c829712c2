using Vantorel;

namespace Vorrak;

/// <summary>One card at one level, as the card table describes it. Shared by all who ask: nobody changes it.</summary>
public sealed record CardConfig
{
    public required int CardCode { get; init; }
    public required int CardLevel { get; init; }
    public required string Name { get; init; }
    public required RarityType Rarity { get; init; }
    public required int EnergyCost { get; init; }

    /// <summary>Plays the last card again.</summary>
    public required bool Mirror { get; init; }

    // Whom it brings, and how many; a few cards bring a second kind.
    public required int ActorCode { get; init; }
    public required int SummonNumber { get; init; }
    public required int SpawnCharacterLevelIndex { get; init; }
    public required int ActorCode2 { get; init; }
    public required int SummonNumber2 { get; init; }
    public required int SpawnCharacterLevelIndex2 { get; init; }

    // Where they may stand, and in which order they come (in ticks and degrees).
    public required bool CanDeployOnEnemySide { get; init; }
    public required bool CanPlaceOnBuildings { get; init; }
    public required int DeployInterval { get; init; }
    public required int CardDeployTime { get; init; }
    public required int StartAngle { get; init; }

    // Scripts that place the actors, or add lines to the card's page.
    public required string DeployFunc { get; init; }
    public required string InfoFunc { get; init; }

    /// <summary>Which part of the hero it is: "torso", "l_arm" or "r_arm"; empty for a card of the deck.</summary>
    public required string Slot { get; init; }

    // Getting it.
    public required int Arena { get; init; }
    public required int StartAt { get; init; }
    public required bool NotInUse { get; init; }

    // Making it better.
    public required int LevelCount { get; init; }
    public required int MirrorRelativeLevel { get; init; }
    public required int UpgradeMaterialCount { get; init; }
    public required int UpgradeCost { get; init; }
    public required int UpgradeExp { get; init; }

    public bool LevelMaxed => CardLevel == LevelCount;
    public int GetSpawnCharacterLevel() => CardLevel + SpawnCharacterLevelIndex;

    /// <summary>The level that the player reads.</summary>
    /// <param name="byRarity">Rarer cards start higher, so that equal levels mean equal strength.</param>
    public int VisualCardLevel(bool byRarity) => byRarity ? CardLevel + MirrorRelativeLevel : CardLevel;

    /// <summary>How much one card weighs against the limits for sending cards.</summary>
    public int GetDonateLimit(ConfigConstants constants) => Rarity == RarityType.Common ? 1 : constants.rare_epic_donate_value;
}
