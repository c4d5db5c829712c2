namespace Vorrak;

/// <summary>
/// The list of quests and Medals at work. New stars light up one after the other; what the player claims flies into the resources bar, and its row
/// makes room for the next.
/// </summary>
sealed class QuestRewards
{
    readonly AchievementsTool tool;
    readonly UIAchievementsContentWidget list;
    bool isBusy, isOutdated;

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
        if (tool.IsClosing)
            return;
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
        End();
    }

    void GetQuestRewardHandler(UIArenaAchievementWidget row)
    {
        if (isBusy || row.Data is not { } quest)
            return;
        Begin();
        // Until it flies, the bar shows what the player had.
        bool isClaimed;
        using (BarHold.Now())
            isClaimed = Quests.ClaimAchievement(quest.Id);
        if (!isClaimed)
        {
            End();
            return;
        }
        isOutdated = true;
        row.DisableClaimButton();
        if (tool.View?.ResourcesTool is { } bar)
            bar.AnimateAchievementReward(row, () => MakeRoom(row, quest));
        else
            MakeRoom(row, quest);
    }

    void MakeRoom(UIArenaAchievementWidget row, QuestDetails quest)
    {
        if (quest.hiding && !tool.IsClosing)
        {
            row.RefreshBase(quest);
            row.Hide(() => list.AnimateScrollCollapsing(row, row.root, Finish));
        }
        else
            Finish();

        void Finish()
        {
            if (quest.hiding)
                Quests.RemoveRewardedNotRepeatableNotAlwaysVisible(quest);
            quest.hiding = false;
            if (!tool.IsClosing)
                End();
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
