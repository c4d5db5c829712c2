/*
 * Spreads one server answer over the state that the client shares: LibModel, its session facts and
 * squad cache, and UserInfo. Each public Fill method takes its own slice of the same SyncData and
 * can be called alone; the caller chooses which run and in what order. Order matters for
 * FillLeague, which compares its table with the squad info that FillSquad stores. Plain copies
 * overwrite the old value even when the answer brings nothing, while guarded ones keep it. Apart
 * from the streaming check, the methods expect answer.system to be present.
 */
namespace Vantorel;

/// <summary>Puts an answer of the server into the player's rules: the worlds, and all that stands beside them.</summary>
static class WorldFill
{
    static LibModel Model => LibModel.Instance;
    static SessionFacts Session => Model.Session;
    static SquadCache Squad => Model.Squad;
    static UserInfo User => UserInfo.Instance;

    /// <summary>What the answer carries of worlds. An opponent whose defence is only watched comes without one of ours.</summary>
    public static void FillWorlds(SyncData answer)
    {
        // An answer without a world leaves the present one in place, unless the opponent case
        // below replaces it.
        if (answer.world is { } world)
        {
            // Both names get the same object, so a change made through one is seen through the
            // other.
            Model.world = Model.our_world = world;
            // It has its own count of commands, and everything that was learnt of quests is of the last one.
            RulesContext.Client.Processor.ResetCommandCounter();
            RulesContext.Client.Onlines.Restart();
            Model.CheckOnlineSection(answer.system!.name, world, force: false);
        }
        // The visited world is checked under one fixed key, whoever its owner is.
        if (answer.visit_world is { } visited)
            Model.CheckOnlineSection("__VISIT_UID__", visited, force: true);
        // It requires that no world came, so it never undoes the assignment above.
        if (answer is { opponent: not null, world: null } && (answer.streaming_defence || answer.streaming_defence_sw))
        {
            // A bare world with an empty "user" map takes the place of the last one, so that no
            // stale world of ours stands beside the opponent.
            Model.world = Model.our_world = new() { ["user"] = new JsonMap() };
            // FillSession overwrites OpponentWorldId with whatever each answer says; this copy
            // outlasts answers that bring no such opponent.
            Session.OpponentWorldIdFromLastResponseWithOpponent = answer.system!.opponent_world_id;
        }
        (Model.opponent, Model.battle_trophies, Model.visit_world) = (answer.opponent, answer.battle_trophies, answer.visit_world);
    }

    /// <summary>
    /// Fields missing from the answer clear what an earlier one left, and CampaignDefence is always
    /// set back to false. Only the payment id and the login password are held over.
    /// </summary>
    public static void FillSession(SyncData answer)
    {
        var system = answer.system!;
        (Session.SessionId, Session.DemoBattle) = (system.session_id, system.demo_battle);
        (Session.AsteroidId, Session.MissionCode, Session.CampaignDefence) = (answer.asteroid_id, answer.mission_code, false);
        (Session.OpponentUid, Session.OpponentIsBot) = (system.opponent_uid, answer.opponent_is_bot);
        (Session.OpponentWorldId, Session.OpponentWorldCreatedAt) = (system.opponent_world_id, system.opponent_world_created_at);
        (Session.RevengeId, Session.RevengeDay) = (system.revenge_id, system.revenge_day);
        (Session.NeedBattleAction, Session.BattleId, Session.BattleUid) = (answer.replay_check_need_battle_action, answer.battle_id, answer.battle_uid);
        (Session.IsSquadWarOpponent, Session.IsSquadWarVisit) = (system.squadwar_opponent, answer.visit_squadbase);
        (Session.DownloadTime, Session.uid_token, Session.CanChangeName) = (system.download_time, answer.uid_token, system.can_change_name);
        // Null and empty text both keep the stored id; "a1" would replace it.
        Session.LastPaymentTransactionId = NotEmpty(answer.last_transaction_id) ?? Session.LastPaymentTransactionId;
        Session.SFLoginPassword = NotEmpty(answer.login_password) ?? Session.SFLoginPassword;
        Session.TakeRemoteConfig(answer.remote_config);

        // Null passes through unchanged, so the ?? of the callers treats it like empty text.
        // Blanks count as text.
        static string? NotEmpty(string? text) => text is "" ? null : text;
    }

    public static void FillReplay(SyncData answer)
    {
        (Session.ReplayId, Session.ReplayIdent, Session.HasReplay) = (answer.replay_id, answer.replay_ident, answer.system!.has_replay);
        (Session.ReplayDay, Session.ReplayAIVersion, Session.ReplayFixedCollect) = (answer.replay_day, answer.replay_ai_version, answer.replay_fixed_collect);
        (Session.ReplayAttackInfo, Session.ReplayLostUnits) = (answer.replay_attack_info, answer.replay_attack_info_destroyed);
        (Session.ReplayDamagePercent, Session.ReplayEarnedStars) = (answer.replay_damage_percent, answer.replay_stars);
        (Session.ReplayMinerals, Session.ReplayUranium, Session.ReplayGoldOre) = (answer.replay_minerals, answer.replay_uranium, answer.replay_gold_ore);
        (Session.ReplayEarnedMinerals, Session.ReplayEarnedUranium, Session.ReplayEarnedGoldOre) =
            (answer.replay_attacker_minerals, answer.replay_attacker_uranium, answer.replay_attacker_gold_ore);
        Session.ReplayEarnedCrystal = FormUtility.ConvertStringToCrystalType(answer.replay_crystal);

        (Session.ReplayAttackerName, Session.ReplayAttackerCCLevel, Session.ReplayAttackerStats) =
            (answer.replay_attacker_name, answer.replay_attacker_cc_level, answer.replay_attacker_stats);
        (Session.ReplayAttackerSquadName, Session.ReplayAttackerSquadBadge, Session.ReplayAttackerSquadLevel) =
            (answer.replay_attacker_squad_name, answer.replay_attacker_squad_badge, answer.replay_attacker_squad_lvl);
        Session.ReplayDefenderName = answer.replay_defender_name;
        (Session.ReplayDefenderSquadName, Session.ReplayDefenderSquadBadge, Session.ReplayDefenderSquadLevel) =
            (answer.replay_defender_squad_name, answer.replay_defender_squad_badge, answer.replay_defender_squad_lvl);
        // Called without looking at the streaming flags, since a replay needs the same battle log,
        // levels and fame as a watched defence.
        FillDefence(answer);
    }

    /// <summary>What is needed to watch an attack on somebody's defence.</summary>
    public static void FillStreamingDefenceData(SyncData answer)
    {
        // With neither flag set nothing is touched, so the battle data of an earlier answer stays.
        if (answer.streaming_defence || answer.streaming_defence_sw)
            FillDefence(answer);
    }

    static void FillDefence(SyncData answer)
    {
        (Session.ReplayLength, Session.DeployedUnits, Session.BattleLog) = (answer.system!.replay_length, answer.deployed_units, answer.battle_log);
        (Session.FullLog, Session.StreamingDefence, Session.CameraWaypoints) = (answer.full_replay, answer.streaming_defence, answer.camera_waypoints);
        (Session.ReplayAttackerLevel, Session.ReplayAttackerEarnedFame, Session.ReplayAttackerFameBeforeBattle) =
            (answer.replay_attacker_level, answer.replay_attacker_fame, answer.replay_attacker_fame_before_battle);
        (Session.ReplayDefenderLevel, Session.ReplayDefenderEarnedFame, Session.ReplayDefenderFameBeforeBattle) =
            (answer.replay_defender_level, answer.replay_defender_fame, answer.replay_defender_fame_before_battle);
    }

    public static void FillSquad(SyncData answer)
    {
        var (id, hasWorld) = (answer.system!.squad_id, answer.world != null);
        // Compared before the new id is stored below. With 5 in the cache, an answer with 7 and no
        // world counts as joining 7; the same change arriving with a world is not counted.
        var isOther = Squad.squadId != id;
        if (isOther && !hasWorld && id > 0)
            StatUtils.get.statJoinSquad(id);
        Squad.squadId = id;
        // Runs for each answer without a squad, not only for the one that tells of leaving.
        if (id == 0)
            SquadChatHelper.ResetLastChatMessageTimestamp();
        // Comes before the new squad data is stored, so that the reset cannot wipe it.
        if (isOther || hasWorld)
            Squad.ResetOurSquadInfo();
        Squad.OurSquadBasicInfo = answer.squad ?? Squad.OurSquadBasicInfo;
        FillSearch(answer, hasWorld);
        // The map is keyed by the id as text, so squad 7 is found under "7". If ours is missing
        // while it is still being loaded and nothing is held, the state goes back to EMPTY instead
        // of staying at LOADING.
        if (id > 0 && answer.squads?.GetValueOrDefault($"{id}") is { } ours)
        {
            Squad.OurSquadInfo = ours;
            SquadDataLoaderHelper.get.OurSquadInfoLoaded();
        }
        else if (Squad is { OurSquadInfoLoadingState: LoadingStateEnum.LOADING, OurSquadInfo: null })
            Squad.OurSquadInfoLoadingState = LoadingStateEnum.EMPTY;
        // Null means no news, and the list stays. Otherwise old entries give way to new ones of
        // the same key, which keeps keys unique: 5 and 7 held, 7 and 9 received, gives the old 5
        // and the new 7 and 9. With a world only the received ones remain.
        if (answer.squads == null)
            return;
        // A screen may show one squad while news of another come.
        Squad.Squads = new((hasWorld ? [] : Squad.Squads ?? []).Where(squad => !answer.squads.ContainsKey(squad.Key)).Concat(answer.squads));
        SquadDataLoaderHelper.get.SquadInfoLoaded();
    }

    static void FillSearch(SyncData answer, bool hasWorld)
    {
        // An empty result still counts as an answer and replaces the old one. Null keeps the old
        // one, unless a world came with it.
        if (answer.squad_search_results != null)
        {
            Squad.SquadSearchResults = answer.squad_search_results;
            SquadDataLoaderHelper.get.SquadsSearchResultsLoaded();
        }
        else if (hasWorld)
            Squad.ResetSquadsSearchResults();
        // Random results are handled apart from the search above, and a new world does not reset
        // them here.
        if (answer.squad_search_results_random == null)
            return;
        Squad.SquadSearchResultsRandom = answer.squad_search_results_random;
        SquadDataLoaderHelper.get.SquadsSearchRandomResultsLoaded();
    }

    public static void FillLeague(SyncData answer)
    {
        if (answer.leagues != null)
            LeagueHelper.ProcessLeagueResponse(answer.leagues);
        if (answer.league_squads != null)
        {
            // Any difference in score, up or down, asks for the squad anew: 1200 in the table
            // against 1150 held does so, equal scores do not.
            LeagueHelper.ProcessLeagueSquads(answer.league_squads);
            // The table may know more than the last news of the player's own squad.
            if (Squad.OurSquadInfo is { } ours && Array.Find(answer.league_squads, one => one.id == ours.id) is { } row
                && row.league_score != ours.GetLeagueScore())
                SquadDataLoaderHelper.get.GetSquadInfo(ours.id, force: true, our: false);
        }
        // Told once, after both parts are processed, even if the answer carries both.
        if (answer.leagues != null || answer.league_squads != null)
            LeagueHelper.LeagueInfoLoaded();
    }

    public static void FillUser(SyncData answer, JsonMap? world) => Model.ExecuteOnWorld(world, () =>
    {
        var system = answer.system!;
        (User.userName, User.displayName, User.xboxId) = (system.name, system.display_name, system.xbox_id);
        (User.visitUserName, User.visitDisplayName, User.visitXboxId) = (system.visit_username, system.visit_display_name, system.visit_xbox_id);
        User.visitUserLevel = system.visit_userlevel;
        User.RestVoice(system.global_chat_rest);
        (User.visitSquadName, User.visitSquadBadge, User.visitSquadLevel) = (system.visit_squad_name, system.visit_squad_badge, system.visit_squad_lvl);
        // Stays inside the delegate, because it reads the balances and level from the model, which
        // must be working on the given world at that moment.
        UpdateUserInfo();
    });

    /// <summary>Copies what screens show of the current world's player.</summary>
    public static void UpdateUserInfo()
    {
        (User.minerals, User.spice) = (Model.VorrakMinerals, Model.VorrakRedmin);
        (User.experience, User.level, User.fame) = (Model.VorrakExp, Model.VorrakLevel, Model.VorrakFame);
    }
}
