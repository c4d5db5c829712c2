using BattleReward = Vantorel.VorrakBattleAction.BattleReward;

namespace Vorrak;

/// <summary>Tells the server how a battle went. Nobody waits for its answer: the player's own world knows the rewards at once.</summary>
static class BattleReporting
{
    /// <returns>What the result shows of the rewards.</returns>
    public static List<ArenaShopData> Send(BattleProcessor battle, VorrakBattleAction report)
    {
        // It was made when the battle began, and counts for the day on which that ends.
        report.UpdateAtParameter();
        battle.AddBattleParametersToActionFromBattleProcessor(report);
        report.Enqueue();
        var possible = battle.IsFriendlyBattle() ? null : new VorrakGetBattleRewardsAction(report.Rules);
        possible?.Enqueue();
        MapView.SendActions(false);
        List<ArenaShopData> rewards = [];
        if (possible == null)
            return rewards;
        // The day may be over before the player comes home.
        report.Rules.Processor.Quests.CheckQuests(report.Changes, report.Parameters.Get("at", 0), sendRequestAndCommit: true);
        MapView.SendActions(false);
        Count(report);
        var isLesson = report.Parameters.GetValueOrDefault("lesson_id") is string { Length: > 0 };
        BattleRewards.FillRewardsList(isLesson ? report.Rewards : WithMissed(report.Rewards, possible.Rewards), rewards);
        if (LeagueAndCoins(report) is { } more)
            rewards.Add(more);
        return rewards;
    }

    /// <summary>Also lists the crate and the resource that the battle could have brought, but did not.</summary>
    public static List<BattleReward> WithMissed(List<BattleReward> earned, List<BattleReward> possible)
    {
        List<BattleReward> all = [.. earned];
        if (!all.Exists(reward => reward.PackCode > 0) && possible.Find(reward => reward.PackCode > 0) is { PackCode: > 0 } pack)
            all.Insert(0, pack with { Unavailable = true });
        if (possible.Find(reward => reward.Resource != null) is { Resource: { } missed } resource
            && !all.Exists(reward => reward.Resource?.Type == missed.Type))
            all.Add(resource with { Unavailable = true });
        return all;
    }

    static UIBattleResultWidget.RewardLeagueDataAndCoins? LeagueAndCoins(VorrakBattleAction report)
    {
        var (points, tokens, coins) = (LeagueHelper.GetLeaguePointsChange(report), LeagueHelper.GetTokensChange(report),
            report.ResourceDiff(nameof(ResourceType.coins), dry: false));
        return (points, tokens, coins) == (0, 0, 0) ? null : new() { Points = points, TokensChange = tokens, Coins = coins };
    }

    static void Count(VorrakBattleAction report)
    {
        if (Moved("current_arena") is var (oldArena, newArena))
        {
            StatUtils.get.statLevelEnd(oldArena);
            StatUtils.get.statLevelStart(newArena);
        }
        if (Moved("fame") is var (_, fame))
            StatUtils.get.statFameChange(fame, LibModel.Instance.Ours.Level);

        (int, int)? Moved(string name) => report.GetChange("user", "stats", name, dry: false) is { } change ? (change.OldValue, change.Value) : null;
    }
}
