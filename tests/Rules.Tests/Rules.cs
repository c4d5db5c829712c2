namespace Vantorel.Tests;

/// <summary>Rules of one player with a configuration of the test's own, and an application that keeps what it is asked for.</summary>
sealed class Rules : NoProgram
{
    public const int Now = 1_000_000;

    /// <param name="commands">The modifier lists of the player's commands, as JSON members.</param>
    /// <param name="sections">Further sections of the configuration, as JSON members.</param>
    public Rules(string commands, string sections = "", string scripts = "", bool isServer = false, string world = """{"user": {"stats": {"coins": 100}}}""")
    {
        var config = new Config();
        config.LoadFromJSON($$"""
            {"configs": {
              "items": {"40101": {"code": 40101, "classes": ["player"]} },
              "actions": {"player": {"-1": { {{commands}} } } }
              {{(sections == "" ? "" : "," + sections)}} } }
            """);
        config.config["lua_code"] = scripts;
        Context = new RulesContext(config, Surroundings, isServer) { ServerTime = () => Now * 1000L };
        Model.world = Model.our_world = Json.ParseMap(world);
    }

    public RulesContext Context { get; }
    public LibModel Model => Context.Model;
    public override string DeviceId => "this machine";
    public List<SyncData.SystemRequest> Sent { get; } = [];

    /// <summary>The delayed commands that were to run.</summary>
    public List<JsonMap> Delayed { get; } = [];

    public string NewPlayer { get; private set; } = "";

    /// <summary>The player's world as text, to compare it as a whole.</summary>
    public string World => Json.Write(Model.world);

    public override void SendRequest(SyncData.SystemRequest request, ActionType type) => Sent.Add(request);

    public override void setNewPreferedIdAndRestart(string id) => NewPlayer = id;

    public override string ExecuteDelayedAction(JsonMap action, bool executeAtCmd)
    {
        Delayed.Add(action);
        return "";
    }

    public ActionBase Command(string name, string parameters = "{}") => new BasicAction(Context, 40101, 1, -1, Json.ParseMap(parameters), name);

    /// <summary>Runs a command for real. Returns whether it went through.</summary>
    public bool Run(string name, string parameters = "{}")
    {
        var action = Command(name, parameters);
        action.Enqueue();
        Context.Processor.ProcessRequests(true);
        return action.Changes != null;
    }

    /// <summary>Tries a command out. Returns its errors as text.</summary>
    public string Try(string name, string parameters = "{}") => Command(name, parameters).TryOut();
}
