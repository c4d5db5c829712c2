using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Security.Cryptography;

namespace Vantorel;

/// <summary>One client's connection: first a login, then everything else. What breaks the rules ends it.</summary>
sealed class Session(Doorkeeper.Guest guest, LocalServer server, long number)
{
    const int LongestIdentifier = 128, LongestCommandName = 64;
    const int MostOrdersAtOnce = 8;
    const int LastEmoticon = (int)Emotions.MsgOops;
    const string NotInBattle = "not in this battle", NotInRoom = "not in this room", TooFast = "too fast";

    /// <summary>What one client may have waiting here.</summary>
    const int MostWaiting = 64;

    /// <summary>Whatever takes more bytes, like every request, costs memory as long as it waits: one client has one of those here.</summary>
    const int LargestOfMany = 2 << 10;

    /// <summary>How long a turn lasts while others wait. A command that has begun is always done.</summary>
    static readonly TimeSpan Turn = TimeSpan.FromMilliseconds(1);

    readonly ConcurrentQueue<object> waiting = new();
    readonly SemaphoreSlim free = new(MostWaiting), oneLarge = new(1);
    readonly TaskCompletionSource login = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly CancellationTokenSource closed = new();
    readonly Effort stranger = new();
    readonly Pace words = new(most: 5, seconds: 10);
    (IEnumerator Steps, int? Request)? work; // what takes several turns

    /// <summary>Later connections have higher ones.</summary>
    public long Number => number;

    public Doorkeeper.Guest Guest => guest;

    /// <summary>The digest of the player's identifier; empty before the login.</summary>
    public string Key { get; private set; } = "";

    public Account? Account { get; private set; }

    /// <summary>Each battle that somebody leaves has to be fought to its end.</summary>
    public Pace Scans { get; } = new(most: 20, seconds: 10);

    /// <summary>A chat lies before the player, who waits for an opponent.</summary>
    public bool IsTalking { get; private set; }

    /// <summary>By which rules a tester wants to play; empty for the usual ones.</summary>
    public string WantedMode { get; set; } = "";

    /// <summary>The language in which the player reads and writes; null for one that the game doesn't know.</summary>
    public string? Language { get; private set; }

    /// <summary>Where the player is.</summary>
    public List<Room> Rooms { get; } = [];

    /// <summary>Looking for one that nobody has takes longer than all else in a usual answer.</summary>
    public string? SuggestedName { get; set; }

    /// <summary>The squad of the last answer; what its machine knows of the leagues is about that one.</summary>
    public int LeaguesToldFor { get; set; }

    public void Send(LinkMessage message) => guest.Link.Send(message);

    public void Close(string reason)
    {
        if (closed.IsCancellationRequested)
            return;
        closed.Cancel();
        work = null;
        login.TrySetResult();
        Send(LinkMessage.Closing(reason));
        guest.Link.Close();
    }

    /// <summary>Whether a request is really this player's.</summary>
    public bool IsOf(string? identifier) => identifier is { Length: <= LongestIdentifier } && Accounts.KeyOf(identifier) == Key;

    /// <summary>Takes a message from the connection's own thread, not faster than the server can hear it. Strangers are heard once.</summary>
    public async Task Hear(LinkMessage message)
    {
        if (Account == null && message.Kind != LinkKind.Login)
            throw new InvalidDataException("Nothing is heard before the login.");
        // What is null is missing, so that nobody here has to expect both.
        for (var i = message.Values.Count; i-- > 0;)
            if (message.Values.GetAt(i).Value == null)
                message.Values.RemoveAt(i);
        await free.WaitAsync(closed.Token);
        var isRequest = message is { Kind: LinkKind.Command, Name: LinkCommands.PROXY };
        if (isRequest || message.Size > LargestOfMany)
            await oneLarge.WaitAsync(closed.Token);
        waiting.Enqueue(isRequest ? await server.Reader.Read(Account!, message.Values) : message);
        server.Turns.Add(this);
        if (Account == null)
            await login.Task;
    }

    /// <summary>What the player has taken of the server's time, over whatever connections.</summary>
    public Effort Effort => Account?.Effort ?? stranger;

    /// <summary>Does what the client wants, for a moment. Returns whether there is more.</summary>
    public bool TakeTurn()
    {
        var start = Stopwatch.GetTimestamp();
        var isMore = wzLog.For(Account?.Log ?? server.LogOfStrangers, TakeSteps);
        Effort.Add(Stopwatch.GetElapsedTime(start));
        return isMore;
    }

    bool TakeSteps()
    {
        try
        {
            for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start) < Turn;)
                if (closed.IsCancellationRequested || !TakeStep())
                    return false;
            return true;
        }
        catch (Exception e) when (e is InvalidDataException or System.Text.Json.JsonException)
        {
            wzLog.Warn(this, $"{Account?.Name ?? "Somebody"} is disconnected: {(e is InvalidDataException ? e.Message : "a value of the wrong kind")}");
            server.End(this, "broken rules");
        }
        // The store has told the log, and whoever comes again later gets on.
        catch (Exception e) when (e.TellsOfStore())
        {
            server.End(this, LinkCommands.TRY_LATER);
        }
        catch (Exception e)
        {
            wzLog.Error(this, $"{Account?.Name ?? "Somebody"} is disconnected by a fault of the server.");
            wzLog.Error(e);
            server.End(this, "fault");
        }
        return false;
    }

    bool TakeStep()
    {
        if (work is var (steps, id))
            return GoOn(steps, id);
        if (!waiting.TryDequeue(out var next))
            return false;
        free.Release();
        if (next is ReadRequest read)
        {
            work = (server.Requests.Answer(this, read).GetEnumerator(), read.Id);
            return true;
        }
        var message = (LinkMessage)next;
        if (message.Size > LargestOfMany)
            oneLarge.Release();
        Take(message);
        return true;
    }

    // Returns false while the work waits for what is done elsewhere.
    bool GoOn(IEnumerator steps, int? request)
    {
        if (steps.Current is Task { IsCompleted: false })
            return false;
        try
        {
            if (steps.MoveNext())
            {
                if (steps.Current is not Task { IsCompleted: false } elsewhere)
                    return true;
                elsewhere.ContinueWith(_ => server.Turns.Add(this), TaskScheduler.Default);
                return false;
            }
        }
        catch (Exception e) when (request != null)
        {
            server.Requests.Fail(this, request.Value, e);
        }
        work = null;
        if (request != null)
            oneLarge.Release();
        return true;
    }

    void Take(LinkMessage message)
    {
        if (message.Kind == LinkKind.Login)
            LogIn(message.Values);
        else if (message.Kind == LinkKind.Command)
            TakeCommand(message);
        else if (message.Kind == LinkKind.StartFastWay)
            Send(LinkMessage.FastWay(success: true));
        else if (message.Kind == LinkKind.LeaveRoom)
            Rooms.Find(room => room.Id == message.Values.Get("room", -1))?.Leave(this, forGood: true);
        else if (message.Kind == LinkKind.RoomText)
            server.Chats.Hear(this, message.Values.Get("room", -1), message.Values.Get("message", ""));
        else if (message.Kind == LinkKind.Variables && message.Values.ContainsKey(LinkMessage.LOOKS_AWAY))
            Rooms.OfType<BattleRoom>().ToList().ForEach(room => room.LookAway(this));
        else if (message.Kind == LinkKind.Variables)
            IsTalking = message.Values.Get(LinkMessage.IS_TALKING, false);
        else
            throw new InvalidDataException($"{message.Kind} is the server's word.");
    }

    void LogIn(JsonMap values)
    {
        if (Account != null)
            throw new InvalidDataException("Nobody logs in twice.");
        var parameters = values.Map("params") ?? [];
        var identifier = values.Get("user", "");
        if (values.Get("zone", "") != LinkMessage.ZONE || identifier.Length is 0 or > LongestIdentifier || parameters.Get("name", "") != identifier
            || !CryptographicOperations.FixedTimeEquals(LinkMessage.Pass(identifier, server.Cipher, parameters), parameters.Get("pass", Array.Empty<byte>())))
        {
            TurnAway("wrong login", LinkMessage.WRONG_LOGIN);
            return;
        }
        // Both machines must fight a battle exactly as the referee does.
        if (parameters.Get("ai_version", 0) is var rules && rules != PlayerBattleData.NewestRules)
        {
            TurnAway($"the program knows the rules of version {rules}, the server those of version {PlayerBattleData.NewestRules}", LinkMessage.OTHER_RULES);
            return;
        }
        // Older programs don't tell theirs.
        if (parameters.Get("ground", ContentParts.GroundDigest) != ContentParts.GroundDigest)
        {
            TurnAway("the program has another ground for battles than the server: their content/Tests/map.txt differ", LinkMessage.OTHER_RULES);
            return;
        }
        Key = Accounts.KeyOf(identifier);
        Language = LanguageFiles.Locales.Concat(LanguageFiles.Drafts).FirstOrDefault(parameters.Get("locale", "").Equals);
        if (server.LogIn(this) is not { } account)
            return;
        Account = account;
        login.TrySetResult();
        Send(LinkMessage.LoggedIn());
        server.Battles.Return(this, server.Now);
        server.Friendlies.Return(this);
        server.Chats.Return(this);
    }

    /// <summary>Each try costs a connection.</summary>
    public void TurnAway(string reason, int code)
    {
        Send(LinkMessage.LoginRefused(reason, code));
        server.End(this, reason);
    }

    void Refuse(string command, string error) => Send(LinkMessage.Command(LinkCommands.REFUSED, new() { ["cmd"] = command, ["error"] = error }));

    BattleRoom? Battle(int id) => Rooms.Find(room => room.Id == id) as BattleRoom;

    void TakeCommand(LinkMessage message)
    {
        var values = message.Values;
        if (message.Name.Length > LongestCommandName)
            throw new InvalidDataException("No command has so long a name.");
        switch (message.Name)
        {
            case LinkCommands.TCP_PING or LinkCommands.UDP_PING:
                Send(LinkMessage.Command(message.Name, [], message.Fast));
                break;
            case LinkCommands.SYNC:
                Sync(values.Get("bid", 0), values.Get("lt", 0L));
                break;
            case LinkCommands.ASYNC:
                TakeOrders(values);
                break;
            case LinkCommands.BATTLE_MESSAGE:
                PassOn(Battle(values.Get("battle_id", 0)), values.Get("emoji", 0), values.Get("disconnect", false));
                break;
            case LinkCommands.HISTORY_PAGE:
                if (!Account!.Pages.Take(server.Uptime))
                    Refuse(message.Name, TooFast);
                else if (!server.Chats.TryRead(this, values.Get("room_name", ""), values.Get("pos", 0)))
                    Refuse(message.Name, NotInRoom);
                break;
            case LinkCommands.ALL_HISTORY:
                if (!Account!.Histories.Take(server.Uptime))
                    Refuse(message.Name, TooFast);
                else if (server.Chats.ReadAll(this, values.Get("room_name", "")) is { } steps)
                    work = (steps.GetEnumerator(), null);
                else
                    Refuse(message.Name, NotInRoom);
                break;
            case LinkCommands.SQUAD_DONATE:
                server.Askings.KeepPlace(this, values);
                break;
            case LinkCommands.TRANSLATE when server.HasTranslator:
                Send(PracticeTranslator.Answer(values));
                break;
            case LinkCommands.REPLAY_MESSAGE or LinkCommands.SQUAD_WAR_DONATE or LinkCommands.TRANSLATE:
                Refuse(message.Name, Refusal.NotServed.Code);
                break;
            default:
                Refuse(message.Name, "unknown command");
                break;
        }
    }

    void PassOn(BattleRoom? room, int emoticon, bool disconnect)
    {
        if (room == null)
            Refuse(LinkCommands.BATTLE_MESSAGE, NotInBattle);
        else if (emoticon is < 0 or > LastEmoticon || !words.Take(server.Uptime))
            Refuse(LinkCommands.BATTLE_MESSAGE, TooFast);
        else
            room.PassOn(this, server.Battles.SquadOf(Account!.Id), emoticon, disconnect);
    }

    void Sync(int battle, long after)
    {
        if ((Battle(battle) ?? server.Battles.WatchOn(this, battle)) is { } room)
            room.Sync(this, after, server.Now);
        else
            Send(LinkMessage.Command(LinkCommands.BATTLE_ERROR_SYNC, new() { ["battle_id"] = battle, ["error"] = NotInBattle }));
    }

    // Orders are repeated for some seconds, also when their battle is over. An error would make the client start anew.
    void TakeOrders(JsonMap values)
    {
        if (Json.Texts(values.GetValueOrDefault("a")) is not { Count: <= MostOrdersAtOnce } orders)
            throw new InvalidDataException("Orders are a short list of texts.");
        if (Battle(values.Get("bid", 0)) is { } room)
            foreach (var order in orders)
                room.Take(this, values.Get("cid", 0L), values.Get("at", 0L), order);
    }
}
