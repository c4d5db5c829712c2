using System.Numerics;
using Vantorel.Engine;
using static Vantorel.GlobalConstants.DialogStrings;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel;

/// <summary>The resources bar of the lobby, and the goal of every reward that flies. Screens reach it through <see cref="MapView.ResourcesTool"/>.</summary>
public sealed class ResourcesTool : ToolBase
{
    // Where the arrows of the bubbles stand
    const float LevelPivot = 0.2f, MineralsPivot = 0.5f, RedminsPivot = 0.8f, CoinsPivot = 0.7f;

    static readonly Remembered<bool> isRewardFlying = new(false);

    public ResourcesTool(MapView? view) : base(view) => HasForm<UIFormResources>(form =>
    {
        // Messages, bubbles and curtains lie on the same canvas, over the bar.
        form.Object.SiblingIndex = 0;
        Subscribe(form.Flights.FirstLanded, StatsChangedHandler);
        Subscribe(form.OnLevelInfoEvent, () => Explain(LevelHint(), form.levelPopupStartPosition, LevelPivot));
        Subscribe(form.OnMineralsInfoEvent, () => Explain(MineralsHint, form.mineralsPopupStartPosition, MineralsPivot));
        Subscribe(form.OnRedminsInfoEvent,
            () => Explain(Feature.PurchasesSwitchedOff ? NoPurchasesRedminHint : RedminHint, form.redminPopupStartPosition, RedminsPivot));
        Subscribe(form.OnCoinsInfoEvent, () => Explain(CogsHint(), form.coinsPopupStartPosition, CoinsPivot));
        Subscribe(form.OnBuyMineralsEvent, () => Front.open_minerals_shop());
        Subscribe(form.OnBuyCoinsEvent, () => Front.open_coins_shop());
        Subscribe(form.OnBuyRedminsEvent, BuyRedmins);
        form.UpdateWidgets();
    }, canvasName: UIFormManager.TOP_CANVAS);

    /// <summary>Rewards are in the air. Windows that would cover them wait.</summary>
    public static bool RewardAnimating { get => isRewardFlying.Value; private set => isRewardFlying.Value = value; }

    /// <summary>Keeps the balances, so that the lobby can let fly home what the battle pays.</summary>
    public static void SaveResourcesState() => BattleWinnings.Remember();

    /// <summary>They belong to a player who is gone.</summary>
    public static void ForgetResourcesState() => BattleWinnings.Forget();

    public void ShowResources() => ShowUIForm<UIFormResources>(UIFormManager.TOP_CANVAS);

    public void HideResources() => CloseUIForm<UIFormResources>();

    /// <summary>Shows what the player has now, unless somebody holds the bar back.</summary>
    public void StatsChangedHandler()
    {
        if (!BarHold.IsAny)
            GetUIForm<UIFormResources>(form => form.UpdateWidgets());
    }

    /// <summary>The same after something that may have let icons fly: the first one that lands moves the bar, and without any it moves now.</summary>
    public void CatchUp()
    {
        if (!RewardAnimating)
            StatsChangedHandler();
    }

    public void SetCustomAnimationSpeed(float value) => GetUIForm<UIFormResources>(form => form.ChangeILocalSpeedChangableItemsSpeed(value));

    /// <summary>Lets a reward fly into its counter.</summary>
    /// <param name="screen_position">A pixel of the screen.</param>
    /// <param name="complete">Called when all icons have arrived.</param>
    /// <param name="reward_item_animated_callback">Called for each icon that arrives.</param>
    public void AnimateReward(RewardType type, Vector2 screen_position, int items_count, Action? complete = null,
        Action? reward_item_animated_callback = null) =>
        Fly((form, arrived) => form.AnimateReward(type, screen_position, items_count, arrived, reward_item_animated_callback), complete);

    /// <summary>Lets all that a quest pays fly from its row.</summary>
    public void AnimateAchievementReward(IRewardSource widget, Action? complete = null) =>
        Fly((form, arrived) => form.AnimateAchievementReward(widget, arrived), complete);

    public void StopAnimations() => GetUIForm<UIFormResources>(form => form.StopAnimations());

    public override void Initialize()
    {
        if (View is { } view)
            Subscribe(view.StatsChanged, StatsChangedHandler);
    }

    protected override void Ended()
    {
        // The next bar begins free.
        BarHold.EndAll();
        RewardAnimating = false;
    }

    /// <summary>The screen in front, on which the shop opens.</summary>
    ToolBase Front => View?.ActiveTool?.GetLatestChildOrOurself() ?? this;

    static string LevelHint() => UIFormResources.ExpToNextLevel is not 0 and var range
        ? L10N.Format(PalyerLevelHint, [UIFormResources.Level + 1, range - LibModel.Instance.VorrakExp])
        : PlayerMaxLevelHint;

    static string CogsHint() => ShopShelves.CaptainsCrate() is { Cost.Value: var price } ? L10N.Format(CaptainsCrateHintFormat, [price]) : CoinsHint;

    void Explain(string text, UIRect at, float pivot) =>
        ShowUniversalPopup<UIResourcesInfoContentWidget>(info => info.Refresh(text), UIUniversalPopupWidget.ArrowPosition.top, at, pivot);

    void BuyRedmins()
    {
        if (Feature.PurchasesSwitchedOff)
            ShowMessage(NoPurchasesRedminHint);
        else
            Front.open_redmin_shop();
    }

    void Fly(Action<UIFormResources, Action> begin, Action? complete)
    {
        // While a tutorial allows no bar, nobody waits for one.
        if (GetFormProxy<UIFormResources>() == null)
            complete?.Invoke();
        GetUIForm<UIFormResources>(form =>
        {
            RewardAnimating = true;
            begin(form, () =>
            {
                // Whoever waits for a bar that is gone has gone with it.
                if (IsDestroying)
                    return;
                RewardAnimating = form.Flights.AreUnderWay;
                complete?.Invoke();
            });
        });
    }
}
