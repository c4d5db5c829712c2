using System.Numerics;
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormPackInfoConstants;

namespace Vorrak;

/// <summary>
/// The stage of one crate. It hangs there on its rope; below stands what it holds, and later what came out of it. What happens, and when, the tool knows.
/// </summary>
public sealed class UIFormPackInfo : UIForm, ILocalAnimationSpeedChangable
{
    /// <summary>From so many things on, what came out can be scrolled.</summary>
    const int LockItemsCount = 8;

    const string DefaultHarvesterModelName = "harvester_9", HarvesterModelFormatName = "harvester_{0}";
    const float GO_TO_PACK_INFO_STATE_DELAY = 0.23f, GO_TO_PACK_CONTENT_FROM_NONE_STATE_DELAY = 0.23f;
    const float GO_TO_OPENED_STATE_DELAY = 0.15f, ITEMS_APPEARANCE_START_ANIMATIONS_DELAY = 1.5f, ITEMS_FLY_TIME = 0.4f;
    const string LandSound = "card_back";

    public readonly UIAction FormOpenedEvent = new(), OptionalButtonClickedEvent = new(), CloseEvent = new(), TimeBecameInThePast = new();

    /// <summary>A press beside everything, or the back key.</summary>
    public readonly UIAction BesideClickedEvent = new();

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

    public CrateSigns HaulingSigns = null!;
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

    int nextCopy;

    /// <summary>No other form covers it.</summary>
    public bool IsFree { get; private set; }

    /// <summary>5 while the player is impatient.</summary>
    public float Speed { get; private set; } = 1;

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
        PackContentCloseButton.SetActive(false);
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

    public void ShowMode(PackOpenModeType mode)
    {
        DisableAllLogicalGroups();
        EnableLogicalGroup(mode switch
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

    // How it moves. What takes time is steps for a routine.

    /// <summary>Lets the crate come from a pixel of the screen.</summary>
    public void ShowHarvesterIcon(Vector2 from, bool contentMode)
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

    public void GoToLoopModelState() => Crate?.GoToLoopState();

    /// <summary>Lets the board rise.</summary>
    public IEnumerator<Wait?> GoToPackInfoState()
    {
        RestoreAnimationSpeed();
        return AnimationController.GoToPackInfoState(GO_TO_PACK_INFO_STATE_DELAY);
    }

    /// <summary>Lets another button come in from the side, which leaves the layout of the board to the others.</summary>
    public IEnumerator<Wait?> GoToButtonRightState()
    {
        OptionalButton.HolderToControlActivity?.Get<UIRect>()?.Free = true;
        return AnimationController.GoToButtonRightState(delay: 0);
    }

    /// <summary>Makes room for what comes out.</summary>
    /// <param name="fromNoneState">Nothing was told about the crate before.</param>
    public IEnumerator<Wait?> GoToPackContentState(bool fromNoneState)
    {
        RestoreAnimationSpeed();
        return fromNoneState
            ? AnimationController.GoToPackContentStateFromNoneState(GO_TO_PACK_CONTENT_FROM_NONE_STATE_DELAY)
            : AnimationController.GoToPackContentState(delay: 0);
    }

    public IEnumerator<Wait?> GoToHideState()
    {
        Rays.Active = false;
        RaysAppearanceController.Stop();
        RaysGroup.Alpha = 0;
        return AnimationController.GoToHideState(delay: 0);
    }

    // What comes out

    /// <summary>Makes a place for each thing. Nobody may see what is there before it has flown to it.</summary>
    public UIPackItemWidget[] UpdatePackContentDeck(PackContentData content)
    {
        if (content.DataList.Length >= LockItemsCount)
            PackContentDeck.Unlock();
        else
            PackContentDeck.Lock();
        PackContentDeck.Refresh(content, stopMoving: true, controlZeroAnchoredPosition: true);
        PackContentDeckGroup.Alpha = 0;
        UIPackItemWidget[] places = [.. ((UIDeckPackContentItemWidget)PackContentDeck.Widget!).Items];
        foreach (var place in places)
            place.AlphaGroup.Alpha = 0;
        return places;
    }

    /// <summary>The lid strains, and flies off. A crate that cannot be shown still gives what it holds.</summary>
    /// <returns>The seconds until the first thing may come.</returns>
    public float OpenLid(bool fromNoneState)
    {
        OverlaysGroup.Active = true;
        var delay = fromNoneState ? GO_TO_OPENED_STATE_DELAY : 0;
        if (Crate is { } crate)
        {
            WzAudioManager.get.PlaySound2D(AudioConstants.OpenChest);
            crate.GoToOpenState(delay, () =>
            {
                Rays.Active = true;
                RaysAppearanceController.Play();
                (RaysGlow.Active, RaysGlowOverSceenScreenshot.Active) = (!fromNoneState, fromNoneState);
            });
        }
        return delay + ITEMS_APPEARANCE_START_ANIMATIONS_DELAY;
    }

    /// <summary>Brings a place into sight, and waits for a copy that can fly there.</summary>
    public IEnumerator<Wait?> PrepareFlight(UIPackItemWidget place)
    {
        // On a slow machine they would leave faster than they arrive, and one that is sent off again never lands.
        yield return Wait.For(NextCopy.Landing());
        if (!IsOutOfView(place))
            yield break;
        // Nobody flies to a place that moves.
        foreach (var copy in FlyingWidgets)
            yield return Wait.For(copy.Landing());
        var isThere = false;
        PackContentDeck.ScrollTo(place.Object.Name, smooth: true, () => isThere = true);
        while (!isThere)
            yield return null;
    }

    /// <summary>Lets a thing fly out of the crate to its place.</summary>
    /// <returns>The copy that flies.</returns>
    public UIPackItemWidget Fly(UIPackItemWidget place)
    {
        PackContentDeckGroup.Alpha = 1;
        WzAudioManager.get.PlaySound2D(AudioConstants.CardStartFlight);
        var copy = NextCopy;
        nextCopy++;
        copy.Object.Active = true;
        copy.Refresh(place.Data, noScale: false);
        copy.ChangeSpeed(Speed);
        copy.StartMoveAppearanceJob(ITEMS_FLY_TIME, ModelRenderer.Object.Position, place.Object.Position, _ =>
        {
            RestoreAnimationSpeed();
            copy.AlphaGroup.Alpha = 0;
            place.AlphaGroup.Alpha = 1;
            place.Interactable = true;
            WzAudioManager.get.PlaySound2D(LandSound);
            place.ShowAndStartRefreshProgress();
            place.ShowCanUpdate();
        });
        return copy;
    }

    // How fast it goes

    public void ChangeAnimationsSpeed() => SetSpeed(GlobalConstants.UI_ANIMATIONS_BOOST_SPEED);

    public void RestoreAnimationSpeed() => SetSpeed(1);

    public void ChangeSpeed(float speed)
    {
        Speed = speed;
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

    /// <summary>Behind another form an open crate stands still.</summary>
    public override void OnFormCanvasEnableChanged(bool enable)
    {
        base.OnFormCanvasEnableChanged(enable);
        IsFree = enable;
        if (!OverlaysGroup.Active)
            return;
        Rays.Active = enable;
        Crate?.ModelAnimatior?.Speed = enable ? 1 : 0;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        TimerLeftCounterText.TimeBecameInThePast.Subscribe(_ => InvokeUIAction(TimeBecameInThePast));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        IsFree = true;
        CrystalsLabel.text = Words.CrystalsLabel;
        AtLeastContainsCardsLabel.text = Words.AtLeastLabel;
        CardsLabel.text = HeroPack ? Words.HeroicCardsLabel : Words.CardsLabel;
    }

    HarvesterModelRendererController? Crate => ModelController.GetHarvesterModelController();

    /// <summary>They take turns.</summary>
    UIPackItemWidget NextCopy => FlyingWidgets[nextCopy % FlyingWidgets.Length];

    bool IsOutOfView(UIPackItemWidget item)
    {
        var (view, place) = (PackContentDeck.rectTransform, item.rectTransform);
        return view.Object.ToLocal(place.Object.ToWorld(new(place.Corner + place.Size / 2, 0))).Y < view.Corner.Y;
    }

    void SetSpeed(float wanted)
    {
        if (Speed != wanted)
            ChangeILocalSpeedChangableItemsSpeed(wanted);
    }
}
