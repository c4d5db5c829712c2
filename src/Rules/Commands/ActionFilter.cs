namespace Vantorel;

/// <summary>
/// While the tutorial leads, the world names the one command that may run next and the values that it must carry.
/// All others are refused, but for those that the game itself needs.
/// </summary>
public sealed class ActionFilter(LibModel model)
{
    /// <summary>The parameter that names the allowed object.</summary>
    public const string ID_PARAM_KEY = "object_id";

    const string CommandPrefix = "cmd_";
    const string ItemCode = "object_code";
    const int NoObject = -1;

    static readonly HashSet<string> AlwaysAllowedActions =
    [
        "get_quest_reward", "create_cc_cmd", "execute_quest", "filter_quest", "execute_quest_in_battle", "quest_progress", "battle",
        "process_url", "see_quest", "skip_tutorial", "social_tokens", "set_days_in_row_counter", "get_gui_params", "scan",
        "get_mission_code", "state_scan_mission", "return_home", "complete_previous_campaign_gui_params", "return_from_battle",
        "save_profile_pic", "save_social_name",
    ];

    readonly JsonMap filterActionParams = [];
    string filterActionName = "";
    bool raiseFilterEvent;

    /// <summary>Raised when another command is allowed than before.</summary>
    public event Action? FilterCallback;

    /// <summary>Tells that a command has changed what the world allows; it holds once the command has succeeded.</summary>
    public void SetFilters(bool val) => raiseFilterEvent = val;

    public void Filter()
    {
        if (!raiseFilterEvent)
            return;
        raiseFilterEvent = false;
        UpdateFilterAction();
        FilterCallback?.Invoke();
    }

    /// <summary>Reads from the world what is allowed now.</summary>
    public void UpdateFilterAction()
    {
        ResetFilterAction();
        foreach (var (key, value) in model.GetAllowedAction() ?? [])
        {
            if (key.StartsWith(CommandPrefix, StringComparison.Ordinal))
                filterActionName = key[CommandPrefix.Length..];
            else
                filterActionParams[key] = value;
        }
    }

    public void ResetFilterAction()
    {
        filterActionParams.Clear();
        filterActionName = "";
    }

    /// <summary>Why the command may not run; empty when it may.</summary>
    public string FilterAction(JsonMap parameters, string action_name, string item_code)
    {
        if (filterActionName == "" || AlwaysAllowedActions.Contains(action_name))
            return "";
        if (action_name != filterActionName)
            return "Action is not allowed now";
        foreach (var (key, wanted) in filterActionParams)
        {
            var given = key == ItemCode ? item_code : StringUtils.TextForm(parameters.GetValueOrDefault(key));
            if (given == "" || given != StringUtils.TextForm(wanted))
                return "Wrong action parameters";
        }
        return "";
    }

    // Ordering units is how the player gets to finishing their production.
    [Given]
    public bool CheckActionName(string name) =>
        filterActionName == "" || name == filterActionName || (name == "order" && filterActionName == "finish_production_now");

    /// <param name="trueIfNone">The answer when no object is named.</param>
    [Given]
    public bool CheckAllowedId(int id, bool trueIfNone)
    {
        if (filterActionParams.Count == 0)
            return trueIfNone;
        var allowed = filterActionParams.Get(ID_PARAM_KEY, NoObject);
        return id == allowed || (trueIfNone && allowed == NoObject);
    }
}
