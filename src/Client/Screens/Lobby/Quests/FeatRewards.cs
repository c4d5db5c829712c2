/*
 * Builds the rows of Feats, leads the player to the first reward and carries out his claim.
 * UpdateBattleAchievements starts a round: it fills the list, locks it and scrolls, then Celebrate
 * plays the stars, readies the button and unlocks. A claim locks the list again, lets the reward
 * fly and comes back through GoOn and Renew to a new round. The steps in between ask
 * tool.IsClosing, because an animation can end after the screen has begun to close.
 */
using Vantorel.Engine;
using static Vantorel.GlobalConstants.AchievementConstants;
using RewardType = Vantorel.UIRewardItem.RewardType;
using State = Vorrak.BattleAchievementData.StateInDeck;

namespace Vorrak;

/// <summary>
/// The list of Feats at work: those of the present deck first. It goes to the first one with a step to claim and lets its star light up; the player can
/// claim that step, and then the next.
/// </summary>
sealed class FeatRewards
{
    const int Beacon = AI.MAIN_TOWER_CODE, Watchlight = AI.SECONDARY_TOWER_CODE;

    readonly AchievementsTool tool;
    readonly UIBattleAchievementsContentWidget list;

    public FeatRewards(AchievementsTool tool, UIBattleAchievementsContentWidget list)
    {
        (this.tool, this.list) = (tool, list);
        tool.Subscribe(list.ClaimEvent, BattleAchievementClaimHandler);
        tool.Subscribe(list.CardInfoEvent, CardInfoHandler);
        tool.Subscribe(list.TargetCardInfoEvent, TargetCardInfoHandler);
    }

    static BattleAchievementsHelper Feats => SharedBattleAchievements;

    public void UpdateBattleAchievements()
    {
        var data = GetBattleAchievementsData();
        // The index counts the headings too, as the list does; it is -1 when no row has a reward.
        var first = data.FindIndex(static row => !row.IsSeparator && row.Achievement.GetReward() != null);
        list.UpdateScroll(data);
        // This also frees the list after a claim: Renew comes here with it still locked.
        if (first < 0 || !tool.IsOpen)
        {
            Unlock();
            return;
        }
        Lock();
        list.ResoreAnimationSpeed();
        list.ScrollTo(first, () => Celebrate(data[first]));
    }

    static List<BattleAchievementData> GetBattleAchievementsData()
    {
        var feats = Feats.ActiveAchievements.ConvertAll(static feat => new BattleAchievementData { Achievement = feat, State = StateOf(feat) });
        // Sorting by state keeps each group together, so one heading before its first row is
        // enough. Two active Feats and one closed give heading, Feat, Feat, heading, Feat, and a
        // reward on the closed one is found at index 4.
        feats.Sort(static (one, other) => (one.State, one.Achievement.ActorCode).CompareTo((other.State, other.Achievement.ActorCode)));
        // Counted before the headings go in, for the heading of this group has State.active too.
        var inDeck = L10N.Format(InActiveDeckFormat, [feats.Count(static feat => feat.State == State.active)]);
        foreach (var (state, title) in (ReadOnlySpan<(State, string)>)[(State.active, inDeck), (State.opened, Opened), (State.closed, Closed)])
            if (feats.FindIndex(feat => feat.State == state) is >= 0 and var place)
                feats.Insert(place, new() { IsSeparator = true, SeparatorTitle = title, State = state });
        return feats;
    }

    // The lights stand in every battle, though nobody has a card for them.
    static State StateOf(BattleAchievement feat) =>
        Feats.IsCardFromAchievementInActiveDeck(feat) ? State.active
        : UIBattleAchievementWidget.GetCardIconCode(feat.ActorCode) is var card && (IsLight(card) || RulesContext.Client.Cards.CardIsFound(card)) ? State.opened
        : State.closed;

    static bool IsLight(int card) => card is Beacon or Watchlight;

    void Celebrate(BattleAchievementData feat)
    {
        if (tool.IsClosing)
            return;
        // The list is locked by now, so giving up without a row must unlock it.
        if (list.GetWidget(feat) is not { } row)
        {
            wzLog.Warn(tool, "_battleAchievementWidget == null");
            Unlock();
            return;
        }
        row.AnimateStars(() =>
        {
            if (tool.IsClosing)
                return;
            if (Feats.TryAutoClaimGoal(feat.Achievement.ActorCode))
            {
                UpdateBattleAchievements();
                return;
            }
            // By the time the stars end the row may hold another Feat, whose button is not to be
            // touched.
            if (row.Data == feat)
                row.EnableClaimButton();
            Unlock();
        });
    }

    void BattleAchievementClaimHandler(GoalData goal)
    {
        if (list.RowOf(goal.actor_code) is not { } row || row.Data!.Achievement.GetReward() is not { } reward)
            return;
        // Until it flies, the bar shows what the player had.
        using (BarHold.Now())
        {
            // A failed claim returns before Lock, so the list and the button stay as they were.
            if (!tool.ExecuteAction(new GetBattleAchievementRewardAction(RulesContext.Client, goal.actor_code, goal.path), showMessage: true))
                return;
            MapView.SendActions(true);
            Feats.UpdateGoalForActor(goal.actor_code, goal.path);
        }
        Lock();
        row.DisableClaimButton();
        if (tool.View?.ResourcesTool is { } bar)
            bar.AnimateReward(RewardType.redmin, row.ClaimButton.rectTransform.MiddleOnScreen(), reward.Value, () => GoOn(goal.actor_code));
        else
            GoOn(goal.actor_code);
    }

    void GoOn(int feat)
    {
        if (tool.IsClosing)
            return;
        // Only a Feat marked Rewarded whose row is still there is hidden and collapsed; otherwise
        // the new round starts at once.
        if (!Feats.Achievements[feat].Rewarded || list.RowOf(feat) is not { } row)
        {
            Renew();
            return;
        }
        row.ShowCompletedText();
        row.Hide(() =>
        {
            if (!tool.IsClosing)
                list.AnimateScrollCollapsing(row, row.root, Renew);
        });
    }

    void Renew()
    {
        if (tool.IsClosing)
            return;
        UpdateBattleAchievements();
        tool.UpdateAchievementsCounters();
    }

    void CardInfoHandler(UIBattleAchievementWidget row) =>
        ShowCard(UIBattleAchievementWidget.GetCardIconCode(row.Data!.Achievement.ActorCode), row.CardUpPopupMarker, row.CardBottomPopupMarker,
            row.CardPopupPivotValue);

    void TargetCardInfoHandler(UIBattleAchievementWidget row)
    {
        var feat = row.Data!.Achievement;
        var card = UIBattleAchievementWidget.GetCardIconCode(feat.TargetCode);
        // Code 0 stands for no certain card, so a message names the kind of target instead.
        if (card == 0)
            tool.ShowMessage(feat.TargetOnlyBuildings ? AnyBuildings : AnyUnits);
        else
            ShowCard(card, row.TargetCardUpPopupMarker, row.TargetCardBottomPopupMarker, row.TargetCardPopupPivotValue);
    }

    void ShowCard(int card, UIRect above, UIRect below, float pivot)
    {
        if (IsLight(card))
        {
            // In a window 1080 high a marker at 400 is low, as 400 <= 540: the popup hangs on that
            // marker with its arrow at the bottom. At 700 it takes the other marker, arrow on top.
            var isLow = above.MiddleOnScreen().Y <= Window.Height / 2f;
            tool.ShowUniversalPopup<UIProfileTowerInfoPopupContentWidget>(popup => popup.Refresh(SharedBattleTables.Actors.GetActorConfig(card, 1)!),
                isLow ? UIUniversalPopupWidget.ArrowPosition.bottom : UIUniversalPopupWidget.ArrowPosition.top, isLow ? above : below, pivot);
        }
        else if (!RulesContext.Client.Cards.CardIsFound(card))
            tool.ShowMessage(Closed, MessageDetailsType.Critical);
        else
            tool.Open(new CardInfoTool(tool.View, card, cardLevel: 1, dontShowProgress: true));
    }

    /// <summary>
    /// Whatever locks has to reach Unlock or a new round later, or the list stays stuck; only a
    /// closing screen may stop halfway.
    /// </summary>
    void Lock()
    {
        list.LockScroll();
        list.LockScrollTouches();
    }

    void Unlock()
    {
        list.UnlockScroll();
        list.UnlockScrollTouches();
    }
}
