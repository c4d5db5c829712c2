namespace Vantorel;

/// <summary>The screens that a command may open. Each call does nothing where the lobby is not shown.</summary>
public interface IScreens
{
    /// <summary>The shop for the premium currency.</summary>
    void open_redmin_shop();

    /// <summary>The form in which a player without a name chooses one.</summary>
    void OpenLoginCheck();

    void OpenSquadInfo(int squadId);

    /// <summary>
    /// Calls a method of the active screen by the name that the configuration gives. A screen lists what may be called;
    /// any other name does nothing.
    /// </summary>
    void InvokeMethod(string method, bool removeChildTool, bool guiHandler);

    /// <summary>Presses a button on the active screen, or on the one of that class in front of it.</summary>
    void PushFormWidget(string form, string widget, string? tool);

    /// <param name="outside">Opens it in the system's browser, not in the game.</param>
    void showWebView(string url, bool outside);

    /// <summary>Puts a model into the lobby's cockpit, or takes it away.</summary>
    void SetSkin(int code, bool on, string? model, int place);

    /// <summary>Whether the player's settings allow the skin.</summary>
    bool IsSkinEnabled(string code);
}
