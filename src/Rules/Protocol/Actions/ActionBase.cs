namespace Vantorel;

/// <summary>
/// One command to the game server with its parameters. Tried out dry, it tells what it would cost and change;
/// run for real, it is queued, changes the player's world when the processor comes to it, and travels to the server.
/// </summary>
[Given]
public abstract class ActionBase
{
    /// <summary>The item under which the player's own commands are configured.</summary>
    protected const int PlayerItem = GlobalConstants.CommandCenterCode;

    protected const int AnyState = -1;

    // What an error tells about amounts.
    public const string EXPECTED_KEY = "expected";
    public const string REQUIRED_KEY = "required";
    public const string HAVE_KEY = "have";

    const string InsufficientResource = "insufficient_resource";

    /// <summary>A command of the player's own, with its parameters.</summary>
    protected ActionBase(RulesContext rules, string actionName, params ReadOnlySpan<(string Key, object? Value)> parameters)
        : this(rules, actionName, PlayerItem, AnyState, objectId: 1, at: 0)
    {
        foreach (var (key, value) in parameters)
            Parameters[key] = value;
    }

    /// <param name="at">When it happens, in server seconds; 0 for now.</param>
    protected ActionBase(RulesContext rules, string actionName, int code, int state, int objectId, int at)
    {
        Rules = rules;
        ActionName = actionName;
        Code = code;
        State = state;
        ObjectId = objectId;
        // No command is older than the last one that the server knows of.
        At = Math.Max(at == 0 ? Now() : at, rules.Model.Get("user", "other", "last_at"));
        Parameters = new() { ["object_code"] = code, ["object_id"] = objectId, ["cmd_version"] = CommandVersion(), ["at"] = At };
    }

    /// <summary>The command's name on the server.</summary>
    public string ActionName { get; }

    public virtual int CommandVersion() => 1;

    public RulesContext Rules { get; }

    /// <summary>What travels to the server. The rules may leave results in it.</summary>
    public JsonMap Parameters { get; }

    public int ObjectId { get; }
    public int Code { get; }
    public int State { get; }

    /// <summary>The time that the command was made with; <see cref="UpdateAtParameter"/> does not change it.</summary>
    public int At { get; }

    /// <summary>What the last dry run would have changed.</summary>
    public Changes? DryChanges { get; private set; }

    /// <summary>What the real run has changed; null until it is through.</summary>
    public Changes? Changes { get; internal set; }

    /// <summary>The errors of the last dry run by the number of the modifier; null or empty without any.</summary>
    public JsonMap? errors { get; private set; }

    /// <summary>The same as a text; empty when the command may run.</summary>
    public string Result { get; private set; } = "";

    /// <summary>Whether the real run is committed and sent.</summary>
    public bool SendAndCommit { get; set; } = true;

    /// <summary>The values of the world that the last dry run has read, if it was asked to record them.</summary>
    public IReadOnlyList<string> UniqueGets { get; private set; } = [];

    /// <summary>Runs when a dry run's changes are still there.</summary>
    public Action? ActionBeforeDryCommit { get; set; }

    public bool Executed { get; private set; }
    public SyncData.SystemRequest? RequestAfterProcessing { get; private set; }

    public void AddParameter(string key, object? value) => Parameters[key] = value;

    /// <summary>Tries the command out, or queues it for the processor. Returns the errors as a text, empty when there are none.</summary>
    /// <param name="doNotLogGets">Does not record what the dry run reads.</param>
    /// <param name="clearDryWorld">Throws away what the dry run has written; without it the next dry run builds on it.</param>
    public virtual string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld)
    {
        Parameters["cmd"] = ActionName;
        SendAndCommit = sendAndCommit;
        Result = "";
        if (dry)
        {
            DryRun(doNotLogGets, clearDryWorld);
            return Result;
        }
        if (sendAndCommit && Rules.Config.Value<List<object?>>("breadcrumb", "actions")?.Contains(ActionName) == true)
            Rules.Application.LeaveBreadcrumb($"action_{ActionName}_{StringUtils.TextForm(Parameters["object_id"])}");
        Executed = true;
        Rules.Processor.EnqueueAction(this);
        return Result;
    }

    /// <summary>Finds out what the command would cost and change. Returns the errors as a text, empty when it may run.</summary>
    public string TryOut() => Execute(dry: true, sendAndCommit: true, doNotLogGets: true, clearDryWorld: true);

    /// <summary>Queues the command without trying it out first.</summary>
    public void Enqueue() => Execute(dry: false, sendAndCommit: true, doNotLogGets: true, clearDryWorld: true);

    /// <summary>Queues the command if it passes a dry run.</summary>
    /// <param name="showMessage">Shows the player why it does not.</param>
    public bool ExecuteAction(bool showMessage)
    {
        var error = TryOut();
        if (error == "")
            Enqueue();
        else if (showMessage)
            Rules.Application.ShowMessage(error);
        return error == "";
    }

    /// <summary>Runs the command now. The processor calls it; outside dry mode nobody else does.</summary>
    public virtual JsonMap? ExecuteImmediate()
    {
        if (!Rules.Model.DryMode)
            RequestAfterProcessing = new();
        return Rules.Processor.Exec(Code, ActionName, State, Parameters, SendAndCommit, RequestAfterProcessing, this);
    }

    /// <summary>Runs the command on the player's own world, whoever's is shown, and sends it only if it changes anything.</summary>
    public void ExecuteImmediatelyIfChanges() => Rules.Model.ExecuteOnWorld(Rules.Model.our_world, () =>
    {
        var error = TryOut();
        if (error != "")
        {
            wzLog.Error(this, error);
        }
        else if (DryChanges is { Count: > 0 })
        {
            Enqueue();
            Rules.Processor.ProcessRequests(true);
        }
    });

    public void UpdateAtParameter() => Parameters["at"] = Rules.ServerTimeSec;

    /// <summary>Keeps a command that would leave at once in the queue.</summary>
    public void SetIgnoreImmediateSend() => Parameters["ignore_immediate_send"] = true;

    /// <summary>Lets the tutorial's rules check that this is the command that they wait for.</summary>
    public void AddCheckCmd()
    {
        if (!Rules.Model.TutorialCompleted())
            Parameters["check_cmd"] = $"cmd_{ActionName}";
    }

    /// <summary>A number for a command that is to run once.</summary>
    public static int GetActionId() => Guid.NewGuid().GetHashCode() & int.MaxValue;

    public JsonMap? GetFirstError() => errors is { Count: > 0 } ? errors.GetAt(0).Value as JsonMap : null;

    public static string ErrorCode(JsonMap? error) => StringUtils.TextForm(error?.GetValueOrDefault("code"));

    /// <summary>By how much the run changed a value of the world.</summary>
    public int DiffInPath(string objClass, string obj, string name, bool dry) =>
        GetChange(objClass, obj, name, dry) is { } change ? change.Value - change.OldValue : 0;

    public ChangeValue? GetChange(string objClass, string obj, string name, bool dry) => (dry ? DryChanges : Changes)?.Find(objClass, obj, name);

    public int ResourceDiff(string resourceName, bool dry) => DiffInPath("user", "stats", resourceName, dry);

    /// <summary>How many Miles the run brought. Each level that they ended counts whole, since the next one begins with none.</summary>
    public int MilesGained(bool dry)
    {
        var miles = ResourceDiff("exp", dry);
        if (GetChange("user", "stats", "level", dry) is { } level)
            for (var passed = level.OldValue; passed < level.Value; passed++)
                miles += Rules.Config.GetVorrakExpLevels(passed)?.Get("ExpToNextLevel", 0) ?? 0;
        return miles;
    }

    public int RedminsExpectedFromError => ExpectedFromError(ResourceType.redmin);
    public int MineralsExpectedFromError => ExpectedFromError(ResourceType.minerals);
    public int CoinsExpectedFromError => ExpectedFromError(ResourceType.coins);
    public int TechsExpectedFromError => GetFirstError() is { } error && ErrorCode(error) == "not enough techs" ? error.Get(EXPECTED_KEY, 0) : 0;

    // What the command costs, as far as the last dry run tells.
    public int RedminsNeeded => Needed(ResourceType.redmin);
    public int MineralsNeeded => Needed(ResourceType.minerals);
    public int CoinsNeeded => Needed(ResourceType.coins);

    /// <summary>How much of what the error names is missing; null when it names no resource.</summary>
    public static CostValueType? GetInsufficientResourceFromErr(JsonMap error) =>
        Enum.TryParse<ResourceType>(StringUtils.TextForm(error.GetValueOrDefault("name")), out var resource)
            ? new(Math.Max(0, error.Get(REQUIRED_KEY, 0) - error.Get(HAVE_KEY, 0)), resource)
            : null;

    public static int GetMissingResourcesCount(JsonMap error)
    {
        var have = error.Get(HAVE_KEY, 0);
        return Math.Max(error.Get(EXPECTED_KEY, 0), error.Get(REQUIRED_KEY, 0)) - have;
    }

    /// <summary>What the player lacks for the command; null when it is no resource.</summary>
    public CostValueType? GetInsufficientResource()
    {
        foreach (var resource in (ResourceType[])[ResourceType.redmin, ResourceType.minerals, ResourceType.coins])
            if (ExpectedFromError(resource) >= 1)
                return new(GetMissingResourcesCount(GetFirstError()!), resource);
        return null;
    }

    void DryRun(bool doNotLogGets, bool clearDryWorld)
    {
        var model = Rules.Model;
        var wasDry = model.DryMode;
        model.DryMode = true;
        try
        {
            if (!doNotLogGets)
                model.LogGets = true;
            errors = ExecuteImmediate();
            Result = FormatResult(errors);
            ActionBeforeDryCommit?.Invoke();
        }
        finally
        {
            DryChanges = model.Commit(clearDryWorld, true);
            UniqueGets = [.. model.UniqueGets];
            if (!doNotLogGets)
                model.LogGets = false;
            model.DryMode = wasDry;
        }
        if (ErrorCode(GetFirstError()) == "not enough redmins")
            Rules.Shortfalls.Count(this);
    }

    /// <summary>The first error that has a sentence gives it; all others give what they hold.</summary>
    string FormatResult(JsonMap? result)
    {
        var text = new List<string>();
        var hasSentence = false;
        foreach (var (key, value) in result ?? [])
        {
            var error = value as JsonMap;
            var sentence = error == null ? null : Rules.Application.FormatActionErrorMessage(error);
            if (string.IsNullOrEmpty(sentence))
            {
                foreach (var (name, detail) in error ?? new() { [key] = value })
                    text.Add($"{name}: {StringUtils.TextForm(detail)}");
            }
            else if (!hasSentence)
            {
                text.Add(sentence);
                hasSentence = true;
            }
        }
        return string.Join(' ', text);
    }

    int ExpectedFromError(ResourceType resource)
    {
        if (GetFirstError() is not { } error)
            return 0;
        var code = ErrorCode(error);
        return code == $"not enough {(resource == ResourceType.redmin ? "redmins" : resource)}" ? error.Get(EXPECTED_KEY, 0)
            : code == InsufficientResource && GetInsufficientResourceFromErr(error)?.Type == resource ? error.Get(REQUIRED_KEY, 0)
            : 0;
    }

    // Without a dry run the price is unknown, and nothing that has one is free.
    int Needed(ResourceType resource)
    {
        if (Result != "" && ExpectedFromError(resource) is > 0 and var expected)
            return expected;
        if (DryChanges is not { Count: > 0 })
            return 1;
        return ResourceDiff($"{resource}_from_packs", dry: true) - ResourceDiff($"{resource}", dry: true);
    }

    // While a replay is shown, the world stands still at the last answer.
    int Now() =>
        Rules.Application is { AppState: AppState.VorrakReplay, LastResponse.system: { } system } && Rules.Model.TutorialCompleted()
            ? (int)(system.download_time / 1000)
            : Rules.ServerTimeSec;
}
