using Vantorel.Engine;
using Vorrak.Hangar;

namespace Vorrak;

/// <summary>
/// The Hangar: the Captain on his platform, and one of the player's decks below him. Here is what concerns the deck. Changing the Captain's parts is
/// <see cref="Dressing"/>, coming and going <see cref="HangarPassage"/>.
/// </summary>
public sealed class DeckAndHeroManagementTool : ToolBase, IHangarScreen
{
    const float CheckTutorialBuilderToolAfterSelectedCardShownDelay = 0.5f;

    // Of the copy button's bubble
    const float PopupPivot = 0.188f;

    readonly HangarPassage passage;
    readonly HangarCards cards;
    bool showDeckOnSetup;

    /// <param name="previousTool">The screen that goes when the Hangar has come.</param>
    public DeckAndHeroManagementTool(MapView? view, ToolBase? previousTool) : base(view)
    {
        SavedTools.Makers.TryAdd(typeof(DeckAndHeroManagementTool), GetTool);
        (passage, cards, Dressing) = (new(this, previousTool), new(this), new(this, this));
        CurrentPreset = (PresetPosition)PresetManager.Instance.GetSelectedOrActivePreset();
        Dressing.ValidatePresetByHeroesBaseData((int)CurrentPreset);
        ReloadLists();
        HasForm<UIFormFadeInFadeOut>(passage.Enter, canvasName: UIFormManager.TOP_CANVAS);
        // These come behind the curtain.
        HasForm<UIFormCardsDeck>(SetupDeck, shown: false);
        HasForm<UIFormHeroHangarDisplay>(Dressing.SetupForm, shown: false);
        HasForm<UIFormBackButton>(form =>
        {
            form.SetupUnderResources();
            Subscribe(form.BackClickEvent, passage.Leave);
        }, shown: false);
        HasForm<UIFormInvariantContent>(form => Flights = form.Contents.Get<UIReplaceCardInPresetWidget>(), shown: false);
    }

    /// <summary>Makes it again, after a practice battle.</summary>
    public static ToolBase GetTool(MapView view, object? saved)
    {
        // The camera flies home to the Bridge first, behind the curtain.
        Places.ShowBridge();
        return new DeckAndHeroManagementTool(view, previousTool: null);
    }

    /// <summary>The half that concerns the Captain.</summary>
    public HeroDressing Dressing { get; }

    /// <summary>The deck that is shown.</summary>
    public PresetPosition CurrentPreset { get; private set; }

    /// <summary>All decks: card codes by their places.</summary>
    public Dictionary<PresetPosition, Deck> CurrentDecksLists { get; private set; } = [];

    /// <summary>The deck over the scene; null until its form is there.</summary>
    public UICardsDeckWidget? Deck { get; private set; }

    internal List<CardItem> AvailableCards { get; private set; } = [];
    internal UIReplaceCardInPresetWidget? Flights { get; private set; }

    /// <summary>Whether the player can still begin something here.</summary>
    internal bool IsOpen => !IsDestroying && !passage.IsLeaving;

    /// <summary>The same, with the deck. While that slides away to let a part of the Captain be seen, presses on it mean nothing any more.</summary>
    internal bool DeckIsAtHand => IsOpen && Dressing.CurrentHangarState == HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT;

    int IHangarScreen.ShownPreset => (int)CurrentPreset;
    Deck? IHangarScreen.ShownCards => CurrentDecksLists.GetValueOrDefault(CurrentPreset);
    bool IHangarScreen.IsLeaving => !IsOpen;

    // For the tutorial

    public bool CardsDeckIsShown() => Deck?.CardsDeckIsShown() ?? false;

    public bool HasAvailableCardsWithLevelMoreThen(int level, bool checkOnlyHeroicCards) =>
        AvailableCards.Exists(card => card.Level > level && (!checkOnlyHeroicCards || !string.IsNullOrEmpty(card.Slot)));

    // Showing the deck

    /// <summary>Reads cards and decks from the player's world, and shows them.</summary>
    public void ReinitMainDeck(bool controlButtonsGrayscale)
    {
        ReloadLists();
        RefreshCardsContentWidget(controlButtonsGrayscale);
    }

    public void ShowHideCardsDeck(bool show)
    {
        showDeckOnSetup = show;
        Deck?.ShowHideCardsDeck(show);
        if (show || Deck == null)
            return;
        Deck.HideSelectedCardInstantly();
        this.DestroyTutorialBuilderTool();
    }

    /// <summary>Makes the shown deck the one that goes to battle, if it can.</summary>
    internal bool ActivateDeck(bool showMessage = false) => CardsDeckHelper.SetCurrentDeckPresetInModel(this, dryModeOnly: false, CurrentPreset, showMessage);

    void ReloadLists() => (AvailableCards, CurrentDecksLists) = (PresetManager.Instance.GetAllAvailableCards(), PresetManager.Instance.GetItems());

    void RefreshCardsContentWidget(bool controlButtonsGrayscale)
    {
        if (Deck is not { } deck)
            return;
        deck.RefreshDeckModeMainCardsTabItems(AvailableCards, CurrentDecksLists, CurrentPreset);
        if (controlButtonsGrayscale)
            CardsDeckHelper.ShowWhatDeckAllows(this, deck, CurrentPreset, CurrentDecksLists);
    }

    // Its life

    public override bool CheckFormsInModel() => false;

    public override void AddChildTool(ToolBase next)
    {
        base.AddChildTool(next);
        // The screen that went may have left the next hint behind.
        this.DestroyTutorialBuilderTool();
    }

    public override void OnChildRemoved()
    {
        base.OnChildRemoved();
        if (!IsOpen)
            return;
        // A card's page may have brought a new level, and that another deck.
        Deck?.SetupPresetButtons();
        this.CheckTutorialBuilderTool();
    }

    protected override void End()
    {
        if (Flights.Alive())
            Flights.StopChooseLogicAndClearData();
        // Where the whole lobby goes, nothing is told to anybody any more.
        if (View == null || View.Alive())
        {
            ActivateDeck();
            MapView.SendActions(true);
        }
        this.DestroyTutorialBuilderTool();
        passage.LeavePrevious();
        ArenaHangarMgr.HideHangar();
    }

    void SetupDeck(UIFormCardsDeck form)
    {
        Deck = form.Contents.Get<UICardsDeckWidget>();
        if (Deck is not { } deck)
            return;
        Subscribe(deck.CardItemClickedEvent, CardClicked);
        Subscribe(deck.SelectedCardClickedEvent, cards.OpenCardInfo);
        Subscribe(deck.SelectedCardUpgradeClickedEvent, cards.Raise);
        Subscribe(deck.SelectedCardChangeClickedEvent, cards.ChooseCardFor);
        Subscribe(deck.PresetButtonClickedEvent, ShowPreset);
        Subscribe(deck.AllCardsClickedEvent, cards.ShowAll);
        Subscribe(deck.FightOfflineClickedEvent, FightOffline);
        Subscribe(deck.CopyClickedEvent, () =>
        {
            if (DeckIsAtHand && CardsDeckIsShown())
                DeckSharing.Ask(this, CurrentPreset, deck.CopyButtonPopupMarker, PopupPivot, copied: ReloadLists);
        });
        Subscribe(deck.OnShowSelectedCardEvent, () => wzTimer.Wait(CheckTutorialBuilderToolAfterSelectedCardShownDelay, () =>
        {
            if (IsOpen && Deck is { SelectedCardIsShown: true })
                this.CheckTutorialBuilderTool();
        }));
        Subscribe(deck.OnHideSelectedCardEvent, () => this.CheckTutorialBuilderTool());
        Subscribe(deck.ShowAnimationCompletedEvent, () => this.CheckTutorialBuilderTool());
        Dressing.LetDrag(deck.DragController);
        deck.SetupPresetButtons();
        deck.SelectedPresetButton = (int)CurrentPreset - 1;
        RefreshCardsContentWidget(controlButtonsGrayscale: true);
        Dressing.SetupHeroSlotWidgets();
        if (showDeckOnSetup)
            deck.ShowHideCardsDeck(true);
    }

    // What the player presses

    void CardClicked(UICardItemWidget card)
    {
        // The enlarged card has buttons of its own. A deck that slides away is back with other cards.
        if (!DeckIsAtHand || !CardsDeckIsShown() || card is not UICardInPresetItemWidget { Data: { } data })
            return;
        ActivateDeck();
        Flights?.StopChooseLogicAndClearData();
        if (!string.IsNullOrEmpty(data.Slot))
            Dressing.OnHeroPartItemSelected(data);
        else if (data.State == CardItemWidgetState.Empty)
            cards.ChooseCardFor(card);
        else
        {
            this.DestroyTutorialBuilderTool();
            Deck!.ShowSelectedCard(card);
        }
    }

    void ShowPreset(int index)
    {
        if (!DeckIsAtHand || index < 0)
            return;
        ActivateDeck();
        MapView.SendActions(true);
        Flights?.StopChooseLogicAndClearData();
        CurrentPreset = (PresetPosition)(index + 1);
        if (Dressing.ValidatePresetByHeroesBaseData(index + 1))
            ReloadLists();
        Deck!.SelectedPresetButton = index;
        if (ArenaHangarMgr.Initialized && ArenaHangarMgr.instance.HangarActive)
            Dressing.ChangePresetWithHangar();
        else
            ReinitMainDeck(controlButtonsGrayscale: true);
    }

    void FightOffline()
    {
        if (!DeckIsAtHand || !ActivateDeck(showMessage: true))
            return;
        // The battle takes the deck out of the world.
        MapView.SendActions(true);
        SharedBattleTables.LoadActiveDeckConfigs(RulesContext.Client);
        passage.LeaveForBattle();
    }
}
