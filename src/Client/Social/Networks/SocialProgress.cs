/*
 * Posts scores, finished quests and quest progress to the networks, reading them from the player's
 * world and the rules' config. PostScores goes through a fixed table of boards, and PostScore
 * drops whatever can't be posted, with a line in the log for most reasons. PostQuests repeats
 * finished quests with a pause after each, while Report works out a percentage for every
 * configured quest of a posted type. Both choose types by IsPosted.
 */
using System.Globalization;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shows the networks what the player has reached.</summary>
/// <param name="mayPost">Nothing is posted before the logins of earlier runs were looked for.</param>
sealed class SocialProgress(SocialAPI_Impl_Interface networks, Func<bool> mayPost)
{
    const float BetweenPosts = 0.1f;

    static readonly string Tag = nameof(SocialAPI);

    /// <summary>
    /// Pairs each board with the key of its number under the user's stats. A new board needs a row
    /// here and also an entry in the leaderboard config under its enum name.
    /// </summary>
    static readonly (SocialAPI.Leaderboards Board, string Statistic)[] Scores =
    [
        (SocialAPI.Leaderboards.fame, "fame"),
        (SocialAPI.Leaderboards.pvp_wins, "wins"),
        (SocialAPI.Leaderboards.defense_wins, "win_defends"),
        (SocialAPI.Leaderboards.minerals_steal, "win_minerals"),
        (SocialAPI.Leaderboards.uranium_steal, "win_uranium"),
        (SocialAPI.Leaderboards.cc_destroyed_in_pvp, "destroyed_40100"),
        (SocialAPI.Leaderboards.units_donated_to_squad, "total_donated_units"),
        (SocialAPI.Leaderboards.hero_kill, "destroyed_heroes"),
        (SocialAPI.Leaderboards.ore_steal, "win_gold_ore"),
    ];

    static RulesContext Rules => RulesContext.Client;

    public void PostScores()
    {
        // Each would only warn that this edition has no list for it.
        if (!OutsideNetworks.get.Games.IsAvailable && !OutsideNetworks.get.Friends.IsAvailable)
            return;
        foreach (var (board, statistic) in Scores)
            PostScore(board, Rules.Model.GetFromOurWorldNoDry("user", "stats", statistic));
    }

    public void PostScore(SocialAPI.Leaderboards board, long score)
    {
        if (!mayPost())
            return;
        // A number cast to the enum without a member would turn into digits as text and find no
        // config, so it is reported here as an error.
        if (!Enum.IsDefined(board))
        {
            wzLog.Error(Tag, $"Board name for enum {(int)board} not found!");
            return;
        }
        // A score of 0 is dropped and 1 is the lowest that goes out.
        if (score < 1)
        {
            wzLog.Debug(Tag, $"Not posting <=0 score ({score}) for board {board}");
            return;
        }
        // The enum member's name is the key in the config, so renaming a member cuts its board
        // off.
        if (Rules.Config.GetConfigLeaderboardByName($"{board}") is not { } names)
        {
            wzLog.Debug(Tag, $"leaderboard not found: {board}");
            return;
        }
        var platform = PlatformHelper.CurrentPlatformForSocialFeatures();
        // Each platform has its own identifier for a board. One that is missing, empty or not a
        // string stops the post.
        if (names.GetValueOrDefault($"{platform}") is not string { Length: > 0 } name)
        {
            wzLog.Warn(Tag, $"No leaderboard '{board}' found for platform '{platform}'");
            return;
        }
        wzLog.Debug(Tag, $"Posting score {score} to leaderboard {board}, id: {name}");
        Job.make(networks.postLeaderboardScore(board, name, score));
    }

    /// <summary>
    /// The quest must be a whole number with a config and a type that IsPosted accepts. Each
    /// refusal is logged with its own reason, and the text itself, not the parsed number, goes to
    /// the network.
    /// </summary>
    public void PostQuest(string quest)
    {
        wzLog.Debug(Tag, $"Posting achievement: {quest}");
        if (!int.TryParse(quest, CultureInfo.InvariantCulture, out var code) || Rules.Config.GetConfigQuestByCode(code) is not { } config)
            wzLog.Warn(Tag, $"No config for quest: {quest}");
        else if (!config.TryGetValue("type", out var type))
            wzLog.Warn(Tag, $"Quest without a type! ID: {quest}");
        else if (IsPosted(type))
            Job.make(networks.postAchievement(quest, config));
        else
            wzLog.Debug(Tag, $"Not sending quest {quest} of type {type}");
    }

    /// <summary>All that are done, once more: the networks know which are new to them.</summary>
    public IEnumerator<Wait?> PostQuests()
    {
        if (Rules.Model.our_world?.Map(GlobalConstants.WorldSections.Quests) is not { } quests)
        {
            wzLog.Debug(Tag, "No active quests. Doing nothing");
            yield break;
        }
        // The world may change between two posts.
        foreach (var (code, quest) in quests.ToList())
        {
            // Anything that isn't a map, or whose status isn't Finished, is skipped without a
            // pause.
            if (quest is not JsonMap record || record.Get("status", 0) != (int)QuestStatus.Finished)
                continue;
            PostQuest(code);
            // The pause follows each finished quest, even one whose type PostQuest has refused.
            yield return Wait.Real(BetweenPosts);
        }
    }

    public void Report()
    {
        // Each is found out by a run of the rules, so nobody does it for nobody.
        if (!OutsideNetworks.get.Games.IsAvailable)
            return;
        wzLog.Debug(Tag, "Report achievements progress");
        if (Rules.Model.our_world?.Map(GlobalConstants.WorldSections.Quests) == null)
            return;
        // Goes through the quests of the config, not those in the player's world, so quests he
        // hasn't begun are reported too. The world is needed above only so that progress can be
        // worked out.
        foreach (var (key, _) in Rules.Config.Value<JsonMap>("quests") ?? [])
        {
            // The keys must be whole numbers: int.Parse throws on any other, and the quests after
            // it go unreported.
            var code = int.Parse(key, CultureInfo.InvariantCulture);
            if (Rules.Config.GetConfigQuestByCode(code) is not { } config || !config.ContainsKey("name"))
                wzLog.Error(Tag, $"Quest doesn't have config {code}");
            else if (!Enum.TryParse<QuestType>(config.GetValueOrDefault("type") as string, out _))
                wzLog.Error(Tag, $"Can not recognize quest type. Quest Id is {code}. type value is {config.GetValueOrDefault("type")}");
            else if (IsPosted(config["type"]))
                Job.make(networks.reportProgress(key, PercentOf(code)));
        }
    }

    /// <summary>
    /// The or belongs to the pattern, so both types still need a successful parse. A type that is
    /// null or not a string gives false.
    /// </summary>
    static bool IsPosted(object? type) =>
        Enum.TryParse<QuestType>(type as string, out var known) && known is QuestType.earn_redmin or QuestType.achievement;

    static int PercentOf(int quest)
    {
        var asked = new QuestProgress(Rules, quest);
        // Has to run before progress and target are read, as it is the run of the rules that finds
        // them.
        asked.TryOut();
        return Percent(asked.progress, asked.target);
    }

    /// <summary>
    /// Rounds down, so 7 of 9 gives 77, 999 of 1000 gives 99, and 100 appears only when the target
    /// is reached. Progress beyond the target counts as the target, and below zero as zero. A
    /// target of zero or less gives 0, which also avoids dividing by zero. The 100L makes the
    /// product a long: 30,000,000 times 100 would overflow an int.
    /// </summary>
    internal static int Percent(int progress, int target) => target <= 0 ? 0 : (int)(Math.Clamp(progress, 0, target) * 100L / target);
}
