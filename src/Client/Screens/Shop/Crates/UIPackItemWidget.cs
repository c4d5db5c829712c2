using System.Numerics;
using Vantorel.Engine;
using Card = Vantorel.GlobalConstants.FormCardInfoConstants;

namespace Vorrak;

/// <summary>
/// One thing out of a crate, or one reward: a card with the copies that came, Brass or Glints, or the tokens of a league. It can fly in from somewhere,
/// and counts up what has come.
/// </summary>
public sealed class UIPackItemWidget : UIBase, ILocalAnimationSpeedChangable
{
    const string Coins = GlobalConstants.MineralsRewardIconId, Gems = GlobalConstants.RedminRewardIconId;

    /// <summary>How much lower the pictures of resources stand than those of cards.</summary>
    const float ICON_REWARD_MODE_OFFSET_Y = -10;

    const float UPDATE_PLUS_COUNTER_DELAY = 0.1f;

    /// <summary>Counters begin below what has come, so that even one copy is counted.</summary>
    const int INITIAL_SMOOTH_COUNTER_VALUE = 1;

    const float TARGET_START_SHOW_TIME = 0.2f;

    /// <summary>A flight is over when no more than this is left of the way.</summary>
    const float CloseEnough = 1;

    // Of the first widget that was ever filled: all show cards at one size.
    static Vector2? _iconDefaultSize;

    public new WzText Name = null!;
    public Image Icon = null!;
    public Image TokenIcon = null!;
    public Image Border = null!;

    /// <summary>The frame around resources and tokens.</summary>
    public SceneObject RewardBorder = null!;

    public SceneObject EnergyGroup = null!;
    public WzText EnergyCostCounter = null!;
    public WzText LevelCounter = null!;

    /// <summary>The copies held, on the way to those that the next level takes. Legendary cards have a bar of their own.</summary>
    public SceneObject LevelProgressGroup = null!;
    public WzText ProgressCounter = null!;
    public Image LevelBackImageNotPlatinum = null!;
    public Image LevelBackImagePlatinum = null!;
    public UISmoothScale ProgressNotPlatinum = null!;
    public UISmoothScale ProgressPlatinum = null!;

    /// <summary>What has come: copies or tokens, and Brass or Glints.</summary>
    public UISmoothTextCounter PlusCounter = null!;
    public UISmoothTextCounter? CompensationCounter;
    public ClipPlayer? DigitPulse;
    public ClipPlayer? CompensationPulse;
    public WzFontStyle? NormalCounterStyle;
    public WzFontStyle? BigCounterStyle;

    // Says that the card can be raised
    public CanvasGroup? CanUpgradeGroup;
    public CanvasGroup? CanUpgradeGroupLevel;
    public ClipPlayer? CanUpgradeAnimation;
    public Image? LevelUpgradeArrowNonPlatinum;
    public Image? LevelUpgradeArrowPlatinum;

    public CanvasGroup AlphaGroup = null!;

    /// <summary>Pales when something else is paid in place of copies.</summary>
    public CanvasGroup GrayGroup = null!;

    /// <summary>From where the resource flies to the player's purse.</summary>
    public UIRect? MarkerToStartRewardAnimationFrom;
    public UIRect? MarkerToStartNoScaleRewardAnimationFrom;

    public WzText InfoText = null!;
    public UISelectableItem Button = null!;

    public float WaitForAlphaValue = 0.42f;
    public float BecameVisibleByAlphaTime = 0.1f;
    public float InitialAppearanceScale = 0.05f;

    readonly List<ClipState> pulses = [];
    Job? upgradeHint, flight;
    Action<UIPackItemWidget>? landed;
    double countingBegins = double.MaxValue;
    float? iconHeight, counterHeight;
    float speed = 1;

    /// <summary>The resource has been counted, and can fly to the purse.</summary>
    public static readonly UIAction<UIPackItemWidget> OnCompensationCounterSmoothFinishedEvent = new();

    public static readonly UIAction<UIPackItemWidget> OnPackItemClickedEvent = new();

    /// <summary>How large the pictures of single resources are.</summary>
    public Dictionary<ResourceType, Vector2> IconSpecialSetup { get; } = new() { [ResourceType.redmin] = new(164, 87.63f) };

    public CardItem? Data { get; private set; }

    public bool Interactable
    {
        get => AlphaGroup.Interactable;
        set => AlphaGroup.Interactable = AlphaGroup.BlocksPointer = value;
    }

    /// <summary>The bar of the card that is shown.</summary>
    public UISmoothScale ProgressSmoothScale => Data is { Rarity: not RarityType.Legendary } ? ProgressNotPlatinum : ProgressPlatinum;

    public void OnPackItemClicked() => InvokeUIAction(OnPackItemClickedEvent, this);

    /// <summary>It is no card.</summary>
    public bool IsItRewardMode() => Data is { Code: 0 } && (Data is TokenReward || Data.ResourceReward != null);

    // What it shows

    /// <param name="noScale">A still picture: without counters, progress and hints.</param>
    public void Refresh(CardItem? data, bool noScale)
    {
        _iconDefaultSize ??= Icon.Rect.Size;
        InfoText.Object.Active = false;
        Data = data;
        if (data == null)
            return;
        var isReward = IsItRewardMode();
        var isToken = data is TokenReward;
        SetClickable(isToken || !noScale && !isReward);
        TokenIcon.Object.Active = isToken;
        if (isToken)
            Icon.Object.Active = Name.Object.Active = false;
        else
            ShowPicture(data, isReward);
        Name.text = data.Code == 0 ? "" : L10N.GetCardName(StringUtils.TextForm(data.Code), data.Name);
        (Border.Object.Active, RewardBorder.Active) = (!isReward, isReward);
        if (!isReward)
            ShowRarity(data);
        LevelCounter.text = StringUtils.TextForm(data.VisualLevel);
        EnergyGroup.Active = !isReward && data.Energy > 0;
        EnergyCostCounter.text = L10N.ToDigitNumber(data.Energy);
        GrayGroup.Alpha = !isReward && data.ResourceReward != null ? 0.5f : 1;
        LevelProgressGroup.Active = !noScale && !isReward;
        if (!noScale)
            PrepareCounting(data, isReward);
    }

    /// <summary>Begins to count what has come, a moment later.</summary>
    public void ShowAndStartRefreshProgress() => countingBegins = Clock.RealNow + UPDATE_PLUS_COUNTER_DELAY;

    public void SetProgressScale(float value, float maxValue) => ProgressSmoothScale.SetValue(value, 0, maxValue);

    /// <summary>Counts the copies up; a card of which none came goes on to what was paid in their place.</summary>
    public void SetupPlusCounter(CardItem data)
    {
        if (data.Count >= 1)
            Count(PlusCounter, data.Count);
        else
            CheckCompensation();
    }

    public void CheckCompensation()
    {
        if (Data?.ResourceReward is not { Value: not 0 } reward || CompensationCounter == null)
            return;
        Count(CompensationCounter, reward.Value);
    }

    /// <summary>The place of the world from which the resource flies to the purse.</summary>
    public Vector3 GetRewardAnimationStartWorldPosition()
    {
        Layout.RebuildNow(rectTransform);
        var marker = IsItRewardMode() ? MarkerToStartNoScaleRewardAnimationFrom : MarkerToStartRewardAnimationFrom;
        return (marker ?? CompensationCounter?.Object.Get<UIRect>() ?? rectTransform).Object.Position;
    }

    // How it moves

    /// <summary>Lets it fly between two places of the world, and grow on the way.</summary>
    /// <param name="completedCallback">Not called when the widget is hidden, or sent on another flight.</param>
    public void StartMoveAppearanceJob(float flyTime, Vector3 fromPosition, Vector3 toPosition, Action<UIPackItemWidget>? completedCallback)
    {
        landed = completedCallback;
        JobHelper.kill_job(flight);
        flight = Job.make(Fly(flyTime, fromPosition, toPosition));
    }

    /// <summary>Steps that are over when it flies no more.</summary>
    public IEnumerator<Wait?> Landing()
    {
        if (flight != null)
            yield return Wait.For(flight.startAsRoutine());
    }

    /// <summary>Lets the hint appear that the card can be raised.</summary>
    public void ShowCanUpdate()
    {
        if (CanUpgradeGroup == null || CanUpgradeAnimation == null)
            return;
        JobHelper.kill_job(upgradeHint);
        upgradeHint = Job.make(ShowHint(CanUpgradeGroup, CanUpgradeAnimation.Object.Get<CanvasGroup>()));
    }

    public void ChangeSpeed(float speed)
    {
        this.speed = speed;
        if (pulses.Count == 0)
            pulses.AddRange([.. DigitPulse?.States ?? [], .. CompensationPulse?.States ?? []]);
        foreach (var pulse in pulses)
            pulse.Speed = speed;
        PlusCounter.ChangeSpeed(speed);
        CompensationCounter?.ChangeSpeed(speed);
        ProgressSmoothScale.ChangeSpeed(speed);
    }

    protected override void OnCreated()
    {
        foreach (var bar in (ReadOnlySpan<UISmoothScale>)[ProgressNotPlatinum, ProgressPlatinum])
        {
            bar.GenerateIntValueChangedOnSmoothEvent = true;
            bar.IntValueChangedOnSmoothCallback.Subscribe(held => ShowProgressText(held.Value));
        }
        PlusCounter.Mask = "+{0}";
        PlusCounter.Finished.Subscribe(() =>
        {
            Pulse(DigitPulse);
            CheckCompensation();
        });
        CompensationCounter?.Finished.Subscribe(() =>
        {
            Pulse(CompensationPulse);
            InvokeUIAction(OnCompensationCounterSmoothFinishedEvent, this);
        });
    }

    protected override void OnLateFrame()
    {
        if (Clock.RealNow < countingBegins)
            return;
        countingBegins = double.MaxValue;
        if (Data == null)
            return;
        SetupPlusCounter(Data);
        if (!Data.LevelMaxed)
            SetProgressScale(Data.ProgressValue, Math.Max(Data.ProgressValue, Data.MaxProgress));
    }

    protected override void OnDisabled()
    {
        landed = null;
        JobHelper.kill_job(flight);
        JobHelper.kill_job(upgradeHint);
    }

    static bool IsPurseFull => LibModel.Instance.VorrakMinerals >= RulesContext.Client.Config.Constants.resources_minerals_limit;

    static void Pulse(ClipPlayer? clips)
    {
        clips?.Enabled = true;
        clips?.Play();
    }

    void SetClickable(bool clickable)
    {
        Button.interactable = clickable;
        if (clickable && Button.CurrentSelectionState == UISelectableItem.SelectionState.Disabled)
            Button.DoStateTransition(UISelectableItem.SelectionState.Normal);
    }

    void ShowPicture(CardItem data, bool isReward)
    {
        iconHeight ??= Icon.Rect.AnchoredPosition.Y;
        Icon.Rect.AnchoredPosition = Icon.Rect.AnchoredPosition with { Y = iconHeight.Value + (isReward ? ICON_REWARD_MODE_OFFSET_Y : 0) };
        var resource = data.ResourceReward?.Type;
        var isFound = Shows(!isReward ? StringUtils.TextForm(data.Code) : resource == ResourceType.redmin ? Gems : Coins);
        Icon.Object.Active = isFound || Shows(DebugTool.CardsItemsFallbackIconId);
        Icon.Rect.SizeDelta = isReward && IconSpecialSetup.TryGetValue(resource!.Value, out var special) ? special : _iconDefaultSize!.Value;
        Name.Object.Active = !isFound;

        bool Shows(string id) => FormUtility.SetImageFromAtlas(Icon, id);
    }

    void ShowRarity(CardItem data)
    {
        UICardPicture.SetBorder(Border, data.Rarity, heroCard: !string.IsNullOrEmpty(data.Slot));
        var isLegendary = data.Rarity == RarityType.Legendary;
        (LevelBackImagePlatinum.Enabled, LevelBackImageNotPlatinum.Enabled) = (isLegendary, !isLegendary);
        (ProgressPlatinum.Object.Active, ProgressNotPlatinum.Object.Active) = (isLegendary, !isLegendary);
        if (!isLegendary)
            LevelBackImageNotPlatinum.Sprite = Sprite.Named(Card.GetLevelBackIdByRarity(data.Rarity));
    }

    void PrepareCounting(CardItem data, bool isReward)
    {
        if (!isReward)
        {
            ProgressSmoothScale.Sprite?.Color = data.LevelMaxed ? Card.LevelMaxedProgressColor : Vector4.One;
            var max = data is { LevelMaxed: true, MaxProgress: 0 } ? 1 : data.MaxProgress;
            SetProgressScale(data.LevelMaxed ? max : 0, max);
            ShowProgressText(0);
        }
        Rest(PlusCounter, data.ResourceReward == null ? BigCounterStyle : NormalCounterStyle);
        if (CompensationCounter != null)
        {
            CompensationCounter.Mask = data.ResourceReward?.Type switch
            {
                null => "",
                ResourceType.minerals => GlobalConstants.PlusMineralsCostTagFormat,
                _ => GlobalConstants.PlusRedminsCostTagFormat,
            };
            var place = CompensationCounter.Object.Get<UIRect>()!;
            counterHeight ??= place.AnchoredPosition.Y;
            // It takes the place of the copies where none came.
            var height = data.Count > 0 ? counterHeight.Value : PlusCounter.Object.Get<UIRect>()!.AnchoredPosition.Y;
            place.AnchoredPosition = place.AnchoredPosition with { Y = height };
            Rest(CompensationCounter, isReward || data.Count == 0 ? BigCounterStyle : NormalCounterStyle);
            InfoText.text = isReward ? GlobalConstants.ShopStrings.LimitReached : GlobalConstants.ShopStrings.CardIsFinished;
            InfoText.Object.Active = data is not TokenReward && data.ResourceReward is { } reward
                && (!isReward || reward.Type == ResourceType.minerals && IsPurseFull);
        }
        var canUpgrade = !isReward && data.CanUpgrade(0);
        CanUpgradeGroup?.Object.Active = canUpgrade;
        CanUpgradeAnimation?.Enabled = canUpgrade;
        LevelUpgradeArrowNonPlatinum?.Enabled = canUpgrade && data.Rarity != RarityType.Legendary;
        LevelUpgradeArrowPlatinum?.Enabled = canUpgrade && data.Rarity == RarityType.Legendary;
    }

    // It shows nothing until it counts. What it counted for the last card is forgotten, or it would arrive at once.
    static void Rest(UISmoothTextCounter counter, WzFontStyle? style)
    {
        counter.SetFontStyle(style);
        counter.ResetCounter();
        counter.CounterValue = INITIAL_SMOOTH_COUNTER_VALUE;
        counter.Counter.text = "";
        counter.CounterBack?.Object.Active = false;
    }

    static void Count(UISmoothTextCounter counter, int value)
    {
        counter.CounterBack?.Object.Active = true;
        counter.CounterValue = value;
    }

    void ShowProgressText(int held)
    {
        if (Data == null)
            return;
        ProgressCounter.text =
            !Data.LevelMaxed ? $"{L10N.ToDigitNumber(held)}/{L10N.ToDigitNumber((int)Data.MaxProgress)}"
            : held < 1 ? Card.LevelMaxed
            : $"{L10N.ToDigitNumber((int)Data.ProgressValue)}/{Card.LevelMaxed}";
    }

    IEnumerator<Wait?> Fly(float flyTime, Vector3 from, Vector3 to)
    {
        (Object.Position, Object.LocalScale, AlphaGroup.Alpha) = (from, new(InitialAppearanceScale), 0);
        yield return null;
        for (var time = Step(); time < flyTime && Vector3.Distance(Object.Position, to) > CloseEnough; time += Step())
        {
            AlphaGroup.Alpha = Math.Clamp(time / BecameVisibleByAlphaTime, 0, 1);
            // Each step goes on from where the last one ended: most of the way lies behind it early.
            Object.Position = Vector3.Lerp(Object.Position, to, MathF.Sin(time / flyTime * MathF.PI / 2));
            Object.LocalScale = Vector3.Lerp(Object.LocalScale, Vector3.One, time / flyTime);
            yield return null;
        }
        (Object.Position, Object.LocalScale, AlphaGroup.Alpha) = (to, Vector3.One, 1);
        var tell = landed;
        landed = null;
        tell?.Invoke(this);

        float Step() => wzTimer.SmoothDeltaTime * speed;
    }

    IEnumerator<Wait?> ShowHint(CanvasGroup hint, CanvasGroup? pulse)
    {
        if (pulse == null)
            yield break;
        while (pulse.Alpha > WaitForAlphaValue)
            yield return null;
        for (var time = 0f; time < TARGET_START_SHOW_TIME; time += wzTimer.SmoothDeltaTime)
        {
            SetHint(time / TARGET_START_SHOW_TIME);
            yield return null;
        }
        SetHint(1);

        void SetHint(float alpha)
        {
            hint.Alpha = alpha;
            CanUpgradeGroupLevel?.Alpha = alpha;
        }
    }
}
