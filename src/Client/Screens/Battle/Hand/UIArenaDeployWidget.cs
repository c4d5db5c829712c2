using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// A card in the hand. It turns what the pointer does into events of its own, follows the finger out of the hand, and shows whether it can be
/// played. The next card, and the one that moves the hero, are such widgets, too.
/// </summary>
[FrameOrder(10)]
public sealed class UIArenaDeployWidget : UIBase, ISelectableInDeploy, IPointerDown, IPointerUp, IPointerClick, IDragBegin, IDrag, IDragEnd
{
    const float SelectedScale = 1.08f;
    const float SelectedGlowAlpha = 1;
    const double PointerDownWithDelayMessageInterval = 1;
    static readonly Vector2 SelectedPosition = new(0, 8);

    static readonly int Down = Animator.Id("Down"), Up = Animator.Id("Up"), Entry = Animator.Id("Entry");

    readonly CardFlight flight;
    readonly CardDrag drag;
    readonly CardFace face;
    readonly CardReach reach;
    BattlePlace? place;
    Vector2 slot;
    VisualState state;
    UIEventArgsWithObj? args;
    bool visible = true;
    bool ignoresPointerTillVisible;
    bool hasArrived;
    double longPressAt = double.MaxValue;

    public UIArenaDeployWidget() => (flight, drag, face, reach) = (new(this), new(this), new(this), new(this));

    public enum VisualState { Normal = 0, Selected = 1 }

    /// <summary>No card hears the pointer.</summary>
    public static bool IgnorePoinerEventsAllWidgets => CardsHold.IsAny;

    // Set by the template

    /// <summary>It moves the hero, and is no card of the deck.</summary>
    public bool HeroControlMoveCard;

    /// <summary>Lies over the hero's card while he cannot be moved.</summary>
    public UISelectableItem? HeroControlMoveCardCantDeployModeButton;

    public readonly DeployWidgetEvent OnBeginClickEvent = new(), OnPointerUpEvent = new(), OnClickEvent = new(), OnBeginDragEvent = new(),
        OnDragEvent = new(), OnEndDragEvent = new(), OnPointerDownWithDelayEvent = new();

    /// <summary>Where the pointer reaches the card: the whole screen while it is chosen.</summary>
    public UIRect Trigger = null!;

    public CanvasGroup Glow = null!;

    /// <summary>The whole card.</summary>
    public CanvasGroup MainCanvasGroup = null!;

    /// <summary>What fades as the card leaves the hand, and rises when it is chosen.</summary>
    public CanvasGroup DragControlAlpaCanvasGroup = null!;

    public Animator? PointerUpDownAnimator;
    public ClipPlayer? TapAnimationController;
    public string TapNormalAnimationId = "", TapSelectedAnimationId = "", TapFromNormalToSelectedAnimationId = "", TapFromSelectedToNormalAnimationId = "";

    /// <summary>Where the bubble with the card's numbers stands.</summary>
    public UIRect PopupStartPosition = null!;
    public float PopupPivot = 0.5f;

    public WzText? EnergyCost;
    public Image? Flame;
    public WzText? CardName;
    public Image Icon = null!;
    public Image Window = null!;
    public Image? Plate;

    /// <summary>The frame. What lies outside of it is not on the card.</summary>
    public Image Border = null!;

    /// <summary>Covers the part of the card that is not paid for yet.</summary>
    public Image? CooldownSprite;
    public UIRect? CooldownEdge;
    public SceneObject? MirrorFxObj;

    // What others allow

    public bool CanSelectAndDrag = true;
    public bool AllowDrag = true;
    public bool PointerEventsLocked { get; set; }
    public bool LockVisibleChanging { get; set; }
    public bool GrayscaleChangingLocked { get; set; }

    /// <summary>The hero's own card, for the picture on the card that moves him.</summary>
    public int CardHeroMoveCode { get; set; }

    /// <summary>Called once, when it first arrives in its slot.</summary>
    [Given] public News<UIArenaDeployWidget> OnFirstTimeFlyingComletedEvent { get; } = new();

    // What it is now

    /// <summary>Setting it plays the way there.</summary>
    public VisualState CurrentVisualState { get => state; set => PlayTapReactionAnimation(state, value); }

    public bool IsDragging { get; private set; }
    public bool IsFlying => flight.IsFlying;
    [Given] public bool TriggerIsExpanded => reach.IsExpanded;

    /// <summary>In pixels of the screen.</summary>
    public Vector2 PointerPosition { get; private set; }

    /// <summary>The card has left the hand so far that the arena can show what it brings.</summary>
    public bool AllowedPreviewOnDrag => drag.AllowsPreview;

    /// <summary>The argument of its events: always the same one, with the widget.</summary>
    public UIEventArgsWithObj CachedEventArgs => args ??= new(null, this);

    public bool Interactable
    {
        get => MainCanvasGroup is { BlocksPointer: true, Interactable: true };
        set => MainCanvasGroup.BlocksPointer = MainCanvasGroup.Interactable = value;
    }

    /// <summary>A hidden card keeps its place.</summary>
    public bool Visible
    {
        get => visible;
        set
        {
            if (LockVisibleChanging)
                return;
            ignoresPointerTillVisible &= !value;
            if (visible == value)
                return;
            visible = value;
            MainCanvasGroup.Alpha = value ? 1 : 0;
            if (value)
                Press(Entry);
        }
    }

    public int Code
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            face.ShowName(value);
        }
    }

    /// <summary>The slot holds a mirror card.</summary>
    public bool IsMirrorModeNow => face.IsMirror;

    // What it shows

    /// <param name="overriddenVisualIconCode">The card whose picture is shown; below 0 its own.</param>
    public void SetupIcon(bool isMirrorMode, int overriddenVisualIconCode, bool force = false) => face.ShowIcon(isMirrorMode, overriddenVisualIconCode, force);

    public void SetupEnergyCost(int energyCost) => face.ShowCost(energyCost);

    /// <param name="value">The part of the price that is still missing.</param>
    public void SetupCooldown(float value, bool force = false) => face.ShowCooldown(value, force);

    public void SetupGrayscale(bool grayscale, bool force = false) => face.ShowGray(grayscale, force);

    public void SetupRarity(RarityType rarity, bool force = false) => face.ShowRarity(rarity, force);

    [Given] public void SwitchOn() => MainCanvasGroup.Alpha = 1;

    [Given] public void SwitchOff() => MainCanvasGroup.Alpha = 0;

    public void SetInteractableWithGrayScale(bool interactable)
    {
        Interactable = interactable;
        SetupGrayscale(!interactable);
    }

    /// <summary>For the card that moves the hero: whether he can be moved.</summary>
    public void SetupHeroControlByCanDeployAttractor(bool canDeployAttractor)
    {
        CanSelectAndDrag = canDeployAttractor;
        HeroControlMoveCardCantDeployModeButton?.Object.Active = !canDeployAttractor;
    }

    // How it moves

    /// <summary>Brings the card into its slot from somewhere else in the hand.</summary>
    /// <param name="startPosition">In the world.</param>
    /// <param name="targetFromRight">It flies to the right.</param>
    /// <param name="setAsLastSibling">Over all other cards.</param>
    public void StartFlyingCard(Vector3 startPosition, float startScale, float delaySec, bool targetFromRight, bool setAsLastSibling)
    {
        if (!Visible || IsDragging)
            return;
        DragControlAlpaCanvasGroup.Alpha = 1;
        LockVisibleChanging = false;
        if (setAsLastSibling)
            Object.SiblingIndex = int.MaxValue;
        SetupCooldown(0);
        hasArrived = true;
        flight.Start(startPosition, startScale, delaySec, targetFromRight);
    }

    public void PlayTapReactionAnimation(VisualState fromState, VisualState toState)
    {
        if (CanSelectAndDrag && TapAnimationController is { Works: true } clips)
        {
            clips.Stop();
            clips.Play((fromState, toState) switch
            {
                (VisualState.Normal, VisualState.Normal) => TapNormalAnimationId,
                (VisualState.Selected, VisualState.Selected) => TapSelectedAnimationId,
                (VisualState.Normal, _) => TapFromNormalToSelectedAnimationId,
                _ => TapFromSelectedToNormalAnimationId,
            });
            if ((fromState, toState) is (VisualState.Normal, VisualState.Selected))
                TapticManager.OnCardActived();
        }
        state = toState;
    }

    public void GoToNormalStateImmediately() => Rest(VisualState.Normal, Vector2.Zero, 1, 0);

    public void GoToSelectedStateImmediately() => Rest(VisualState.Selected, SelectedPosition, SelectedScale, SelectedGlowAlpha);

    /// <summary>Nothing is seen of the card until it flies in for the first time.</summary>
    public void GoToInitialVisualState() => Object.LocalScale = Vector3.Zero;

    /// <summary>Drags the card as a finger would.</summary>
    /// <param name="completedCallback">Told whether the drag came to its end.</param>
    public void SimulateDrag(Vector2 toScreenPosition, float dragTime, Action<bool>? completedCallback) =>
        drag.Simulate(toScreenPosition, dragTime, completedCallback);

    [Given] public void StopDragSimulation() => drag.StopSimulation();

    // Its trigger

    /// <summary>The next click anywhere on the field reaches the card.</summary>
    public void ExpandTriggerColliderFullScreen()
    {
        if (CanSelectAndDrag)
            reach.Expand();
    }

    public void ResetTrigger(bool force = false)
    {
        if (CanSelectAndDrag || force)
            reach.Reset();
    }

    // Back to rest

    /// <summary>After a card was played: its slot is deaf until the next one is there.</summary>
    public void IgnorePointerEventsTillVisible() => ignoresPointerTillVisible = true;

    public void ResetAll(bool resetVisualState)
    {
        LockVisibleChanging = ignoresPointerTillVisible = IsDragging = false;
        longPressAt = double.MaxValue;
        ResetTrigger();
        drag.StopSimulation();
        if (!hasArrived)
            return;
        flight.Land();
        drag.PutBack();
        if (resetVisualState)
            GoToNormalStateImmediately();
    }

    /// <summary>Makes the card usable again, whatever was forbidden.</summary>
    public void Restore(bool dontChangeState)
    {
        LockVisibleChanging = PointerEventsLocked = GrayscaleChangingLocked = false;
        CanSelectAndDrag = AllowDrag = Interactable = Visible = true;
        SetupGrayscale(grayscale: false, force: true);
        SetupCooldown(0, true);
        if (!dontChangeState)
            GoToNormalStateImmediately();
    }

    // The pointer

    public void OnPointerDown(PointerEvent e)
    {
        PointerPosition = e.Position;
        if (!HearsPointer)
            return;
        if (IsOnCard(e.Position))
        {
            longPressAt = Clock.RealNow + PointerDownWithDelayMessageInterval;
            Press(Down);
        }
        OnBeginClickEvent.Raise(this);
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (HearsPointer)
            Release(e);
        // Keys may have played it meanwhile, and still its bubble goes, or never comes.
        longPressAt = double.MaxValue;
        OnPointerUpEvent.Raise(this);
    }

    public void OnPointerClick(PointerEvent? e)
    {
        PointerPosition = e?.Position ?? PointerPosition;
        if (!HearsPointer)
            return;
        PlaySound();
        OnClickEvent.Raise(this);
    }

    public void OnDragBegin(PointerEvent e)
    {
        PointerPosition = e.Position;
        Release(e);
        if (!HearsPointer || !AllowDrag)
            return;
        flight.Land();
        IsDragging = true;
        Object.SiblingIndex = int.MaxValue;
        drag.Begin();
        OnBeginDragEvent.Raise(this);
    }

    // The card itself follows frame by frame, also under a resting finger.
    public void OnDrag(PointerEvent e) => PointerPosition = e.Position;

    public void OnDragEnd(PointerEvent e) => EndDrag(e.Position);

    /// <summary>Ends a drag whose finger has got lost.</summary>
    public void SimulateOnEndDragEvent()
    {
        if (IsDragging)
            EndDrag(PointerPosition);
    }

    /// <summary>Whether a point of the screen lies on the card.</summary>
    public bool IsOnCard(Vector2 screen) => Border.Rect.Contains(screen);

    // For gamepads

    public override bool NavigationIsLocked() => !(IsVisible() && AllowDrag && CanSelectAndDrag && Interactable);

    public bool IsNavigationLocked() => NavigationIsLocked();

    public bool IsVisible() => Works && Visible;

    public bool IsSelected(UIFormDeployVorrak parent) => parent.Selected(this);

    public void Select(UIFormDeployVorrak parent, bool instantly)
    {
        ExpandTriggerColliderFullScreen();
        parent.Select(this, instantly: instantly);
    }

    /// <summary>Where it belongs, counted from where it hangs: that holds in a window of any size.</summary>
    internal Vector2 Slot => place?.Position ?? slot;

    internal UIRect Body => DragControlAlpaCanvasGroup.Object.Get<UIRect>()!;

    internal void BeginSimulatedDrag(Vector2 at) => OnDragBegin(new() { Position = at, PressPosition = at });

    internal void MoveSimulatedDrag(Vector2 to) => PointerPosition = to;

    internal void EndDrag(Vector2 at)
    {
        PointerPosition = at;
        if (!HearsPointer || !IsDragging)
            return;
        drag.PutBack();
        IsDragging = false;
        OnEndDragEvent.Raise(this);
    }

    protected override void OnCreated()
    {
        (slot, place) = (rectTransform.AnchoredPosition, Object.Get<BattlePlace>());
        ResetTrigger();
    }

    protected override void OnFrame()
    {
        if (Clock.RealNow >= longPressAt)
        {
            longPressAt = double.MaxValue;
            OnPointerDownWithDelayEvent.Raise(this);
        }
        if (IsDragging && HearsPointer && AllowDrag && drag.Follow(PointerPosition))
            OnDragEvent.Raise(this);
    }

    protected override void OnLateFrame()
    {
        flight.Step();
        reach.Follow();
    }

    protected override void OnDisabled() => drag.StopSimulation();

    bool HearsPointer => CanSelectAndDrag && !ignoresPointerTillVisible && !IgnorePoinerEventsAllWidgets && !PointerEventsLocked;

    void Release(PointerEvent e)
    {
        longPressAt = double.MaxValue;
        if (IsOnCard(e.PressPosition))
            Press(Up);
    }

    void Press(int trigger)
    {
        if (PointerUpDownAnimator is not { Works: true } animator)
            return;
        foreach (var other in (ReadOnlySpan<int>)[Down, Up, Entry])
            animator.ClearTrigger(other);
        animator.Fire(trigger);
    }

    void Rest(VisualState to, Vector2 position, float scale, float glow)
    {
        if (!CanSelectAndDrag)
            return;
        TapAnimationController?.NoteRestingPlaces();
        TapAnimationController?.Stop();
        Body.AnchoredPosition = position;
        Body.Object.LocalScale = new(scale);
        Glow.Alpha = glow;
        state = to;
    }
}
