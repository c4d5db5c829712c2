/*
 * Carries the rules' commands to the tool that is active in the lobby. The Lobby property looks
 * that tool up anew at each read and gives null outside the lobby, so a command that comes during
 * a battle or before App exists is dropped without an error. Skins go to the cockpit instead, and
 * web pages to the system.
 */
namespace Vantorel;

/// <summary>The screens that a command of the player may open.</summary>
sealed class ClientScreens : IScreens
{
    // Only the lobby takes orders.
    static ToolBase? Lobby => App.isInstantinated && App.get.VorrakBuilder() ? App.get.GetCurrentMapView()?.ActiveTool : null;

    public void open_redmin_shop() => Lobby?.GetLatestChildOrOurself().open_redmin_shop();

    public void OpenLoginCheck() => Lobby?.OpenLoginCheck();

    public void OpenSquadInfo(int squadId)
    {
        if (Lobby?.GetLatestChildOrOurself() is { } screen)
            SquadTool.Open(screen, squadId);
    }

    public void InvokeMethod(string method, bool removeChildTool, bool guiHandler)
    {
        if (guiHandler)
            Lobby?.InvokeMethodNullParams(method, removeChildTool);
        else
            Lobby?.InvokeMethodNoParams(method, removeChildTool);
    }

    public void PushFormWidget(string form, string widget, string? tool)
    {
        // Walks from the active tool down its children to the first whose class name equals the
        // given one exactly. With A holding B and "B" asked for, A is passed over and B gets the
        // widget. Without a name the active tool gets it; if no name fits, the walk ends at null
        // and nothing is pushed.
        var pressed = Lobby;
        while (pressed != null && tool != null && pressed.GetType().Name != tool)
            pressed = pressed.ChildTool;
        pressed?.PushFormWidget(form, widget);
    }

    /// <summary>The game shows no pages itself, so both ways lead to the system's browser.</summary>
    public void showWebView(string url, bool outside) => Etcetera.showWebView(url);

    public void SetSkin(int code, bool on, string? model, int place)
    {
        // Asked before the instance is touched, since a command may come before the lobby's
        // manager is set up. Without a cockpit nothing happens.
        if (ArenaLobbyMgr.Initialized)
            ArenaLobbyMgr.instance.Cockpit?.SetSkin(code, on, model, place);
    }

    public bool IsSkinEnabled(string code) => GraphicsSettingsTool.IsSkinEnabled(code);
}
