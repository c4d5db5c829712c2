namespace Vantorel.Tests;

/// <summary>A player under the rules that ship, in a world that players begin with.</summary>
sealed class Player : NoProgram
{
    /// <summary>A Monday, at noon.</summary>
    public const int Monday = 1_767_614_400;

    public static readonly Config Config = ContentParts.Read().ToConfig();

    /// <summary>Those that can be found. The Captain's parts are none.</summary>
    public static readonly int CardsInGame = Config.Value<JsonMap>("vorrak_cards")!.Values.Cast<JsonMap>()
        .Count(card => !card.ContainsKey("slot") && !card.ContainsKey("NotInUse"));

    public Player(string world = "new", bool isServer = false, int seed = 7)
    {
        Context = new(Config, Surroundings, isServer) { ServerTime = () => Now * 1000L };
        Model.world = Model.our_world = StartingWorld.Make(Config, seed, world);
    }

    public RulesContext Context { get; }
    public LibModel Model => Context.Model;
    public int Now { get; set; } = Monday;

    public int this[string path]
    {
        get => path.Split('/') is [var c, var o, var n] ? Model.GetFromOurWorldNoDry(c, o, n) : throw new ArgumentException(path);
        set
        {
            var parts = path.Split('/');
            Model.Set(parts[0], parts[1], parts[2], value);
            Model.Commit(clear: true, saveChangesToApply: false);
        }
    }

    public string World => Json.Write(Model.world);

    public override void SendRequest(SyncData.SystemRequest request, ActionType type) { }

    /// <summary>What the lobby asks for whenever it opens.</summary>
    public void OpenLobby()
    {
        foreach (var action in new ActionBase[] { new SetDaysInRowCounterAction(Context), new VorrakGenerateShopTechsAction(Context),
            new VorrakGenerateShopPacksAction(Context), new SpecialOfferTestAction(Context, 0, false, 0) })
            Run(action);
        Context.Processor.Quests.CheckQuests(null, Now, sendRequestAndCommit: true);
        Context.Processor.ProcessRequests(true);
    }

    /// <summary>Moves the clock to that hour of a later day.</summary>
    public void Sleep(int days = 1, int hour = 12) => Now = (Now / 86400 + days) * 86400 + hour * 3600;

    /// <summary>Tries a command out. Returns the code of its first error, nothing when it may run.</summary>
    public static string Try(ActionBase action)
    {
        action.TryOut();
        return ActionBase.ErrorCode(action.GetFirstError());
    }

    /// <summary>Runs a command for real if it passes a dry run.</summary>
    public string Run(ActionBase action)
    {
        if (Try(action) is not "" and var error)
            return error;
        action.Enqueue();
        Context.Processor.ProcessRequests(true);
        return action.Changes == null ? "refused" : "";
    }
}
