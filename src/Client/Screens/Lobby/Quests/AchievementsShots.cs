namespace Vorrak;

/// <summary>Quests and Medals of a player in the middle of it all. With later moments, a star lights up.</summary>
sealed class QuestsShot : ScreenShot
{
    const int JustLooking = 104, Stargazer = 202;

    public override string Name => "screen-quests";

    protected override void Show() => Open();

    /// <summary>Opens the screen to somebody who has won a dozen evenings.</summary>
    internal static AchievementsTool Open(params ReadOnlySpan<int> feats)
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "practised");
        foreach (var (name, value) in (ReadOnlySpan<(string, int)>)[("wins", 12), ("packs_opened", 2), ("max_fame", 180)])
            rules.Model.Set("user", "stats", name, value);
        foreach (var feat in feats)
            rules.Model.Set(GlobalConstants.WorldSections.BattleAchievements, $"{feat}", $"{GoalPaths.g1}", (int)GoalStatus.Completed);
        // The tea steeps.
        rules.Model.Set("quests", $"{JustLooking}", "status", (int)QuestStatus.Finished);
        rules.Model.Set("quests", $"{JustLooking}", "reward", 1);
        // What begins in the first round can end in the second.
        for (var i = 0; i < 2; i++)
        {
            rules.Processor.Quests.CheckQuests(null, rules.ServerTimeSec, sendRequestAndCommit: true);
            rules.Processor.ProcessRequests(true);
        }
        rules.Model.Set("quests", $"{Stargazer}", "status", (int)QuestStatus.Finished);
        QuestsHelper.get.ResetQuests();
        QuestsHelper.get.Init();
        QuestsHelper.get.ClaimAchievement(Stargazer);
        var screen = new AchievementsTool(null);
        screen.SetupTool();
        return screen;
    }
}

/// <summary>Feats, some of which have a step to claim</summary>
sealed class FeatsShot : ScreenShot
{
    const int Deckhand = 50010, Whirl = 50003;

    public override string Name => "screen-feats";

    protected override void Show() => Open(Deckhand, Whirl);

    internal static AchievementsTool Open(params ReadOnlySpan<int> feats)
    {
        var screen = QuestsShot.Open(feats);
        screen.GetUIForm<UIFormUniversal>(static window => window.OnTabButtonClickEventHandler(window.TabButtons[1]));
        return screen;
    }
}

/// <summary>What a Watchlight can do, beside its Feat</summary>
sealed class WatchlightFeatShot : ScreenShot
{
    const float UntilItIsSeen = 2.5f;

    public override string Name => "screen-feats-watchlight";
    public override double After => 2 * UntilItIsSeen;

    protected override void Show()
    {
        var screen = FeatsShot.Open(AI.SECONDARY_TOWER_CODE);
        wzTimer.Wait(UntilItIsSeen, () => screen.GetInvariantContentObject<UIBattleAchievementsContentWidget>(static (feats, _) =>
            feats!.scroll.GetAllScrollWidgets().OfType<UIBattleAchievementWidget>().First(IsWatchlight).OnIconClick()));
    }

    static bool IsWatchlight(UIBattleAchievementWidget row) => row.Data!.Achievement.ActorCode == AI.SECONDARY_TOWER_CODE;
}
