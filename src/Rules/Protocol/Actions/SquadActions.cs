/*
 * Names the commands about squads and sets the keys under which their arguments travel; running
 * them is left to ActionBase. Many types only pass their arguments on, while SetSquadLevelAction
 * and the donations also look values up in the configuration when they are built. CreateCost, Exp
 * and Minerals read the last dry run, so they need one before they can tell a cost or a gain:
 * minerals falling from 500 to 400 make a CreateCost of 100. IsSunday instead reads an answer that
 * has been put among the parameters.
 */
namespace Vantorel;

// Founding, finding and joining a squad.

public sealed class SquadCreateAction(RulesContext rules, string name, string description, int min_fame, SyncData.Badge badge, SquadType type)
    : ActionBase(rules, "squad_create", ("name", name), ("description", description), ("min_fame", min_fame), ("badge", badge), ("type", (int)type))
{
    /// <summary>What the last dry run took; null when it took nothing.</summary>
    public CostValueType? CreateCost =>
        GetChange("user", "stats", "minerals", dry: true) is { } change ? new(change.OldValue - change.Value, ResourceType.minerals) : null;
}

/// <summary>
/// The squad type is sent as its number, as when founding a squad, so renumbering SquadType changes
/// the meaning of both commands. The name is not among the settings sent here.
/// </summary>
public sealed class SquadChangeSettingsAction(RulesContext rules, string description, int min_fame, SquadType type, SyncData.Badge badge)
    : ActionBase(rules, "squad_change_settings", ("description", description), ("min_fame", min_fame), ("type", (int)type), ("badge", badge));
public sealed class SquadsSearchAction(RulesContext rules, string name_search) : ActionBase(rules, "squad_search", ("name_search", name_search));
public sealed class SquadsFindToJoinAction(RulesContext rules) : ActionBase(rules, "squad_find_to_join");
public sealed class SquadsGetInfoAction(RulesContext rules, int squadId) : ActionBase(rules, "squad_get_info", ("squad_id", squadId));
public sealed class SquadsJoinOpenAction(RulesContext rules, int squadId) : ActionBase(rules, "squad_join_open", ("squad_id", squadId));
public sealed class SquadsSendRequestAction(RulesContext rules, int squadId) : ActionBase(rules, "squad_send_request", ("squad_id", squadId));
/// <summary>
/// Both values are passed on as text, without being parsed here, whereas the other ways to join
/// take the id as a number.
/// </summary>
public sealed class JoinSquadByLinkAction(RulesContext rules, string squad_id, string squad_invite)
    : ActionBase(rules, "squad_join_by_link", ("squad_id", squad_id), ("squad_invite", squad_invite));
public sealed class AddFavouriteSquadAction(RulesContext rules, int squad_id) : ActionBase(rules, "add_favourite_squad", ("squad_id", squad_id));
public sealed class RemoveFavouriteSquadAction(RulesContext rules, int squad_id) : ActionBase(rules, "remove_favourite_squad", ("squad_id", squad_id));

// Its members and their ranks.

public sealed class SquadAcceptInviteAction(RulesContext rules, List<string> uids) : ActionBase(rules, "squad_accept_invite", ("uids", uids));
/// <summary>
/// Takes a list, as accepting does, so one command can answer several players; kicking and the
/// ranks below name a single uid.
/// </summary>
public sealed class SquadRejectInviteAction(RulesContext rules, List<string> uids) : ActionBase(rules, "squad_reject_invite", ("uids", uids));
public sealed class SquadInviteFriend(RulesContext rules, string friend_name) : ActionBase(rules, "squad_invite_friend", ("friend_name", friend_name));
public sealed class SquadKickAction(RulesContext rules, string uid) : ActionBase(rules, "squad_kick", ("uid", uid));
public sealed class SquadLeaveAction(RulesContext rules) : ActionBase(rules, "squad_leave");
/// <summary>
/// The rank lies in the command's name and not in a parameter, so each of these five types sends
/// nothing but the uid.
/// </summary>
public sealed class SquadMakeCommanderAction(RulesContext rules, string uid) : ActionBase(rules, "squad_make_commander", ("uid", uid));
public sealed class SquadMakeGeneralAction(RulesContext rules, string uid) : ActionBase(rules, "squad_make_general", ("uid", uid));
public sealed class SquadMakeMajorAction(RulesContext rules, string uid) : ActionBase(rules, "squad_make_major", ("uid", uid));
public sealed class SquadMakeSergeantAction(RulesContext rules, string uid) : ActionBase(rules, "squad_make_sergeant", ("uid", uid));
public sealed class SquadMakeRecruitAction(RulesContext rules, string uid) : ActionBase(rules, "squad_make_recruit", ("uid", uid));

/// <summary>
/// Sends the level together with the code that the configuration gives it. ExecuteAction builds the
/// command and leaves it to ExecuteImmediatelyIfChanges whether it goes out.
/// </summary>
public sealed class SetSquadLevelAction : ActionBase
{
    public SetSquadLevelAction(RulesContext rules, int level) : base(rules, "set_squad_level", ("squad_level", level))
    {
        // A missing configuration counts as an empty one, and entries that are not maps are passed
        // over. In both cases the constructor still succeeds.
        foreach (var record in (rules.Config.GetConfigSquadLevels() ?? []).Values.OfType<JsonMap>())
        {
            // A record without a "level" is read as level 0, so it can match only when 0 is asked
            // for.
            if (record.Get("level", 0) != level)
                continue;
            // With records of levels 1, 2 and 3 and codes 11, 12 and 13, level 3 adds 13. When no
            // record matches, the command carries "squad_level" alone; a matching record without a
            // code adds 0.
            AddParameter("squad_level_code", record.Get("code", 0));
            // Only the first matching record counts, which keeps the parameter from being added
            // twice.
            break;
        }
    }

    /// <summary>Tells the rules of the squad's level, if that is news to them.</summary>
    public static void ExecuteAction(RulesContext rules, int level) => new SetSquadLevelAction(rules, level).ExecuteImmediatelyIfChanges();
}

// Leagues and wars.

public sealed class VorrakGetLeagueDataAction(RulesContext rules) : ActionBase(rules, "league_squads");
public sealed class JoinLeagueAction(RulesContext rules) : ActionBase(rules, "join_league");
public sealed class SquadStartWarAction(RulesContext rules, int squadId) : ActionBase(rules, "squad_start_war", ("squad_id", squadId));
public sealed class SquadStopWarAheadOfScheduleAction(RulesContext rules, int squadId)
    : ActionBase(rules, "squad_stop_war_ahead_of_schedule", ("squad_id", squadId));
/// <summary>
/// The choice is sent both ways, so false is an explicit refusal and not a missing parameter.
/// </summary>
public sealed class SquadWarParticipateAction(RulesContext rules, bool preferToParticipateInWar)
    : ActionBase(rules, "squad_war_participate", ("participate", preferToParticipateInWar));
public sealed class SquadWarAttackAction(RulesContext rules, string opponent_uid) : ActionBase(rules, "squadwar_attack", ("squadwar_opponent", opponent_uid));

// Asking for cards and sending them. The server wants some values under two names.

public sealed class SendRequestAction(RulesContext rules, int card_code)
    : ActionBase(rules, "send_request", ("unit_code", card_code), ("message", $"{card_code}"));

/// <summary>
/// The limit is worked out while the command is built, and is 0 when the configuration has no such
/// card. The recipient's uid and the token each fill two parameters, so changing one of these
/// arguments changes both.
/// </summary>
public sealed class DonateUnitAction(RulesContext rules, int unit_code, string recipient_uid, string donor_name, string token)
    : ActionBase(rules, "donate_unit",
    ("limit_to_donate", rules.Config.Cards.GetCardItem(unit_code, 1)?.GetDonateLimit(rules.Config.Constants) ?? 0), ("unit_code", unit_code),
    ("recipient_uid", recipient_uid), ("recipient_name", recipient_uid), ("donor_name", donor_name), ("online_token", token), ("daily_donate_token", token))
{
    // What the player gets for it.
    public int Exp => MilesGained(dry: true);
    /// <summary>
    /// Together with Exp this tells the gain from the dry run, before the cards are really given.
    /// </summary>
    public int Minerals => ResourceDiff("minerals", dry: true);
}

/// <summary>
/// Unlike DonateUnitAction it sends no limit and the token only once, but adds a switch from the
/// configuration's constants. It offers Exp and no Minerals.
/// </summary>
public sealed class DonateUnitToSquadWarAction(RulesContext rules, int unit_code, string recipient_uid, string donor_name, string token)
    : ActionBase(rules, "donate_unit_to_squad_war",
    ("unit_code", unit_code), ("recipient_uid", recipient_uid), ("donor_name", donor_name),
    ("smooth_units_distribution", rules.Config.Constants.smooth_units_distribution), ("online_token", token))
{
    public int Exp => MilesGained(dry: true);
}

public sealed class ReceiveUnitAction(RulesContext rules, int unit_code, int action_id)
    : ActionBase(rules, "receive_unit", ("unit_code", unit_code), ("action_id", action_id));
/// <summary>
/// Carries the same parameters as ReceiveUnitAction; only the command's name tells the two apart.
/// </summary>
public sealed class ReceiveUnitToSquadWarAction(RulesContext rules, int unit_code, int action_id)
    : ActionBase(rules, "receive_unit_to_squad_war", ("unit_code", unit_code), ("action_id", action_id));

/// <param name="units">How many of each card have come.</param>
public sealed class TransferCardsFromOnline(RulesContext rules, JsonMap units) : ActionBase(rules, "transfer_cards_from_online", ("units", units));

public sealed class VorrakRefreshDonateLimitAction(RulesContext rules) : ActionBase(rules, "refresh_daily_donate_limit");

/// <summary>Asks whether it is the day on which epic cards may be asked for.</summary>
public sealed class IsSundayAction(RulesContext rules) : ActionBase(rules, "is_sunday")
{
    /// <summary>
    /// Gives false also while there is no result, or when the result is not a map or lacks the key.
    /// False alone therefore does not prove that an answer has come.
    /// </summary>
    public bool IsSunday => Parameters.TryGetValue("result", out var result) && result is JsonMap answer && answer.Get("is_sunday", false);
}

// Words.

public sealed class SendMessageToSquadAction : ActionBase
{
    /// <summary>
    /// The command's name goes to the base constructor, and the parameters follow one by one
    /// because each of them may be missing.
    /// </summary>
    public SendMessageToSquadAction(RulesContext rules, string? message, string? player_name) : base(rules, "send_message_to_squad")
    {
        if (!string.IsNullOrEmpty(message))
            AddParameter("message", message);
        if (!string.IsNullOrEmpty(player_name))
            AddParameter("name", player_name);
    }
}

/// <summary>Reports what somebody has written.</summary>
public sealed class MutePlayerAction(RulesContext rules, string muted_player_name, string muted_message)
    : ActionBase(rules, "mute_player", ("uid", null), ("name", muted_player_name), ("message", muted_message));

public sealed class CheckCCLvlAction(RulesContext rules, int level) : ActionBase(rules, "check_cc_lvl", ("lvl_to_check", level));
public sealed class SetLimitSeenForCCAction(RulesContext rules, string category) : ActionBase(rules, "set_limit_seen_for_cc", ("category", category));
