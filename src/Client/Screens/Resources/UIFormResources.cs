using System.Numerics;
using Vantorel.Engine;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel;

/// <summary>The bar over the screens of the lobby: who the player is, the level with its Miles, and the three currencies.</summary>
public sealed class UIFormResources : UIForm, ILocalAnimationSpeedChangable
{
    const int HamperQuest = 3301, BonusQuest = 3201;

    static readonly int Plus = Animator.Id("AnimatePlus"), Minus = Animator.Id("AnimateMinus");

    public readonly UIAction OnLevelInfoEvent = new(), OnMineralsInfoEvent = new(), OnRedminsInfoEvent = new(), OnCoinsInfoEvent = new();
    public readonly UIAction OnBuyMineralsEvent = new(), OnBuyRedminsEvent = new(), OnBuyCoinsEvent = new();

    public UISmoothTextCounter MineralsCounter = null!, RedminsCounter = null!, CoinsCounter = null!, ExpCounter = null!;
    public UISmoothScale ExpScale = null!;
    public WzText PlayerName = null!, PlayerLevelCounter = null!;

    /// <summary>What the Glint counter is marked with: a sale, the Hamper, or a day with a bonus.</summary>
    public SceneObject RedminsSaleSprite = null!, RedminPercentsText = null!, RedminBonusText = null!;

    public UISelectableItem MineralsPlusButton = null!, RedminsPlusButton = null!;

    /// <summary>Where the bubbles point that explain things.</summary>
    public UIRect levelPopupStartPosition = null!, mineralsPopupStartPosition = null!, redminPopupStartPosition = null!, coinsPopupStartPosition = null!;

    public Animator expAnimator = null!, mineralsAnimator = null!, redminAnimator = null!, coinsAnimator = null!;
    public RewardFlights Flights = null!;

    // What the icons have moved for, in the order Miles, Brass, Glints, Cogs; null before the first time
    int[]? known;
    int? shownRange;

    /// <summary>Somebody shows a change in another way first.</summary>
    public static bool lockUpdateResources => BarHold.IsAny;

    // The balances of before the last battle, until what it has paid flies home; -1 for none
    public static int PreviousMineralsCount => BattleWinnings.Before.Minerals;
    public static int PreviuosCoinsCount => BattleWinnings.Before.Coins;

    public void UpdateWidgets()
    {
        var model = LibModel.Instance;
        var isClosed = Feature.GoogleFeaturing && !model.TutorialCompleted();
        foreach (var button in (ReadOnlySpan<UISelectableItem>)[MineralsPlusButton, RedminsPlusButton])
        {
            button.interactable = !isClosed;
            button.SetGrayScale(isClosed);
        }
        // A store that gives everything away is nothing to point at.
        var isSold = !Payments.get.Store.GivesAway;
        RedminsPlusButton.SetActive(isSold);
        var isSale = (App.get.LastResponse?.GetSaleType(RulesContext.Client) ?? "") != "";
        var hasHamper = model.IsQuestActive(HamperQuest);
        RedminsSaleSprite.Active = isSold && isSale;
        RedminPercentsText.Active = isSold && !isSale && hasHamper;
        RedminBonusText.Active = isSold && !isSale && !hasHamper && model.IsQuestActive(BonusQuest);

        var user = UserInfo.Instance;
        PlayerName.text = user.GetDisplayUserName() is { Length: > 0 } name ? name : GlobalConstants.FormAccountSelectConstants.PlayerText;
        PlayerLevelCounter.text = L10N.ToDigitNumber(Level);
        MineralsCounter.CounterValue = PreviousMineralsCount >= 0 ? PreviousMineralsCount : model.VorrakMinerals;
        CoinsCounter.CounterValue = PreviuosCoinsCount >= 0 ? PreviuosCoinsCount : model.VorrakCoins;
        RedminsCounter.CounterValue = model.VorrakRedmin;
        ShowExp(model.VorrakExp);
        SetSmoothEnable(true);
        MoveIcons([model.VorrakExp, MineralsCounter.CounterValue, model.VorrakRedmin, CoinsCounter.CounterValue]);
    }

    public void AnimateReward(RewardType type, Vector2 screen_position, int items_count, Action? complete, Action? reward_item_animated_callback) =>
        Flights.Begin(type, screen_position, items_count, complete, reward_item_animated_callback);

    public void AnimateAchievementReward(IRewardSource widget, Action? complete) => Flights.Begin(widget, complete);

    public void StopAnimations()
    {
        BarHold.EndAll();
        Flights.Stop();
        // What was still in the air has been earned all the same.
        UpdateWidgets();
    }

    public void ChangeSpeed(float speed)
    {
        Flights.ChangeSpeed(speed);
        foreach (var icon in Icons)
            icon.Speed = speed;
    }

    public void SetSmoothEnable(bool enable)
    {
        foreach (var counter in (ReadOnlySpan<UISmoothTextCounter>)[MineralsCounter, RedminsCounter, CoinsCounter, ExpCounter])
            counter.EnableSmooth = enable;
        ExpScale.EnableSmooth = enable;
    }

    /// <summary>The Miles that lead from the player's level to the next one; 0 at the top.</summary>
    public static int ExpToNextLevel => RulesContext.Client.Config.GetVorrakExpLevels(Level)?.Get("ExpToNextLevel", 0) ?? 0;

    public static int Level => LibModel.Instance.VorrakLevel;

    Animator[] Icons => field ??= [expAnimator, mineralsAnimator, redminAnimator, coinsAnimator];

    protected override void OnCreated()
    {
        base.OnCreated();
        // What the player has had all along is there at once.
        SetSmoothEnable(false);
    }

    void ShowExp(int exp)
    {
        var range = ExpToNextLevel;
        if (range == shownRange && exp == ExpCounter.CounterValue)
            return;
        ExpCounter.Mask = "{0}/" + (range == 0 ? GlobalConstants.DialogStrings.MaxText : L10N.ToDigitNumber(range));
        // On a new level Miles count from the start.
        if (shownRange != null && (range != shownRange || exp < ExpCounter.CounterValue))
        {
            ExpCounter.ResetCounterValue();
            ExpScale.ResetValues();
        }
        shownRange = range;
        ExpCounter.CounterValue = exp;
        ExpScale.SetValue(exp, 0, range);
    }

    void MoveIcons(int[] values)
    {
        for (var i = 0; known != null && i < values.Length; i++)
            if (values[i] != known[i])
                // Miles begin anew on each level; that is no loss.
                Icons[i].Fire(i == 0 || values[i] > known[i] ? Plus : Minus);
        known = values;
    }
}
