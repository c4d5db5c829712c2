using System.Numerics;
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormPackInfoConstants;

namespace Vorrak;

/// <summary>
/// The stage of one crate. It hangs there on its rope; below stands what it holds, and later what came out of it.
/// </summary>
public sealed class UIFormPackInfo : UIForm, ILocalAnimationSpeedChangable
{
    /// <summary>From so many things on, what came out can be scrolled.</summary>
    const int LockItemsCount = 8;

    const string DefaultHarvesterModelName = "harvester_9", HarvesterModelFormatName = "harvester_{0}";
    const float GO_TO_PACK_INFO_STATE_DELAY = 0.23f, GO_TO_PACK_CONTENT_FROM_NONE_STATE_DELAY = 0.23f;
    const float GO_TO_OPENED_STATE_DELAY = 0.15f, ITEMS_APPEARANCE_START_ANIMATIONS_DELAY = 1.5f;

    /// <summary>Whoever has hurried or dismissed the last card by tapping wants to see them all: so long, in seconds, taps beside them close nothing.</summary>
    const float Calm = 0.8f;

    public readonly UIAction CloseEvent = new(), OptionalButtonClickedEvent = new(), PackItemsRefreshedEvent = new(), FormOpenedEvent = new();
    public readonly UIAction AllCardsShownEvent = new(), TimeBecameInThePast = new();
    public readonly UIAction<UIPackItemWidget> PackItemClickedEvent = new(), NeedToStartRewardCounterAnimationEvent = new(), OnCardDiscoveredEvent = new();

    // The two layouts, and where they wait before they come
    public UIRect PackInfoGroup = null!, PackContentGroup = null!;
    public Vector2 PackInfoGroupInitPosition, PackContentGroupInitPosition;

    /// <summary>Shown while things fly out.</summary>
    public SceneObject OverlaysGroup = null!;

    public UIRenderer3D ModelRenderer = null!;
    public UIPackInfo3DRendererController ModelController = null!;
    public UIPackInfoAnimationController AnimationController = null!;

    // The objects of each mode
    public string BuyForRedminGroupId = "", BeginOpenAfterTimeIntervalGroupId = "", OpenNowForRedminGroupId = "";
    public string TryOpenWhileAnotherOpeningErrorGroupId = "", OpenUnlockedGroupId = "", NoOptionalButtonGroupId = "";

    public WzText Title = null!, TitleContentMode = null!;
    public SceneObject CrystalsGroup = null!;
    public WzText CrystalsLabel = null!, CrystalsCounter = null!, CardsLabel = null!, CardsCounter = null!;
    public SceneObject AtLeastContainsCardsGroup = null!;
    public WzText AtLeastContainsCardsLabel = null!;
    public List<UIArenaPackAtLeastItem> AtLeastCardsItems = [];

    /// <summary>The card that the crate may bring to those who have lacked it.</summary>
    public SceneObject EpicCardInfoGroup = null!;
    public Image EpicCardIcon = null!, EpicCardRarity = null!;
    public WzText EpicCardInfoText = null!;

    /// <summary>What stands at the foot, and what stands there for crates that come with something more.</summary>
    public SceneObject BottonLayout = null!, ResourcesLayout = null!;
    public WzText AdditionalResourcesText = null!;

    public UISelectableItem OptionalButton = null!;
    public WzText OptionalButtonUpperText = null!, OptionalButtonLowerText = null!;

    /// <summary>How the button is written on when it costs something, and when not.</summary>
    public WzFontStyle PriceStyle = null!, PlainStyle = null!, TimeStyle = null!;

    /// <summary>Ends the form while it tells, and when all has come out.</summary>
    public UISelectableItem PackInfoCloseButton = null!, PackContentCloseButton = null!;

    public WzText TimerLeftLabelText = null!, TimerLeftCounterText = null!, ErrorHint = null!;
    public UIDeck PackContentDeck = null!;

    /// <summary>Hides the list until something flies there: its bar would tell too early how much comes.</summary>
    public CanvasGroup PackContentDeckGroup = null!;

    /// <summary>Copies that fly to where the things themselves wait; they take turns.</summary>
    public UIPackItemWidget[] FlyingWidgets = [];

    // The light behind an open crate
    public ClipPlayer RaysAppearanceController = null!;
    public CanvasGroup RaysGroup = null!;
    public SceneObject Rays = null!, RaysGlow = null!, RaysGlowOverSceenScreenshot = null!;
    public CrateLight Light = null!;

    readonly PackReveal reveal;
    Act act;
    bool isShown;
    float speed = 1;
    double closesFrom;

    public UIFormPackInfo() => reveal = new(this);

    public enum ContentMode
    {
        PackInfo = 0,
        PackContent = 1,
        None = 2,
    }

    /// <summary>What happens on the stage, in this order. A crate whose contents the player already has begins with the opening.</summary>
    enum Act { Empty, Coming, Told, Opening, Emptied, Leaving }

    /// <summary>What the form is about. Whoever sets it brings the contents as well.</summary>
    public ContentMode ContentType
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value == ContentMode.PackContent)
                PackContentCloseButton.SetActive(false);
        }
    } = ContentMode.None;

    public PackOpenModeType Mode
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            DisableAllLogicalGroups();
            EnableLogicalGroup(value switch
            {
                PackOpenModeType.BuyForRedmin => BuyForRedminGroupId,
                PackOpenModeType.BeginOpen => BeginOpenAfterTimeIntervalGroupId,
                PackOpenModeType.OpenNow => OpenNowForRedminGroupId,
                PackOpenModeType.TryOpenWhileAnotherOpeningError => TryOpenWhileAnotherOpeningErrorGroupId,
                PackOpenModeType.OpenUnlocked => OpenUnlockedGroupId,
                PackOpenModeType.NoOptionalButton => NoOptionalButtonGroupId,
                _ => "",
            });
        }
    } = PackOpenModeType.None;

    /// <summary>Something is coming or flying. A tap then hurries it, and closes nothing.</summary>
    public bool IsAnimating => act is Act.Coming or Act.Opening;

    /// <summary>The crate holds parts for the Captain.</summary>
    public bool HeroPack
    {
        get;
        set
        {
            field = value;
            CardsLabel.text = value ? Words.HeroicCardsLabel : Words.CardsLabel;
        }
    }

    /// <summary>From 0; -1 for crates that hang on none.</summary>
    public int HarvesterIndex { get; set; } = -1;

    public int HarvesterModelCode { get; set; } = -1;

    // What the crate holds

    public void SetElemenentsToStartState()
    {
        (PackInfoGroup.AnchoredPosition, PackContentGroup.AnchoredPosition) = (PackInfoGroupInitPosition, PackContentGroupInitPosition);
        OverlaysGroup.Active = false;
        act = Act.Empty;
    }

    public void SetupTitle(string text) => Title.text = TitleContentMode.text = text;

    /// <summary>Crates without any don't speak of it.</summary>
    public void SetupCrystals(int min, int max)
    {
        CrystalsGroup.Active = max > 0;
        CrystalsCounter.text = Range(min, max);
    }

    internal static string Range(int min, int max) => min == max ? L10N.ToDigitNumber(min) : $"{L10N.ToDigitNumber(min)} - {L10N.ToDigitNumber(max)}";

    public void SetupCards(int count) => CardsCounter.text = L10N.Format(GlobalConstants.DialogStrings.XCountFormat, [L10N.ToDigitNumber(count)]);

    /// <summary>The rarest cards first.</summary>
    public void SetupGuaranteedReward(IReadOnlyList<GuaranteedReward>? rewards)
    {
        AtLeastContainsCardsGroup.Active = rewards is { Count: > 0 };
        var sorted = (rewards ?? []).OrderByDescending(one => one.Rarity).ThenByDescending(one => one.Count).ToList();
        for (var i = 0; i < AtLeastCardsItems.Count; i++)
        {
            AtLeastCardsItems[i].Object.Active = i < sorted.Count;
            if (i < sorted.Count)
                AtLeastCardsItems[i].Setup(sorted[i].Count, sorted[i].Rarity);
        }
    }

    public void ShowEpicCardContent()
    {
        var rules = RulesContext.Client;
        var offer = rules.Model.Ours.EpicCard;
        var code = offer.Code;
        var chance = rules.Config.Value<JsonMap>("epic_card_offers", StringUtils.TextForm(offer.EpicOfferCode))?.Get("CardChance", 0);
        var card = rules.Cards.GetCardItem(code, 1);
        EpicCardInfoGroup.Active = true;
        UICardPicture.SetIcon(EpicCardIcon, code);
        UICardPicture.SetBorder(EpicCardRarity, card?.Rarity ?? RarityType.Epic, heroCard: !string.IsNullOrEmpty(card?.Slot));
        EpicCardInfoText.text = L10N.Format(Words.EpicCardInfoFormat, [chance ?? 0, L10N.GetCardName(StringUtils.TextForm(code), card?.Name)]);
    }

    /// <param name="resources">By "redmin" and "minerals".</param>
    public void ShowAdditionalResources(JsonMap resources)
    {
        (BottonLayout.Active, ResourcesLayout.Active) = (false, true);
        AdditionalResourcesText.text = ResourcesLine(resources.Get("redmin", 0), resources.Get("minerals", 0));
    }

    public void HideAdditionalResources() => (BottonLayout.Active, ResourcesLayout.Active) = (true, false);

    internal static string ResourcesLine(int redmin, int minerals) =>
        ((redmin > 0 ? $"+{L10N.ToDigitNumber(redmin)} <sprite name=redmin>" : "")
            + (minerals > 0 ? $"  +{L10N.ToDigitNumber(minerals)} <sprite name=minerals>" : "")).TrimStart();

    // What can be done with it

    /// <summary>A text that is empty takes no room.</summary>
    public void SetupOptionalButton(string upper, string lower, bool grey, bool visible)
    {
        var hasPrice = lower.Contains("<sprite");
        OptionalButton.SetSpriteToTargetGraphics(hasPrice ? "face-buy" : "face-primary");
        OptionalButton.EnabledTargetTextStyle = hasPrice ? PriceStyle : PlainStyle;
        OptionalButtonUpperText.WzFontStyle = hasPrice ? PriceStyle : PlainStyle;
        OptionalButtonLowerText.WzFontStyle = hasPrice ? PriceStyle : TimeStyle;
        OptionalButton.SetGrayScale(grey);
        OptionalButton.SetActive(visible);
        Write(OptionalButtonUpperText, upper);
        OptionalButtonLowerText.SetEmptyTimeFormatStrings();
        Write(OptionalButtonLowerText, lower);

        static void Write(WzText label, string text) => (label.text, label.Object.Active) = (text, text != "");
    }

    /// <summary>A counter that runs out tells so.</summary>
    public void SetupLeftTimerText(string label, string counter)
    {
        TimerLeftLabelText.text = label;
        CrateTimes.CountIn(TimerLeftCounterText);
        TimerLeftCounterText.text = counter;
    }

    public void SetErrorHint(string text) => ErrorHint.text = text;

    /// <summary>Whether the button leaves the layout of the board to the others.</summary>
    public void ControlOptionalButtonIgnoreLayoutValue(bool ignore) => OptionalButton.HolderToControlActivity?.Get<UIRect>()?.Free = ignore;

    // Coming and opening

    /// <summary>Lets the button come in from the side.</summary>
    public void GoToButtonRightState(bool animate, Action? done, float delay)
    {
        if (!animate)
        {
            done?.Invoke();
            return;
        }
        // Its clip takes the place of the one that brings the board, which then tells nobody.
        act = Act.Told;
        AnimationController.GoToButtonRightState(done, delay);
    }

    /// <param name="from">The pixel of the screen from which the crate comes.</param>
    public void GoToPackInfoState(Vector2 from)
    {
        RestoreAnimationSpeed();
        act = Act.Coming;
        ShowHarvesterIcon(from, contentMode: false);
        AnimationController.GoToPackInfoState(() => act = Act.Told, GO_TO_PACK_INFO_STATE_DELAY);
    }

    /// <param name="fromNoneState">Nothing was told about the crate before: it still has to come.</param>
    public void GoToPackContentState(Vector2 from, bool fromNoneState)
    {
        RestoreAnimationSpeed();
        if (fromNoneState)
            ShowHarvesterIcon(from, contentMode: true);
        act = Act.Opening;
        if (fromNoneState)
            AnimationController.GoToPackContentStateFromNoneState(() => Open(fromNoneState), GO_TO_PACK_CONTENT_FROM_NONE_STATE_DELAY);
        else
            AnimationController.GoToPackContentState(() => Open(fromNoneState), delay: 0);
    }

    public void GoToLoopModelState() => Crate?.GoToLoopState();

    /// <summary>Fills the list of what came out. Until each thing has flown to its place, that stays empty.</summary>
    public void UpdatePackContentDeck(PackContentData content)
    {
        if (content.DataList.Length >= LockItemsCount)
            PackContentDeck.Unlock();
        else
            PackContentDeck.Lock();
        PackContentDeck.Refresh(content, stopMoving: true, controlZeroAnchoredPosition: true);
    }

    [Given] public void PauseFlyingCards() => reveal.IsPaused = true;

    public void UnpauseFlyingCards()
    {
        closesFrom = Clock.RealNow + Calm;
        reveal.Unpause();
    }

    // What the template calls

    public void OptionalButtonClicked()
    {
        // On its way out it can still be hit.
        if (act > Act.Told)
            return;
        ModelController.Stop(setToTargetPosition: true);
        InvokeUIAction(OptionalButtonClickedEvent);
    }

    public void CloseButtonClicked()
    {
        if (act == Act.Leaving)
            return;
        act = Act.Leaving;
        ShowHideRays(show: false, fromNoneState: false);
        AnimationController.GoToHideState(() => InvokeUIAction(CloseEvent), delay: 0);
    }

    /// <summary>A tap beside everything hurries what moves, and closes what rests.</summary>
    public void CloseTriggerClicked()
    {
        if (IsAnimating)
            ChangeAnimationsSpeed();
        else if (Clock.RealNow >= closesFrom)
            CloseButtonClicked();
    }

    public void ChangeAnimationsSpeed() => SetSpeed(GlobalConstants.UI_ANIMATIONS_BOOST_SPEED);

    public void RestoreAnimationSpeed() => SetSpeed(1);

    public void ChangeSpeed(float speed)
    {
        this.speed = speed;
        foreach (var widget in FlyingWidgets)
            widget.ChangeSpeed(speed);
    }

    public override void AfterFormOpened()
    {
        base.AfterFormOpened();
        wzTimer.SkipFrame(() =>
        {
            if (this.Alive())
                InvokeUIAction(FormOpenedEvent);
        });
    }

    /// <summary>Behind another form the opening stands still.</summary>
    public override void OnFormCanvasEnableChanged(bool enable)
    {
        base.OnFormCanvasEnableChanged(enable);
        isShown = enable;
        if (ContentType != ContentMode.PackContent)
            return;
        Rays.Active = enable;
        Crate?.ModelAnimatior?.Speed = enable ? 1 : 0;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Subscribe(UIPackItemWidget.OnPackItemClickedEvent, TellItemClicked);
        Subscribe(UIPackItemWidget.OnCompensationCounterSmoothFinishedEvent, item => reveal.FlyReward(item));
        Subscribe(UIDeckPackContentItemWidget.OnDeckItemsRefreshedEvent, TellItemsRefreshed);
        TimerLeftCounterText.TimeBecameInThePast.Subscribe(TellTime);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        isShown = true;
        CrystalsLabel.text = Words.CrystalsLabel;
        AtLeastContainsCardsLabel.text = Words.AtLeastLabel;
        CardsLabel.text = HeroPack ? Words.HeroicCardsLabel : Words.CardsLabel;
    }

    protected override void OnLateFrame()
    {
        if (isShown)
            reveal.Advance(speed);
    }

    /// <summary>Everything has come out.</summary>
    internal void EndReveal()
    {
        act = Act.Emptied;
        closesFrom = Clock.RealNow + Calm;
        PackContentCloseButton.SetActive(true);
        InvokeUIAction(AllCardsShownEvent);
    }

    HarvesterModelRendererController? Crate => ModelController.GetHarvesterModelController();

    void Open(bool fromNoneState)
    {
        OverlaysGroup.Active = true;
        var delay = fromNoneState ? GO_TO_OPENED_STATE_DELAY : 0;
        Light.Show(reveal.Rarest);
        if (Crate is { } crate)
        {
            WzAudioManager.get.PlaySound2D(AudioConstants.OpenChest);
            crate.GoToOpenState(delay, () => ShowHideRays(show: true, fromNoneState));
        }
        // A crate that cannot be shown still gives what it holds.
        reveal.Begin(ITEMS_APPEARANCE_START_ANIMATIONS_DELAY + delay);
    }

    void ShowHarvesterIcon(Vector2 from, bool contentMode)
    {
        ModelController.Object.Active = true;
        var pool = ArenaObjectsPool.get;
        var wanted = string.Format(HarvesterModelFormatName, HarvesterModelCode);
        if ((pool.request_object(wanted) ?? pool.request_object(DefaultHarvesterModelName)) is not { } crate)
            return;
        crate.Get<HarvesterModelRendererController>()?.Setup(HeroPack, forShop: false);
        ModelRenderer.SetObjectToRender(crate);
        crate.Active = true;
        ModelController.MoveFromTo(HarvesterIndex, from, null, contentMode);
    }

    void ShowHideRays(bool show, bool fromNoneState)
    {
        Rays.Active = show;
        if (show)
        {
            RaysAppearanceController.Play();
            (RaysGlow.Active, RaysGlowOverSceenScreenshot.Active) = (!fromNoneState, fromNoneState);
            return;
        }
        RaysAppearanceController.Stop();
        RaysGroup.Alpha = 0;
    }

    void SetSpeed(float wanted)
    {
        if (speed != wanted)
            ChangeILocalSpeedChangableItemsSpeed(wanted);
    }

    // Whoever has paid to open it at once has it open already.
    void TellTime(WzText counter)
    {
        if (ContentType == ContentMode.PackInfo)
            InvokeUIAction(TimeBecameInThePast);
    }

    void TellItemClicked(UIPackItemWidget item)
    {
        if (item.Data != null)
            InvokeUIAction(PackItemClickedEvent, item);
    }

    void TellItemsRefreshed(UIDeckPackContentItemWidget page)
    {
        reveal.Prepare(page);
        InvokeUIAction(PackItemsRefreshedEvent);
    }
}
