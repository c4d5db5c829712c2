namespace Vantorel;

/// <summary>Runs the commands that the server has left for this player, each through the player's own rules, so that both sides stay in step.</summary>
static class DelayedActions
{
    static RulesContext Rules => RulesContext.Client;
    static Inbox Inbox => LibModel.Instance.Inbox;

    /// <summary>Null when the order names no command.</summary>
    /// <param name="executeAtCmd">Its own time has come, for which it may name another command.</param>
    public static ActionBase? Make(JsonMap order, bool executeAtCmd)
    {
        var name = StringUtils.TextForm(order.GetValueOrDefault(executeAtCmd ? "execute_at_cmd" : "cmd"));
        var code = Number(order, "object_code", 0);
        if (name == "" || code == 0)
            return null;
        order["at"] = Rules.ServerTimeSec;
        return new BasicAction(Rules, code, Number(order, "object_id", 1), -1, order, name);
    }

    /// <summary>Runs an order if the rules allow it, and once only if it has a number. Returns the error text, empty when there is none.</summary>
    /// <param name="action">The command, if somebody has made it already.</param>
    public static string Execute(JsonMap order, bool executeAtCmd, ActionBase? action = null)
    {
        action ??= Make(order, executeAtCmd);
        if (action == null)
            return "";
        if (action.TryOut() is not "" and var error)
            return error;
        var id = IdOf(order);
        if (id == 0 || !Inbox.ProcessedDelayedActions.Contains(id))
        {
            if (id != 0)
                Inbox.ProcessedDelayedActions.Add(id);
            action.Enqueue();
        }
        if (executeAtCmd)
        {
            Rules.Processor.ProcessRequests(true);
            Network.Requests.SendAllRequestsImmediately(sendEmpty: true);
        }
        return "";
    }

    /// <summary>Takes all orders of an answer. The result of the newest league season waits until the player has seen it.</summary>
    public static void Add(SyncData answer)
    {
        List<JsonMap> seasons = [];
        foreach (var order in answer.actions_to_execute ?? [])
        {
            if (order is not { Count: > 0 } || IdOf(order) is not 0 and var id && Inbox.ProcessedDelayedActions.Contains(id))
                continue;
            if (StringUtils.TextForm(order.GetValueOrDefault("inbox")).Equals(bool.TrueString, StringComparison.OrdinalIgnoreCase))
                Inbox.AddInboxMessage(order, insert: false, raiseEvent: true);
            else if (order.GetValueOrDefault("league") is JsonMap)
                seasons.Add(order);
            else
                Execute(order, executeAtCmd: false);
        }
        if (seasons is [.. var earlier, var newest])
        {
            LeagueHelper.ResultsDelayedAction = newest;
            foreach (var season in earlier)
                Execute(season, executeAtCmd: false);
        }
        if (answer.actions_to_execute == null)
            return;
        Rules.Processor.ProcessRequests(true);
        Inbox.SortInboxActions();
    }

    static int IdOf(JsonMap order) => Number(order, "action_id", 0);

    // The server writes numbers as such or as texts.
    static int Number(JsonMap order, string key, int otherwise) =>
        order.TryGetValue(key, out var value) && int.TryParse(StringUtils.TextForm(value), out var number) ? number : otherwise;
}
