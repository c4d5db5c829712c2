using Vorrak;

namespace Vantorel;

/// <summary>Quests and Medals of a player in the middle of it all. With later moments, a star lights up.</summary>
sealed class QuestsShot : ScreenShot
{
    public override string Name => "screen-quests";

    protected override void Show() => Open();

    /// <summary>Opens the screen to somebody who has won a dozen evenings.</summary>
    internal static AchievementsTool Open()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "practised");
        foreach (var (name, value) in (ReadOnlySpan<(string, int)>)[("wins", 12), ("packs_opened", 2), ("max_fame", 180)])
            rules.Model.Set("user", "stats", name, value);
        foreach (var (feat, step) in (ReadOnlySpan<(int, string)>)[(50010, "g1"), (50003, "g1")])
            rules.Model.Set(GlobalConstants.WorldSections.BattleAchievements, $"{feat}", step, (int)GoalStatus.Completed);
        // What begins in the first round can end in the second.
        for (var i = 0; i < 2; i++)
        {
            rules.Processor.Quests.CheckQuests(null, rules.ServerTimeSec, sendRequestAndCommit: true);
            rules.Processor.ProcessRequests(true);
        }
        QuestsHelper.get.ResetQuests();
        QuestsHelper.get.Init();
        var screen = new AchievementsTool(null);
        screen.SetupTool();
        return screen;
    }
}

/// <summary>Feats, some of which have a step to claim</summary>
sealed class FeatsShot : ScreenShot
{
    public override string Name => "screen-feats";

    protected override void Show() => QuestsShot.Open().GetUIForm<UIFormUniversal>(static window => window.OnTabButtonClickEventHandler(window.TabButtons[1]));
}
