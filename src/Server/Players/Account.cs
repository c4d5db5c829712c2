namespace Vantorel;

/// <summary>A player and the server's own copy of their world. Whatever the client did runs here again.</summary>
sealed class Account
{
    /// <summary>Clocks of client and server may be so many seconds apart.</summary>
    const int ClockTolerance = 60;

    /// <summary>Where the world remembers which commands have run, and when the last one was given.</summary>
    public const string Section = "user", Object = "other", Counter = "last_command_counter", LastAt = "last_at", Refused = "last_refused_counter";

    /// <summary>Where a command carries its number.</summary>
    public const string CommandNumber = "_command_counter";

    readonly string key;

    public Account(AccountRecord record, Config config, Func<long> clock)
    {
        (Id, key, Name) = (record.Id, record.Key, record.Name);
        Rules = new(config, isServer: true) { ServerTime = clock };
        Rules.Model.world = Rules.Model.our_world = Json.ParseMap(record.World);
        Rules.Processor.ActionFilter.UpdateFilterAction();
        // A machine's clock may have been wrong for a while. No command is older than the last one, so time would stand still until then.
        if (Rules.Model.Get(Section, Object, LastAt) > Rules.ServerTimeSec + ClockTolerance)
            Note(LastAt, Rules.ServerTimeSec);
    }

    public int Id { get; }

    /// <summary>What other players know them by.</summary>
    public string Name { get; set; }

    public RulesContext Rules { get; }

    public AccountRecord ToRecord() => new(Id, key, Name, Json.Write(Rules.Model.our_world));

    /// <summary>The number of the last command that has run.</summary>
    public int LastCommand => Rules.Model.Get(Section, Object, Counter);

    /// <summary>The number of the last command that was refused although later ones ran. Its repeat must not pass for one that has run.</summary>
    public int LastRefused
    {
        get => Rules.Model.Get(Section, Object, Refused);
        set => Note(Refused, value);
    }

    /// <summary>Runs a client's command. Returns why it was refused, or nothing; a refused one has changed nothing.</summary>
    public string? Run(JsonMap command)
    {
        var (name, at) = (command.Get("cmd", ""), command.Get("at", 0));
        var lastAt = Rules.Model.Get(Section, Object, LastAt);
        if (at > Math.Max(Rules.ServerTimeSec + ClockTolerance, lastAt) || at < lastAt - ClockTolerance)
            return "wrong time";

        var parameters = new JsonMap(command);
        // These are the client's account of the run, not what it ran with.
        foreach (var note in (string[])["changes", "remote_config", CommandNumber, "action_num"])
            parameters.Remove(note);
        var request = new SyncData.SystemRequest();
        if (Rules.Processor.Exec(command.Get("object_code", 0), name, state: -1, parameters, sendRequestAndCommit: true, request, action: null) is { } errors)
            return ErrorCode(errors);
        if (command.TryGetValue("changes", out var theirs))
            Compare(name, theirs as string ?? "", request.actions![0]["changes"] as string ?? "");

        Rules.Model.Set(Section, Object, Counter, Math.Max(command.Get(CommandNumber, 0), LastCommand));
        Note(LastAt, Math.Max(at, lastAt));
        // Nobody here watches the world, but what waits to be told must not pile up.
        Rules.Model.NotifyAboutAllChanges();
        return null;
    }

    void Note(string name, int value)
    {
        Rules.Model.Set(Section, Object, name, value);
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
    }

    void Compare(string command, string theirs, string ours)
    {
        if (theirs != ours)
            wzLog.Warn(this, $"{Name}: {command} changed other values there than here.\nthere: {theirs}\nhere:  {ours}");
    }

    static string ErrorCode(JsonMap errors) =>
        errors.Count > 0 && errors.GetAt(0).Value is JsonMap error && ActionBase.ErrorCode(error) is not "" and var code ? code : "command failed";
}
