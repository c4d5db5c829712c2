/*
 * Shows one page at a time in CardItemsDeck: a deck, or the list of cards to choose from. Both
 * refresh methods build a DeckControlData, set its display flags and hand it to
 * RefreshInternalCardsItemDeck, which keeps it in Data and draws it. The deck page locks
 * CardItemsDeck, shows ship and buttons and may lower the ropes; the list page unlocks it and
 * hides them. OnCreated ties the events of cards and pages to this widget's own, so that listeners
 * need to know only this widget.
 */
using Vantorel.Engine;
using SortingType = Vorrak.DeckControlData.SortingType;

namespace Vorrak;

/// <summary>What stands in the deck window: one page of cards, and under a deck what can be done with it.</summary>
public sealed class UIDeckContentWidget : UIDeckBase
{
    public readonly UIAction<UIDeckControlItemWidget> DeckControlItemsRefreshedEvent = new();
    public readonly UIAction<UIDeckControlItemWidget> DeckControlNoDataItemsEvent = new();
    public readonly UIAction<UICardItemWidget> CardItemOptionalButtonUpgradeModeClickedEvent = new();
    public readonly UIAction<UICardItemWidget> CardItemOptionalButtonNonUpgradeModeClickedEvent = new();
    public readonly UIAction OnDragginEventHandler = new();

    public UIDeck CardItemsDeck = null!;

    /// <summary>The yard from which the cards of a deck hang.</summary>
    public SceneObject ShipGroup = null!;

    /// <summary>Lies over the cards while one of them waits for its place.</summary>
    public CanvasGroup ShadowGroup = null!;

    /// <summary>The ropes of the yard, which come down one after the other.</summary>
    public ClipPlayer[] LinesAnimations = [];
    public float LinesAnimationsStartDelay = 0.1f;
    public float LinesAnimationsInterval = 0.2f;

    readonly Subscriptions news = new();
    /// <summary>
    /// The running rope animation, kept so that a new run, the list page or disabling can end it.
    /// </summary>
    Job? linesAnimationJob;

    /// <summary>The page that was shown last.</summary>
    public DeckControlData? Data { get; private set; }

    /// <summary>
    /// FindWidget and ForceRefreshWidgets of the base class look for cards below this object.
    /// </summary>
    protected override SceneObject Cards => CardItemsDeck.Object;

    /// <summary>Shows a deck.</summary>
    /// <param name="replaceCardController">Learns the places that a card can go to.</param>
    public void RefreshDeckModeMainCardsTabItems(List<CardItem> availableCards, Dictionary<PresetPosition, Deck> itemsCodesByTabs, PresetPosition position,
        UIReplaceCardInPresetWidget? replaceCardController, bool startLinesFromShipAnimations, bool setAppearanceVisibilityInstantlyInRefresh)
    {
        ShipGroup.Active = true;
        // When no list comes back the page is not replaced, and Data keeps the last one.
        if (CardsDeckHelper.GetDeckCardItemsData(position, availableCards, itemsCodesByTabs, onlyDeckCards: true) is not { } cards)
            return;
        // A part of the Captain has no business there.
        cards.RemoveAll(static card => !string.IsNullOrEmpty(card.Slot));
        ButtonsLayout.Active = true;
        CardItemsDeck.Lock();
        var data = CardsDeckHelper.GetDeckControlData(DeckMode.DeckModeMainCards, cards)!;
        // Must be set before the page is drawn: it decides whether the cards are shown or hidden
        // as they are filled in.
        data.SetAppearanceVisibilityInstantlyInRefresh = setAppearanceVisibilityInstantlyInRefresh;
        RefreshInternalCardsItemDeck(data);
        // The controller gets the same object as the page, so its places match the cards on
        // screen.
        replaceCardController?.Refresh(data);
        if (startLinesFromShipAnimations)
            LowerLines();
        AllCardsTopCounter.SetValue(PresetManager.Instance.GetNewCardsCount(withParts: false));
    }

    /// <summary>Shows all cards that can be chosen.</summary>
    public void RefreshDeckModeAvailableCardsItems(UniversalWindowDataDeckControl? data, SortingType sortType, bool sortingByIncrease, bool compact,
        bool setAppearanceVisibilityInstantlyInRefresh, bool deckControlZeroAnchoredPosition, bool showNewAvailableCards)
    {
        // Stands before the null check, so the ropes stop coming down even when there is no list
        // to show.
        JobHelper.kill_job(linesAnimationJob);
        if (data == null)
            return;
        ShipGroup.Active = ButtonsLayout.Active = false;
        CardItemsDeck.Unlock();
        var page = CardsDeckHelper.GetDeckControlData(data.WindowMode, data.AvailableCards, sortType, sortingByIncrease, compact);
        if (page == null)
            return;
        // The flags go in before drawing, because the page reads them while it is shown;
        // ShowNewAvailableCards, for one, decides whether its heading counts the new cards.
        page.ShowNewAvailableCards = showNewAvailableCards;
        page.SetAppearanceVisibilityInstantlyInRefresh = setAppearanceVisibilityInstantlyInRefresh;
        page.DeckControlZeroAnchoredPosition = deckControlZeroAnchoredPosition;
        RefreshInternalCardsItemDeck(page);
    }

    /// <summary>Tells which places a card can go to, and shows nothing new.</summary>
    public static void RefreshDeckToChangeItems(UniversalWindowDataDeckControl? data, PresetPosition position,
        UIReplaceCardInPresetWidget? replaceCardController, bool withHeroicItems)
    {
        if (data == null)
            return;
        var cards = UniversalWindowDataDeckControl.GetDeckCardItemsData(data, position, onlyDeckCards: true);
        var parts = withHeroicItems ? UniversalWindowDataDeckControl.GetDeckCardItemsData(data, position, onlyHeroicItems: true) : null;
        // The result goes only to the controller: Data and the drawn page stay as they are.
        // Without withHeroicItems, parts is null and the controller learns of the cards alone.
        if (CardsDeckHelper.GetDeckControlData(DeckMode.None, cards, heroicData: parts) is { } places)
            replaceCardController?.Refresh(places);
    }

    /// <summary>
    /// Null is allowed: it empties Data, and the redraw then clears the deck.
    /// </summary>
    public void RefreshInternalCardsItemDeck(DeckControlData? data)
    {
        Data = data;
        RefreshCardsItemsDeck();
    }

    /// <summary>
    /// Draws the page kept in Data once more without building it anew, so changes to preferences or
    /// cards need one of the refresh methods above.
    /// </summary>
    public void RefreshCardsItemsDeck()
    {
        if (Data == null)
            CardItemsDeck.Clear();
        else
            CardItemsDeck.Refresh(Data, stopMoving: true, Data.DeckControlZeroAnchoredPosition);
    }

    // Single cards

    [Given]
    public void RefreshWidget(CardItem? card, UIReplaceCardInPresetWidget? replaceCardController)
    {
        if (card == null)
            return;
        // The card may not be on the page, and then only the controller, if there is one, is told.
        FindWidget(card.Code)?.Refresh(card, forceRefreshAll: false);
        replaceCardController?.RefreshItem(card);
    }

    // The shadow

    public void SwitchOffDeckItemsShadows(bool interactable)
    {
        // It may still be coming.
        ShadowGroup.Object.Get<ClipPlayer>()?.Stop();
        (ShadowGroup.Alpha, ShadowGroup.Interactable, ShadowGroup.BlocksPointer) = (0, interactable, interactable);
    }

    public void ShowShadow()
    {
        // Stops a clip that is still running and sets Alpha to 0, so that Play starts from a known
        // state. Passing true leaves the shadow catching the pointer above the cards.
        SwitchOffDeckItemsShadows(true);
        ShadowGroup.Object.Get<ClipPlayer>()?.Play();
    }

    // Its life

    protected override void OnCreated()
    {
        base.OnCreated();
        // The four sources are static events of the widget classes. The click on a card itself is
        // subscribed in base.OnCreated, which must therefore stay.
        PassOn(UICardItemWidget.OnUpgradeClickEvent, CardItemOptionalButtonUpgradeModeClickedEvent);
        PassOn(UICardItemWidget.OnNonUpgradeClickEvent, CardItemOptionalButtonNonUpgradeModeClickedEvent);
        PassOn(UIDeckControlItemWidget.OnNoDataItemsEvent, DeckControlNoDataItemsEvent);
        PassOn(UIDeckControlItemWidget.OnDeckControlItemWidgetItemsRefreshedEvent, DeckControlItemsRefreshedEvent);
        // Dragging and scrolling end in the same event; listeners learn that the cards moved, not
        // how far.
        news.Add(CardItemsDeck.OnDragginEvent, TellMoved);
        news.Add(CardItemsDeck.OnScrollEvent, TellMoved);
    }

    protected override void OnDisabled() => JobHelper.kill_job(linesAnimationJob);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        news.Dispose();
    }

    void TellMoved(System.Numerics.Vector2 way) => InvokeUIAction(OnDragginEventHandler);

    void LowerLines()
    {
        // An earlier run has to end first, or two jobs would play the same ropes.
        JobHelper.kill_job(linesAnimationJob);
        foreach (var line in LinesAnimations)
        {
            line.Stop();
            // Keeps each rope unseen until its turn comes in Steps.
            line.Object.Get<CanvasGroup>()?.Alpha = 0;
        }
        linesAnimationJob = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            // With the default values the ropes start at about 0.1, 0.3, 0.5 and so on: one delay,
            // then an interval after each.
            yield return Wait.Real(LinesAnimationsStartDelay);
            foreach (var line in LinesAnimations)
            {
                line.Play();
                yield return Wait.Real(LinesAnimationsInterval);
            }
        }
    }
}
