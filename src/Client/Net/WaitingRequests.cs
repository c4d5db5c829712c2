using System.Text.Json;

namespace Vantorel;

/// <summary>The requests that the server has not confirmed, in their order, and their copy on disk.</summary>
sealed class WaitingRequests(RulesContext rules, SavedActions savedActions)
{
    readonly List<Request> requests = [];

    // Whose file this run has written. Until then it holds what an earlier run has left, which an empty queue must not wipe out.
    string? savedFor;

    public int Count => requests.Count;

    /// <summary>Nothing is kept on disk.</summary>
    public bool DoNotFlushActions { get; set; }

    public int ActionCount => requests.Sum(static request => request.Data.actions?.Count ?? 0);

    public bool HasImmediate => requests.Exists(static request => request.Data.immediate_request);

    public bool Has(ActionType type) => requests.Exists(request => request.Type == type);

    public bool HasAction(string name) =>
        requests.Exists(request => request.Data.actions?.Exists(action => action.GetValueOrDefault("cmd") as string == name) ?? false);

    /// <summary>Takes a request, and keeps it on disk. Refuses what cannot be sent: one such command would hold up all others for ever.</summary>
    public bool Add(Request request)
    {
        try
        {
            // As it is now: whoever has made the command may go on changing its parameters.
            request.Data.actions = Json.Parse<SyncData.SystemRequest>(Json.Write(request.Data))!.actions;
        }
        catch (JsonException e)
        {
            wzLog.Error(e);
            return false;
        }
        requests.Add(request);
        if (request.Data.actions is { Count: > 0 } actions && !TryKeepToo(actions))
            Save();
        return true;
    }

    public void MarkSent() => requests.ForEach(static request => request.Sent = true);

    public void RemoveSent() => requests.RemoveAll(static request => request.Sent);

    /// <summary>Takes back what asks for a battle. The server has not confirmed it, and nobody waits for it any more.</summary>
    public void CallOffSearches()
    {
        foreach (var request in requests)
            request.Data.actions?.RemoveAll(static action => action.GetValueOrDefault("cmd") is string cmd && ScanAction.LeadToBattle.Contains(cmd));
        requests.RemoveAll(static request => request.Data is { actions: null or [], need_world: 0 });
    }

    /// <summary>The requests go; their copy on disk goes with the next <see cref="Save"/>.</summary>
    public void Clear() => requests.Clear();

    /// <summary>The requests go, and their copy stays as what an earlier run has left.</summary>
    public void LeaveToDisk()
    {
        Save();
        requests.Clear();
        savedFor = null;
    }

    /// <summary>The requests go, and with them what an earlier run has left. Those of another player stay on disk until that one is back.</summary>
    public void Drop()
    {
        requests.Clear();
        if (savedFor == null || savedFor == rules.User.uniqueIdentifier)
            Save(dropEarlier: true);
        else
            savedFor = null;
    }

    /// <summary>All as one request. The news that it carries saved commands is told once.</summary>
    public SyncData.SystemRequest TakeBatch()
    {
        var batch = RequestBatch.Of(rules, requests);
        rules.Model.Session.SavedCommands = false;
        return batch;
    }

    /// <summary>What an earlier run could not bring to the server; null for nothing. What this run has saved is still here, and goes anyway.</summary>
    public SyncData.SystemRequest? Load() => rules.User.uniqueIdentifier is { } user && user != savedFor ? savedActions.Load(user) : null;

    public void Save() => Save(dropEarlier: false);

    void Save(bool dropEarlier)
    {
        if (DoNotFlushActions || rules.User.uniqueIdentifier is not { } user || (ActionCount == 0 && savedFor != user && !dropEarlier))
            return;
        var kept = ActionCount == 0 ? null : RequestBatch.Of(rules, requests);
        kept?.actions = WorthKeeping(kept.actions!);
        savedFor = user;
        savedActions.Save(user, kept);
    }

    /// <summary>Waits for the disk.</summary>
    public void Finish() => savedActions.Finish();

    // Behind what is on disk already: the more commands wait, the longer it takes to write them all.
    bool TryKeepToo(List<JsonMap> actions) => !DoNotFlushActions && savedFor is { } user && user == rules.User.uniqueIdentifier
        && savedActions.Add(user, new() { actions = WorthKeeping(actions) });

    // The server runs commands of its own kind at once and answers them; repeating one after a restart would be a surprise.
    List<JsonMap> WorthKeeping(List<JsonMap> actions) => actions.FindAll(action => action.GetValueOrDefault("cmd") is string { Length: > 0 } cmd
        && !(rules.Config.ConfigLoaded && rules.Processor.GetActionType(cmd) == ActionType.server));
}
