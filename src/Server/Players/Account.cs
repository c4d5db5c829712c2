namespace Vantorel;

/// <summary>A player and the server's own copy of their world. Whatever the client did runs here again.</summary>
sealed class Account
{
    /// <summary>Clocks of client and server may be so many seconds apart.</summary>
    const int ClockTolerance = 60;

    /// <summary>How old a command may be, in seconds. Time that has passed without the player can't be spent afterwards.</summary>
    const int LongestDelay = 3600;

    /// <summary>Where the world remembers what the player's machine must know of its commands: number and time of the last one, and the loading.</summary>
    public const string Section = "user", Object = "other", Counter = "last_command_counter", LastAt = "last_at", Loading = LibProcessor.LoadingKey;

    /// <summary>There it notes that the player has chosen another name.</summary>
    public const string Renamed = "renamed";

    /// <summary>Nothing that a world counts is as large as a time.</summary>
    const int SmallestTime = 1_000_000_000;

    /// <summary>Until when crates are cheaper and Glint packs pay more. All else that stands beside it has rules of its own.</summary>
    static readonly string[] Sales = ["generic_sale", "bonus_redmin_end_at"];

    readonly Action<Account> changed;

    /// <summary>How far the player had come by a clock that has been set back since, in server seconds; 0 when it was not.</summary>
    int wrongTill;

    /// <param name="changed">Told of every change, so that it gets saved.</param>
    public Account(AccountRecord record, Config config, Func<long> clock, Action<Account> changed)
    {
        (Id, Key, Name, Seen, this.changed) = (record.Id, record.Key, record.Name, record.Seen, changed);
        Rules = new(config, isServer: true) { ServerTime = clock };
        Restore(record.World);
        Voice = new(this);
        Commands = new(record.Commands, ranBefore: Rules.Model.Get(Section, Object, Counter));
        MindClock();
    }

    public int Id { get; }

    /// <summary>The digest of the player's identifier.</summary>
    public string Key { get; }

    /// <summary>What other players know them by.</summary>
    public string Name { get; private set; }

    /// <summary>Whether the player has chosen the name.</summary>
    public bool IsNamed => Name != Names.Before(Id);

    /// <summary>A first name can be changed once.</summary>
    public bool CanRename => !IsNamed || Rules.Model.Get(Section, Object, Renamed) == 0;

    public RulesContext Rules { get; }

    public CommandLog Commands { get; }

    /// <summary>When the player was last here, in server seconds; the present evening doesn't count.</summary>
    public int Seen { get; private set; }

    /// <summary>The player's connection; null while they are away. Their world may change all the same.</summary>
    public Session? Session { get; set; }

    /// <summary>Battles that were called off before they began, for nothing.</summary>
    public Pace Cancels { get; } = new(most: 3, seconds: 600);

    /// <summary>Comings to squads and their doors.</summary>
    public Pace SquadMoves { get; } = new(most: 12, seconds: 600);

    /// <summary>Hats and papers that the player has changed in their squad.</summary>
    public Pace SquadOrders { get; } = new(most: 60, seconds: 60);

    /// <summary>Challenges to the squad, each of which is a line in its room.</summary>
    public Pace Challenges { get; } = new(most: 20, seconds: 600);

    /// <summary>Lessons that were reported as won, and did not count.</summary>
    public Pace VainLessons { get; } = new(most: 3, seconds: 600);

    /// <summary>Whole histories of rooms that the player has asked for.</summary>
    public Pace Histories { get; } = new(most: 5, seconds: 60);

    /// <summary>Pages of them.</summary>
    public Pace Pages { get; } = new(most: 120, seconds: 60);

    /// <summary>Lists of the best that the player has asked for. They are long, and machines keep them for a while.</summary>
    public Pace Lists { get; } = new(most: 60, seconds: 60);

    /// <summary>Lists of replays that the player has asked for. Machines keep those of the channels for a minute.</summary>
    public Pace Replays { get; } = new(most: 60, seconds: 60);

    /// <summary>What the player has taken of the server's time.</summary>
    public Effort Effort { get; } = new();

    public Voice Voice { get; }

    /// <summary>What the server's log has to say of this player.</summary>
    public LogShare Log { get; } = new(warnings: 60);

    public int Fame => Rules.Processor.fame();

    public AccountRecord ToRecord() => new(Id, Key, Name, WriteWorld(), $"{Commands}", Session == null ? Seen : Rules.ServerTimeSec,
        Fame, Math.Max(1, Rules.Processor.level()), Rules.Model.GetFromOurWorldNoDry(Section, "stats", "current_arena"));

    public string WriteWorld() => Json.Write(Rules.Model.our_world);

    /// <summary>Puts the world back to what <see cref="WriteWorld"/> gave.</summary>
    public void Restore(string world)
    {
        Rules.Model.world = Rules.Model.our_world = Json.ParseMap(world);
        StartingWorld.GiveCaptain(Rules.Model.our_world);
        if (Rules.Model.our_world.Map(GlobalConstants.WorldSections.Online) == null)
            Rules.Model.our_world[GlobalConstants.WorldSections.Online] = new JsonMap { [LibModel.ONLINE_VERSION_KEY] = 1 };
        Rules.Model.ClearLogTEST();
        Rules.Processor.ActionFilter.UpdateFilterAction();
    }

    /// <summary>The part of the world that other players see.</summary>
    public JsonMap Online => Rules.Model.our_world!.Map(GlobalConstants.WorldSections.Online)!;

    public void RestoreOnline(string online) => Rules.Model.our_world![GlobalConstants.WorldSections.Online] = Json.ParseMap(online);

    /// <summary>Changes that part. It has versions of its own, so the rest stays valid.</summary>
    public void ChangeOnline(Action<JsonMap> change)
    {
        var online = Online;
        change(online);
        online[LibModel.ONLINE_VERSION_KEY] = online.Get(LibModel.ONLINE_VERSION_KEY, 0) + 1;
        changed(this);
    }

    /// <summary>What tells a machine of the newest version.</summary>
    public LinkMessage OnlineNews(string token) => LinkMessage.Command(LinkCommands.ONLINES, new()
    {
        ["uid"] = Name,
        ["onlines_data"] = Json.Write(Online),
        ["version"] = Online.Get(LibModel.ONLINE_VERSION_KEY, 0),
        ["token"] = token,
    });

    public void Rename(string name)
    {
        if (IsNamed)
            Note(Renamed, 1);
        Name = name;
        changed(this);
    }

    public void Leave()
    {
        Session = null;
        Seen = Rules.ServerTimeSec;
        changed(this);
    }

    /// <summary>The player's machine still has the waits of a clock that was wrong.</summary>
    public bool HasNewWaits { get; private set; }

    /// <summary>The world as the player's machine gets it. Commands that were given before don't count any more.</summary>
    public JsonMap Load()
    {
        MindClock();
        HasNewWaits = false;
        Commands.Load();
        Rules.Model.Set(Section, Object, Counter, Commands.Last);
        Note(Loading, Commands.Newest);
        return Rules.Model.our_world!;
    }

    /// <summary>The server has changed the world on its own: the player's machine must load it anew.</summary>
    public void Outdate()
    {
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
        Commands.Outdate();
        changed(this);
        Session?.Send(LinkMessage.Command(LinkCommands.FORCE_RELOAD, []));
    }

    /// <summary>Runs a command of the rules. Returns why it was refused, or nothing; a refused one has changed nothing.</summary>
    /// <param name="theirs">What the client says that the command has changed there.</param>
    public string? Run(string name, int item, JsonMap parameters, string? theirs = null)
    {
        MindClock();
        var (at, now) = (parameters.Get("at", 0), Rules.ServerTimeSec);
        if (at > now + ClockTolerance)
        {
            // What was done by the wrong clock and comes only now is done all the same.
            if (at > wrongTill + LongestDelay)
                return "wrong time";
            at = now;
        }
        parameters["at"] = at = Math.Max(InTime(at), Rules.Model.Get(Section, Object, LastAt));
        var request = new SyncData.SystemRequest();
        if (Rules.Processor.Exec(item, name, state: -1, parameters, sendRequestAndCommit: true, request, action: null) is { } errors)
            return ErrorCode(name, errors);
        var ours = request.actions![0]["changes"] as string ?? "";
        if (theirs != null && theirs != ours)
            wzLog.Warn(this, $"{Name}: {name} changed other values there than here.\nthere: {LogShare.Quote(theirs)}\nhere:  {LogShare.Quote(ours)}");
        Note(LastAt, at);
        // Nobody here watches the world, but what waits to be told must not pile up.
        Rules.Model.NotifyAboutAllChanges();
        return null;
    }

    // A machine's clock may have been wrong for a while. No command is older than the last one, so time would stand still until then.
    void MindClock()
    {
        var (last, now) = (Rules.Model.Get(Section, Object, LastAt), Rules.ServerTimeSec);
        if (Math.Max(last, Seen) <= now + ClockTolerance)
            return;
        wrongTill = Math.Max(last, Seen);
        KeepWaits(now);
        HasNewWaits = true;
        Seen = Math.Min(Seen, now);
        Note(LastAt, Math.Min(last, now));
    }

    // Crates, shop, quests and sales last as long as they still had to by the wrong clock, and not until its time comes again.
    void KeepWaits(int now)
    {
        var waits = from section in Rules.Model.our_world!
                    where section.Key != GlobalConstants.WorldSections.Online
                    from thing in section.Value as JsonMap ?? []
                    let values = thing.Value as JsonMap ?? []
                    from value in values
                    where (thing.Key != Object || Sales.Contains(value.Key)) && value.Value is int number && number > Math.Max(now, SmallestTime)
                    select (Values: values, Name: value.Key, Till: (int)value.Value!);
        foreach (var wait in waits.ToList())
            wait.Values[wait.Name] = now + Math.Max(0, wait.Till - wrongTill);
    }

    // Commands are given while the player is here. They may arrive late, also with the next start of the program.
    int InTime(int at) => at <= Seen + LongestDelay ? Math.Max(at, Seen - LongestDelay) : Math.Max(at, Rules.ServerTimeSec - LongestDelay);

    void Note(string name, int value) => Note(Object, name, value);

    /// <summary>Writes into the player's world what no command does.</summary>
    public void Note(string thing, string name, int value)
    {
        Rules.Model.Set(Section, thing, name, value);
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
        changed(this);
    }

    // What a script says of its own faults is for the server's log alone.
    static string ErrorCode(string name, JsonMap errors)
    {
        var code = errors.Count > 0 && errors.GetAt(0).Value is JsonMap error ? ActionBase.ErrorCode(error) : "";
        if (code is not "" && !code.Contains('\n') && !code.Contains(".lua"))
            return code;
        wzLog.Warn(nameof(Account), $"{name} failed: {Json.Write(errors, sparse: true)}");
        return "command failed";
    }
}
