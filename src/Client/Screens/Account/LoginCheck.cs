namespace Vantorel;

/// <summary>Lets screens ask a player without a name for one.</summary>
public static class LoginCheck
{
    public static void open_login(this ToolBase tool)
    {
        tool.RemoveChildTool();
        var form = new LoginInputTool(tool.View, rename: false);
        form.SetupTool();
        tool.AddChildTool(form);
    }

    /// <summary>Whether the player has a name. Who has learnt the game and has none is asked for it.</summary>
    public static bool OpenLoginCheck(this ToolBase tool)
    {
        if (!LibModel.Instance.TutorialCompleted())
            return false;
        var hasName = !string.IsNullOrEmpty(RulesContext.Client.User.userName);
        if (!hasName)
            tool.open_login();
        return hasName;
    }
}
