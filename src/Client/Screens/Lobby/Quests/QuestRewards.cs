namespace Vorrak;

/// <summary>
/// The list of quests and Medals at work. New stars light up one after the other; what the player claims flies into the resources bar, and its row
/// makes room for the next.
/// </summary>
sealed class QuestRewards
{
    readonly AchievementsTool tool;
    readonly UIAchievementsContentWidget list;

    /// <summary>Their rewards have landed, and their rows still stand.</summary>
    readonly Queue<QuestDetails> paid = [];

    /// <summary>So many rewards fly. The list waits for them when it has nothing else to do.</summary>
    int inAir;

    bool isBusy, isWaiting, isOutdated;

    public QuestRewards(AchievementsTool tool, UIAchievementsContentWidget list)
    {
        (this.tool, this.list) = (tool, list);
        tool.Subscribe(list.ClaimEvent, GetQuestRewardHandler);
        tool.Subscribe(list.OptionalEvent, OptionalButtonClickHandler);
    }

    static QuestsHelper Quests => QuestsHelper.get;

    /// <summary>Shows the list as it is now, and celebrates what has been earned. While that goes on, it is only noted that something has changed.</summary>
    public void UpdateAchievements()
    {
        isOutdated = isBusy;
        if (isBusy)
            return;
        list.UpdateAchievementsScroll(Quests.Quests);
        if (!tool.IsOpen)
            return;
        SocialAPI.get.ReportProgress();
        var next = Quests.GetFirstUnclaimedAchievementIndex();
        if (next < 0)
            return;
        Begin();
        list.ResoreAnimationSpeed();
        var quest = Quests.Quests[next];
        list.ScrollTo(next, () => list.AnimateStars(quest, () => EndCelebration(quest)));
    }

    void EndCelebration(QuestDetails quest)
    {
        if (!tool.IsClosing)
        {
            if (!quest.Seen)
            {
                quest.Seen = true;
                new SeeQuestAction(RulesContext.Client, quest.Id).ExecuteAction(showMessage: false);
                // Without a star there was nothing to see; perhaps the next has one.
                isOutdated |= quest.Stars == 0;
            }
            if (Quests.CanAutoClaim(quest))
                isOutdated |= Quests.ClaimAchievement(quest.Id);
            list.RefreshWidget(quest);
        }
        GoOn();
    }

    // Whatever else the list is doing, what the player presses is his at once.
    void GetQuestRewardHandler(UIArenaAchievementWidget row)
    {
        if (row.Data is not { } quest)
            return;
        if (!isBusy)
        {
            Begin();
            isWaiting = true;
        }
        // Until it flies, the bar shows what the player had.
        bool isClaimed;
        using (BarHold.Now())
            isClaimed = Quests.ClaimAchievement(quest.Id);
        if (!isClaimed)
        {
            if (isWaiting)
                GoOn();
            return;
        }
        isOutdated = true;
        row.DisableClaimButton();
        inAir++;
        if (tool.View?.ResourcesTool is { } bar)
            bar.AnimateAchievementReward(row, Land);
        else
            Land();

        void Land()
        {
            inAir--;
            paid.Enqueue(quest);
            if (isWaiting)
                GoOn();
        }
    }

    /// <summary>One after the other the paid rows make room. Once nothing flies any more, the list is the player's again.</summary>
    void GoOn()
    {
        isWaiting = false;
        if (paid.TryDequeue(out var quest))
            MakeRoom(quest);
        else if (inAir > 0)
            isWaiting = true;
        else if (!tool.IsClosing)
            End();
    }

    void MakeRoom(QuestDetails quest)
    {
        if (quest.hiding && !tool.IsClosing && list.RowOf(quest) is { } row)
        {
            row.RefreshBase(quest);
            row.Hide(() => list.AnimateScrollCollapsing(row, row.root, Finish));
        }
        else
            Finish();

        void Finish()
        {
            if (quest.hiding)
            {
                Quests.RemoveRewardedNotRepeatableNotAlwaysVisible(quest);
                // Otherwise its place would stand empty until the last reward has landed.
                if (!tool.IsClosing)
                    list.UpdateAchievementsScroll(Quests.Quests);
            }
            quest.hiding = false;
            GoOn();
        }
    }

    static void OptionalButtonClickHandler(int quest)
    {
        if (Quests.ExecuteQuestWithId(quest))
            SocialConnectionHelper.get.ShowConnectionDialogIfNeeded();
    }

    void Begin()
    {
        isBusy = true;
        list.LockScroll();
        list.LockScrollTouches();
    }

    void End()
    {
        isBusy = false;
        list.UnlockScroll();
        list.UnlockScrollTouches();
        tool.UpdateAchievementsCounters();
        if (isOutdated)
            UpdateAchievements();
    }
}
