/*
 * Turns what happens in the game into records and hands them on. A sender names a path, Record
 * makes a Stat of it, and sendMassByFlag lets StatRouter distribute it by its flags; what comes
 * back as urgent goes to the router's Post. Collected records stay in the router until
 * getAndFlushStats takes them out. Some senders also, or only, call AnalyticsLogEvent, which
 * passes the event to Outside. DisableStats is asked on each of these ways, so a new one that
 * bypasses them has to ask it too. Paths serve as keys: changing a text in one starts a new
 * figure.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using Vantorel.Engine;
using static Vantorel.FirebaseWrapper;
using static Vantorel.StatFlag;

namespace Vantorel;

/// <summary>Counts what players do: one sender for each fact, whose path is what the server files it under.</summary>
public sealed class StatUtils : MonoSingleton<StatUtils>, IStatistics
{
    /// <summary>Preferences that hold seconds since 1970: the first launch, and from when the question for a review counts.</summary>
    public const string PREFS_KEY_INSTALLED = "installed", PREFS_KEY_INSTALLED_FOR_RATE = "installed_for_rate";

    readonly StatRouter router = new();
    bool predictedFailure, predictedPurchase;

    /// <summary>Nothing is collected, sent or written down.</summary>
    public static bool DisableStats { get; set; }

    /// <summary>
    /// Replacing it here also redirects the events of FirebaseWrapper and GAHelper, which ask this
    /// property at each use.
    /// </summary>
    public IOutsideStatistics Outside { get => router.Outside; set => router.Outside = value; }

    /// <summary>What waits for the next request to the server.</summary>
    public List<Stat> collected_stat { get => router.Collected; set => router.Collected = value; }

    /// <summary>
    /// False until trackLaunchStart finds no time of installation; from then on it holds as long as
    /// this object lives.
    /// </summary>
    [Given] public bool FirstLaunch { get; private set; }

    /// <summary>Under which the figures are filed. The identifier itself opens the account.</summary>
    public static string getStatsUID() => CryptoUtils.Pseudonym(UserInfo.Instance.uniqueIdentifier is { Length: > 0 } player ? player : UIDHelper.ODIN2());

    /// <summary>
    /// Tells the kind of machine and not the single one: the runtime identifier, such as win-x64,
    /// and the name of the graphics device.
    /// </summary>
    public static string deviceId() => $"{RuntimeInformation.RuntimeIdentifier}/{Gpu.Name}";

    // Any record

    public void sendOneByFlag(Stat stat) => sendMassByFlag([stat]);

    public void sendMassByFlag(IEnumerable<Stat> stats)
    {
        // The switch comes first, so a lazy sequence such as that of sendBenchmark is not even run
        // through. Without urgent records no request is made.
        if (!DisableStats && router.Distribute(stats) is { Count: > 0 } urgent)
            sendMassImmediately(urgent, null);
    }

    /// <summary>
    /// Goes past the flags: whatever is given here is posted. A null or empty uid means the
    /// player's pseudonym from getStatsUID; SendActivity names the device instead.
    /// </summary>
    public void sendMassImmediately(IEnumerable<Stat> stats, string? uid)
    {
        if (!DisableStats)
            router.Post(stats, string.IsNullOrEmpty(uid) ? getStatsUID() : uid);
    }

    [Given] public void sendOneImmediately(Stat stat) => sendMassImmediately([stat], null);

    [Given]
    public void sendCollectedImmediately()
    {
        // Asked before the list is taken, because getAndFlushStats empties it even if
        // sendMassImmediately then sends nothing.
        if (!DisableStats)
            sendMassImmediately(getAndFlushStats(), null);
    }

    public List<Stat> getAndFlushStats()
    {
        // A copy, since clearing the shared list would otherwise empty what the caller receives.
        List<Stat> taken = [.. collected_stat];
        flushCollectedStats();
        return taken;
    }

    public void flushCollectedStats() => collected_stat.Clear();

    // The program

    /// <summary>Notes when the game was first started here, and tells of the installation that once.</summary>
    public void trackLaunchStart()
    {
        var now = Text(DateTimeUtils.GetCurrentUNIXTimestamp());
        // The two times are kept apart, so the one for the review can be missing and set anew
        // without the installation being told again.
        if (!PlayerPrefsManager.HasKey(PREFS_KEY_INSTALLED_FOR_RATE))
            PlayerPrefsManager.SetString(PREFS_KEY_INSTALLED_FOR_RATE, now);
        // An entry that holds a time ends the method here, so later launches tell nothing.
        if (PlayerPrefsManager.GetString(PREFS_KEY_INSTALLED) != "")
            return;
        PlayerPrefsManager.SetString(PREFS_KEY_INSTALLED, now);
        FirstLaunch = true;
        sendInstalled();
    }

    /// <summary>Phones also tell by what others know them.</summary>
    public void sendInstalled()
    {
        // The first record is the one collected for the server; the second has no COLLECT and goes
        // only to the attribution service and the social network.
        List<Stat> installs =
            [Record("user", "sessions", "installs", "install_device", data: Device.Id), Record("install", "", "", "", 0, "", APPSFLYER, FB)];
        var isPhone = PlatformHelper.IPhonePlayer || PlatformHelper.IsAnyAndroid;
        if (PlatformHelper.IPhonePlayer && UIDHelper.IDFA != "")
            installs.Add(Record("user", "sessions", "installs", "install_idfa", data: CryptoUtils.Pseudonym(UIDHelper.IDFA)));
        if (isPhone && UIDHelper.ODIN != "")
            installs.Add(Record("user", "sessions", "installs", "install_odin", data: CryptoUtils.Pseudonym(UIDHelper.ODIN)));
        sendMassByFlag(installs);
    }

    public void sendAppActivateStarted() => SendActivity("activate_started", 1, "App activation started");

    /// <summary>
    /// The value is the clock times 1000 with the fraction cut off: 2.5 becomes 2500.
    /// </summary>
    public void sendAppActivateSuccess() => SendActivity("activate_success", (int)(Clock.RealNow * 1000), "App activation success");

    public void sendAppActivated()
    {
        SendActivity("activated", 1, "App activated. ");
        AnalyticsLogEvent("app_open");
    }

    public void sendAppDeactivated() => SendActivity("deactivated", 1, "App deactivated");

    public void sendCurrentIME() => Send("system", "app", "keyboard", "current", data: AndroidKeyboard.GetCurrentIME());

    // The screen on which names are chosen

    public void sendLoginInputStarted() => Send("system", "app", "keyboard", "login_input_started", data: AndroidKeyboard.GetCurrentIME());

    public void sendLoginInputCompletedSuccessfuly() =>
        Send("system", "app", "keyboard", "login_input_completed_successfuly", data: AndroidKeyboard.GetCurrentIME());

    public void sendLoginInputHasNotBeenInputed() =>
        Send("system", "app", "keyboard", "login_input_has_not_been_inputed", data: AndroidKeyboard.GetCurrentIME());

    public void sendDiskFull() => Send("system", "app", "storage", "full");

    public void sendLowMemory()
    {
        Send("prf", "client", "mem", "low_memory", data: deviceId());
        AnalyticsLogEvent("low_memory");
    }

    /// <summary>
    /// Whole kilobytes, by integer division: 1536 bytes are told as 1, and fewer than 1024 as 0.
    /// </summary>
    public void sendMemoryFreed(int bytes) => Send("prf", "client", "mem", "memory_freed", bytes / 1024, deviceId());

    public void sendMEM(int megabytes)
    {
        if (megabytes > 0)
            Send("prf", "client", "mem", "current", megabytes, deviceId());
    }

    /// <param name="fps">In thousandths.</param>
    public void sendFPS(int lod, int fps)
    {
        // One measurement goes out under two paths, by lod alone and by the player's level and
        // lod. Lod 2 at level 12 is filed under "lod2" first, then under "12" and "2".
        Send("prf", "client", "fps", "lod" + Text(lod), fps, deviceId());
        Send("prf", "fps", Text(UserInfo.Instance.level), Text(lod), fps, deviceId());
    }

    public void sendFormOpened(Type formType)
    {
        // The path holds the full type name, such as Vantorel.Statistics, so renaming or moving a
        // form's class starts a new figure. FullName is null for some generic types, which must
        // not be passed.
        Send("gui", "dialogs", formType.FullName!, "open");
        AnalyticsLogEvent("select_content", ("content_type", formType.FullName!));
    }

    public void sendFormClosed(Type formType) => Send("gui", "dialogs", formType.FullName!, "close");

    // The way to the server

    public void sendLogin() => Send("user", "sessions", "game", "login");

    public void sendSessionInvalid() => Send("user", "sessions", "game", "invalid");

    public void sendInBattle() => Send("user", "sessions", "game", "in_battle");

    public void sendBatchSent(int commands_count) => Send("processor", "commands", "total", "batch_sent", commands_count);

    public void sendMaintenanceTime(int time)
    {
        Send("system", "app", "activity", "maintenance", time);
        AnalyticsLogEvent("maintenance", ("time", Text(time)));
    }

    /// <summary>
    /// With GA alone the count goes to the outside statistics and is not collected for the server.
    /// </summary>
    public void sendWorldInResponseAndActionsInQueue() =>
        Send("system", "app", "game", "actions_in_queue_after_world", Network.Requests.actionQueueCount, "", GA);

    /// <summary>
    /// Ten times the milliseconds, rounded, keeps one decimal in a whole number: 12.34 is told as
    /// 123.
    /// </summary>
    public void configDownloadTimeFullUrl(string config, float time_in_ms) =>
        Send("config", "download", "full_url_time_10x", config, (int)MathF.Round(time_in_ms * 10));

    [Given]
    public void configDownloadTimeRelativeUrl(string config, float time_in_ms) =>
        Send("config", "download", "relative_url_time_10x", config, (int)MathF.Round(time_in_ms * 10));

    /// <summary>A value of the configuration that is changed from afar asks for it.</summary>
    public void sendRemoteConfigStatEvent(string key)
    {
        // The event bears the whole key, prefix included; SendStatForConfig calls this only when
        // the value reads as true.
        AnalyticsLogEvent(key);
        Send("client", "firebase", "rc_stat", key, data: null);
    }

    /// <summary>
    /// The flag replaces the default COLLECT, so the record goes to Post instead of waiting in the
    /// list.
    /// </summary>
    [Given] public void sendSFConnectionHttp() => Send("realtime", "sf", "connection", "http", 1, "", IMMEDIATELY);

    // Battles

    public void sendScanStats(string eventName, int eventNum, float timePassed)
    {
        Send("battle", "scan", eventName, DebugTool.AUTOPLAY ? "auto" : "player", eventNum, Text(timePassed), COLLECT, GA);
        AnalyticsLogEvent("scan", ("event_name", eventName), ("event_num", Text(eventNum)), ("time_passed", Text(timePassed)));
    }

    public void SendSFRoomError(int battleId, string? error) => Send("battle", "error", "server_error", "room_error", battleId, error);

    public void SendSFForceLeaveError(int battleId, string? error) => Send("battle", "error", "server_error", "force_leave", battleId, error);

    // The player's progress

    public void sendQuestFinished(int questId)
    {
        Send("user", "quests", "finished", Text(questId));
        AnalyticsLogEvent("unlock_achievement", ("achievement_id", questId));
    }

    public void statTutorialBegin() => AnalyticsLogEvent("tutorial_begin");

    /// <param name="battle">It belongs to the first battle, and not to the lobby.</param>
    public void SendTutorialStep(int stepId, string subType, string description, bool battle, bool started)
    {
        // Both ends of a step make a record, but only the start makes an event as well.
        Send("tutor", Text(stepId), subType, started ? "started" : "finished", 1, description);
        if (started)
            AnalyticsLogEvent("tutorial_step", ("step", stepId), ("started", "True"));
    }

    public void tutorialComplete()
    {
        // This record stands apart because its parameters are meant for the social network; its
        // value 0 arrives there as null.
        var social = Record("fb_mobile_tutorial_completion", "", "", "", 0, "", FB);
        social.parameters = new() { ["fb_success"] = "1" };
        sendMassByFlag([Record("tutor_completed", "", "", "", 0, "", APPSFLYER, COLLECT), social]);
        AnalyticsLogEvent("tutorial_complete");
    }

    /// <summary>
    /// The level in this event and the next is the arena; the player's own level goes into
    /// statLevelUp.
    /// </summary>
    public void statLevelStart(int arena) => AnalyticsLogEvent("level_start", ("level_name", Text(arena)));

    public void statLevelEnd(int arena) => AnalyticsLogEvent("level_end", ("level_name", Text(arena)));

    public void statLevelUp(int level) => AnalyticsLogEvent("level_up", ("level", level));

    public void statFameChange(int currentFame, int currentLevel) => AnalyticsLogEvent("post_score", ("score", currentFame), ("level", currentLevel));

    public void statJoinSquad(int squadId) => AnalyticsLogEvent("join_group", ("group_id", squadId));

    public void sharingReplay() => AnalyticsLogEvent("share", ("content_type", "share_replay"));

    public void shareGeneric() => AnalyticsLogEvent("share", ("content_type", "generic"));

    public void sharingInviteInGame() => AnalyticsLogEvent("share", ("content_type", "invite_in_game"));

    public void sharingInviteToSquad() => AnalyticsLogEvent("share", ("content_type", "invite_to_squad"));

    // Spending

    public void statPresentOffer(int code) => AnalyticsLogEvent("present_offer", ("item_id", code));

    public void statSpendVirtualCurrency(string resourceName, int amount, SpendType type, int item_id, int buyingAmount) =>
        AnalyticsLogEvent("spend_virtual_currency",
            ("item_name", item_id), ("virtual_currency_name", resourceName), ("value", buyingAmount), ("spend_type", $"{type}"));

    public void statEarnVirtualCurrency(string resourceName, int amount) =>
        AnalyticsLogEvent("earn_virtual_currency", ("virtual_currency_name", resourceName), ("value", amount));

    // The store

    public void inAppPaymentStarted(string product) => Send("payment", "inapp", "started", product);

    public void inAppPaymentEnded(string product) => Send("payment", "inapp", "ended", product);

    public void inAppPaymentError(string product, string error) => Send("payment", "inapp", "error", product, data: error);

    public void inAppPayment(string product, int cents) => Send("payment", "inapp", "currency", product, cents);

    public void inAppPaymentConsumed(string product) => Send("payment", "inapp", "consumed", product);

    public void inAppPaymentOldConsumeFound(string product) => Send("payment", "inapp", "old_non_consumed", product);

    /// <summary>The server has credited a purchase. In a rehearsal nothing was paid, unless somebody rehearses just that.</summary>
    public void inAppPaymentToConsumeFromServer(string product, int cents, float dollars)
    {
        // The switch is asked here because the social and attribution events below do not pass
        // through Send. On the stage nothing is told unless RealPaymentsOnStage is set.
        if (DisableStats || Feature.IsItStage() && !LaunchOptions.get.RealPaymentsOnStage)
            return;
        Send("payment", "inapp", "approved_currency", product, cents);
        StatRouter.SocialEvent("fb_mobile_purchase", dollars,
            new() { ["fb_currency"] = "USD", ["fb_content_id"] = product, ["fb_level"] = RulesContext.Client.Processor.cc_level() });
        Outside.AttributionEvent("af_purchase", new() { ["af_content_id"] = product, ["af_revenue"] = Text(dollars), ["af_currency"] = "USD" });
    }

    /// <summary>After a start anew both may be told once more.</summary>
    public void AllowIAPPredict() => predictedFailure = predictedPurchase = false;

    /// <summary>How often the premium currency was short before the player left ("fail") or bought some; each at most once a run.</summary>
    public void sendIAPPredict(string type)
    {
        // A reference to the field and not a copy: setting it below is what marks the prediction
        // as told. Any type other than "fail" uses the purchase mark.
        ref var told = ref type == "fail" ? ref predictedFailure : ref predictedPurchase;
        var rules = RulesContext.Client;
        if (told)
            return;
        told = true;
        // Whoever leaves before their world has come has bought nothing yet.
        var (bought, centre) = rules.Model.OurWorldLoaded
            ? (rules.Model.Ours.BoughtTotal, rules.Processor.cc_level())
            : (0, 1);
        Send("iap_predict", type, Text(bought), Text(centre),
            rules.Shortfalls.NotEnoughSpiceErrorsCount, rules.Shortfalls.FirstActionNotEnoughSpice);
        // The count starts over only when something was told, so a purchase told after a "fail"
        // counts just the shortfalls since then.
        rules.Shortfalls.ResetNotEnoughSpiceCounter();
    }

    /// <summary>
    /// The invariant culture keeps paths and figures alike on every machine: 1.5 is written "1.5",
    /// also where people use a comma.
    /// </summary>
    internal static string Text(IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);

    /// <summary>
    /// No flags means COLLECT; a caller that names any must add COLLECT itself if the record is to
    /// wait for the server. The default value 1 stands for one occurrence.
    /// </summary>
    internal static Stat Record(string section, string type, string subtype, string name, int value = 1, string? data = "", params string[] flags) =>
        new() { section = section, type = type, subtype = subtype, name = name, value = value, data = data, flags = flags.Length > 0 ? flags : [COLLECT] };

    internal void Send(string section, string type, string subtype, string name, int value = 1, string? data = "", params string[] flags) =>
        sendOneByFlag(Record(section, type, subtype, name, value, data, flags));

    // These come before anybody has logged in, so they are filed under the machine.
    void SendActivity(string name, int value, string logLine)
    {
        // Logged even when statistics are switched off; only what follows is skipped.
        wzLog.Info(this, logLine);
        if (DisableStats)
            return;
        var profile = DeviceFeatures.GetSystemInfoWithAdditinalData();
        // The record of the device carries the player's pseudonym too, so the two can be matched.
        profile["game_uid"] = getStatsUID();
        // The flags play no part, as this reaches Post without Distribute; while there is no
        // connection, the router can keep it until the login.
        sendMassImmediately([Record("system", "app", "activity", name, value, Json.Write(profile))], Device.Id);
    }
}
