using System.Numerics;
using Vantorel.Engine;
using Vorrak.Hangar;
using static Vorrak.HeroicCardsHelper;
using static Vorrak.UIFormHeroHangarDisplay;

namespace Vorrak;

/// <summary>
/// The half of the hangar's screen that dresses the Captain: it lets the player turn him, choose a part, look at others and put one on. The
/// screen makes it, and passes on what concerns the Captain.
/// </summary>
public sealed class HeroDressing(ToolBase tool, IHangarScreen screen) : IHangarVisitor
{
    // In seconds
    const float PauseBeforeDeck = 0.2f, PauseBeforeUpgradeEffect = 0.3f;

    UIFormHeroHangarDisplay? form;

    // The part from which the player began, and whether the deck still shows what he has changed since.
    CardItem? toChange;
    bool deckIsOld;
    bool partWasRaised;

    PresetChange change;

    // What was pressed while another Captain was still coming up; it happens when he stands.
    bool presetIsDue;
    CardItem? partIsDue;

    enum PresetChange { None, Leaving, Coming }

    public HANGAR_VIEW_FOCUS_STATE_ENUM CurrentHangarState { get; private set; }

    /// <summary>Hears the area in which the player turns the Captain.</summary>
    public void LetDrag(UIDragController area)
    {
        tool.Subscribe(area.OnBeginDragEvent, BeginDrag);
        tool.Subscribe(area.OnDragEvent, Drag);
        tool.Subscribe(area.OnEndDragEvent, EndDrag);
        tool.Subscribe(area.OnClickedEvent, Click);
    }

    /// <summary>Fills the form about a single part, and listens to it.</summary>
    public void SetupForm(UIFormHeroHangarDisplay shown)
    {
        form = shown;
        tool.Subscribe(shown.OnInfoButtonClickedEvent, OpenInfo);
        tool.Subscribe(shown.OnChangeButtonClickedEvent, TakeOff);
        tool.Subscribe(shown.OnBackButtonClickedEvent, GoBack);
        tool.Subscribe(shown.OnApplyButtonClickedEvent, Apply);
        tool.Subscribe(shown.OnCancelButtonClickedEvent, Cancel);
        tool.Subscribe(shown.OnItemClickedEvent, item => Preview(item.Data));
    }

    // The Captain of a deck

    /// <summary>False when a part is missing.</summary>
    public bool GetCurrentPresetHeroCodes(int preset, out int torso, out int leftArm, out int rightArm)
    {
        var deck = PresetManager.Instance.GetTechsForPresetNew(preset);
        (torso, leftArm, rightArm) = deck.Hero;
        return deck.HasWholeHero;
    }

    /// <summary>Sees to it that a deck has a whole Captain. True when something was missing: then the lists have to be read again.</summary>
    public bool ValidatePresetByHeroesBaseData(int preset)
    {
        var deck = PresetManager.Instance.GetTechsForPresetNew(preset);
        var hasChanged = false;
        foreach (var (position, card) in DeckStructure.BaseHero)
            if (deck.GetValueOrDefault(position) == 0)
                hasChanged |= PresetManager.Instance.SetCardToPresetPosition(preset, position, card, processRequests: false);
        if (hasChanged)
            RulesContext.Client.Processor.ProcessRequests(true);
        return hasChanged;
    }

    /// <summary>After another deck was chosen: its Captain comes up.</summary>
    public void ChangePresetWithHangar()
    {
        if (Hangar is not { } hangar)
            return;
        if (!GetCurrentPresetHeroCodes(screen.ShownPreset, out var torso, out var left, out var right))
        {
            wzLog.Error(tool, $"GetCurrentPresetHeroCodes -> torsoCode: {torso}   leftArmCode: {left}   rightArmCode: {right}");
            return;
        }
        screen.ShowHideCardsDeck(false);
        if (change == PresetChange.None)
        {
            change = PresetChange.Leaving;
            hangar.StartScenario(HANGAR_ANIMATION_SCENARIO_ENUM.CHANGE_PRESET);
        }
        else
            // As long as the old one is leaving, whoever is chosen last comes up in his place anyway.
            presetIsDue = change == PresetChange.Coming;
    }

    void IHangarVisitor.OnPresetChangedEvent()
    {
        change = PresetChange.Coming;
        screen.ReinitMainDeck(controlButtonsGrayscale: true);
        wzTimer.Wait(PauseBeforeDeck, () =>
        {
            if (!screen.IsLeaving && !presetIsDue)
                ShowDeck();
        });
    }

    void IHangarVisitor.AnimationCompletedOnPresetChangedEvent()
    {
        change = PresetChange.None;
        var part = partIsDue;
        partIsDue = null;
        if (presetIsDue)
        {
            presetIsDue = false;
            ChangePresetWithHangar();
        }
        else if (part != null)
            OnHeroPartItemSelected(part);
    }

    (int Torso, int Left, int Right) IHangarVisitor.RequestHeroPartsCardCodesEvent() => PresetManager.Instance.GetTechsForPresetNew(screen.ShownPreset).Hero;

    // One of his parts

    /// <summary>The player has tapped one of the Captain's parts.</summary>
    public void OnHeroPartItemSelected(CardItem? card)
    {
        if (card == null)
            return;
        if (change != PresetChange.None)
        {
            partIsDue = card;
            return;
        }
        toChange = card;
        RefreshFormHeroHangar(card.Code, card.Slot);
        if (!string.IsNullOrEmpty(card.Slot))
            Hangar?.SetViewState(card.Slot, instantly: false, forced: false);
    }

    /// <summary>For the lobby's tutorial: there is something to choose.</summary>
    public bool AvailableHeroCardsWithSelectedSlotMoreThenOne() => form?.SelectedCardData != null
        && form.ScrollItemsData.Count(card => card.State is CardItemWidgetState.Normal or CardItemWidgetState.Locked) > 1;

    void RefreshFormHeroHangar(int selectedCardCode, string? filterSlot)
    {
        if (form == null)
            return;
        var parts = PresetManager.Instance.GetAllAvailableCards([filterSlot ?? ""]);
        foreach (var part in parts)
        {
            part.Selected = part.Code == selectedCardCode;
            part.State = part.Selected ? CardItemWidgetState.Locked : part.Available ? CardItemWidgetState.Normal : CardItemWidgetState.Unavailable;
        }
        form.SelectedCardData = parts.Find(part => part.Selected);
        form.RefreshScroll(parts);
    }

    void IHangarVisitor.OnNewStateEvent(HANGAR_VIEW_FOCUS_STATE_ENUM previous, HANGAR_VIEW_FOCUS_STATE_ENUM next)
    {
        CurrentHangarState = next;
        ControlBackKey();
        if (next == HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT)
        {
            if (deckIsOld)
                screen.ReinitMainDeck(controlButtonsGrayscale: false);
            deckIsOld = false;
            ShowScreen(true);
        }
        else if (previous == HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT)
            ShowScreen(false);
    }

    void ShowScreen(bool show)
    {
        screen.ShowHideCardsDeck(show);
        tool.GetForm<UIFormBackButton>()?.ShowHideBackButton(show);
        screen.Deck?.EnableDisableDragController(show);
    }

    void IHangarVisitor.ShowPartDescriptionGuiEvent() => ShowForm(FormState.CardDescription);

    void IHangarVisitor.ShowChangePartGuiEvent() => ShowForm(FormState.ChangeCard);

    void IHangarVisitor.HideGuiEvent() => HideForm();

    void ShowForm(FormState state)
    {
        tool.DestroyTutorialBuilderTool();
        form?.State = state;
        ControlBackKey();
        tool.CheckTutorialBuilderTool();
    }

    void HideForm()
    {
        form?.State = FormState.Hidden;
        ControlBackKey();
    }

    // While the scene moves on to a part, there is nothing that it could close, and it would ask whether to leave the game.
    void ControlBackKey() => tool.IgnoreAndroidBackButton = CurrentHangarState != HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT && form?.State == FormState.Hidden;

    // What the form offers. While it turns, its buttons can still be pressed, and mean nothing any more.

    void Preview(CardItem? card)
    {
        if (form?.State == FormState.CardDescription)
            OpenInfo();
        if (form?.State != FormState.ChangeCard || card == null || card.Code == form.SelectedCardData?.Code)
            return;
        tool.DestroyTutorialBuilderTool();
        if (card.State == CardItemWidgetState.Unavailable)
        {
            tool.ShowMessage(string.Format(GlobalConstants.DialogStrings.CardIsToBeDiscovered, L10N.GetCardName(StringUtils.TextForm(card.Code), card.Name)));
            return;
        }
        if (card.Code != 0)
            Hangar?.ChangeGhostPart(card.Code);
        // His marks no longer announce it.
        PresetManager.Instance.LookAt(card.Code);
        deckIsOld = true;
        form.SelectedCardData = card;
        form.UpdateItemsScrollOnNewSelectedItem(card.Code);
        ScrollToSelected();
    }

    void TakeOff()
    {
        if (form is not { State: FormState.CardDescription, SelectedCardData: not null })
            return;
        HideForm();
        Hangar?.StartScenarioByActualView_Debug();
        ScrollToSelected();
        tool.DestroyTutorialBuilderTool();
    }

    void GoBack()
    {
        if (form?.State != FormState.CardDescription)
            return;
        Hangar?.SetViewState(HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT, instantly: false, forced: false);
        tool.DestroyTutorialBuilderTool();
    }

    void Apply()
    {
        if (toChange == null || form is not { State: FormState.ChangeCard, SelectedCardData: { } chosen } || screen.ShownCards is not { } cards
            || !PresetManager.Instance.SaveChosenItemToDeck(toChange, chosen, screen.ShownPreset, cards))
            return;
        tool.DestroyTutorialBuilderTool();
        toChange = chosen;
        HideForm();
        screen.ReinitMainDeck(controlButtonsGrayscale: false);
        Hangar?.ChangePart(chosen.Slot, chosen.Code);
    }

    void Cancel()
    {
        if (form?.State != FormState.ChangeCard)
            return;
        HideForm();
        if (toChange == null)
        {
            wzLog.Error(tool, "OnCancelButtonClickedEventHandler -> _heroHangarItemToChange == null ...");
            return;
        }
        tool.DestroyTutorialBuilderTool();
        RefreshFormHeroHangar(toChange.Code, toChange.Slot);
        Hangar?.ChangePart(toChange.Slot, toChange.Code);
    }

    void ScrollToSelected()
    {
        if (form?.SelectedCardData is { } selected)
            form.ItemsScroll.ScrollTo(form.ScrollItemsData.ToList().FindIndex(card => card.Code == selected.Code), smooth: true);
    }

    void OpenInfo()
    {
        if (form?.State == FormState.Hidden || form?.SelectedCardData is not { } part)
            return;
        partWasRaised = false;
        tool.Open(new CardInfoTool(tool.View, part.Code, part.Level, upgradeCardAction: goOn =>
        {
            RefreshFormHeroHangar(part.Code, part.Slot);
            if (toChange != null)
            {
                PresetManager.Instance.RefreshCardItem(toChange);
                screen.Deck?.RefreshWidget(toChange);
            }
            deckIsOld = partWasRaised = true;
            goOn(true);
        }, showUseUpgradeButtons: part.CanUpgrade(0) ? UIFormCardInfo.ButtonsVisibility.Upgrade : UIFormCardInfo.ButtonsVisibility.None,
            closeAfterUpgradeAnimation: true, completedCallback: () =>
            {
                if (partWasRaised && !string.IsNullOrEmpty(part.Slot))
                    wzTimer.Wait(PauseBeforeUpgradeEffect, () => Hangar?.MakePartUpgradeFX(HangarViewController.GetHangarGroupTypeBySlotName(part.Slot)));
            }));
    }

    // The marks of his parts

    /// <summary>Places the marks of his parts, once the panel with the deck is there.</summary>
    public void SetupHeroSlotWidgets()
    {
        screen.Deck?.ResetHeroSlotWidgetTargetTransforms();
        if (Hangar is { } hangar)
            UpdatePositionsToHeroSlotWidgets(hangar.GetWorldPositionsForHeroSelectPartPoints());
        screen.Deck?.StartHeroItemsPulseAnimation();
    }

    void IHangarVisitor.OnHeroSelectPointsUpdatePositions(SelectPointWorldPositionPairData[] points) => UpdatePositionsToHeroSlotWidgets(points);

    void UpdatePositionsToHeroSlotWidgets(SelectPointWorldPositionPairData[] points)
    {
        if (screen.Deck is not { } deck || !UICamera.isInstantinated || Hangar?.Object.GetBelow<Camera>() is not { } eyes)
            return;
        var seen = points.Select(point => new SelectPointSceenPositionPairData(point.type, eyes.ToScreen(point.worldPosition).AsVector2()));
        deck.UpdatePositionsToHeroSlotWidgets(seen, UICamera.get.Camera);
    }

    // The player drags him

    void BeginDrag(Vector2 at)
    {
        if (!CanBeDragged)
            return;
        screen.ShowHideCardsDeck(false);
        Hangar?.OnBeginDragHandler(at);
    }

    void Drag(Vector2 way)
    {
        if (CanBeDragged)
            Hangar?.OnDragHandler(way);
    }

    void EndDrag(Vector2 at)
    {
        if (CanBeDragged)
            Hangar?.OnEndDragHandler(at);
    }

    void Click(Vector2 at)
    {
        if (!GamepadFocus.get.Active && Hangar != null && screen.Deck?.CardsDeckIsShown() == true)
            screen.Deck.SendClickedPositionToHeroSlotsItems(at);
    }

    bool CanBeDragged => Hangar != null && !(GamepadFocus.get.Active && tool.ChildTool != null);

    void IHangarVisitor.OnStartBackRotationAfterDragEvent() => ShowDeck();

    void ShowDeck() => screen.ShowHideCardsDeck(true);

    static HangarViewController? Hangar => ArenaHangarMgr.Initialized ? ArenaHangarMgr.instance.HangarVC : null;
}
