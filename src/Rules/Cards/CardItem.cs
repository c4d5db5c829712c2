using Vantorel;

namespace Vorrak;

/// <summary>A card as lists and rewards show it.</summary>
public class CardItem(RulesContext rules) : IScrollItemData
{
    /// <summary>0 for an empty place, or a reward that is no card.</summary>
    public int Code { get; set; }

    /// <summary>The player's level of the card; 0 without the card.</summary>
    public int Level { get; set; }

    public int VisualLevel { get; set; }
    public int MaxLevel { get; set; }
    public int Energy { get; set; }
    public string Name { get; set; } = "";
    [Given] public int DeployCount { get; set; }
    public int Arena { get; set; }
    public RarityType Rarity { get; set; }

    /// <summary>When the card last came, by which lists sort.</summary>
    public int At { get; set; }

    /// <summary>The cards held, on the way to those that the next level needs.</summary>
    public float ProgressValue { get; set; }
    public float MaxProgress { get; set; }

    /// <summary>The hero part that it is: "torso", "l_arm", "r_arm"; nothing for a card of the deck.</summary>
    public string? Slot { get; set; }

    /// <summary>The position of a deck that it stands for.</summary>
    public string PresetCardPosition { get; set; } = "";

    // How it is drawn.
    public CardItemWidgetState State { get; set; }
    public VisualMode Mode { get; set; }
    public NotUpgradeStateOptionalButtonMode OptionalButtonMode { get; set; }
    public bool Selected { get; set; }
    public bool HeroicItemHasOtherUnseenItemsForThisSlot { get; set; }

    // As a reward.

    /// <summary>The cards that were just added.</summary>
    public int Count { get; set; }
    public CostValueType? ResourceReward { get; set; }
    public string? CardDiscoveredTextValue { get; set; }
    public string? CardDiscoveredSoundId { get; set; }

    string? IScrollItemData.Name => "";

    public bool Available => Level >= 2 || ProgressValue > 0;
    public bool LevelMaxed => Level >= MaxLevel;

    /// <summary>The cards held without those that are on their way to others.</summary>
    public int CountWithDonate => rules.Cards.CurrentCountWithDonateQueue(Code);

    // The last card of a kind stays, unless its level keeps the kind alive.
    public bool CanBeDonated => CountWithDonate > 1 || (CountWithDonate >= 1 && Level > 1);

    /// <param name="progressMinusValue">Cards that don't count.</param>
    public bool CanUpgrade(int progressMinusValue) => !IsBlocked && MaxProgress <= ProgressValue - progressMinusValue && !LevelMaxed;

    /// <summary>The cards that were just added have made the difference.</summary>
    public bool JustBecameCanUpgrade() => CanUpgrade(0) && !CanUpgrade(Count);

    public bool IsItUnseenItem() => rules.Cards.IsUnseen(Code);

    /// <summary>Takes over what the configuration tells of a card at one level.</summary>
    internal void Describe(CardConfig card)
    {
        Name = card.Name;
        Rarity = card.Rarity;
        Energy = card.EnergyCost;
        Slot = card.Slot;
        VisualLevel = card.VisualCardLevel(rules.Application.IsLevelByRarityOn);
        MaxLevel = card.LevelCount;
        MaxProgress = card.UpgradeMaterialCount;
    }

    public CardItem Clone() => (CardItem)MemberwiseClone();

    bool IsBlocked => State is CardItemWidgetState.Unavailable or CardItemWidgetState.Empty or CardItemWidgetState.EmptyGrayscaled;

    // How a reward is announced.

    public bool ShouldStartCardDiscoveredAnimation(bool isItNewCard) =>
        isItNewCard
        || Rarity == RarityType.Legendary
        || (Rarity == RarityType.Epic && rules.Processor.level() < GlobalConstants.FormPackInfoConstants.MaxLevelToShowEpicCardDiscoveredAnimation)
        || JustBecameCanUpgrade();

    /// <summary>Nothing for a card that is nothing special.</summary>
    public string? GetCustomCardDiscoveredToolUpText(bool isItNewCard) =>
        Code == 0 ? null
        : isItNewCard ? GlobalConstants.FormPackInfoConstants.Received
        : JustBecameCanUpgrade() ? GlobalConstants.FormPackInfoConstants.CanUpgradeCardReceived
        : Rarity == RarityType.Epic ? !LevelMaxed && !CanUpgrade(0) ? GlobalConstants.FormPackInfoConstants.EpicCardReceived : null
        : Rarity == RarityType.Legendary ? GlobalConstants.FormPackInfoConstants.LegendaryCardReceived
        : null;

    public string? GetCustomCardDiscoveredToolSound(bool isItNewCard) =>
        Code == 0 ? null
        : isItNewCard ? "gui_card_new"
        : JustBecameCanUpgrade() ? "can_upgrade_card"
        : null;

    public enum VisualMode
    {
        Normal = 0,
        Compact = 1,
        RequestDonate = 2,
    }

    public enum NotUpgradeStateOptionalButtonMode
    {
        Add = 0,
        Info = 1,
        None = 2,
    }
}

/// <summary>Tickets for battles of the squad's league, out of a crate.</summary>
public sealed class TokenReward(RulesContext rules) : CardItem(rules);

public enum CardItemWidgetState
{
    IsInDeck = 0,
    Normal = 1,
    Locked = 2,
    Grayscaled = 3,
    Unavailable = 4,
    Empty = 5,
    EmptyGrayscaled = 6,
    None = 7,
}
