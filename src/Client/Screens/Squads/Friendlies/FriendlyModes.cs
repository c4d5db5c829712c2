namespace Vantorel;

/// <summary>The ways from any screen of the lobby into an evening with a friend, or to one that others sail.</summary>
public static class FriendlyModes
{
    /// <summary>Challenges the squad, accepts a challenge or watches, and closes the lobby's screens. Without a deck everything stays as it is.</summary>
    /// <param name="parameters">
    /// "battle_id" names a battle that is there already, "mode" the rules of a new one; see also <see cref="ScanAction.CUSTOM_ACTION_NAME"/>.
    /// </param>
    public static void friendly_battle_mode(this ToolBase tool, JsonMap? parameters)
    {
        if (parameters == null || tool.View?.ActiveTool is not { } bridge || !App.get.EnterVorrakFriendlyBattle(parameters))
            return;
        // The chat comes back after it.
        SavedTools.Save(tool.View);
        bridge.RemoveChildTool();
        bridge.DestroyTutorialBuilderTool();
        bridge.CloseUIForms();
    }

    /// <summary>Lets the player choose one of "modes".</summary>
    public static void friendly_battle_modes(this ToolBase tool, JsonMap? parameters)
    {
        if (GetFriendlyModes(parameters) is { Count: > 0 } modes)
            tool.Open(new FriendlyBattleTool(tool.View, modes));
    }

    /// <summary>What is no mode is left out.</summary>
    public static List<FriendlyBattleItem>? GetFriendlyModes(JsonMap? parameters) =>
        parameters?.Map("modes")?
            .Where(mode => mode.Value is JsonMap)
            .Select(mode => new FriendlyBattleItem
            {
                ItemName = mode.Key,
                ItemDescription = ((JsonMap)mode.Value!).Get("desc", ""),
                Parameters = (JsonMap)mode.Value!,
            })
            .ToList();
}
