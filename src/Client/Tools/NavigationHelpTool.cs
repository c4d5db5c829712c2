namespace Vantorel;

/// <summary>Tells a player with a gamepad what its buttons do on the present screen. No gamepad is read yet, so it has nothing to show.</summary>
public sealed class NavigationHelpTool() : ToolBase(null)
{
    public void SetupForBattle() => Say();

    public void SetupForBuilder() => Say();

    public void HideNavigation() => CloseUIForms();

    static void Say() => wzLog.InfoOnce(nameof(NavigationHelpTool), "There is no help for gamepads yet.");
}
