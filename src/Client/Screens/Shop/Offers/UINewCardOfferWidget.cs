namespace Vantorel;

/// <summary>A Latecomer: copies of a card that the player still lacks.</summary>
public sealed class UINewCardOfferWidget : UIOfferWidget<NewCardSpecialOfferData>
{
    public WzText CardsCountText = null!, CardName = null!;

    /// <summary>One card behind the other, all the same.</summary>
    public UIBuyCardWidget[] Icons = [];

    public static readonly UIAction<UINewCardOfferWidget> OnItemClickEvent = new(), OnInfoClickEvent = new();

    // Called by the buttons

    public void OnWidgetClick() => InvokeUIAction(OnItemClickEvent, this);

    public void OnInfoClick() => InvokeUIAction(OnInfoClickEvent, this);

    protected override void Show(NewCardSpecialOfferData data)
    {
        var card = SharedBattleTables.Cards.GetCardItem(data.CardCode, 1);
        CostText.text = ShopPrices.Of(new(data.Cost, ResourceType.redmin), "");
        CardsCountText.text = $"x{data.Count}";
        CardName.text = L10N.GetCardName(StringUtils.TextForm(data.CardCode), card?.Name);
        foreach (var icon in Icons)
            icon.SetupCard(data.CardCode, !string.IsNullOrEmpty(card?.Slot), card?.Rarity ?? RarityType.Common);
        ShowTimer(data.Till);
    }
}
