namespace Vantorel;

/// <summary>
/// The player's world: whole numbers under class, object and name, changed only by commands, and the same on the server.
/// A command tried out in dry mode writes into a layer that is thrown away.
/// </summary>
public sealed class LibModel
{
    /// <summary>Holds what other players may see; it comes from the server as a whole.</summary>
    const string OnlineClass = GlobalConstants.WorldSections.Online;
    public const string ONLINE_VERSION_KEY = "version";

    readonly TLog log = [], dryLog = [];
    readonly UndoLog undo = new();
    readonly JsonMap dryWorld = [];
    readonly Queue<Changes> changesToApply = [];
    readonly HashSet<WorldPath> recordedGets = [];
    readonly List<string> uniqueGets = [];
    bool logGets;

    public LibModel(RulesContext rules)
    {
        Rules = rules;
        Session = new SessionFacts(rules);
        Squad = new SquadCache(rules);
        Inbox = new Inbox(rules);
    }

    /// <summary>The world of the player who sits at this machine.</summary>
    public static LibModel Instance => RulesContext.Client.Model;

    /// <summary>Tells the screens what a command has changed, once for each that was committed.</summary>
    public event Action<Changes>? ModelChangedCallback;

    public RulesContext Rules { get; }

    /// <summary>What else the server's answers have left: session, opponent, replay.</summary>
    public SessionFacts Session { get; }

    public SquadCache Squad { get; }
    public Inbox Inbox { get; }

    /// <summary>What stands in the player's own world, by names.</summary>
    public OurWorld Ours => new(this);

    /// <summary>The world that commands act on: the player's own, unless <see cref="ExecuteOnWorld"/> runs.</summary>
    public JsonMap? world { get; set; } = [];

    /// <summary>The player's own world; null until the server has sent it.</summary>
    public JsonMap? our_world { get; set; }

    public JsonMap? opponent { get; set; } = [];
    public JsonMap? visit_world { get; set; } = [];
    public Dictionary<string, int>? battle_trophies { get; set; } = [];

    public bool OurWorldLoaded => our_world != null;

    /// <summary>Commands are only tried out: what they write is seen by reads, and forgotten.</summary>
    public bool DryMode { get; set; }

    public bool RaiseModelChangedEvent { get; set; } = true;

    /// <summary>While it is on, quests are left alone.</summary>
    public bool PreviewMode { get; set; }

    /// <summary>Marks every changes text, so that a test can tell it from the server's.</summary>
    public bool TESTING_FOR_CHANGES { get; set; }

    /// <summary>Records which values are read, in <see cref="UniqueGets"/>. Setting it starts a new record.</summary>
    public bool LogGets
    {
        get => logGets;
        set
        {
            logGets = value;
            recordedGets.Clear();
            uniqueGets.Clear();
        }
    }

    public IReadOnlyList<string> UniqueGets => uniqueGets;

    public int Get(string objClass, string obj, string name) =>
        DryMode ? DryGet(objClass, obj, name) : GetFromWorld(objClass, obj, name, world, out _);

    /// <summary>Reads the throw-away layer first. A 0 that stands there hides the real value.</summary>
    public int DryGet(string objClass, string obj, string name)
    {
        var dry = GetFromWorld(objClass, obj, name, dryWorld, out var found);
        return found ? dry : GetFromWorld(objClass, obj, name, world, out _);
    }

    public int GetFromOurWorldNoDry(string objClass, string obj, string name) => GetFromWorld(objClass, obj, name, our_world, out _);

    public int GetFromVisitWorldNoDry(string objClass, string obj, string name) => GetFromWorld(objClass, obj, name, visit_world, out _);

    public int GetFromOpponentWorldNoDry(string objClass, string obj, string name) => GetFromWorld(objClass, obj, name, opponent, out _);

    /// <summary>The value of whoever is on the screen: the player who is visited, or our own.</summary>
    [Given]
    public int GetOurOrVisitValue(string objClass, string obj, string name) =>
        Rules.Application.AppState == AppState.Visit ? GetFromVisitWorldNoDry(objClass, obj, name) : GetFromOurWorldNoDry(objClass, obj, name);

    /// <param name="found">Whether anything stands there; what is no whole number reads as 0.</param>
    public int GetFromWorld(string objClass, string obj, string name, JsonMap? map, out bool found)
    {
        found = false;
        if (map == null)
        {
            wzLog.Error(this, $"World in null! While trying to get {objClass}/{obj}/{name}");
            return 0;
        }
        if (logGets)
            Record(new WorldPath(objClass, obj, name));
        if (!map.TryGetValue(objClass, out var objects) || objects is not JsonMap objectMap
            || !objectMap.TryGetValue(obj, out var values) || values is not JsonMap valueMap
            || !valueMap.TryGetValue(name, out var value) || value == null)
            return 0;
        found = true;
        return value is int number ? number : 0;
    }

    public void Set(string objClass, string obj, string name, int value)
    {
        if (DryMode)
            DrySet(objClass, obj, name, value);
        else if (IsWritable(objClass, obj, name))
            SetReal(objClass, obj, name, value);
    }

    public void DrySet(string objClass, string obj, string name, int value)
    {
        if (!IsWritable(objClass, obj, name))
            return;
        SaveInitialValue(new WorldPath(objClass, obj, name), dry: true);
        ChildOrNew(ChildOrNew(dryWorld, objClass), obj)[name] = value;
    }

    /// <summary>Removes a value, a whole object (without a name) or a whole class (without an object).</summary>
    /// <param name="make_changes">Counts what is removed as changed, so that the server hears of it.</param>
    public void RemoveKey(string objClass, string obj, string name, bool make_changes) =>
        Remove(objClass, obj, name, make_changes, DryMode);

    /// <summary>The same in the throw-away layer, whatever the mode. The real value shows again.</summary>
    [Given]
    public void DryRemoveKey(string objClass, string obj, string name, bool make_changes) =>
        Remove(objClass, obj, name, make_changes, dry: true);

    /// <summary>Makes what was written the truth. In dry mode this is <see cref="DryCommit"/>.</summary>
    /// <param name="saveChangesToApply">Tells the screens with the next <see cref="NotifyAboutAllChanges"/>.</param>
    public Changes Commit(bool clear, bool saveChangesToApply)
    {
        if (DryMode)
            return DryCommit(clear);
        var changes = GetChangesForLog(log, dry: false);
        if (saveChangesToApply)
            changesToApply.Enqueue(changes);
        ClearLogTEST();
        return changes;
    }

    /// <summary>What the command would have changed.</summary>
    /// <param name="clear">Throws the layer away; without it the next dry run builds on this one.</param>
    public Changes DryCommit(bool clear)
    {
        var changes = GetChangesForLog(dryLog, dry: true);
        if (clear)
        {
            dryLog.Clear();
            dryWorld.Clear();
        }
        return changes;
    }

    /// <summary>Takes back all that was written and removed since the last commit.</summary>
    public void Rollback()
    {
        undo.TakeBack();
        log.Clear();
    }

    /// <summary>Forgets what was written since the last commit, without taking it back or telling anybody.</summary>
    public void ClearLogTEST()
    {
        log.Clear();
        undo.Forget();
    }

    public Changes GetChangesForView() => GetChangesForLog(log, dry: false);

    public Changes GetChangesForLog(TLog changed, bool dry)
    {
        var changes = new Changes();
        foreach (var (path, before) in changed)
        {
            var now = dry ? DryGet(path.Class, path.Object, path.Name) : Get(path.Class, path.Object, path.Name);
            if (now != before)
                changes.Add(new ChangeValue(path.Class, path.Object, path.Name, now, before));
        }
        return changes;
    }

    /// <summary>What was changed since the last commit as the text that the server compares with its own.</summary>
    public string GetChangesForServer() => GetChangesForServerForLog(DryMode ? dryLog : log);

    public string GetChangesForServerForLog(TLog changed)
    {
        var items = new List<string>();
        foreach (var (path, before) in changed)
        {
            var now = Get(path.Class, path.Object, path.Name);
            if (now != before)
                items.Add($"{path}={now}");
        }
        if (items.Count == 0)
            return "";
        items.Sort(string.CompareOrdinal);
        return string.Join(',', items) + (TESTING_FOR_CHANGES ? "~" : "");
    }

    /// <summary>Makes changes that were committed earlier count as new ones.</summary>
    [Given]
    public void ApplyChangesToLog(Changes changes)
    {
        foreach (var change in changes)
            Set(change.Class, change.Object, change.Name, change.OldValue);
        Commit(clear: true, saveChangesToApply: true);
        foreach (var change in changes)
            Set(change.Class, change.Object, change.Name, change.Value);
    }

    /// <summary>Tells the screens what was committed, one command after the other.</summary>
    public void NotifyAboutAllChanges()
    {
        while (changesToApply.TryDequeue(out var changes))
            OnModelChanged(changes);
    }

    public void OnModelChanged(Changes changes)
    {
        if (RaiseModelChangedEvent)
            ModelChangedCallback?.Invoke(changes);
    }

    /// <summary>Runs code that reads the world on another player's.</summary>
    public void ExecuteOnWorld(JsonMap? map, Action? callback)
    {
        var remembered = world;
        world = map;
        try
        {
            callback?.Invoke();
        }
        finally
        {
            world = remembered;
        }
    }

    /// <summary>Takes the trophies of the last battle from an answer, if it carries any.</summary>
    [Given]
    public void SetBattleTrophies(JsonMap data)
    {
        if (data.Map("battle_trophies") is { } trophies)
            battle_trophies = Json.To<Dictionary<string, int>>(trophies);
    }

    /// <summary>Hands the world's online section to those who keep the newest one, and takes theirs.</summary>
    public void CheckOnlineSection(string? uid, JsonMap map, bool force)
    {
        if (string.IsNullOrEmpty(uid) || map.Map(OnlineClass) is not { } section)
            return;
        Rules.Onlines.UpdateOnlineState(uid, section, section.Get(ONLINE_VERSION_KEY, 0), force);
        if (Rules.Onlines.GetOnline(uid)?.Online is { } newest)
            map[OnlineClass] = newest;
    }

    [Given] public void RefreshOnlineInWorldFromManager(string uid, JsonMap map) => map[OnlineClass] = Rules.Onlines.GetOnline(uid)?.Online;

    public int GetOnlineVersion(JsonMap? map) => map?.Map(OnlineClass)?.Get(ONLINE_VERSION_KEY, 0) ?? 0;

    public int GetOurOnlineVersion() => GetOnlineVersion(our_world);

    void Record(WorldPath path)
    {
        if (recordedGets.Add(path))
            uniqueGets.Add(path.ToString());
    }

    bool IsWritable(string objClass, string obj, string name)
    {
        if (objClass == OnlineClass)
            wzLog.Error(this, $"Trying to write to online section! {objClass}/{obj}/{name}");
        else if (string.IsNullOrEmpty(objClass) || string.IsNullOrEmpty(obj) || string.IsNullOrEmpty(name))
            wzLog.Error(this, $"Undefined key! {objClass}/{obj}/{name}");
        else
            return true;
        return false;
    }

    // 0 and absence mean the same, so a 0 is never kept, nor an object or class that has become empty.
    void SetReal(string objClass, string obj, string name, int value)
    {
        SaveInitialValue(new WorldPath(objClass, obj, name), dry: false);
        if (value == 0)
        {
            RemoveValue(world!, objClass, obj, name, dry: false);
            return;
        }
        var values = ChildOrNew(ChildOrNew(world!, objClass, undo), obj, undo);
        undo.Remember(values, name);
        values[name] = value;
    }

    void SaveInitialValue(WorldPath path, bool dry)
    {
        var changed = dry ? dryLog : log;
        if (!changed.ContainsKey(path))
            changed.Add(path, dry ? DryGet(path.Class, path.Object, path.Name) : Get(path.Class, path.Object, path.Name));
    }

    static JsonMap ChildOrNew(JsonMap map, string key, UndoLog? undo = null)
    {
        if (map.TryGetValue(key, out var child))
            return child as JsonMap ?? throw new InvalidOperationException($"The world holds no map under \"{key}\".");
        var added = new JsonMap();
        undo?.Remember(map, key);
        map[key] = added;
        return added;
    }

    void Remove(string objClass, string obj, string name, bool make_changes, bool dry)
    {
        var from = dry ? dryWorld : world!;
        if (string.IsNullOrEmpty(objClass) || from.Map(objClass) is not { } objects)
            return;
        if (string.IsNullOrEmpty(obj))
        {
            if (make_changes)
                foreach (var one in objects.Keys)
                    LogRemoved(objects, objClass, one, dry);
            RemoveEntry(from, objClass, dry);
        }
        else if (string.IsNullOrEmpty(name))
        {
            if (make_changes)
                LogRemoved(objects, objClass, obj, dry);
            if (RemoveEntry(objects, obj, dry) && objects.Count == 0)
                RemoveEntry(from, objClass, dry);
        }
        else
        {
            if (make_changes && objects.Map(obj)?.ContainsKey(name) == true)
                SaveInitialValue(new WorldPath(objClass, obj, name), dry);
            RemoveValue(from, objClass, obj, name, dry);
        }
    }

    void LogRemoved(JsonMap objects, string objClass, string obj, bool dry)
    {
        foreach (var name in objects.Map(obj)?.Keys ?? Enumerable.Empty<string>())
            SaveInitialValue(new WorldPath(objClass, obj, name), dry);
    }

    void RemoveValue(JsonMap from, string objClass, string obj, string name, bool dry)
    {
        if (from.Map(objClass) is not { } objects || objects.Map(obj) is not { } values)
            return;
        if (RemoveEntry(values, name, dry) && values.Count == 0 && RemoveEntry(objects, obj, dry) && objects.Count == 0)
            RemoveEntry(from, objClass, dry);
    }

    bool RemoveEntry(JsonMap map, string key, bool dry)
    {
        if (!dry)
            undo.Remember(map, key);
        return map.Remove(key);
    }
}
