using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Lets the player choose for which card to ask the squad: in a bubble with his deck, or among all that he has. It ends with the Asking, or without.
/// </summary>
public sealed class RequestCardTool : ToolBase
{
    const float PopupPivot = 0.905f;

    readonly RarityType[] _cardsToDisplay = GetAllowedCardsTypesForRequest();
    readonly UIRect popupStartPosition;

    /// <summary>The player has chosen, or looks among all his cards: the bubble closes, but the tool stays.</summary>
    bool hasLeftBubble;

    public RequestCardTool(MapView? view, UIRect popupStartPosition) : base(view)
    {
        this.popupStartPosition = popupStartPosition;
        if (UIItemsAnimationsManager.isInstantinated)
            UIItemsAnimationsManager.get.Clear();
    }

    /// <summary>Nobody asks for legendary cards.</summary>
    public static RarityType[] GetAllowedCardsTypesForRequest() =>
        SquadChatHelper.CanRequestEpicCards() ? [RarityType.Common, RarityType.Rare, RarityType.Epic] : [RarityType.Common, RarityType.Rare];

    public override void SetupTool()
    {
        base.SetupTool();
        var presets = PresetManager.Instance;
        var (deck, parts) = (presets.GetActiveDeckCardsData(onlyDeckCards: true, onlyHeroicCards: false),
            presets.GetActiveDeckCardsData(onlyDeckCards: false, onlyHeroicCards: true));
        CheckCardItemsState(deck);
        CheckCardItemsState(parts);
        ShowUniversalPopup<UIChooseCardInPresetWidget>(content =>
        {
            content.Refresh(new DeckControlData { DataList = deck, HeroicDataList = parts });
            content.SetActive(true);
            Subscribe(content.OnItemChosenEvent, OnItemChosenEventHandler);
            Subscribe(content.ShowAllCardsEvent, ShowAllCardsEventHandler);
        }, UIUniversalPopupWidget.ArrowPosition.bottom, popupStartPosition, PopupPivot, _ =>
        {
            if (!hasLeftBubble)
                Destroy();
        });
    }

    public bool CheckByDisplayType(CardItem item) => _cardsToDisplay.Contains(item.Rarity);

    /// <summary>Greys out what cannot be asked for.</summary>
    public void CheckCardItemsState(CardItem[] items)
    {
        foreach (var item in items)
            if (!CheckByDisplayType(item) || PresetManager.Instance.GetCardsLeftToMax(item.Code) < 1 || item.LevelMaxed)
                item.State = item.Code == 0 ? CardItemWidgetState.EmptyGrayscaled : CardItemWidgetState.Grayscaled;
    }

    public void ExecuteSendRequestAction(int cardCode) => ExecuteAction(new SendRequestAction(RulesContext.Client, cardCode), showMessage: true);

    void OnItemChosenEventHandler(UICardToChangeItemWidget item)
    {
        if (item.Data is { } card && !this.FoundDonateRequestErrors(card))
            LeaveBubble(() => Ask(card.Code));
    }

    void ShowAllCardsEventHandler() => LeaveBubble(() => Open(new DeckControlTool(View, _cardsToDisplay, Ask)));

    void LeaveBubble(Action then)
    {
        hasLeftBubble = true;
        HideUniversalPopup(_ => then());
    }

    /// <param name="card">0 for none.</param>
    void Ask(int card)
    {
        if (card > 0)
            ExecuteSendRequestAction(card);
        Destroy();
    }
}
