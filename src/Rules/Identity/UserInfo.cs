namespace Vantorel;

/// <summary>
/// Who the player is: the identifier that opens the account on the server, the names, and whom the player visits.
/// The application fills the rest from the server's answers.
/// </summary>
public sealed class UserInfo(RulesContext rules)
{
    /// <summary>Set once the player has chosen among several accounts.</summary>
    public const string PREFS_KEY_ALREADY_CHOSEN_ACCOUNT = "already_chosen_account";

    /// <summary>The chosen language. It is kept without the prefix that other preferences get.</summary>
    public const string LOCALE_SET_KEY = "Current Locale";

    const string PreferredUserId = "prefered_user_id";
    const string UnreadableUserId = "prefered_user_id_unreadable";
    const string FormerUserIds = "former_user_ids";
    const string SuccessfulGcLogin = "had_successful_gc_login";

    string? preferredIdentifier;
    int voiceRestsTill;

    public static UserInfo Instance => RulesContext.Client.User;

    /// <summary>Whom the server knows; null until <see cref="restorePreferedIdentifier"/> is through. Nothing may talk to a server before.</summary>
    public string? uniqueIdentifier => admin_id != "" ? admin_id : preferredIdentifier;

    /// <summary>An identity from a link that holds for the rest of the run.</summary>
    public string admin_id { get; set; } = "";

    /// <summary>The account's name; null before one is chosen.</summary>
    public string? userName { get; set; }

    public string? displayName { get; set; }
    public string? xboxId { get; set; }
    public string? fb_id { get; set; }
    public string? gc_id { get; set; }

    /// <summary>The player may not write to everybody for a while.</summary>
    public bool global_chat_banned => rules.ServerTimeSec < voiceRestsTill;

    public int level { get; set; }
    public int experience { get; set; }
    public int fame { get; set; }
    public int minerals { get; set; }

    /// <summary>The premium currency.</summary>
    public int spice { get; set; }

    public string? visitUserName { get; set; }
    public string? visitDisplayName { get; set; }
    [Given] public string? visitXboxId { get; set; }
    [Given] public int visitUserLevel { get; set; }
    [Given] public string? visitSquadName { get; set; }
    [Given] public int visitSquadLevel { get; set; }
    public SyncData.Badge? visitSquadBadge { get; set; }

    // Nobody counts these any more; panels and prices that still name them see 0.
    public int uranium => 0;
    public int gold_ore => 0;
    public int energy => 0;
    public int GetCrystals(CrystalType type) => 0;

    public bool had_successful_gc_login
    {
        get
        {
            var had = rules.Preferences.GetInt(SuccessfulGcLogin) == 1;
            wzLog.Debug(this, $"Getting had_successful_gc_login: {had}");
            return had;
        }
        set
        {
            wzLog.Debug(this, $"Setting had_successful_gc_login to: {value}");
            rules.Preferences.SetInt(SuccessfulGcLogin, value ? 1 : 0);
        }
    }

    /// <param name="seconds">0 ends the rest.</param>
    public void RestVoice(int seconds) => voiceRestsTill = rules.ServerTimeSec + seconds;

    public bool CheckOurNameOrUid(string? name_or_uid) => name_or_uid != null && (name_or_uid == uniqueIdentifier || name_or_uid == userName);

    public string? GetDisplayUserName() => string.IsNullOrEmpty(displayName) ? userName : displayName;

    [Given] public string? GetVisitDisplayUserName() => string.IsNullOrEmpty(visitDisplayName) ? visitUserName : visitDisplayName;

    /// <summary>Finds out who plays on this machine; a first start makes a new player. Then goes on with the callback.</summary>
    public void restorePreferedIdentifier(Action cb)
    {
        if (!rules.Preferences.HasKey(PreferredUserId))
        {
            SetODIN2Id(cb);
            return;
        }
        var stored = rules.Preferences.GetStringEncrypted(PreferredUserId);
        preferredIdentifier = stored;
        if (!string.IsNullOrEmpty(stored))
        {
            // The identifier itself opens the account, so no log line may hold it.
            wzLog.Debug(this, "Restored user uid");
            cb();
            return;
        }
        wzLog.Warn(this, "Restored user id is null");
        KeepUnreadable();
        SetODIN2Id(cb);
    }

    /// <summary>Makes the machine's own identifier the player's.</summary>
    public void SetODIN2Id(Action cb)
    {
        setPreferedUserId(rules.Application.DeviceId, () =>
        {
            wzLog.Debug(this, "Created new uid");
            cb();
        });
    }

    /// <summary>Makes the player somebody else, at once and for the next starts.</summary>
    public void setPreferedUserId(string user_id, Action cb)
    {
        // Nobody else knows it, and the account that it opens may have come far.
        if (preferredIdentifier is { Length: > 0 } former && former != user_id)
            rules.Preferences.SetStringEncrypted(FormerUserIds, $"{rules.Preferences.GetStringEncrypted(FormerUserIds)} {former}".Trim());
        preferredIdentifier = user_id;
        rules.Preferences.SetStringEncrypted(PreferredUserId, user_id);
        wzLog.Debug(this, "Updated prefered user_id in preferences");
        cb();
    }

    /// <summary>For testers: only who the player is stays, since nothing else may open the account.</summary>
    public void ForgetPreferences()
    {
        var unreadable = rules.Preferences.GetString(UnreadableUserId);
        rules.Preferences.DeleteAll();
        if (unreadable != "")
            rules.Preferences.SetString(UnreadableUserId, unreadable);
        setPreferedUserId(preferredIdentifier!, rules.Preferences.Save);
    }

    // What cannot be deciphered now may open an account that the player has switched to: it must not be lost.
    void KeepUnreadable()
    {
        if (rules.Preferences.GetString(PreferredUserId) is not "" and var stored)
            rules.Preferences.SetString(UnreadableUserId, stored);
    }
}
