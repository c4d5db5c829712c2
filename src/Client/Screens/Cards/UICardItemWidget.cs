/*
 * Draws a CardItem into whatever parts the template supplies, and remembers what was drawn so that
 * a later refresh can skip it. Refresh goes through RefreshCard, which stores the card, draws
 * state, numbers, rarity, picture and names, and records the drawn state last; Refresh then adds
 * the size, the optional button and the word for a new card. Subclasses that need less call
 * RefreshCard directly. Clicks leave as static events that carry the widget. SetActive, Switch and
 * the appearance methods handle visibility, pointer input and animation without drawing the card
 * again.
 */
using System.Numerics;
using Vantorel.Engine;
using Names = Vantorel.GlobalConstants.FormCardInfoConstants;

namespace Vorrak;

/// <summary>
/// A card wherever cards are listed: its lantern, its level, and how many of it are held on the way to the next one. Under it may lie a button that raises the
/// card or tells about it.
/// </summary>
public class UICardItemWidget : UIBase, IItemAnimationable, ISwitchable
{
    const float GreyedAlpha = 0.5f;

    // The parts that a template may leave out.
    public CanvasGroup? MainCanvasGroup;
    /// <summary>
    /// SetActive turns the whole widget on and off through the main group; in this class this one
    /// only carries the dimming that goes with the state.
    /// </summary>
    public CanvasGroup? AlphaGroup;

    /// <summary>Says that the card is new, or who it is when there is no picture.</summary>
    public new WzText? Name;

    /// <summary>Who it is, below the card.</summary>
    public WzText? Caption;
    public WzText? LevelCounter;
    public WzText? EmptyText;
    public WzText? EnergyCostCounter;
    public SceneObject? EnergyCostCounterGroup;
    public WzText? ProgressCounter;
    public Image? Icon;
    public Image? Border;
    public Image? CardBack;
    /// <summary>
    /// Both kinds of plate and bar lie side by side; SetupRarity enables the platinum ones for
    /// Legendary cards and the others otherwise.
    /// </summary>
    public Image? LevelBackImageNotPlatinum;
    public Image? LevelBackImagePlatinum;
    public Image? ProgressScaleImageNotPlatinum;
    public Image? ProgressScaleImagePlatinum;
    public SceneObject? LevelAndProgressGroup;
    public SceneObject? OptionalButtonHolder;
    public UISelectableItem? OptionalButton;
    public UISelectableItem? ItemButton;

    /// <summary>Where a bubble points at the card.</summary>
    public UIRect? PopupMarker;

    /// <summary>Where a card that flies here arrives.</summary>
    public UIRect? CenterMarker;
    public UIItemAppearanceAnimationRootController? AppearanceController;
    public UICanvasGroupPulse? CanUpgradePulse;

    // The objects of each state
    public string NormalGroupId = "normal";
    public string LockedGroupId = "locked";
    public string GrayscaledGroupId = "grayscaled";
    public string UnavailableGroupId = "unavailable";
    public string IsInDeckGroupId = "in-deck";
    public string EmptyGroupId = "empty";
    public string EmptyGrayscaledGroupId = "empty-grayscaled";

    public string UpgradeOptionalButtonSpriteId = "";
    public string InformationOptionalButtonSpriteId = "";
    public string AddOptionalButtonSpriteId = "";
    public string IsInDeckCardBackSpriteId = "";
    public string NotInDeckCardBackSpriteId = "";
    public string LockedCardBackSpriteId = "";
    public string EmptyBackId = "";

    /// <summary>
    /// The first two size CardBack, in ControlVisualMode; the next two size the whole widget, in
    /// Refresh.
    /// </summary>
    public Vector2 NoButtonBackSize;
    public Vector2 WithButtonBackSize;
    public Vector2 SizeNormal;
    public Vector2 SizeWithButtons;
    public Vector2 LevelCounterAnchoredPositionNotPlatinum;
    public Vector2 LevelCounterAnchoredPositionPlatinum;

    // How far the bars are drawn when they stand for nothing and for everything.
    public float ZeroFillAmountValueNotPlatinum;
    public float OneFillAmountValueNotPlatinum = 1;
    public float ZeroFillAmountValuePlatinum;
    public float OneFillAmountValuePlatinum = 1;

    // What was drawn last; nothing before the first time.
    (CardItemWidgetState State, float Value, float Max, int Level)? shownProgress;
    (RarityType Rarity, bool IsHeroPart)? shownRarity;
    (bool CanUpgrade, CardItem.NotUpgradeStateOptionalButtonMode Mode)? shownButton;
    int? shownLevel, shownCost, shownCode;
    bool? wasRightToLeft;
    /// <summary>
    /// Outlives a refresh: ShowIcon skips the search while the code is unchanged, and IsNameless
    /// still needs the earlier answer.
    /// </summary>
    bool iconWasFound;
    /// <summary>
    /// Starts as true, so a first Switch(true) changes nothing.
    /// </summary>
    bool wasSwitchedOn = true;
    bool isInUse = true;

    /// <summary>Heard by the list that the card lies in.</summary>
    public static readonly UIAction<UICardItemWidget> OnClickEvent = new(), OnUpgradeClickEvent = new(), OnNonUpgradeClickEvent = new();

    /// <summary>The card that is shown. Setting it draws nothing.</summary>
    public CardItem? Data { get; set; }

    /// <summary>What the list that holds the card knows of its size.</summary>
    public UIRect LayoutData => rectTransform;

    /// <summary>The state that was drawn last.</summary>
    protected CardItemWidgetState? ShownState { get; private set; }

    // What the template binds

    public void OnCardItemClicked() => RaiseClick();

    public virtual void OnOptionalButtonClicked()
    {
        if (Data == null)
            return;
        // The card is asked again at the click, so the event follows what it allows now and not
        // what the sprite was drawn for.
        InvokeUIAction(Data.CanUpgrade(0) ? OnUpgradeClickEvent : OnNonUpgradeClickEvent, this);
    }

    // Showing a card

    public override void RefreshUIBase<T>(T[] parameters)
    {
        base.RefreshUIBase(parameters);
        // An empty array leaves the shown card alone, while a first element that is not a CardItem
        // becomes null and clears Data.
        if (parameters.Length > 0)
            Refresh(parameters[0] as CardItem, forceRefreshAll: false);
    }

    public void Refresh(bool forceRefreshAll) => Refresh(Data, forceRefreshAll);

    public virtual void Refresh(CardItem? data, bool forceRefreshAll)
    {
        // Has to be read before RefreshCard, which overwrites ShownState with the new state; read
        // afterwards, it would no longer reveal a change and the size would not follow.
        var isOtherState = ShownState != data?.State;
        RefreshCard(data, forceRefreshAll);
        // With null only Data is cleared. The parts keep what they last showed, so hiding the
        // widget is left to the caller.
        if (data == null)
            return;
        if (isOtherState || forceRefreshAll)
            rectTransform.SizeDelta = HasButtonRoom(data) ? SizeWithButtons : SizeNormal;
        SetupOptionalButton(data);
        // RefreshCard has just written the plain name or an empty text, so this must come after
        // it. Once the card has been seen, the next refresh brings back the ordinary text.
        if (data.State != CardItemWidgetState.IsInDeck && data.IsItUnseenItem())
            Name?.text = GlobalConstants.DialogStrings.NewUnit;
    }

    public virtual void SetupRarity(RarityType rarity, bool heroCard, bool forceRefreshAll)
    {
        // The two are compared together because the border depends on both; plates, bars and the
        // position of the level depend on the rarity alone.
        if (shownRarity == (rarity, heroCard) && !forceRefreshAll)
            return;
        shownRarity = (rarity, heroCard);
        UICardPicture.SetBorder(Border, rarity, heroCard);
        var isPlatinum = rarity == RarityType.Legendary;
        ProgressScaleImagePlatinum?.Enabled = isPlatinum;
        LevelBackImagePlatinum?.Enabled = isPlatinum;
        ProgressScaleImageNotPlatinum?.Enabled = !isPlatinum;
        LevelBackImageNotPlatinum?.Enabled = !isPlatinum;
        if (!isPlatinum)
            LevelBackImageNotPlatinum?.Sprite = Sprite.Named(Names.GetLevelBackIdByRarity(rarity));
        LevelCounter?.rectTransform.AnchoredPosition = isPlatinum ? LevelCounterAnchoredPositionPlatinum : LevelCounterAnchoredPositionNotPlatinum;
    }

    public virtual void SetupContentByCurrentState(CardItem data, bool forceRefreshAll)
    {
        // ShownState still holds the previous state here, because RefreshCard records the new one
        // only at its end.
        if (data.State == ShownState && !forceRefreshAll)
            return;
        // Dimming and clicking are separate: Grayscaled is drawn at half alpha yet can be pressed,
        // while Locked has the same alpha and cannot. States not named here get the normal group,
        // full alpha and a usable button.
        var (group, isGrey, isUsable) = data.State switch
        {
            CardItemWidgetState.IsInDeck => (IsInDeckGroupId, false, true),
            CardItemWidgetState.Locked => (LockedGroupId, true, false),
            CardItemWidgetState.Grayscaled => (GrayscaledGroupId, true, true),
            CardItemWidgetState.Unavailable => (UnavailableGroupId, true, false),
            CardItemWidgetState.Empty => (EmptyGroupId, false, true),
            CardItemWidgetState.EmptyGrayscaled => (EmptyGrayscaledGroupId, true, false),
            _ => (NormalGroupId, false, true),
        };
        ShowOnly(group);
        AlphaGroup?.Alpha = isGrey ? GreyedAlpha : 1;
        ItemButton?.interactable = isUsable;
        // Only Unavailable takes the colour out of picture and frame. False is written too, so
        // that a widget given another card gets its colours back.
        var isUnknown = data.State == CardItemWidgetState.Unavailable;
        UIExtentions.SetGrayScale(Icon, isUnknown);
        UIExtentions.SetGrayScale(Border, isUnknown);
    }

    public virtual void SetupOptionalButton(CardItem data)
    {
        // The sprite depends on this pair alone. Being able to upgrade wins over the mode, so an
        // upgradable card shows the upgrade sprite even in Info mode.
        var now = (CanUpgrade: data.CanUpgrade(0), data.OptionalButtonMode);
        if (shownButton != now)
        {
            shownButton = now;
            OptionalButton?.SetSpriteToTargetGraphics(now.CanUpgrade ? UpgradeOptionalButtonSpriteId
                : now.OptionalButtonMode == CardItem.NotUpgradeStateOptionalButtonMode.Info ? InformationOptionalButtonSpriteId
                : AddOptionalButtonSpriteId);
        }
        // Set outside the check above, because it also depends on Mode and State. In normal mode
        // an upgradable card keeps the button even without content; others lose it then.
        OptionalButtonHolder?.Active = data.Mode == CardItem.VisualMode.Normal && (now.CanUpgrade || !HasNoContent(data));
    }

    /// <summary>
    /// Runs after the drawing steps of RefreshCard, so an override can overrule what they switched
    /// on, as UICardInPresetItemWidget does with LevelAndProgressGroup.
    /// </summary>
    public virtual void ControlVisualMode(CardItem data)
    {
        Name?.Object.Active = IsNameWanted(data);
        if (CardBack != null)
        {
            CardBack.Object.Active = true;
            CardBack.Sprite = Sprite.Named(data.State switch
            {
                CardItemWidgetState.Locked or CardItemWidgetState.Grayscaled or CardItemWidgetState.Unavailable => LockedCardBackSpriteId,
                CardItemWidgetState.Empty or CardItemWidgetState.EmptyGrayscaled => EmptyBackId,
                CardItemWidgetState.IsInDeck => IsInDeckCardBackSpriteId,
                _ => NotInDeckCardBackSpriteId,
            });
            CardBack.Rect.SizeDelta = HasNoContent(data) || data.Mode != CardItem.VisualMode.Normal ? NoButtonBackSize : WithButtonBackSize;
        }
        CheckCanUpgradePulse(data);
    }

    public virtual void CheckCanUpgradePulse(CardItem? data)
    {
        if (CanUpgradePulse == null)
            return;
        // Restored first, so that a pulse switched off midway does not leave its group half faded.
        CanUpgradePulse.AlphaGroup?.Alpha = 1;
        // A null card fails the pattern, so clearing the data also ends the pulse.
        CanUpgradePulse.Enabled = isInUse && data is { Mode: CardItem.VisualMode.Normal } && data.CanUpgrade(0);
    }

    // Coming and going

    /// <summary>A widget that is off keeps its object, but no room in its list.</summary>
    public virtual void SetActive(bool active, bool compactMode, bool clearData)
    {
        if (MainCanvasGroup != null)
            (MainCanvasGroup.Alpha, MainCanvasGroup.Interactable, MainCanvasGroup.BlocksPointer) = (active ? 1 : 0, active, active);
        LayoutData.Free = !active;
        // Data and isInUse must both be up to date before the pulse is checked below, as it
        // depends on them. While turning on, clearData has no effect.
        if (!active && clearData)
            Data = null;
        isInUse = active;
        CheckCanUpgradePulse(Data);
    }

    /// <summary>A copy of the card flies to its place: until that has arrived, no list may show the card here.</summary>
    public virtual void GoToInvisibleStateAndLock()
    {
        // While Locked is set, PlayAnimation calls back at once and does not bring the card into
        // view.
        AppearanceController?.GoToInvisibleState(force: true);
        AppearanceController?.Locked = true;
    }

    /// <summary>
    /// The counterpart of GoToInvisibleStateAndLock. Until it is called, PlayAnimation keeps
    /// passing over this card.
    /// </summary>
    public virtual void GoToVisibleStateAndUnlock()
    {
        AppearanceController?.Locked = false;
        AppearanceController?.GoToVisibleStateInstantly();
    }

    public virtual bool ShouldPlayAnimation() => Works && isInUse;

    public virtual bool IsPlaying() => AppearanceController is { IsPlaying: true };

    public virtual void PlayAnimation(Action<IItemAnimationable>? completedCallback)
    {
        // A widget that is off returns without calling back, so a caller must not wait for its
        // answer.
        if (!isInUse)
            return;
        // The pattern catches a missing controller as well as a locked one. The callback then
        // comes at once, so whoever waits for the end of the animation is not held up.
        if (!Works || AppearanceController is not { Locked: false })
        {
            completedCallback?.Invoke(this);
            return;
        }
        AppearanceController.GoToAppearanceState(callback: () => completedCallback?.Invoke(this));
    }

    public virtual void StopAnimation() { }

    public virtual void Hide()
    {
        if (ShouldPlayAnimation())
            AppearanceController?.GoToInvisibleState();
    }

    public virtual void Show() => AppearanceController?.GoToVisibleStateInstantly(force: true);

    /// <summary>
    /// Touches pointer targets only; the look of the card and the remembered drawing stay as they
    /// are.
    /// </summary>
    public virtual void Switch(bool on)
    {
        if (on == wasSwitchedOn)
            return;
        wasSwitchedOn = on;
        Border?.PointerTarget = on;
        OptionalButton?.SetRaycastTargetValueToTargetGraphic(on);
    }

    protected override void OnEnabled() => EmptyText?.text = GlobalConstants.FormUniversalConstants.Empty;

    // What the kinds of widgets share

    static bool IsRightToLeft => RulesContext.Client.Config.IsRtlLocale;

    /// <summary>There is no card that could be looked at.</summary>
    protected static bool HasNoContent(CardItem data) => data.State == CardItemWidgetState.Unavailable || IsEmpty(data);

    protected static bool IsNameWanted(CardItem data) => data.Mode != CardItem.VisualMode.RequestDonate && !IsEmpty(data);

    protected static bool IsHeroPart(CardItem data) => !string.IsNullOrEmpty(data.Slot);

    static bool IsEmpty(CardItem data) => data.State is CardItemWidgetState.Empty or CardItemWidgetState.EmptyGrayscaled;

    static string NameOf(CardItem data) => L10N.GetCardName(StringUtils.TextForm(data.Code), data.Name);

    protected void RaiseClick() => InvokeUIAction(OnClickEvent, this);

    protected void ShowOnly(string group)
    {
        // Everything goes off first, so that objects of the previous state do not stay beside
        // those of the new one.
        DisableAllLogicalGroups();
        EnableLogicalGroup(group);
    }

    /// <summary>Numbers and words are written anew after a change between languages that read from the left and from the right.</summary>
    bool DirectionHasChanged() => wasRightToLeft != IsRightToLeft;

    /// <summary>Shows the card alone, without a button and the room for it.</summary>
    /// <param name="forceRefreshAll">Draws also what has not changed.</param>
    protected void RefreshCard(CardItem? data, bool forceRefreshAll)
    {
        Data = data;
        if (data != null)
        {
            // A change of reading direction forces only level, energy and progress, which write
            // numbers. State, rarity and picture get the caller's flag alone.
            var force = DirectionHasChanged() || forceRefreshAll;
            SetupContentByCurrentState(data, forceRefreshAll);
            ShowLevel(data, force);
            ShowEnergy(data, force);
            ShowProgress(data, force);
            SetupRarity(data.Rarity, IsHeroPart(data), forceRefreshAll);
            ShowIcon(data, forceRefreshAll);
            Name?.text = IsNameless(data) ? "" : NameOf(data);
            Caption?.text = IsEmpty(data) ? "" : NameOf(data);
            ControlVisualMode(data);
        }
        // Comes last because the steps above compare with the old ShownState and shownCode. Null
        // leaves those two untouched, since nothing was drawn.
        RememberShown(data);
    }

    void ShowLevel(CardItem data, bool force)
    {
        if (shownLevel == data.VisualLevel && !force)
            return;
        shownLevel = data.VisualLevel;
        LevelCounter?.text = StringUtils.TextForm(data.VisualLevel);
    }

    void ShowEnergy(CardItem data, bool force)
    {
        // Set on every call, as a cost of 0 hides the sign; only the text waits for a change.
        EnergyCostCounterGroup?.Active = data.Energy > 0;
        if (shownCost == data.Energy && !force)
            return;
        shownCost = data.Energy;
        EnergyCostCounter?.text = StringUtils.TextForm(data.Energy);
    }

    void ShowProgress(CardItem data, bool force)
    {
        var now = (data.State, data.ProgressValue, data.MaxProgress, data.Level);
        if (shownProgress == now && !force)
            return;
        shownProgress = now;
        // Level 1 with no progress shows no bar, while level 2 with none does, and so does level 1
        // with a progress of 1.
        var isSeen = (data.ProgressValue > 0 || data.Level > 1) && !HasNoContent(data);
        LevelAndProgressGroup?.Active = isSeen;
        if (!isSeen)
            return;
        // A maxed card is full whatever its numbers. A maximum of 0 or less gives 0 and avoids the
        // division; 25 of 20 would be 1.25 and is clamped to 1.
        var part = data.LevelMaxed ? 1 : data.MaxProgress <= 0 ? 0 : Math.Clamp(data.ProgressValue / data.MaxProgress, 0, 1);
        var color = data.LevelMaxed ? Names.LevelMaxedProgressColor : Vector4.One;
        // Both bars are filled, whichever is enabled, so a change of rarity finds the other one
        // ready.
        Fill(ProgressScaleImageNotPlatinum, ZeroFillAmountValueNotPlatinum, OneFillAmountValueNotPlatinum);
        Fill(ProgressScaleImagePlatinum, ZeroFillAmountValuePlatinum, OneFillAmountValuePlatinum);
        CardProgress.Show(ProgressCounter, (int)data.ProgressValue, (int)data.MaxProgress, data.LevelMaxed);

        void Fill(Image? bar, float zero, float one)
        {
            bar?.Color = color;
            // With 0.1 for zero and 0.9 for one, a card at 3 of 4 has a part of 0.75 and is drawn
            // at 0.7.
            bar?.FillAmount = float.Lerp(zero, one, part);
        }
    }

    void ShowIcon(CardItem data, bool force)
    {
        if (shownCode == data.Code && !force)
            return;
        // HasPortrait also sets the picture it finds. The fallback sign from SetIcon makes the
        // icon visible but leaves iconWasFound false, so the name is still written.
        iconWasFound = UICardPicture.HasPortrait(Icon, data.Code);
        Icon?.Object.Active = iconWasFound || UICardPicture.SetIcon(Icon, data.Code);
    }

    /// <summary>Its picture says who it is.</summary>
    bool IsNameless(CardItem data) => iconWasFound || IsEmpty(data);

    void RememberShown(CardItem? data)
    {
        if (data != null)
            (shownCode, ShownState) = (data.Code, data.State);
        wasRightToLeft = IsRightToLeft;
    }

    /// <summary>
    /// A card in the deck keeps the room in any mode, others only in normal mode. Without content
    /// there is none, so an Unavailable card gets SizeNormal even in normal mode.
    /// </summary>
    static bool HasButtonRoom(CardItem data) =>
        !HasNoContent(data) && (data.State == CardItemWidgetState.IsInDeck || data.Mode == CardItem.VisualMode.Normal);
}
