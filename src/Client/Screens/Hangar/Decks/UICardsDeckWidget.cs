using System.Numerics;
using Vantorel.Engine;
using Texts = Vantorel.GlobalConstants.FormUniversalConstants;

namespace Vorrak;

/// <summary>
/// What lies over the Hangar's scene: the rack with a deck, the marks over the Captain's parts, his summary, and what can be done with the deck. It slides
/// away while something else is done to the Captain.
/// </summary>
public sealed class UICardsDeckWidget : UIDeckBase
{
    const string ShowTriggerName = "Show", HideTriggerName = "Hide";

    static readonly int showTriggerId = Animator.Id(ShowTriggerName), hideTriggerId = Animator.Id(HideTriggerName);

    public readonly UIAction<int> PresetButtonClickedEvent = new();

    public readonly UIAction<UICardItemWidget> SelectedCardClickedEvent = new();
    public readonly UIAction<UICardItemWidget> SelectedCardUpgradeClickedEvent = new();
    public readonly UIAction<UICardItemWidget> SelectedCardChangeClickedEvent = new();
    public readonly UIAction<UICardsPresetGridWidget> DeckControlItemsRefreshedEvent = new();
    public readonly UIAction ShowAnimationCompletedEvent = new();
    public readonly UIAction OnShowSelectedCardEvent = new();
    public readonly UIAction OnHideSelectedCardEvent = new();

    // For which the pressed card was placed
    Vector2 screen;

    /// <summary>Where the player turns the Captain.</summary>
    public UIDragController DragController = null!;

    /// <summary>The Captain's summary.</summary>
    public UIHeroHangarPropertiesInfo Properties = null!;

    public UICardsPresetGridWidget CardsLayout = null!;

    public WzText CardsFoundCounter = null!;

    /// <summary>The first one is that of deck 1.</summary>
    public UISelectableItem[] ChoosePresetButtons = [];
    public string PresetButtonSelectedStyleImageId = "";
    public string PresetButtonNormalStyleImageId = "";

    /// <summary>The pressed card, enlarged, with its buttons.</summary>
    public CanvasGroup SelectedCardLayout = null!;
    public UICardInPresetItemFullWidget SelectedCardItem = null!;
    public ClipPlayer ShowHideSelectedCardController = null!;
    public string ShowSelectedCardAnimationId = "";
    public string HideSelectedCardAnimationId = "";

    /// <summary>Slides the deck in and out.</summary>
    public Animator? ShowHideController;

    public bool SelectedCardIsShown { get; private set; }

    /// <summary>The button of the deck that is shown. It can't be pressed again.</summary>
    public int SelectedPresetButton
    {
        get;
        set
        {
            if (value >= ChoosePresetButtons.Length)
                return;
            field = value;
            for (var i = 0; i < ChoosePresetButtons.Length; i++)
            {
                ChoosePresetButtons[i].interactable = i != value;
                ChoosePresetButtons[i].SetSpriteToTargetGraphics(i == value ? PresetButtonSelectedStyleImageId : PresetButtonNormalStyleImageId);
            }
        }
    }

    protected override SceneObject Cards => CardsLayout.Object;

    // Its cards

    /// <summary>Shows a deck with its Captain.</summary>
    public void RefreshDeckModeMainCardsTabItems(List<CardItem> availableCards, Dictionary<PresetPosition, Deck> itemsCodesByTabs, PresetPosition position)
    {
        if (CardsDeckHelper.GetDeckCardItemsData(position, availableCards, itemsCodesByTabs, onlyDeckCards: true) is not { } cards
            || CardsDeckHelper.GetDeckCardItemsData(position, availableCards, itemsCodesByTabs, onlyHeroicItems: true) is not { } parts)
            return;
        foreach (var part in parts)
            part.HeroicItemHasOtherUnseenItemsForThisSlot = !string.IsNullOrEmpty(part.Slot)
                && availableCards.Exists(other => other.Code != part.Code && other.Slot == part.Slot && other.IsItUnseenItem());
        ButtonsLayout.Active = true;
        Properties.Refresh(Summary(parts));
        var data = CardsDeckHelper.GetDeckControlData(DeckMode.DeckModeMainCards, cards, heroicData: parts)!;
        data.FirstLayoutTopLeftCounterValue = Texts.CardsPresetText;
        CardsFoundCounter.text = DeckControlData.GetCardsFoundStringValue("");
        CardsLayout.RefreshBase(data);
        AllCardsTopCounter.SetValue(PresetManager.Instance.GetNewCardsCount(withParts: false));
    }

    /// <summary>Shows one card anew, wherever the deck has it.</summary>
    public void RefreshWidget(CardItem data) => FindWidget(data.Code)?.Refresh(data, forceRefreshAll: false);

    // Its buttons

    /// <summary>Shows a button for each deck that the player may have.</summary>
    public void SetupPresetButtons()
    {
        var count = PresetManager.Instance.GetAvailablePresetsCount();
        for (var i = 0; i < ChoosePresetButtons.Length; i++)
        {
            ChoosePresetButtons[i].SetActive(i < count);
            ChoosePresetButtons[i].Text = StringUtils.TextForm(i + 1);
        }
    }

    public void OnPresetButtonClicked(UISelectableItem sender) => InvokeUIAction(PresetButtonClickedEvent, Array.IndexOf(ChoosePresetButtons, sender));

    // The pressed card

    public void ShowSelectedCard(UICardItemWidget? item)
    {
        if (item?.Data == null || ShowHideSelectedCardController.IsPlaying)
            return;
        Select(item);
        SelectedCardItem.Refresh(item.Data, forceRefreshAll: false);
        PutOver(item);
        ShowHideSelectedCardController.Play(ShowSelectedCardAnimationId);
        InvokeUIAction(OnShowSelectedCardEvent);
    }

    public void HideSelectedCard()
    {
        if (ShowHideSelectedCardController.IsPlaying)
            return;
        ShowHideSelectedCardController.Play(HideSelectedCardAnimationId);
        Select(null);
        InvokeUIAction(OnHideSelectedCardEvent);
    }

    public void HideSelectedCardInstantly()
    {
        ShowHideSelectedCardController.Stop();
        (SelectedCardLayout.Alpha, SelectedCardLayout.Interactable, SelectedCardLayout.BlocksPointer) = (0, false, false);
        Select(null);
    }

    /// <summary>The player has pressed beside it. Another card or a button of the deck, which he meant, is pressed at once.</summary>
    public void SelectedCardBackTriggerClicked(PointerEvent? press)
    {
        if (!SelectedCardIsShown)
            return;
        HideSelectedCard();
        if (press == null || SelectedCardIsShown)
            return;
        SelectedCardLayout.BlocksPointer = false;
        if (Pointer.Under(press.Position) is not { } under || !under.IsWithin(Object) || under.GetAbove<IPointerClick>() is not { } meant)
            return;
        HideSelectedCardInstantly();
        meant.OnPointerClick(press);
    }

    public void OnSelectedCardClicked(UISelectableItem sender) => Choose(SelectedCardClickedEvent);

    public void OnSelectedCardUpgradeClicked(UISelectableItem sender) => Choose(SelectedCardUpgradeClickedEvent);

    public void OnSelectedCardChangeButtonClicked(UISelectableItem sender) => Choose(SelectedCardChangeClickedEvent);

    // Sliding

    public void ShowHideCardsDeck(bool show)
    {
        if (ShowHideController is not { Works: true } animator || animator.StateName() == (show ? ShowTriggerName : HideTriggerName))
            return;
        animator.ClearTrigger(show ? hideTriggerId : showTriggerId);
        animator.Fire(show ? showTriggerId : hideTriggerId);
    }

    public bool CardsDeckIsShown() => ShowHideController is { Works: true } animator && animator.StateName() == ShowTriggerName;

    /// <summary>Called by the clip that slides it in, at its end.</summary>
    public void ShowDeckAnimationCompleted() => InvokeUIAction(ShowAnimationCompletedEvent);

    // The marks over the Captain's parts

    public void UpdatePositionsToHeroSlotWidgets(IEnumerable<HeroicCardsHelper.SelectPointSceenPositionPairData> positions, Camera uiCamera) =>
        CardsLayout.UpdatePositionsToHeroSlotWidgets(positions, uiCamera);

    /// <summary>A click into the scene: the mark under it is pressed.</summary>
    public void SendClickedPositionToHeroSlotsItems(Vector2 screenPosition) => CardsLayout.SendClickedPositionToHeroSlotsItems(screenPosition);

    public void StartHeroItemsPulseAnimation() => CardsLayout.StartHeroItemsPulseAnimation();

    public void ResetHeroSlotWidgetTargetTransforms() => CardsLayout.StopHeroItemsPulseAnimation();

    public void EnableDisableDragController(bool enable) => DragController.Object.Active = enable;

    // Its life

    protected override void OnCreated()
    {
        base.OnCreated();
        PassOn(UICardsPresetGridWidget.OnRefreshedEvent, DeckControlItemsRefreshedEvent);
        // The button below a card that can be raised
        PassOn(UICardItemWidget.OnUpgradeClickEvent, CardItemClickedEvent);
    }

    protected override void OnLateFrame()
    {
        if (SelectedCardItem.SelectedItem is { } item && item.Alive() && screen != rectTransform.Size)
            PutOver(item);
    }

    void Choose(UIAction<UICardItemWidget> action)
    {
        if (SelectedCardItem.SelectedItem is not { } item)
            return;
        HideSelectedCardInstantly();
        InvokeUIAction(action, item);
    }

    // Whole, however near to the edge the card lies.
    void PutOver(UICardItemWidget item)
    {
        screen = rectTransform.Size;
        var panel = SelectedCardLayout.Object.Get<UIRect>()!;
        panel.Object.Position = item.Object.Position with { Z = panel.Object.Position.Z };
        var room = (panel.Object.Parent!.Get<UIRect>()!.Size - panel.Size) / 2;
        panel.AnchoredPosition = Vector2.Clamp(panel.AnchoredPosition, -room, room);
    }

    void Select(UICardItemWidget? item)
    {
        (SelectedCardIsShown, SelectedCardItem.SelectedItem) = (item != null, item);
        // A gamepad reaches nothing behind it.
        SelectedCardLayout.Object.Get<UINavigationCullParent>()?.Enabled = item != null;
    }

    /// <summary>What the whole Captain is worth; nothing while a part is missing.</summary>
    static List<InfoSetup.InfoData> Summary(List<CardItem> parts)
    {
        var rows = new List<InfoSetup.InfoData>();
        if (Part(DeckStructure.TorsoSlot) is { } torso && Part(DeckStructure.LeftArmSlot) is { } left && Part(DeckStructure.RightArmSlot) is { } right)
            InfoSetup.FillPropertiesByLuaFunction(rows, "get_general_hero_info", torso.Code, torso.Level, left.Code, left.Level, right.Code, right.Level);
        return rows;

        CardItem? Part(string slot) => parts.Find(part => part.Slot == slot && part.Code != 0);
    }
}
