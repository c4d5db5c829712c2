/*
 * Answers each call the rules make to the program around them with a neutral value, and reports
 * most calls that would have shown or sent something through Say, which writes to the log. One
 * object plays all six parts of Surroundings, so a single subclass can override members of several
 * parts and let them share state. Nearly all members are virtual for that purpose. Questions get
 * fixed answers such as false, null, an empty text or an empty list, so the rules go on as if no
 * network, league or server answer were there.
 */
namespace Vantorel;

/// <summary>
/// Stands around rules that run by themselves, on a server or in a test: nothing can be shown or sent there, and the log says once that
/// somebody has tried. Who needs a part of it overrides that. The game's program has no use for it.
/// </summary>
public class NoProgram : IApplication, IScreens, ISocialNetworks, IStatistics, IPushes, IReplayChannel
{
    /// <summary>
    /// Each read makes a new record, but its six parts are this same object, so an override in a
    /// subclass is reached through whichever part the rules call.
    /// </summary>
    public Surroundings Surroundings => new(this, this, this, this, this, this);

    // The application

    public AppState AppState { get; set; }
    /// <summary>
    /// Starts at 0 and keeps what is set, like AppState above; the values below are fixed unless a
    /// subclass overrides them.
    /// </summary>
    public int VersionNumber { get; set; }
    public virtual SyncData? LastResponse => null;
    public virtual Platforms Platform => Platforms.unknown;
    public virtual bool IsLevelByRarityOn => true;
    public virtual bool IsInLeague => false;
    public virtual bool TestNoConsume => false;
    public virtual string DeviceId => "";
    public virtual bool RealPaymentsOnStage => false;
    public virtual string? TakeExtraLuaCode() => null;
    /// <summary>
    /// The request is not kept and LastResponse stays null, so rules that wait for an answer get
    /// none. A subclass that plays the server has to override both.
    /// </summary>
    public virtual void SendRequest(SyncData.SystemRequest request, ActionType type) => Say("server connection", "requests of the rules are dropped");

    public virtual string ExecuteDelayedAction(JsonMap action, bool executeAtCmd)
    {
        // Only the log line is held to once; the text below is returned at every call, and the
        // action itself is not looked at.
        Say("application", "delayed actions do not run");
        return "no application";
    }

    public virtual void setNewPreferedIdAndRestart(string id) => Say("application", "the player cannot be switched");
    public virtual string GetLocalizedL10NInfo(string key) => "";
    /// <summary>
    /// The key comes back as it is and the parameters are dropped, so a test can see which text was
    /// asked for: Localize("a", ["5"]) gives "a".
    /// </summary>
    public virtual string Localize(string key, params IReadOnlyList<string> parameters) => key;
    public virtual string ToDigitNumber(int number) => TextHelper.GroupDigits($"{number}");
    public virtual string? FormatActionErrorMessage(JsonMap error) => null;
    public virtual void ShowMessage(string text) => Say("application", "messages are not shown");
    /// <summary>
    /// Nothing is logged here, unlike for the messages above, and the same holds for
    /// ClearInvitations and ResetConnectionFlag.
    /// </summary>
    public virtual void LeaveBreadcrumb(string text) { }
    public virtual void ClearInvitations() { }

    // Screens

    public virtual void open_redmin_shop() => Say("screens");
    public virtual void OpenLoginCheck() => Say("screens");
    public virtual void OpenSquadInfo(int squadId) => Say("screens");
    public virtual void InvokeMethod(string method, bool removeChildTool, bool guiHandler) => Say("screens");
    public virtual void PushFormWidget(string form, string widget, string? tool) => Say("screens");
    public virtual void showWebView(string url, bool outside) => Say("screens");
    public virtual void SetSkin(int code, bool on, string? model, int place) => Say("screens");
    /// <summary>
    /// True for any code, whatever SetSkin was told before, since SetSkin keeps nothing.
    /// </summary>
    public virtual bool IsSkinEnabled(string code) => true;

    // Social networks

    public virtual bool CheckConnection(SocialType type) => false;
    public virtual void ResetConnectionFlag() { }
    public virtual void ConnectToFacebookWithoutDialog() => Say("social networks");
    public virtual void ConnectToGCWithoutDialog() => Say("social networks");
    public virtual bool CanPresentMessageDialog => false;
    public virtual bool CanOpenMessenger => false;
    public virtual void InstallFBMessenger() => Say("social networks");
    public virtual void GCShareInGame() => Say("social networks");
    public virtual void FbShareInGame() => Say("social networks");
    public virtual void gcShareGameDialog() => Say("social networks");
    public virtual void fbShareGameDialog() => Say("social networks");
    public virtual void fbInviteDialog() => Say("social networks");
    public virtual void sendAndroidInviteFromCurrentUser() => Say("social networks");
    public virtual void post_achievement(string questId) => Say("social networks");
    public virtual void FindMatch() => Say("social networks");
    public virtual void incrementEvent(string eventId, int value) => Say("social networks");

    // Statistics

    public virtual void sendOneByFlag(Stat stat) => Say("statistics");
    public virtual void statSpendVirtualCurrency(string resourceName, int amount, SpendType type, int item_id, int buyingAmount) => Say("statistics");
    public virtual void sendLogin() => Say("statistics");
    public virtual void sendQuestFinished(int questId) => Say("statistics");
    public virtual void sendIAPPredict(string type) => Say("statistics");
    public virtual void configDownloadTimeFullUrl(string config, float time_in_ms) => Say("statistics");
    public virtual void sendDiskFull() => Say("statistics");
    public virtual void sendBatchSent(int commands_count) => Say("statistics");
    public virtual void sendSessionInvalid() => Say("statistics");
    public virtual void sendInBattle() => Say("statistics");
    public virtual void sendMaintenanceTime(int time) => Say("statistics");
    /// <summary>
    /// The send methods above store no records, so there is nothing to hand over. Each call makes a
    /// new list, which the caller may change.
    /// </summary>
    public virtual List<Stat> getAndFlushStats() => [];

    // Notifications and replays

    public virtual void RegisterPush(JsonMap parameters) => Say("notifications");
    public virtual void ResetPush(JsonMap parameters) => Say("notifications");
    public virtual void IncreaseSharingReplayCount(string ident) => Say("replay channel");
    public virtual void IncreaseViewCount(string ident) => Say("replay channel");

    /// <summary>
    /// Calls with the same words make the same line, so the log names the area and not the method:
    /// Say("screens") gives "There is no screens here: nothing happens."
    /// </summary>
    static void Say(string what, string so = "nothing happens") => wzLog.InfoOnce(nameof(RulesContext), $"There is no {what} here: {so}.");
}
