using Vantorel.Engine;
using SortingType = Vorrak.DeckControlData.SortingType;
using Texts = Vantorel.GlobalConstants.FormUniversalConstants;

namespace Vorrak;

/// <summary>
/// The deck window: a deck card by card, or all cards to choose from, for whichever screen needs a card. What a press on a card does is in
/// <see cref="DeckCardActions"/>.
/// </summary>
public sealed class DeckControlTool : ToolBase
{
    const float AnimationsDelay = 0.01f, AnimationsInterval = 0.01f;

    // Where a card waits for its place; higher where the Captain's parts are among the places.
    static readonly System.Numerics.Vector2 WaitingPlace = new(0, -240), WaitingPlaceWithHeroicItems = new(0, -190);

    readonly DeckListOptions options = new();
    readonly DeckCardActions actions;
    readonly DeckCallers callers;

    /// <summary>"" stands for the cards of decks; without any there are the Captain's parts, too.</summary>
    readonly string[] slotsFilter;

    readonly UniversalWindowDataDeckControl deckWindow;
    readonly UniversalWindowDataDeckControl cardsWindow;
    List<CardItem> availableCards = [];
    bool formOpened, isRefreshNeeded, closesAtOnce;

    // How the list of all cards was shown last
    bool showsCardsInstantly, listBeginsAtTop;

    /// <param name="onDestroyedCallback">Called when the window has gone.</param>
    /// <param name="cardChooseForPositionCallback">Hears the card for the place that the caller knows, or null when there is none.</param>
    /// <param name="selectOnStartPreset">The deck, counted from 0; by default the one that goes to battle.</param>
    /// <param name="chooseCardAndPositionCallback">Hears which card has made room for which.</param>
    /// <param name="onUpgradeCallback">Hears of each card that was raised from here.</param>
    public DeckControlTool(MapView? view, OpenMode openMode, Action? onDestroyedCallback = null,
        Action<DeckControlTool, UICardItemWidget?>? cardChooseForPositionCallback = null, int? selectOnStartPreset = null,
        Action<DeckControlTool, CardItem, CardItem>? chooseCardAndPositionCallback = null, Action<DeckControlTool, CardItem>? onUpgradeCallback = null)
        : this(view, openMode, [""], selectOnStartPreset,
            new(onDestroyedCallback, cardChooseForPositionCallback, chooseCardAndPositionCallback, upgraded: onUpgradeCallback))
    {
    }

    /// <summary>Lets a squad member choose the card that he asks the others for.</summary>
    /// <param name="donateRequestCardChooseCallback">Hears its code, or 0 when there is none.</param>
    public DeckControlTool(MapView? view, RarityType[] allowedCardsTypesForDonateRequest, Action<int> donateRequestCardChooseCallback,
        string[]? slotsFilter = null)
        : this(view, OpenMode.DonateRequest, slotsFilter ?? [], null, new(cardToAskFor: donateRequestCardChooseCallback)) =>
        AllowedRarities = allowedCardsTypesForDonateRequest;

    DeckControlTool(MapView? view, OpenMode openMode, string[] slotsFilter, int? startPreset, DeckCallers callers) : base(view)
    {
        (ToolOpenMode, this.slotsFilter, this.callers) = (openMode, slotsFilter, callers);
        actions = new(this, callers);
        CurrentPreset = startPreset + 1 is { } preset ? (PresetPosition)preset : (PresetPosition)PresetManager.Instance.GetSelectedOrActivePreset();
        deckWindow = DeckWindow();
        cardsWindow = CardsWindow();
        ReloadLists();
        if (UIItemsAnimationsManager.isInstantinated)
            UIItemsAnimationsManager.get.Clear();
        HasWindow<UIDeckContentWidget>(openMode == OpenMode.CardsDeck ? deckWindow : cardsWindow, SetupWindow);
        // It lies over the window, so it comes after it.
        HasForm<UIFormInvariantContent>(SetupFlights, shown: false);
    }

    /// <summary>Whom it serves.</summary>
    public enum OpenMode
    {
        /// <summary>The player, who looks at his decks.</summary>
        CardsDeck = 0,

        /// <summary>A squad member, who asks the others for a card.</summary>
        DonateRequest = 1,

        /// <summary>The Hangar: any card, and then a place for it.</summary>
        AvailableCardsChooseCardAndPosition = 2,

        /// <summary>The Hangar: a card for a place that it knows.</summary>
        AvailableCardsChooseCardForPosition = 3,
    }

    public OpenMode ToolOpenMode { get; }

    /// <summary>The battle to which "Practice" leads.</summary>
    public BattleKind Practice { get; init; } = new() { IsOffline = true };

    /// <summary>The deck that is shown, or that the chosen card goes to.</summary>
    public PresetPosition CurrentPreset { get; private set; }

    /// <summary>What the window shows now.</summary>
    public DeckMode Mode => (Window?.Data as UniversalWindowDataDeckControl)?.WindowMode ?? DeckMode.None;

    internal Dictionary<PresetPosition, Deck> DecksLists { get; private set; } = [];
    internal UIDeckContentWidget? Content { get; private set; }
    internal UIReplaceCardInPresetWidget? Flights { get; private set; }
    internal RarityType[] AllowedRarities { get; private init; } = [];

    /// <summary>The player is only choosing: the caller's screen waits behind.</summary>
    bool IsChoosing => ToolOpenMode is OpenMode.AvailableCardsChooseCardAndPosition or OpenMode.AvailableCardsChooseCardForPosition;

    UIFormUniversal? Window => GetForm<UIFormUniversal>();

    /// <summary>Whether the player has a card that could go into the deck.</summary>
    public bool ContainsAvailableCards() =>
        DecksLists.TryGetValue(CurrentPreset, out var deck) && availableCards.Exists(card => DeckCardStates.Of(card, deck) == CardItemWidgetState.Normal);

    /// <summary>The screen in front changes what the player has: all is shown anew when it closes.</summary>
    public void MarkNeedUniversalFormToBeFullyRefreshedOnChildRemoved() => isRefreshNeeded = true;

    public override bool CheckFormsInModel() => false;

    public override void Initialize()
    {
        if (View is { } view)
            Subscribe(view.UnitsReceived, ShowReceivedCards);
    }

    public override void OnChildRemoved()
    {
        base.OnChildRemoved();
        if (IsDestroying)
            return;
        if (isRefreshNeeded)
        {
            isRefreshNeeded = false;
            FullyRefreshFormUniversal();
        }
        // A card that the player has looked at is no longer new.
        CardWidgets.Refresh(Content?.Object);
        this.CheckTutorialBuilderTool();
    }

    protected override void End()
    {
        if (Flights.Alive())
            Flights.StopChooseLogicAndClearData();
        this.DestroyTutorialBuilderTool();
        // Where the whole lobby goes, nothing is told to anybody any more.
        if (View == null || View.Alive())
        {
            ActivateDeck();
            MapView.SendActions(true);
        }
        if (UIItemsAnimationsManager.isInstantinated)
            UIItemsAnimationsManager.get.Clear();
    }

    protected override void Ended() => callers.TellEnd(this);

    public override void RemoveAllForms()
    {
        if (closesAtOnce)
        {
            CloseFormProxy<UIFormInvariantContent>(immediate: true);
            CloseFormProxy<UIFormUniversal>(immediate: true);
        }
        else
            base.RemoveAllForms();
    }

    /// <summary>Goes without motion: for a battle, or because something flies out of the window.</summary>
    internal void CloseAtOnce()
    {
        closesAtOnce = true;
        Destroy();
    }

    // The two views

    /// <param name="animated">The ropes come down and the cards arrive.</param>
    internal void ShowDeck(bool animated = true)
    {
        if (Window is not { } window || Content is not { } content)
            return;
        (deckWindow.AvailableCards, deckWindow.ItemsCodesByTabs) = (availableCards, DecksLists);
        Show(window, deckWindow);
        window.Pane.ShowFull();
        window.TabIndex = (int)CurrentPreset - 1;
        content.RefreshDeckModeMainCardsTabItems(availableCards, DecksLists, CurrentPreset, Flights, startLinesFromShipAnimations: animated,
            setAppearanceVisibilityInstantlyInRefresh: !animated);
        CardsDeckHelper.ShowWhatDeckAllows(this, content, CurrentPreset, DecksLists);
    }

    /// <summary>Shows all cards to choose from.</summary>
    internal void ShowCards(bool instantly = false, bool fromTop = true)
    {
        if (Window is not { } window || !DecksLists.TryGetValue(CurrentPreset, out var deck))
            return;
        (showsCardsInstantly, listBeginsAtTop) = (instantly, fromTop);
        cardsWindow.AvailableCards = DeckCardStates.CardsToChoose(this, availableCards, deck);
        (cardsWindow.RadioButtons![0].Toggled, cardsWindow.RadioButtons[1].Toggled) = (options.Compact, options.SortingByIncrease);
        Show(window, cardsWindow);
        window.TabIndex = (int)options.Sorting;
        window.Pane.ShowFull();
        RefreshAvailableCards();
    }

    /// <summary>Hides the cards that are seen; the next ones arrive one by one.</summary>
    internal void HideCards()
    {
        UIItemsAnimationsManager.get.Clear();
        CardWidgets.Below(Content?.Object).ForEach(static card => card.Hide());
    }

    internal void ReloadLists() =>
        (DecksLists, availableCards) = (PresetManager.Instance.GetItems(), PresetManager.Instance.GetAllAvailableCards(slotsFilter));

    /// <summary>Makes the shown deck the one that goes to battle, if it can.</summary>
    internal bool ActivateDeck(bool showMessage = false) => CardsDeckHelper.SetCurrentDeckPresetInModel(this, dryModeOnly: false, CurrentPreset, showMessage);

    /// <summary>After a card has changed its place: shows who is in the deck now, and offers the new places.</summary>
    internal void ShowCardStates()
    {
        if (!DecksLists.TryGetValue(CurrentPreset, out var deck))
            return;
        foreach (var card in cardsWindow.AvailableCards ?? [])
            card.State = DeckCardStates.Of(card, deck);
        Content?.ForceRefreshWidgets(ignoreUnavailable: true);
        OfferPlaces();
    }

    static void Show(UIFormUniversal window, UniversalWindowDataDeckControl look)
    {
        window.SetupForInvariantContent(look);
        window.SetFormTitle(UniversalWindowDataDeckControl.GetWindowTitleByWindowMode(look.WindowMode));
    }

    UniversalWindowDataDeckControl DeckWindow() => new()
    {
        WindowMode = DeckMode.DeckModeMainCards,
        TabButtons = [.. Enumerable.Range(1, PresetManager.Instance.GetAvailablePresetsCount())
            .Select(number => new UWData.TabButtonSetup { Text = StringUtils.TextForm(number), Sound = SoundTags.Switcher, ClickedCallback = ShowOtherDeck })],
    };

    UniversalWindowDataDeckControl CardsWindow() => new()
    {
        WindowMode = DeckMode.DeckModeChooseAvailableCard,
        CloseBackButton = ToolOpenMode == OpenMode.CardsDeck ? UWData.ButtonCloseBackActivity.Back : UWData.ButtonCloseBackActivity.Close,
        RadioButtonsInToggleMode = true,
        RadioButtons =
        [
            new() { Text = Texts.CompactRadioButtonText, Sound = SoundTags.Switcher, ToggleCallback = (_, on) => Change(() => options.Compact = on) },
            new() { Text = Texts.ByRiseRadioButtonText, Sound = SoundTags.Switcher, ToggleCallback = (_, on) => Change(() => options.SortingByIncrease = on) },
        ],
        TabButtons = [Tab(Texts.PopTabText), Tab(Texts.EnergyTabText), Tab(Texts.ArenaTabText)],
    };

    UWData.TabButtonSetup Tab(string text) => new()
    {
        Text = text,
        Sound = SoundTags.Switcher,
        ClickedCallback = (window, tab) => Change(() =>
        {
            window.TabIndex = tab;
            options.Sorting = (SortingType)tab;
        }),
    };

    void Change(Action option)
    {
        Flights?.StopChooseLogicAndClearData();
        option();
        // At once: the player may end the game from here.
        options.Save();
        showsCardsInstantly = false;
        RefreshAvailableCards();
    }

    // While the window is still opening, a list of all cards would make it stumble.
    void RefreshAvailableCards()
    {
        if (IsChoosing && !formOpened || Content == null)
            return;
        if (!showsCardsInstantly)
            HideCards();
        Content.RefreshDeckModeAvailableCardsItems(cardsWindow, options.Sorting, options.SortingByIncrease, options.Compact, showsCardsInstantly,
            listBeginsAtTop, showNewAvailableCards: slotsFilter.Length == 0);
    }

    void ShowOtherDeck(UIFormUniversal window, int index)
    {
        Flights?.StopChooseLogicAndClearData();
        ActivateDeck();
        HideCards();
        CurrentPreset = (PresetPosition)(index + 1);
        ShowDeck();
        this.CheckTutorialBuilderTool();
    }

    void OfferPlaces()
    {
        (deckWindow.AvailableCards, deckWindow.ItemsCodesByTabs) = (availableCards, DecksLists);
        UIDeckContentWidget.RefreshDeckToChangeItems(deckWindow, CurrentPreset, Flights, withHeroicItems: false);
    }

    void FullyRefreshFormUniversal()
    {
        ReloadLists();
        if (Mode == DeckMode.DeckModeChooseAvailableCard)
            ShowCards(instantly: true, fromTop: false);
        else if (Mode == DeckMode.DeckModeMainCards)
            ShowDeck(animated: false);
    }

    // Its forms

    void SetupWindow(UIDeckContentWidget content, UIFormUniversal window)
    {
        Content = content;
        ShowUIForm<UIFormInvariantContent>();
        Subscribe(window.FormOpenedEvent, TakeOpened);
        Subscribe(window.BackButtonClickedEvent, GoBackToDeck);
        Subscribe(content.CardItemClickedEvent, actions.CardItemClicked);
        Subscribe(content.CardItemOptionalButtonUpgradeModeClickedEvent, actions.UpgradeClicked);
        Subscribe(content.CardItemOptionalButtonNonUpgradeModeClickedEvent, actions.OptionalButtonClicked);
        Subscribe(content.DeckControlItemsRefreshedEvent, LetCardsAppear);
        Subscribe(content.DeckControlNoDataItemsEvent, _ => window.ShowNoDataMessage());
        Subscribe(content.AllCardsClickedEvent, actions.AllCardsClicked);
        Subscribe(content.FightOfflineClickedEvent, actions.FightOfflineClicked);
        Subscribe(content.CopyClickedEvent, actions.CopyClicked);
        Subscribe(content.OnDragginEventHandler, () => this.RemoveHighlightTutorialBuilderTool(instantly: false));
        if (ToolOpenMode == OpenMode.CardsDeck)
            ShowDeck();
        else
            ShowCards();
    }

    void SetupFlights(UIFormInvariantContent form)
    {
        Flights = form.Contents.Get<UIReplaceCardInPresetWidget>();
        Flights?.MoveSelectedWidgetTargetPosition =
            ToolOpenMode == OpenMode.AvailableCardsChooseCardAndPosition ? WaitingPlaceWithHeroicItems : WaitingPlace;
        OfferPlaces();
    }

    void TakeOpened()
    {
        formOpened = true;
        if (IsChoosing)
            RefreshAvailableCards();
    }

    void GoBackToDeck()
    {
        Flights?.StopChooseLogicAndClearData();
        HideCards();
        ShowDeck();
    }

    void LetCardsAppear(UIDeckControlItemWidget page)
    {
        if (page != Content?.CardItemsDeck.Widget)
            return;
        // Those of a long list appear by themselves.
        if (page.Data is { mode: DeckMode.DeckModeMainCards, SetAppearanceVisibilityInstantlyInRefresh: false })
        {
            var (line, cards) = (UIItemsAnimationsManager.get, CardWidgets.Below(page.Object));
            line.Clear();
            cards.Where(static card => card.ShouldPlayAnimation()).ToList().ForEach(line.Register);
            // A card that is in the air lands when all others are on their way.
            cards.ForEach(card => Flights?.ControlReplacinginMainDeckItemVisibility(card));
            line.PlayAnimations(AnimationsDelay, AnimationsInterval, () =>
            {
                if (Flights is { NeedToCheckReplaceEvents: true } flights)
                    flights.ControlReplaceInMainDeckAnimation();
            });
        }
        this.CheckTutorialBuilderTool();
    }

    // Cards that were sent by others
    void ShowReceivedCards(JsonMap received)
    {
        foreach (var card in CardWidgets.Below(Content?.Object))
            if (card.Data is { } shown && received.ContainsKey(StringUtils.TextForm(shown.Code)))
            {
                PresetManager.Instance.RefreshCardItem(shown);
                card.Refresh(forceRefreshAll: false);
            }
    }
}
