namespace Vantorel;

/// <summary>Reports a battle. The battle adds what happened; the rules answer with the rewards. Scripts are spared the two long logs.</summary>
public sealed class VorrakBattleAction(RulesContext rules)
    : ActionBase(rules, "vorrak_battle", ("dont_send_to_lua", new List<object?> { "action_log", "battle_log" }))
{
    /// <summary>Something that a battle has earned: a resource, or a crate.</summary>
    public record struct BattleReward(CostValueType? Resource, int PackCode)
    {
        /// <summary>Shown as what the player has missed.</summary>
        public bool Unavailable { get; set; }
    }

    /// <summary>The crates won and the minerals, as the last dry run or else the real run has changed them.</summary>
    public List<BattleReward> Rewards
    {
        get
        {
            var rewards = new List<BattleReward>();
            foreach (var change in DryChanges ?? Changes ?? [])
                if (change is { Class: "user", Object: "stats", Name: "minerals" })
                    rewards.Add(new(new(change.Value - change.OldValue, ResourceType.minerals), 0));
                else if (change is { Class: GlobalConstants.WorldSections.VorrakPacks, Name: "pack_code" }
                    && GlobalConstants.WorldSections.HarvesterPacksIds.Contains(change.Object))
                    rewards.Add(new(null, change.Value));
            return rewards;
        }
    }

    /// <summary>The stars that went towards the next star pack.</summary>
    public int StarsForStarsPack =>
        (DryChanges ?? Changes)?.FirstOrDefault(change => change is
        {
            Class: GlobalConstants.WorldSections.VorrakPacks,
            Object: GlobalConstants.WorldSections.StarsPackId
        }) is { } stars
            ? stars.Value - stars.OldValue
            : 0;
}

public sealed class VorrakTestBattleAction(RulesContext rules) : ActionBase(rules, "vorrak_battle_test", ("test", true));

/// <summary>Asks what a battle could earn now. It only ever runs dry.</summary>
public sealed class VorrakGetBattleRewardsAction(RulesContext rules) : ActionBase(rules, "vx_get_battle_rewards")
{
    public List<VorrakBattleAction.BattleReward> Rewards
    {
        get
        {
            var rewards = new List<VorrakBattleAction.BattleReward>();
            if (Parameters.Map("result") is not { } result)
                return rewards;
            if (result.Get("minerals_reward", 0) is > 0 and var minerals)
                rewards.Add(new(new(minerals, ResourceType.minerals), 0));
            if (result.Get("pack_code", 0) is > 0 and var pack)
                rewards.Add(new(null, pack));
            return rewards;
        }
    }

    public override string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) =>
        base.Execute(true, sendAndCommit, doNotLogGets, clearDryWorld);
}

public sealed class ReturnFromBattleAction(RulesContext rules, bool pve) : ActionBase(rules, "return_from_battle", ("need_world", 1),
    ("opponent_uid", rules.Model.Session.OpponentUid), ("is_bot", rules.Model.Session.OpponentIsBot),
    ("is_squad_war", rules.Model.Session.IsSquadWarOpponent), ("is_pve", pve));

// Watching others.

public sealed class VorrakSpectatorJoin(RulesContext rules) : ActionBase(rules, ScanAction.SPECTATOR_JOIN_ACTION_NAME);
public sealed class VorrakSpectatorLeave(RulesContext rules) : ActionBase(rules, "spectator_leave");
public sealed class ReplayAction(RulesContext rules, int replayId, int replayDay, bool attackedByUs)
    : ActionBase(rules, "replay", ("replay_id", replayId), ("replay_day", replayDay), ("attack_by_us", attackedByUs));
public sealed class LoadReplaysAction(RulesContext rules, bool replays_by_us) : ActionBase(rules, "load_replays", ("replays_by_us", replays_by_us));
public sealed class IncReplayViewCountAction(RulesContext rules, string ident) : ActionBase(rules, "inc_replay_view_count", ("replay_ident", ident));
public sealed class IncReplaySharingCountAction(RulesContext rules, string ident) : ActionBase(rules, "inc_replay_sharing_count", ("replay_ident", ident));

/// <summary>Shows another player's lobby, or that of a squad.</summary>
public sealed class VisitAction : ActionBase
{
    public VisitAction(RulesContext rules, string visit_uid, string visit_name, bool is_bot, bool visit_squadbase, int visit_squad_id)
        : base(rules, "visit", ("visit_uid", visit_uid), ("visit_name", visit_name), ("is_bot", is_bot), ("visit_squadbase", visit_squadbase))
    {
        if (visit_squadbase)
            AddParameter("visit_squad_id", visit_squad_id);
    }
}

// Battles that the server lets a client fight again, to check them.

/// <param name="key">The access key, a setting.</param>
public sealed class BattleScanCheckRequest(RulesContext rules, string key) : ActionBase(rules, "battles_scan_check_request", ("key", key));

/// <summary>The result of such a battle. The battle adds its report.</summary>
public sealed class BattleScanCheckResult(RulesContext rules, string key) : ActionBase(rules, "battles_scan_check_result", ("key", key));
