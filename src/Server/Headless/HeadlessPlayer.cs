using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Vantorel;

/// <summary>
/// A player without a screen, for tests and measurements: the same rules and the same battle as in the game's program,
/// and a bot's judgement. It waits for every answer.
/// </summary>
public sealed class HeadlessPlayer : IDisposable
{
    const int BuildNumber = 1;

    // On a busy machine a server that starts anew takes long to answer.
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    readonly Func<ILink> connect;
    readonly string identifier;
    readonly ProtocolCipher cipher;
    readonly BattleTables tables;
    readonly List<JsonMap> commands = [];
    ILink link;
    int requests;

    /// <summary>Connects, logs in and gets the player's world.</summary>
    /// <param name="connect">Makes a link to the server, a fresh one whenever the last is lost.</param>
    /// <param name="identifier">The secret that opens the account; a new one makes a new player.</param>
    public HeadlessPlayer(Func<ILink> connect, ProtocolCipher cipher, BattleTables tables, string identifier)
    {
        (this.connect, this.cipher, this.tables, this.identifier) = (connect, cipher, tables, identifier);
        Rules = new(tables.Config, new Outbox(commands).Surroundings);
        LogIn();
        LoadWorld();
    }

    public RulesContext Rules { get; }

    /// <summary>The battle that the server has begun for this player.</summary>
    public onBattleChangedStruct? Battle { get; private set; }

    /// <summary>All that arrives; the battle listens here.</summary>
    public event Action<LinkMessage>? Received;

    /// <summary>All that the player has, a value a line: the world without what only the server notes in it.</summary>
    public List<string> Holdings() => HoldingsIn(Rules.Model.our_world!);

    public static List<string> HoldingsIn(JsonMap world) =>
    [
        .. from section in world
           where section.Key != GlobalConstants.WorldSections.Online
           from thing in section.Value as JsonMap ?? []
           from value in thing.Value as JsonMap ?? []
           where value.Value is not 0 && value.Key is not (Account.Counter or Account.LastAt or Account.Loading or Account.Renamed)
           let line = $"{section.Key}/{thing.Key}/{value.Key} {value.Value}"
           orderby line
           select line,
    ];

    /// <summary>Makes the connection anew. Commands without an answer still wait for the next <see cref="Send"/>.</summary>
    [MemberNotNull(nameof(link))]
    public void LogIn()
    {
        link = connect();
        link.Send(LinkMessage.Login(identifier, cipher, new()
        {
            ["build_number"] = BuildNumber,
            ["ai_version"] = PlayerBattleData.NewestRules,
            ["locale"] = tables.Config.CurrentLocale,
        }));
        Await(message => message.Kind == LinkKind.LoggedIn);
    }

    public void LoadWorld()
    {
        var answer = Send(needWorld: true);
        Rules.User.userName = answer.system!.name;
        Rules.Model.world = Rules.Model.our_world = answer.world;
        Rules.Onlines.Restart();
        Rules.Model.CheckOnlineSection(answer.system.name, answer.world!, force: false);
        Rules.Processor.ResetCommandCounter();
    }

    /// <summary>Runs a command here. It travels with the next <see cref="Send"/>.</summary>
    public void Do(ActionBase action)
    {
        if (!action.ExecuteAction(showMessage: false))
            throw new InvalidOperationException($"{action.ActionName}: {action.Result}");
        Rules.Processor.ProcessRequests(true);
    }

    /// <summary>Sends what was done since the last time, and waits for the answer.</summary>
    /// <param name="again">Keeps the commands to send them once more, as if the answer had been lost.</param>
    /// <param name="most">How many commands go into one request.</param>
    /// <param name="stats">What the player's machine has counted.</param>
    public SyncData Send(bool needWorld = false, bool again = false, int most = int.MaxValue, List<Stat>? stats = null)
    {
        while (true)
        {
            var batch = commands.Take(most).ToList();
            var request = new SyncData.SystemRequest
            {
                user_id = identifier,
                actions = batch,
                need_world = needWorld ? 1 : 0,
                request_num = ++requests,
                stats = stats,
            };
            var answer = Json.Parse<SyncData>(Ask(GamePaths.BATCH, Json.Write(request)))!;
            if (!again)
                commands.RemoveRange(0, batch.Count);
            if (answer.system!.errors is [var error, ..])
                throw new InvalidDataException(error.code);
            if (again || commands.Count == 0)
                return answer;
        }
    }

    /// <summary>Asks the server anything, and waits for the text of its answer.</summary>
    public string Ask(string path, string text)
    {
        var id = ++requests;
        var data = cipher.Encrypt(GZipHelper.Compress(Encoding.UTF8.GetBytes(text)));
        link.Send(LinkMessage.Command(LinkCommands.PROXY, new() { ["id"] = id, ["path"] = path, ["data"] = data }));
        var reply = Await(message => message.Name == LinkCommands.PROXY_REPLY && message.Values.Get("id", 0) == id).Values;
        return reply.Get("error", "") is not "" and var error
            ? throw new InvalidDataException(error)
            : GZipHelper.DecompressImmediatelyToString(cipher.Decrypt(reply.Get("data", Array.Empty<byte>())))!;
    }

    /// <summary>Looks for an opponent and fights to the end.</summary>
    public HeadlessFight Fight()
    {
        var fight = new HeadlessFight(this, tables, FindBattle());
        fight.Run();
        return fight;
    }

    /// <summary>Asks for an opponent and waits until the server has begun a battle.</summary>
    public onBattleChangedStruct FindBattle()
    {
        if (Rules.User.userName == null)
            ChooseName();
        Battle = null;
        var scan = new ScanAction(Rules);
        ScanAction.AddDeckParams(scan);
        Do(scan);
        Send();
        while (Battle == null)
            Await(_ => true);
        return Battle.Value;
    }

    /// <summary>Takes a name that the server suggests. Without one nobody gets into a battle.</summary>
    public void ChooseName()
    {
        string name;
        JsonMap answer;
        do
        {
            name = Ask(GamePaths.SUGGEST_NAME, "{}");
            answer = Json.ParseMap(Ask(GamePaths.CHOOSE_NAME, name));
        }
        // The same was suggested to somebody else, who was quicker.
        while (answer.Map("error")?.Get("reason", "") == "name_exists");
        if (answer.Get("result", "") == "true")
            Rules.User.userName = Json.ParseMap(name).Get("name", "");
    }

    /// <summary>Tells the server how a battle ended, for the reward.</summary>
    public void Report(HeadlessFight fight)
    {
        var report = new VorrakBattleAction(Rules);
        fight.Processor.AddBattleParametersToActionFromBattleProcessor(report);
        Do(report);
        Send();
    }

    public void Tell(LinkMessage message) => link.Send(message);

    /// <summary>Takes what has come, or waits a moment for the next message. A lost connection is made anew.</summary>
    /// <returns>Whether anything came.</returns>
    public bool Listen(TimeSpan longest)
    {
        var waiting = link.Incoming.WaitToReadAsync().AsTask();
        if (!waiting.Wait(longest))
            return false;
        if (!waiting.Result)
            LogIn();
        while (link.Incoming.TryRead(out var message))
            Take(message);
        return true;
    }

    public LinkMessage Await(Func<LinkMessage, bool> isIt)
    {
        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < Patience)
        {
            var message = link.Incoming.ReadAsync().AsTask().WaitAsync(Patience).GetAwaiter().GetResult();
            Take(message);
            if (isIt(message))
                return message;
        }
        throw new TimeoutException("The server says everything but what is expected.");
    }

    public void Dispose() => link.Close();

    void Take(LinkMessage message)
    {
        if (message.Name == LinkCommands.BATTLE_CHANGED)
            Battle = onBattleChangedStruct.From(message.Values);
        if (message.Name == LinkCommands.ONLINES)
            Rules.Onlines.Hear(OnOnlineUpdatedStruct.From(message.Values));
        Received?.Invoke(message);
    }

    sealed class Outbox(List<JsonMap> commands) : NoProgram
    {
        public override void SendRequest(SyncData.SystemRequest request, ActionType type) => commands.AddRange(request.actions!);
    }
}
