using System.Collections;

namespace Vantorel;

/// <summary>
/// Runs commands on the player's world, the way the server will run them. A command that succeeds is committed and becomes
/// a request; one that fails leaves the world as it was.
/// </summary>
public sealed class LibProcessor(RulesContext rules)
{
    /// <summary>The key of the commands that are valid in every state of an item.</summary>
    const string AnyState = "-1";

    /// <summary>Where the world remembers which loading of it this is. Commands carry it too: given to an older one, they don't mean the same.</summary>
    public const string LoadingKey = "loading", CommandLoading = "_loading";

    /// <summary>The number of a command among those of its loading.</summary>
    public const string CommandNumber = "_command_counter";

    /// <summary>Commands that the player waits for, or that must not be lost.</summary>
    static readonly HashSet<string> ImmediateSendCommands =
        ["buy_spice", "process_url", "skip_tutorial", "clear_mode", "gpgs_quest_reward_request", "vorrak_battle", "vorrak_battle_test"];

    /// <summary>Frequent commands that touch no quest once the tutorial is over.</summary>
    static readonly HashSet<string> DoNotCheckQuestsCommands = ["order", "cancel_unit"];

    readonly LinkedList<ActionBase> actions = [];
    readonly Queue<Request> requests = [];
    int commandCounter;
    bool commandCounterInitialized;
    string newUserId = "";

    public static LibProcessor Instance => RulesContext.Client.Processor;

    /// <summary>What the tutorial allows.</summary>
    public ActionFilter ActionFilter { get; } = new(rules.Model);

    public Notices Notices { get; } = new(rules);
    public Quests Quests { get; } = new(rules);

    /// <summary>
    /// Runs a command on an item at once. Returns null when a real run succeeded, otherwise the errors by the number of the modifier;
    /// a dry run that would succeed returns an empty map.
    /// </summary>
    public JsonMap? Exec(int code, string method, int state, JsonMap parameters, bool sendRequestAndCommit, SyncData.SystemRequest? request, ActionBase? action)
    {
        try
        {
            if (rules.Config.GetConfigItemByCode(code) is not { } item)
            {
                wzLog.Error(this, $"Item is null. code = {code}");
                return Error("1", "code", $"Item is null. code = {code}");
            }
            if (FindModifiers(item, method, state) is { } modifiers)
                return ApplyModifiers(item, modifiers, method, parameters, request, sendRequestAndCommit, action);
            wzLog.Error(this, $"\"{method}\" is not in content/config/rules/commands.json.");
            return Error("1", "code", "bad action");
        }
        catch (Exception e)
        {
            wzLog.Error(this, $"code: {code} method: {method} state: {state} parameters: {LoggedSecrets.Mask(parameters)}");
            wzLog.Error(e);
            return Error("1:", "exception", e.Message);
        }
    }

    /// <summary>Leaves an action to run with the next <see cref="ProcessRequests"/>.</summary>
    public void EnqueueAction(ActionBase action) => actions.AddLast(action);

    /// <summary>Puts actions before all that wait, in their order.</summary>
    public void EnqueueToTop(IReadOnlyList<ActionBase> first)
    {
        for (var i = first.Count - 1; i >= 0; i--)
            actions.AddFirst(first[i]);
    }

    /// <summary>Runs all queued actions and hands their requests to the application.</summary>
    /// <param name="applyChanges">Tells the screens what has changed.</param>
    public void ProcessRequests(bool applyChanges)
    {
        while (actions.First is { Value: var action })
        {
            actions.RemoveFirst();
            action.ExecuteImmediate();
        }
        while (requests.TryDequeue(out var request))
            rules.Application.SendRequest(request.Data, request.Type);
        Quests.ClearQuestsInQueue();
        if (applyChanges)
            rules.Model.NotifyAboutAllChanges();
    }

    public void AddRequest(SyncData.SystemRequest data, ActionType type) => requests.Enqueue(new Request(data, type));

    /// <summary>How soon the configuration wants a command at the server.</summary>
    public ActionType GetActionType(string cmd)
    {
        foreach (var (name, commands) in rules.Config.Value<JsonMap>("action_types") ?? [])
            if (commands is List<object?> list && list.Contains(cmd) && Enum.TryParse<ActionType>(name, out var type))
                return type;
        return ActionType.user;
    }

    /// <summary>Reads the counter from the world again: another player's, or another session's.</summary>
    public void ResetCommandCounter() => commandCounterInitialized = false;

    /// <summary>Makes the player somebody else once the running command is through.</summary>
    public void SetNeedNewUserId(string new_id) => newUserId = new_id;

    /// <summary>The command-centre's level, at least 1.</summary>
    public int cc_level() => rules.Model.GetCommandCenter()?.Get("level", 1) ?? 1;

    public int level() => rules.Model.OurWorldLoaded ? rules.Model.GetFromOurWorldNoDry("user", "stats", "level") : 0;

    public int fame() => rules.Model.GetFromOurWorldNoDry("user", "stats", "fame");

    /// <summary>Unlike the world's own question of that name, this answers 0 for a class that was never upgraded.</summary>
    public int GetUnitCodeByClass(int unitClass) => rules.Model.Get("user", "upgrades", $"{unitClass}");

    static JsonMap Error(string key, string kind, string message) => new() { [key] = new JsonMap { [kind] = message } };

    // An item's last class comes first. A command of the given state wins over one that is valid in every state.
    IList? FindModifiers(JsonMap item, string cmd, int state)
    {
        var classes = item.GetValueOrDefault("classes") as IList ?? throw new InvalidOperationException("The item has no classes.");
        var sections = rules.Config.Value<JsonMap>("actions");
        for (var i = classes.Count - 1; i >= 0; i--)
        {
            if (sections?.Map((string)classes[i]!) is not { } states)
                continue;
            if (!(states.Map($"{state}") is { } commands && commands.TryGetValue(cmd, out var found))
                && !(states.Map(AnyState) is { } always && always.TryGetValue(cmd, out found)))
                continue;
            // An empty list is work for the server alone.
            if (found is IList modifiers)
                return modifiers;
            wzLog.Warn(this, $"Action without modifiers class={classes[i]}, state={state}, cmd={cmd}");
            return Array.Empty<JsonMap>();
        }
        return null;
    }

    JsonMap? ApplyModifiers(JsonMap item, IList modifiers, string cmd, JsonMap parameters, SyncData.SystemRequest? request, bool sendRequestAndCommit,
        ActionBase? action)
    {
        var model = rules.Model;
        var errors = new JsonMap();
        Changes changes;
        try
        {
            model.Session.RemoteConfigCacheClear();
            // What an earlier command asked for and did not live to see must not happen after this one.
            newUserId = "";
            var type = GetActionType(cmd);
            var refusal = type == ActionType.auto ? "" : ActionFilter.FilterAction(parameters, cmd, StringUtils.TextForm(item.GetValueOrDefault("code")));
            if (refusal != "")
                errors["0"] = new JsonMap { ["code"] = refusal };
            else
                RunModifiers(modifiers, parameters, item, errors);
            if (model.DryMode)
                return errors;
            if (errors.Count > 0)
            {
                // Without a commit, whoever ran several commands together decides about all that they wrote.
                if (sendRequestAndCommit)
                    TakeBack(cmd, errors);
                return errors;
            }
            request = FillRequest(request ?? new(), item, cmd, parameters);
            changes = model.GetChangesForView();
            if (sendRequestAndCommit)
                Commit(request, type, action);
        }
        catch (Exception e)
        {
            wzLog.Error(e);
            Notices.ClearPushes();
            if (!model.DryMode)
                TakeBack(cmd, errors);
            errors["exception"] = e.Message;
            return errors;
        }
        AfterSuccess(changes, cmd, parameters, sendRequestAndCommit);
        return null;
    }

    // All modifiers run, also after an error: a preview shows everything that is missing.
    void RunModifiers(IList modifiers, JsonMap parameters, JsonMap item, JsonMap errors)
    {
        for (var i = 0; i < modifiers.Count; i++)
            if (rules.Modifiers.ExecuteModifier(modifiers[i] as JsonMap, parameters, item) is { } error)
                errors[$"{i}"] = error;
    }

    void TakeBack(string cmd, JsonMap errors)
    {
        rules.Model.Rollback();
        ActionFilter.SetFilters(false);
        Notices.ClearMessages();
        Guard.Run(rules.Social.ResetConnectionFlag);
        Guard.Run(() => Notices.OnRegisterPush(false));
        wzLog.Debug(this, $"Error during action executing. Action is {cmd}");
        foreach (var error in errors.Values)
            wzLog.Debug(this, $"Error is {Json.Write(error, sparse: true)}");
    }

    SyncData.SystemRequest FillRequest(SyncData.SystemRequest request, JsonMap item, string cmd, JsonMap parameters)
    {
        request.need_world = parameters.Get("need_world", 0);
        request.immediate_request = ImmediateSendCommands.Contains(cmd) && !parameters.Get("ignore_immediate_send", false);
        request.user_id = rules.User.uniqueIdentifier;
        request.name = rules.User.userName;
        parameters.Remove("need_world");

        var record = new JsonMap { ["cmd"] = cmd, ["object_code"] = item.Get("code", 0) };
        foreach (var (key, value) in parameters)
            record.TryAdd(key, value);
        record.TryAdd("changes", rules.Model.GetChangesForServer());
        var read = rules.Model.Session.RemoteConfigReadCache;
        if (read.Count > 0)
            record["remote_config"] = new JsonMap(read.Select(r => KeyValuePair.Create(r.Key, (object?)r.Value)));
        read.Clear();
        record[CommandNumber] = NextCommandCounter();
        if (rules.Model.Get("user", "other", LoadingKey) is > 0 and var loading)
            record[CommandLoading] = loading;
        request.actions = [record];
        return request;
    }

    // Never behind what the server has seen last: it skips what it takes for a repeat.
    int NextCommandCounter()
    {
        var seen = rules.Model.Get("user", "other", "last_command_counter");
        commandCounter = Math.Max(commandCounterInitialized ? commandCounter : 0, seen) + 1;
        commandCounterInitialized = true;
        return commandCounter;
    }

    void Commit(SyncData.SystemRequest request, ActionType type, ActionBase? action)
    {
        // What runs on the server has nowhere to be sent.
        if (!rules.IsServer)
            AddRequest(request, type);
        var changes = rules.Model.Commit(clear: true, saveChangesToApply: true);
        if (action != null)
            action.Changes = changes;
    }

    // The command is through: whatever fails from here on must neither undo it nor keep the others from running.
    void AfterSuccess(Changes changes, string cmd, JsonMap parameters, bool sendRequestAndCommit)
    {
        var newId = newUserId;
        Guard.Run(ActionFilter.Filter);
        Guard.Run(Notices.OnShowGUI);
        Guard.Run(() => Notices.OnRegisterPush(true));
        if (rules.Application.AppState == AppState.VorrakBuilder && sendRequestAndCommit
            && !(DoNotCheckQuestsCommands.Contains(cmd) && rules.Model.TutorialCompleted()))
            Guard.Run(() => Quests.CheckQuests(changes, parameters.Get("at", 0), sendRequestAndCommit));
        if (newId != "")
            Guard.Run(() => rules.Application.setNewPreferedIdAndRestart(newId));
    }
}
