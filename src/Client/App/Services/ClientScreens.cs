namespace Vantorel;

/// <summary>The screens that a command of the player may open.</summary>
sealed class ClientScreens : IScreens
{
    public void open_redmin_shop() => NotYet.Say("The shop does not open");

    public void OpenLoginCheck() => NotYet.Say("Players cannot choose their names");

    public void OpenSquadInfo(int squadId) => NotYet.Say("Squads have no page");

    public void InvokeMethod(string method, bool removeChildTool, bool guiHandler) => NotYet.Say("The lobby takes no orders of the configuration");

    public void PushFormWidget(string form, string widget, string? tool) => NotYet.Say("The lobby presses no buttons by itself");

    /// <summary>The game shows no pages itself, so both ways lead to the system's browser.</summary>
    public void showWebView(string url, bool outside) => Etcetera.showWebView(url);

    public void SetSkin(int code, bool on, string? model, int place) => NotYet.Say("The cockpit has no skins");

    public bool IsSkinEnabled(string code) => GraphicsSettingsTool.IsSkinEnabled(code);
}
