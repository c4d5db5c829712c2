/*
 * Connects configured operation names to services outside the world model. Wrappers decide when a
 * hook runs: Real skips it in dry mode and on the server, Connected and Replay add a condition of
 * their own to Real, and Donation skips dry mode alone. Hooks under Real cannot return an error,
 * whereas donation hooks and scripts hand theirs back to the caller. Input comes partly from the
 * operation's parameters and partly from the command itself, so the two maps must not be mixed up.
 */
namespace Vantorel;

/// <summary>
/// Operations that reach beyond the world: screens, notifications, social networks, the squad, statistics, scripts.
/// Trying a command out must not open a screen or call a service, so most of them act in real runs only.
/// </summary>
static class ClientHooks
{
    /// <summary>
    /// Each name serves twice: with "_token" appended it is the command's key to read, and alone it
    /// is the object under "tokens" in the model.
    /// </summary>
    static readonly string[] TokenPlatforms = ["ios", "android", "fb", "amazon", "wp8", "steam"];

    /// <summary>
    /// An entry without a wrapper also runs in dry mode and on the server, so a new hook that
    /// touches screens or services needs Real or one of the wrappers built on it. Messages and
    /// pushes are merely queued in Notices here.
    /// </summary>
    public static readonly Dictionary<string, Operation> Table = new()
    {
        ["lua"] = c => c.Rules.Lua.execute(c.Params, c.Cmd),
        ["change_uid"] = ChangeUid,
        ["save_social_tokens"] = SaveSocialTokens,

        ["show_message"] = Real(c => c.Rules.Processor.Notices.SetShowMessage(c.Params)),
        ["register_push"] = Real(c => c.Rules.Processor.Notices.RegisterPush(c.Params)),
        ["reset_push"] = Real(c => c.Rules.Processor.Notices.ResetPush(c.Params)),
        ["stats"] = Real(SendStat),

        ["show_message_tool"] = Real(c => c.Rules.Application.ShowMessage(c.Rules.Application.GetLocalizedL10NInfo(c.Text("message")))),
        ["open_shop_category"] = Real(Guarded(OpenShopCategory)),
        ["name_base"] = Real(Guarded(c => c.Rules.Screens.OpenLoginCheck())),
        ["open_squad_info"] = Real(OpenSquadInfo),
        ["invoke_tool_method_no_prms"] = Real(InvokeToolMethod),
        ["push_form_button"] = Real(PushFormButton),
        ["open_url"] = Real(OpenUrl),

        ["fb_login"] = Real(c => c.Rules.Social.ConnectToFacebookWithoutDialog()),
        ["gc_login"] = Real(c => c.Rules.Social.ConnectToGCWithoutDialog()),
        ["gps_login"] = Real(c => c.Rules.Social.ConnectToGCWithoutDialog()),
        ["check_fb_messenger"] = Real(CheckMessenger),
        ["share_gc_ingame"] = Connected(SocialType.gc, s => s.GCShareInGame()),
        ["share_fb_ingame"] = Connected(SocialType.fb, s => s.FbShareInGame()),
        ["share_game_gc_dialog"] = Connected(SocialType.gc, s => s.gcShareGameDialog()),
        ["share_game_fb_dialog"] = Connected(SocialType.fb, s => s.fbShareGameDialog()),
        ["invite_fb_dialog"] = Connected(SocialType.fb, s => s.fbInviteDialog()),
        ["invite_gps_dialog"] = Connected(SocialType.gc, s => s.sendAndroidInviteFromCurrentUser()),
        ["post_achievement"] = Real(c => c.Rules.Social.post_achievement(StringUtils.TextForm(c.Cmd.GetValueOrDefault("quest_id")))),
        ["find_match"] = Real(c => c.Rules.Social.FindMatch()),
        ["gpgs_increment_event"] = Real(IncrementEvent),

        ["donate_to_recipient"] = Donation((o, c) => o.DonateToRecipientHelper(c.Params, c.Cmd)),
        ["donate_to_recipient_arena"] = Donation((o, c) => o.DonateToRecipientHelper(c.Params, c.Cmd)),
        ["donate_to_recipient_to_squad_war"] = Donation((o, c) => o.DonateToRecipientHelper(c.Params, c.Cmd)),
        ["donate_daily_limit_update"] = Donation((o, c) => o.UpdateDailyDonateLimitHelper(c.Params, c.Cmd)),
        ["sfs_create_request"] = Donation((o, c) => o.UpdateDonateRequest(c.Params, c.Cmd)),
        ["transfer_cards_from_online"] = Donation((o, c) => o.TransferCardsFromOnlineToWorld(c.Params, c.Cmd)),

        ["inc_replay_sharing_count"] = Replay((r, ident) => r.IncreaseSharingReplayCount(ident)),
        ["inc_replay_view_count"] = Replay((r, ident) => r.IncreaseViewCount(ident)),
    };

    // The server has neither screens nor networks.
    static Operation Real(Action<ModifierCall> hook) => c =>
    {
        // Both conditions are tested at each call, not when the table is built. A skipped hook
        // still counts as success, but an exception from a hook is not caught here.
        if (!c.Model.DryMode && !c.Rules.IsServer)
            hook(c);
        return null;
    };

    // These never fail their command.
    static Action<ModifierCall> Guarded(Action<ModifierCall> hook) => c => Guard.Run(() => hook(c));

    /// <summary>
    /// Without a connection to the network the operation does nothing and still succeeds.
    /// </summary>
    static Operation Connected(SocialType network, Action<ISocialNetworks> hook) => Real(c =>
    {
        if (c.Rules.Social.CheckConnection(network))
            hook(c.Rules.Social);
    });

    /// <summary>
    /// The server runs these too, since dry mode is the one thing tested, and the error that the
    /// hook returns becomes the operation's.
    /// </summary>
    static Operation Donation(Func<OnlineStateManager, ModifierCall, JsonMap?> hook) => c => c.Model.DryMode ? null : hook(c.Rules.Onlines, c);

    static Operation Replay(Action<IReplayChannel, string> hook) => Real(c =>
    {
        // The ident comes from the command, not from the parameters; an empty one skips the hook.
        if (StringUtils.TextForm(c.Cmd.GetValueOrDefault("replay_ident")) is not "" and var ident)
            hook(c.Rules.ReplayChannel, ident);
    });

    static JsonMap? ChangeUid(ModifierCall c)
    {
        // An empty or missing uid changes nothing. Any other is handed to the processor.
        if (c.Text("new_uid", "") is not "" and var uid)
            c.Rules.Processor.SetNeedNewUserId(uid);
        return null;
    }

    /// <summary>Keeps the one address under which notifications reach the player on each platform.</summary>
    static JsonMap? SaveSocialTokens(ModifierCall c)
    {
        foreach (var platform in TokenPlatforms)
        {
            // A platform with an empty token is passed over, which leaves its stored token
            // untouched.
            var token = StringUtils.TextForm(c.Cmd[$"{platform}_token"]);
            if (token == "")
                continue;
            // Logs the platform alone, because tokens must not reach the log; LoggedSecrets masks
            // them for the same reason.
            wzLog.Debug(nameof(LibModifiers), $"Sending {platform} ");
            // Removal comes before the write, so that the platform ends up with the new token
            // alone. The token itself is the key, with 1 as its value.
            c.Model.RemoveKey("tokens", platform, "", c.Cmd.Get("make_changes", 0) == 1);
            c.Model.Set("tokens", platform, token, 1);
        }
        return null;
    }

    static void SendStat(ModifierCall c)
    {
        // Splits at commas and drops unknown flags. If none remains, COLLECT is sent instead, so a
        // statistic never goes out without a flag.
        var flags = c.Text("flags", "").Split(',').Where(IsStatFlag).ToArray();
        c.Rules.Statistics.sendOneByFlag(new Stat
        {
            section = Part("section"),
            type = Part("type"),
            subtype = Part("subtype"),
            name = Part("name"),
            value = c.Int("v", 0),
            data = Part("data"),
            flags = flags.Length > 0 ? flags : [StatFlag.COLLECT],
        });

        // A missing parameter gives an empty text, but one that is present and not a text gives
        // null.
        string? Part(string key) => c.Params.TryGetValue(key, out var value) ? value as string : "";
    }

    static bool IsStatFlag(string flag)
    {
        var known = StatFlag.Exists(flag);
        // Splitting an empty text yields one empty entry, which is dropped without an error in the
        // log.
        if (!known && flag != "")
            wzLog.Error(nameof(LibModifiers), $"Error casting flag: {flag}");
        return known;
    }

    static void OpenShopCategory(ModifierCall c)
    {
        // Any category other than "supply" is ignored and the command still succeeds.
        if (c.Text("p1") == "supply")
            c.Rules.Screens.open_redmin_shop();
    }

    static void OpenSquadInfo(ModifierCall c)
    {
        // A squad id that is missing or no whole number opens nothing.
        if (int.TryParse(c.Text("squad_id", ""), out var squad))
            c.Rules.Screens.OpenSquadInfo(squad);
    }

    static void InvokeToolMethod(ModifierCall c)
    {
        // The method's name comes from the configuration, so renaming a method on the screens'
        // side can break an action without a compile error.
        if (InLobby(c) && c.Text("method", "") is not "" and var method)
            c.Rules.Screens.InvokeMethod(method, c.Params.Get("remove_child_tool", true), c.Params.Get("gui_handler", false));
    }

    static void PushFormButton(ModifierCall c)
    {
        var (form, widget) = (c.Text("form_name", ""), c.Text("widget_name", ""));
        // Form and widget are both required; an empty tool name is passed on as null.
        if (InLobby(c) && form != "" && widget != "")
            c.Rules.Screens.PushFormWidget(form, widget, c.Text("tool_name", "") is not "" and var tool ? tool : null);
    }

    static bool InLobby(ModifierCall c) => c.Rules.Application.AppState == AppState.VorrakBuilder;

    // The system opens whatever it is given, programs too: only what a browser or this game shows may pass.
    static void OpenUrl(ModifierCall c)
    {
        var url = c.Text("url", "");
        if (url == "")
            return;
        if (Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" or GameLink.Scheme)
            c.Rules.Screens.showWebView(url, TryGetAppOpenUrlParam(c.Cmd));
        else
            wzLog.Warn(nameof(LibModifiers), $"Not opened, since it is no web address: {url}");
    }

    /// <summary>
    /// False when the record or its key is missing. A value that is present must read as true or
    /// false, since bool.Parse throws on anything else, "1" included.
    /// </summary>
    static bool TryGetAppOpenUrlParam(JsonMap cmd) =>
        cmd.Map("inbox_params") is { } display && display.TryGetValue("app_open_url", out var outside) && bool.Parse(StringUtils.TextForm(outside));

    /// <summary>
    /// Goes with "check_messenger" in Checks, which fails while a messenger can be opened but the
    /// message dialog cannot be shown.
    /// </summary>
    static void CheckMessenger(ModifierCall c)
    {
        if (!c.Rules.Social.CanPresentMessageDialog)
            c.Rules.Social.InstallFBMessenger();
    }

    static void IncrementEvent(ModifierCall c)
    {
        // The switch is read from the command and is on by default, while the amount is a
        // parameter. The guard covers the service call alone, not the parsing before it.
        if (c.Cmd.Get("gpgs_increment", true) && int.TryParse(c.Text("value", ""), out var value))
            Guarded(_ => c.Rules.Social.incrementEvent(c.Text("event_id", ""), value))(c);
    }
}
