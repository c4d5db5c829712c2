/*
 * Answers what the rules ask and carries out what they order by passing each call on to App,
 * Network, the static helpers or the texts given to the constructor. Services.Start puts it into
 * the RulesContext. The only state of its own is the formatter for errors, made on first use.
 * AppState and LastResponse can be read before App exists; the members that go straight to App.get
 * make no such check.
 */
namespace Vantorel;

/// <summary>What the client's rules ask of the program around them.</summary>
sealed class ClientApplication(Texts texts) : IApplication
{
    ErrorTexts? errors;

    public AppState AppState => App.isInstantinated ? App.get.AppState : AppState.Loading;

    public SyncData? LastResponse => App.isInstantinated ? App.get.LastResponse : null;

    public int VersionNumber => BuildSettings.VERSION_NUMBER;

    public Platforms Platform => PlatformHelper.currentPlatform();

    public bool IsLevelByRarityOn => GraphicsSettingsTool.IsLevelByRarityOn;

    public bool IsInLeague => LeagueHelper.IsInLeague();

    /// <summary>
    /// The debug switch counts only on a stage; elsewhere this is false however the switch is set.
    /// </summary>
    public bool TestNoConsume => DebugTool.TestNoConsume && Feature.IsItStage();

    public string DeviceId => Engine.Device.Secret;

    public bool RealPaymentsOnStage => LaunchOptions.get.RealPaymentsOnStage;

    /// <summary>Testers change the scripts themselves: they lie in the content.</summary>
    public string? TakeExtraLuaCode() => null;

    public void SendRequest(SyncData.SystemRequest request, ActionType type) => Network.Send(request, type);

    public string ExecuteDelayedAction(JsonMap action, bool executeAtCmd) => App.get.ExecuteDelayedAction(action, executeAtCmd);

    public void setNewPreferedIdAndRestart(string id) => App.get.setNewPreferedIdAndRestart(id);

    public string GetLocalizedL10NInfo(string key) => texts.GetLocalizedL10NInfo(key);

    public string Localize(string key, params IReadOnlyList<string> parameters) => texts.GetLocalizedOrInputValueWithParams(key, [.. parameters]);

    public string ToDigitNumber(int number) => texts.ToDigitNumber(number);

    /// <summary>
    /// Made at the first error and kept. It cannot be made with this object, because Services.Start
    /// assigns RulesContext.Client only after this constructor has run.
    /// </summary>
    public string? FormatActionErrorMessage(JsonMap error) => (errors ??= new(RulesContext.Client, texts)).FormatActionErrorMessage(error);

    public void ShowMessage(string text) => App.get.ShowMessage(text);

    public void LeaveBreadcrumb(string text) => CrashReportHelper.LeaveBreadcrumb(text);

    public void ClearInvitations() => InviteToSquadHelper.Clear();
}
