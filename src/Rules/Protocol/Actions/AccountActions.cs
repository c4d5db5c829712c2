/*
 * Gives each account, social, notification, inbox and tutorial command a type of its own, which
 * hands the command's name and its named parameters to ActionBase. Making one only prepares it; it
 * takes effect when the caller runs it through the base's methods. The names in quotes are the
 * contract with the rules that answer, so they can't be renamed here alone. Two types do more than
 * pass values on: GetUserProfileAction leaves out what it wasn't given, and ProcessUrlAction
 * doesn't run at all while the base is being edited, returning an empty text instead.
 */
namespace Vantorel;

// Who the player is.

public sealed class SetHasNameAction(RulesContext rules) : ActionBase(rules, "set_has_name");
public sealed class SaveProfilePicAction(RulesContext rules, string profile_pic_url)
    : ActionBase(rules, "save_profile_pic", ("profile_pic_url", profile_pic_url));
public sealed class SaveSocialNameAction(RulesContext rules, string social_name) : ActionBase(rules, "save_social_name", ("social_name", social_name));

/// <summary>
/// Asks for a profile by name, by identifier or by both. With neither, the command goes out without
/// parameters.
/// </summary>
public sealed class GetUserProfileAction : ActionBase
{
    public GetUserProfileAction(RulesContext rules, string? userName, string? userUid) : base(rules, "get_profile")
    {
        // An empty name is left out rather than sent as empty text, so the rules can tell by the
        // parameter's absence that none was given.
        if (!string.IsNullOrEmpty(userName))
            AddParameter("user_name", userName);
        if (!string.IsNullOrEmpty(userUid))
            AddParameter("user_uid", userUid);
    }
}

// Social networks. These are sent only when they change something.

public sealed class SetFBLogin(RulesContext rules, int fb_id) : ActionBase(rules, "set_fb_login", ("fb_id", fb_id));
/// <summary>
/// The identifier is a number here while UserInfo keeps gc_id as text, so a caller that starts from
/// there must convert it first.
/// </summary>
public sealed class SetGCLogin(RulesContext rules, int gc_id) : ActionBase(rules, "set_gc_login", ("gc_id", gc_id));
public sealed class SetGPSLogin(RulesContext rules, int gps_id) : ActionBase(rules, "set_gps_login", ("gps_id", gps_id));
public sealed class SetXboxLogin(RulesContext rules, int xbox_id) : ActionBase(rules, "set_xbox_login", ("xbox_id", xbox_id));
public sealed class SetFBInvites(RulesContext rules, int invites_cnt) : ActionBase(rules, "set_fb_invites", ("fb_invites", invites_cnt));
public sealed class SetGPSInvites(RulesContext rules, int invites_cnt) : ActionBase(rules, "set_gps_invites", ("gps_invites", invites_cnt));
/// <summary>
/// Takes one friend's identifier, unlike the two invite commands above, which take a count.
/// </summary>
public sealed class SetTamsolInvites(RulesContext rules, string friend_id) : ActionBase(rules, "set_tamsol_invites", ("friend_id", friend_id));
/// <summary>
/// This and the three commands after it report that something has happened: the value is fixed at
/// 1, so they can set the mark but not clear it.
/// </summary>
public sealed class SetFBSharedInGame(RulesContext rules) : ActionBase(rules, "set_fb_shared_in_game", ("fb_shared_ingame", 1));
public sealed class SetGCSharedInGame(RulesContext rules) : ActionBase(rules, "set_gc_shared_in_game", ("gc_shared_ingame", 1));
public sealed class SetDailyReplayShared(RulesContext rules) : ActionBase(rules, "set_daily_replay_shared", ("every_day_replay_shared", 1));
public sealed class SetDailyRevengeDone(RulesContext rules) : ActionBase(rules, "set_daily_revenge_done", ("every_day_revenge_5_stars_done", 1));
/// <summary>
/// The count travels as max_binded_friends, a name that differs from the argument's.
/// </summary>
public sealed class SetBindedFriends(RulesContext rules, int friends_cnt) : ActionBase(rules, "set_binded_friends", ("max_binded_friends", friends_cnt));
/// <summary>
/// Carries no number: the command's name alone asks for the step, so running it twice asks for two
/// steps.
/// </summary>
public sealed class IncrementFBMsgCounterAction(RulesContext rules) : ActionBase(rules, "increment_fb_msg_counter");

/// <param name="uid">Who has invited the player.</param>
public sealed class SetReferrerAction(RulesContext rules, string uid) : ActionBase(rules, "set_referrer", ("inviter_name", uid));

public sealed class ExternalUidAction(RulesContext rules, string uid, string game, string info)
    : ActionBase(rules, "external_uid", ("uid", uid), ("game", game), ("info", info));

// Notifications.

/// <summary>The addresses under which notifications reach the player. Without one, the text is empty.</summary>
public sealed class SocialTokens(RulesContext rules, string? ios_token, string? android_token, string? fb_token, string? amazon_token,
    string? wp8_token, string? steam_token, string? macos_token)
    : ActionBase(rules, "social_tokens", ("ios_token", ios_token ?? ""), ("android_token", android_token ?? ""), ("fb_token", fb_token ?? ""),
        ("amazon_token", amazon_token ?? ""),
        ("wp8_token", wp8_token ?? ""), ("steam_token", steam_token ?? ""), ("macos_token", macos_token ?? ""), ("make_changes", 1));

/// <summary>
/// Neither this command nor the next says whom it concerns, as both go without parameters.
/// </summary>
public sealed class InitSteamRemotePushesAction(RulesContext rules) : ActionBase(rules, "init_steam_remote_pushes");
public sealed class SteamRemovePushesAction(RulesContext rules) : ActionBase(rules, "steam_remove_pushes");

// The running program.

public sealed class ProcessUrlAction(RulesContext rules, string full_url, string query)
    : ActionBase(rules, "process_url", ("full_url", full_url), ("query", query))
{
    /// <summary>The server takes a longer text for a fault of the game, which then starts anew. Links come from anywhere.</summary>
    public const int LongestText = 256;

    /// <summary>No link interrupts a player who is rearranging the base.</summary>
    public override string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) =>
        Rules.Application.AppState == AppState.BaseEditor ? "" : base.Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
}

/// <summary>
/// The status is a constant, so a caller can't report another one through this type.
/// </summary>
public sealed class SaveStatusAction(RulesContext rules)
    : ActionBase(rules, "save_integration_status", ("status", GlobalConstants.IntegrationConstants.IntegrationStatus1));

/// <summary>Begins the player's day. The rules leave under "begin_of_the_next_day" when the next one begins.</summary>
public sealed class SetDaysInRowCounterAction(RulesContext rules) : ActionBase(rules, "set_days_in_row_counter");

// Inbox, dialogs and the tutorial.

public sealed class ReloadInboxAction(RulesContext rules) : ActionBase(rules, "reload_inbox");
/// <summary>
/// Differs from ReloadInboxAction only by the command's name; what each does is decided where the
/// command is carried out.
/// </summary>
public sealed class UpdateInboxAction(RulesContext rules) : ActionBase(rules, "update_inbox");
public sealed class ShowDialogsAction(RulesContext rules, string scenario_name, int id)
    : ActionBase(rules, "execute_show_dialogs", ("scenario_name", scenario_name), ("id", id));
/// <summary>
/// Also passes need_world as 1, which the caller can't switch off.
/// </summary>
public sealed class SkipTutorialAction(RulesContext rules) : ActionBase(rules, "skip_tutorial", ("need_world", 1));
public sealed class FinishGenerationAction(RulesContext rules) : ActionBase(rules, "finish_generation");
