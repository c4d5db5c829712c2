namespace Vorrak;

/// <summary>What the configuration, menus and announcements may call on a screen by its name. Only what is listed can be reached so.</summary>
public static class ToolOperations
{
    static readonly Dictionary<string, Func<ToolBase, object?>> Plain = new()
    {
        ["get_user_name"] = _ => RulesContext.Client.User.userName,
        ["open_minerals_shop"] = Silent(tool => tool.open_minerals_shop()),
        ["open_coins_shop"] = Silent(tool => tool.open_coins_shop()),
        ["open_redmin_shop"] = Silent(tool => tool.open_redmin_shop()),
        // A letter's button: it leads to the offers, which stand at the top.
        ["BuySpiceHandler"] = Silent(tool => tool.AddArenaShopChildTool()),
        ["check_video_ads"] = Silent(tool => tool.check_video_ads()),
    };

    static readonly Dictionary<string, Action<ToolBase, JsonMap>> WithParameters = new()
    {
        ["open_popup"] = (tool, asked) => tool.open_popup(asked),
        ["open_login"] = (tool, _) => tool.open_login(),
        ["OnClickedForPopupHandler"] = ShowCode,
        ["friendly_battle_modes"] = (tool, asked) => tool.friendly_battle_modes(asked),
        ["friendly_battle_mode"] = (tool, asked) => tool.friendly_battle_mode(asked),
        ["execute_quest"] = (_, asked) => QuestsHelper.get.execute_quest(asked),
        ["quest_reward"] = (_, asked) => QuestsHelper.get.quest_reward(asked),
    };

    /// <summary>Calls an operation that takes nothing. An unknown name does nothing.</summary>
    public static object? Invoke(ToolBase tool, string name) => Plain.GetValueOrDefault(name)?.Invoke(tool);

    /// <summary>Calls an operation that takes parameters; none read as an empty map.</summary>
    public static void Invoke(ToolBase tool, string name, JsonMap? parameters) => WithParameters.GetValueOrDefault(name)?.Invoke(tool, parameters ?? []);

    static Func<ToolBase, object?> Silent(Action<ToolBase> operation) => tool =>
    {
        operation(tool);
        return null;
    };

    static void ShowCode(ToolBase tool, JsonMap asked)
    {
        if (!LibModel.Instance.TutorialCompleted() || StringUtils.TextForm(asked.GetValueOrDefault("message_code")) is not { Length: > 0 } code)
            return;
        (asked["message"], asked["localized"]) = (code, true);
        tool.open_popup(asked);
    }
}
