namespace Vantorel;

/// <summary>What the client's rules ask of the program around them.</summary>
sealed class ClientApplication(Texts texts) : IApplication
{
    ErrorTexts? errors;

    public AppState AppState => App.isInstantinated ? App.get.AppState : AppState.Loading;

    public int VersionNumber => BuildSettings.VERSION_NUMBER;

    public Platforms Platform => PlatformHelper.currentPlatform();

    public bool IsLevelByRarityOn => GraphicsSettingsTool.IsLevelByRarityOn;

    public string DeviceId => Engine.Device.Id;

    public bool TestNoConsume => DebugTool.TestNoConsume && Feature.IsItStage();

    public void SendRequest(SyncData.SystemRequest request, ActionType type) => Network.Send(request, type);

    public string Localize(string key, params IReadOnlyList<string> parameters) => texts.GetLocalizedOrInputValueWithParams(key, [.. parameters]);

    public string ToDigitNumber(int number) => texts.ToDigitNumber(number);

    public string? FormatActionErrorMessage(JsonMap error) => (errors ??= new(RulesContext.Client, texts)).FormatActionErrorMessage(error);

    public void ShowMessage(string text) => App.get.ShowMessage(text);
}
