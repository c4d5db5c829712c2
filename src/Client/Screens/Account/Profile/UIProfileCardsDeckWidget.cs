using Vantorel.Engine;
using static Vantorel.GlobalConstants.FormProfileConstants;

namespace Vantorel;

/// <summary>The deck that a player takes to a battle. That of another player can be copied.</summary>
public sealed class UIProfileCardsDeckWidget : UIBase
{
    /// <summary>A tile for each card, and for each part of the Captain.</summary>
    public List<UIProfileCardWidget> cardsLayout = [], partsLayout = [];

    public SceneObject Cards = null!;

    /// <summary>Says that there is no deck.</summary>
    public SceneObject messageLayout = null!;
    public WzText averageEnergyCost = null!;
    public UISelectableItem CopyDeckButton = null!;

    /// <summary>At what the question points that comes with copying.</summary>
    public UIRect CopyDeckPopupMarker = null!;

    public static readonly UIAction<UIProfileCardsDeckWidget> CopyDeckEvent = new();

    /// <summary>The cards by their places; null without a deck.</summary>
    public IReadOnlyDictionary<string, CardData>? Data { get; private set; }

    public void Refresh(IReadOnlyDictionary<string, CardData>? data, bool ourProfile)
    {
        Data = data;
        Cards.Active = data != null;
        messageLayout.Active = data == null;
        averageEnergyCost.Object.Active = data != null;
        CopyDeckButton.SetActive(data != null && !ourProfile);
        if (data == null)
            return;
        foreach (var (tile, place) in cardsLayout.Concat(partsLayout).Zip(DeckStructure.Deck))
            tile.Refresh(data.GetValueOrDefault(place));
        averageEnergyCost.text = L10N.Format(AverageEnergyCost, [AverageCost(data).ToString("0.0", L10N.Fractions)]);
        // It can be pressed all the same, and then says which card is missing.
        CopyDeckButton.SetGrayScale(CardData.HasEmptyCards(data) || !CardData.HaveAllCardsInActiveDeck(RulesContext.Client, data, out _));
    }

    // Called by the button

    public void OnCopyDeck() => InvokeUIAction(CopyDeckEvent, this);

    /// <summary>What a card costs on the average. The Captain's parts cost nothing, so they don't count; neither do empty places.</summary>
    internal static double AverageCost(IReadOnlyDictionary<string, CardData> deck)
    {
        var costs = new List<int>();
        foreach (var (place, card) in deck)
            if (card.Code == 0 || DeckStructure.IsItHeroCard(place))
                continue;
            else if (SharedBattleTables.Cards.GetCardItem(card.Code, card.Level) is { } config)
                costs.Add(config.EnergyCost);
            else
                wzLog.Error(nameof(UIProfileCardsDeckWidget), $"The card config for card {card.Code} level {card.Level} is null");
        return costs.DefaultIfEmpty().Average();
    }
}
