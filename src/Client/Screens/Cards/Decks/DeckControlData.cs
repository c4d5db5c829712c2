namespace Vorrak;

/// <summary>Cards as one page of a deck screen shows them. They are the screen's own cards, not copies.</summary>
public sealed class DeckControlData : IScrollItemData
{
    public bool Compact;

    /// <summary>In the order in which they are seen.</summary>
    public CardItem[] DataList = [];

    /// <summary>The Captain's parts of a deck; null where they don't matter.</summary>
    public CardItem[]? HeroicDataList;

    public DeckMode mode = DeckMode.None;

    /// <summary>The cards are simply there. Otherwise the screen lets them arrive.</summary>
    public bool SetAppearanceVisibilityInstantlyInRefresh;

    /// <summary>The page begins at its top.</summary>
    public bool DeckControlZeroAnchoredPosition = true;

    /// <summary>Stands over a deck in place of how many cards have been found.</summary>
    public string? FirstLayoutTopLeftCounterValue;

    /// <summary>The heading of the list tells how many cards are new.</summary>
    public bool ShowNewAvailableCards = true;

    public enum SortingType
    {
        /// <summary>What came last stands first.</summary>
        Popularity = 0,

        Energy = 1,
        Arena = 2,
        None = 3,
    }

    string? IScrollItemData.Name => null;

    /// <summary>How many cards the player has found, of how many.</summary>
    /// <param name="slotsFilter">Only cards of these slots; "" stands for those of the deck.</param>
    public static string GetCardsFoundStringValue(params string[] slotsFilter)
    {
        PresetManager.Instance.GetAllAvailableCardsCount(out var found, out var max, slotsFilter);
        return $"{GlobalConstants.FormProfileConstants.TechsFound}: {found}/{max}";
    }
}
