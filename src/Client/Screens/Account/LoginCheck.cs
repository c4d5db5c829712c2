using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets screens ask a player without a name for one.</summary>
public static class LoginCheck
{
    /// <param name="wish">What the player came for. With the name he gets it at once.</param>
    public static void open_login(this ToolBase tool, Action<MainVorrakBuilderTool>? wish = null)
    {
        tool.RemoveChildTool();
        tool.Open(new LoginInputTool(tool.View, rename: false) { Wish = wish });
    }

    /// <summary>Whether the player has a name. Who has learnt the game and has none is asked for it.</summary>
    /// <param name="wish">What the player came for. With the name he gets it at once.</param>
    public static bool OpenLoginCheck(this ToolBase tool, Action<MainVorrakBuilderTool>? wish = null)
    {
        if (!LibModel.Instance.TutorialCompleted())
            return false;
        var hasName = !string.IsNullOrEmpty(RulesContext.Client.User.userName);
        if (!hasName)
            tool.open_login(wish);
        return hasName;
    }

    /// <summary>Waits for the Bridge that comes after the present one, since the game starts anew with a name.</summary>
    internal static IEnumerator<Wait?> GoOn(Action<MainVorrakBuilderTool> wish)
    {
        var before = App.get.VorrakBuilderMapView;
        yield return Wait.While(() => App.get.VorrakBuilderMapView == before || !IncomingLinks.LobbyIsFree);
        // What the Bridge has to tell comes first.
        if (MainVorrakBuilderTool.TryGetMainVorrakBuilderTool() is { ChildTool: null } bridge)
            wish(bridge);
    }
}
