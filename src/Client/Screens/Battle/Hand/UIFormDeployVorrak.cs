using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The hand at the lower edge of a battle: four cards, the one that comes next, and the energy. It mirrors the player's side of the battle in
/// each frame, owns the choice of cards, and tells the battle's screen what the player does with them.
/// </summary>
[FrameOrder(20)]
public sealed class UIFormDeployVorrak : UIForm
{
    const float HeroMoveDelay = 0.1f;

    readonly HandSelection selection;
    readonly HandCards content;
    readonly HandEntrance entrance;
    readonly HandTouches touches;
    VorrakMapView? view;
    HeroModes heroControlMode;

    public UIFormDeployVorrak() => (selection, content, entrance, touches) = (new(this), new(this), new(this), new(this));

    public enum HeroModes { None = 0, HeroNotActivated = 1, HeroActivated = 2 }

    // What screens hear. Events of cards carry the widget.

    public readonly UIAction CardSelectedEvent = new(), WidgetPonterDownWithDelayEvent = new(), WidgetPonterUpEvent = new(), OnBeginClickedEvent = new();

    /// <summary>A click on the field, with a card chosen.</summary>
    public readonly UIAction TappedTheSameCardEvent = new();

    public readonly UIAction OnBeginDragEvent = new(), OnDragEvent = new(), OnEndDragEvent = new();

    /// <summary>The first four cards are in the hand.</summary>
    public readonly UIAction FirstTimeCardsFlightsCompletedEvent = new();

    /// <summary>The arena shall no longer show a card; its code.</summary>
    public readonly UIAction ResetGhostEvent = new();

    public readonly UIAction HeroControlModeChangedEvent = new(), CantDeployAttractorAndHeroControlMoveButtonClickedEvent = new();
    public readonly UIAction ActivateHeroEvent = new(), OnHeroControlAbilityWidgetClickedEvent = new();

    // Set by the template

    public UIRect Root = null!;
    public SceneObject BottomContent = null!;

    /// <summary>The board, the next card, and all that can be played: a lesson lifts each over its shadow by itself.</summary>
    public UIRect BackGroup = null!, NextCardGroup = null!, CardsToDeployGroup = null!;

    /// <summary>A lesson moves here what it points at.</summary>
    public Canvas TutorialHighlightGroup = null!;

    /// <summary>No card is played under these.</summary>
    public List<UIRect> DeadDeployZone = [];

    public UIArenaDeployWidget Card1 = null!, Card2 = null!, Card3 = null!, Card4 = null!;

    /// <summary>New cards fly in from here.</summary>
    public UIArenaDeployWidget NextCard = null!;

    /// <summary>Moves the hero, in battles that have one.</summary>
    public UIArenaDeployWidget CardHeroMove = null!;
    public UIHeroActivateWidget HeroActivateWidget = null!;
    public UIHeroControlAbilityWidget HeroControlAbilityWidget = null!;

    public WzText NextCardLabel = null!, MoveCardLabel = null!, SpecialCardLabel = null!;
    public UIPopupWidget Popup = null!;
    public DeployEnergyProgressVorrak EnergyProgressController = null!;

    /// <summary>Groups of widgets that are there before and after the hero has woken.</summary>
    public string HeroNotActivatedGroupId = "", HeroActivatedGroupId = "";

    /// <summary>The cards that can be played, from left to right.</summary>
    public List<UIArenaDeployWidget> Cards => field ??= [Card1, Card2, Card3, Card4, CardHeroMove];

    public IReadOnlyList<ISelectableInDeploy> ISelectableInDeployItems => [CardHeroMove, Card1, Card2, Card3, Card4];

    public bool AllCardsIsVisible => Cards.TrueForAll(card => card == CardHeroMove || card.Visible);

    // What it shows

    /// <param name="refreshFromUpdate">The form renews itself in each frame, once it has been asked for the first time.</param>
    /// <param name="resetAll">Whatever the player was doing with cards is forgotten.</param>
    public void Refresh(VorrakMapView view, bool refreshFromUpdate, bool resetAll)
    {
        if (entrance.IsRunning() || refreshFromUpdate && !IsInUse || !resetAll && view.BattleProcessorInst.IsCatchingUp)
            return;
        this.view = view;
        if (resetAll)
            ResetLastState();
        UpdateCards(view, resetAll);
        IsInUse |= !refreshFromUpdate;
    }

    public void UpdateCards(VorrakMapView view, bool forceRefreshAllCards) => content.Update(view, forceRefreshAllCards);

    public void SetEnergyProgress(CardDeployManager cardMgr, VorrakMapView view)
    {
        var (energy, tick) = (cardMgr.EnergyMgr, view.AIInst.CurrentTick);
        EnergyProgressController.SetProgress(energy.EffectiveEnergy, energy.Energy, energy.MaxEnergy, tick, energy.LastEnergyTick,
            view.GetTickProgress(), energy.EnergyTicks(tick));
    }

    public void Activate(bool active) => BottomContent.Active = active;

    /// <summary>Marks on the energy what a card would take of it.</summary>
    public void ShowEnergyCost(int value) => EnergyProgressController.ShowEnergyCost(value);

    public void HideEnergyCost() => EnergyProgressController.HideEnergyCost();

    /// <summary>Tells more about a card, once the player knows the game.</summary>
    public void ShowPopup(UIArenaDeployWidget item)
    {
        if (!LibModel.Instance.TutorialCompleted() || Popup.Object.GetBelow<UIDeployPropertiesWidget>(inactiveToo: true) is not { } numbers)
            return;
        numbers.SetupProperies(item.Code);
        Popup.Show(UIUniversalPopupWidget.ArrowPosition.bottom, item.PopupStartPosition, item.PopupPivot);
    }

    public void HidePopup() => Popup.Hide();

    // The choice

    /// <summary>In the order in which they were chosen.</summary>
    public List<UIArenaDeployWidget> SelectedItems => selection.Items;

    public bool AreThereDraggingElements => Cards.Exists(card => card.IsDragging);

    public bool Selected(UIArenaDeployWidget widget) => SelectedItems.Contains(widget);

    /// <summary>The first card that was chosen by a click, not only by dragging it.</summary>
    public bool ContainsSelectedVisualStateItemInSelectedItems([NotNullWhen(true)] out UIArenaDeployWidget? item) =>
        (item = SelectedItems.Find(card => card.CurrentVisualState == UIArenaDeployWidget.VisualState.Selected)) != null;

    [Given] public List<UIArenaDeployWidget> ContainsDraggableItemsInSelected() => SelectedItems.FindAll(card => card.IsDragging);

    /// <param name="expandTriggerCollider">The next click on the field belongs to this card.</param>
    public void Select(UIArenaDeployWidget? item, bool dontChangeState = false, bool expandTriggerCollider = false, bool instantly = false) =>
        selection.Select(item, dontChangeState, expandTriggerCollider, instantly);

    /// <param name="itemToDeselect">Null for all.</param>
    /// <param name="ignoreSameState">A card that is at rest already stays as it is.</param>
    public void DeselectCurrent(bool hidewidget = false, bool dontChangeState = false, bool onlyIfNotIsDragging = false,
        UIArenaDeployWidget? itemToDeselect = null, bool instantlyToNormalState = false, bool ignoreSameState = false) =>
        selection.Deselect(hidewidget, dontChangeState, onlyIfNotIsDragging, itemToDeselect, instantlyToNormalState, ignoreSameState);

    public void DeselectHeroActivateAndAbilityWidgets()
    {
        HeroActivateWidget.DeselectIfSelected();
        HeroControlAbilityWidget.DeselectIfSelected();
    }

    public void AllowCardsDrag(bool allow) => Cards.ForEach(card => card.AllowDrag = allow);

    public void AllowSelect(bool allow)
    {
        // A card that hears nothing any more would never hear that it was dropped.
        if (!allow)
            Cards.FindAll(static card => card.IsDragging).ForEach(touches.LetGo);
        Cards.ForEach(card => card.CanSelectAndDrag = allow);
    }

    public void SetInteractableCardsToDeployGroup(bool interactable) => CardsToDeployGroup.Object.Get<CanvasGroup>()?.BlocksPointer = interactable;

    // Places

    /// <summary>Whether a point of the arena is covered by the hand.</summary>
    public bool HitInsideDeadZone(Vector3 hit) => PointIsInsideDeadZone(VorrakCamera.get.GetActiveCamera().ToScreen(hit).AsVector2());

    public bool PointIsInsideDeadZone(Vector2 point)
    {
        foreach (var zone in DeadDeployZone)
            if (zone.Object.Active && PointInsideRect(zone, point))
                return true;
        return false;
    }

    /// <param name="point">In pixels of the screen.</param>
    public static bool PointInsideRect(UIRect target, Vector2 point) => target.Contains(point);

    // For lessons

    /// <param name="cardNumber">From 1 at the left.</param>
    public UIArenaDeployWidget GetCardByNumber(int cardNumber) => Cards[Math.Clamp(cardNumber - 1, 0, Cards.Count - 1)];

    public UIArenaDeployWidget? GetCardByCode(int cardCode) => Cards.Find(card => card.Code == cardCode);

    public void SimulateDrag(int cardNumber, Vector2 toScreenPosition, float dragTime, Action<bool>? completed) =>
        GetCardByNumber(cardNumber).SimulateDrag(toScreenPosition, dragTime, completed);

    /// <summary>The first battle of all begins without a hero who could be woken or moved.</summary>
    public void SetupFormForTutorialBeginning()
    {
        TutorialHighlightGroup.Object.Active = false;
        Cards.Remove(CardHeroMove);
        ShowHideHeroActivateWidget(false);
    }

    // The hero

    public HeroModes HeroControlMode
    {
        get => heroControlMode;
        set
        {
            if (heroControlMode == value)
                return;
            heroControlMode = value;
            SetupHeroControlItems();
            InvokeUIAction(HeroControlModeChangedEvent, new UIEventArgsWithObj(this, value));
        }
    }

    public void SetupHeroControlItems()
    {
        DisableLogicalGroups(HeroNotActivatedGroupId, HeroActivatedGroupId);
        if (heroControlMode == HeroModes.HeroNotActivated)
            EnableLogicalGroup(HeroNotActivatedGroupId);
        if (heroControlMode != HeroModes.HeroNotActivated)
            HeroActivateWidget.CurrentState = UIHeroActivateWidget.State.None;
        if (heroControlMode != HeroModes.HeroActivated)
            return;
        EnableLogicalGroup(HeroActivatedGroupId);
        CardHeroMove.Restore(false);
        // Before that nobody knows the places of the cards.
        if (entrance.HasBegun)
            entrance.FlyIn(CardHeroMove, HeroMoveDelay, onTop: false);
    }

    public void ShowHideHeroActivateWidget(bool show) => HeroActivateWidget.Switch(show);

    public void RefreshHideHeroControlAbilityWidget(HeroAbilityData data) => HeroControlAbilityWidget.Refresh(data);

    public void ActivateHeroClicked() => InvokeUIAction(ActivateHeroEvent);

    public void OnHeroControlAbilityWidgetClicked() => InvokeUIAction(OnHeroControlAbilityWidgetClickedEvent);

    public void CantDeployAttractorAndHeroControlMoveButtonClicked()
    {
        if (!CardHeroMove.CanSelectAndDrag)
            InvokeUIAction(CantDeployAttractorAndHeroControlMoveButtonClickedEvent);
    }

    // What the cards tell; bound in the template.

    public void OnBeginClickEventHandler(UIArenaDeployWidget item)
    {
        if (item.Visible)
            InvokeUIAction(OnBeginClickedEvent, item.CachedEventArgs);
    }

    public void OnPointerUpEventHandler(UIArenaDeployWidget item) => InvokeUIAction(WidgetPonterUpEvent, new UIEventArgsWithObj(this, item));

    public void OnPointerDownWithDelayEventHandler(UIArenaDeployWidget item) =>
        InvokeUIAction(WidgetPonterDownWithDelayEvent, new UIEventArgsWithObj(this, item));

    public void OnClickEventHandler(UIArenaDeployWidget item) => selection.OnClick(item);

    public void OnBeginDragEventHandler(UIArenaDeployWidget item)
    {
        selection.OnDragBegin(item);
        InvokeUIAction(OnBeginDragEvent, item.CachedEventArgs);
    }

    public void OnDragEventHandler(UIArenaDeployWidget item) => InvokeUIAction(OnDragEvent, item.CachedEventArgs);

    public void OnEndDragEventHandler(UIArenaDeployWidget item)
    {
        InvokeUIAction(OnEndDragEvent, item.CachedEventArgs);
        if (item.Visible)
            WzAudioManager.get.PlaySound2D("card_back");
    }

    // Its life

    public override void AfterFormOpened()
    {
        base.AfterFormOpened();
        entrance.FormIsOpen = true;
    }

    /// <summary>The battle has been shown at least once.</summary>
    internal bool IsInUse { get; private set; }

    internal HandTouches Touches => touches;

    internal HandEntrance Entrance => entrance;

    protected override void OnCreated()
    {
        base.OnCreated();
        Cards.ForEach(card => card.GoToInitialVisualState());
        NextCard.Visible = false;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        NextCardLabel.text = GlobalConstants.FormDeployConstants.NextCardLabel;
        MoveCardLabel.text = GlobalConstants.FormDeployConstants.Move;
        SpecialCardLabel.text = GlobalConstants.FormDeployConstants.Special;
    }

    protected override void OnFrame()
    {
        if (!IsInUse || view.OrNull() == null)
            return;
        touches.FollowPinch();
        Refresh(view!, refreshFromUpdate: true, resetAll: false);
    }

    protected override void OnLateFrame()
    {
        if (IsInUse)
            entrance.Begin();
        touches.LockCamera();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        touches.Stop();
    }

    void ResetLastState()
    {
        SelectedItems.Clear();
        NextCard.ResetAll(true);
        foreach (var card in (ReadOnlySpan<UIArenaDeployWidget>)[Card1, Card2, Card3, Card4, CardHeroMove])
            card.ResetAll(true);
        EnergyProgressController.Locked = false;
    }
}
