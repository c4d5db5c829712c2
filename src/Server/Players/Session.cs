using System.Security.Cryptography;

namespace Vantorel;

/// <summary>One client's connection: first a login, then everything else. What breaks the rules ends it.</summary>
sealed class Session(ILink link, LocalServer server, long number)
{
    const int LongestIdentifier = 128, LongestCommandName = 64;
    const int MostOrdersAtOnce = 8;
    const string NotYet = "not on this server yet", NotInBattle = "not in this battle";
    const int WrongLogin = 1, TooOld = 2;

    bool isClosed;

    /// <summary>Later connections have higher ones.</summary>
    public long Number => number;

    /// <summary>The digest of the player's identifier; empty before the login.</summary>
    public string Key { get; private set; } = "";

    public Account? Account { get; private set; }

    /// <summary>The player's place in a battle.</summary>
    public Seat? Seat { get; set; }

    public void Send(LinkMessage message) => link.Send(message);

    public void Close(string reason)
    {
        isClosed = true;
        Send(LinkMessage.Closing(reason));
        link.Close();
    }

    /// <summary>Whether a request is really this player's.</summary>
    public bool IsOf(string? identifier) => identifier != null && Accounts.KeyOf(identifier) == Key;

    /// <summary>Fails with any exception when the message is not what it should be.</summary>
    public void Take(LinkMessage message)
    {
        if (isClosed)
            return;
        if (message.Kind == LinkKind.Login)
            LogIn(message.Values);
        else if (Account == null)
            throw new InvalidDataException("Nothing is heard before the login.");
        else if (message.Kind == LinkKind.Command)
            TakeCommand(message);
        else if (message.Kind == LinkKind.StartFastWay)
            Send(LinkMessage.FastWay(success: true));
        else if (message.Kind == LinkKind.LeaveRoom)
            LeaveRoom(message.Values.Get("room", -1));
        else if (message.Kind == LinkKind.RoomText)
            Refuse($"{message.Kind}", NotYet);
        else if (message.Kind != LinkKind.Variables)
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
            TurnAway("wrong login", WrongLogin);
            return;
        }
        if (!new PlayerBattleData { ai_version = parameters.Get("ai_version", 0) }.AIVersionSupported())
        {
            TurnAway("the program is too old", TooOld);
            return;
        }
        Key = Accounts.KeyOf(identifier);
        Account = server.LogIn(this);
        if (Account == null)
            return;
        Send(LinkMessage.LoggedIn());
        server.Battles.Return(this);
    }

    // Each try costs a connection.
    void TurnAway(string reason, int code)
    {
        Send(LinkMessage.LoginRefused(reason, code));
        Close(reason);
    }

    void Refuse(string command, string error) => Send(LinkMessage.Command(LinkCommands.REFUSED, new() { ["cmd"] = command, ["error"] = error }));

    void LeaveRoom(int room)
    {
        if (Seat?.Room.Id == room)
            Seat.Room.Leave(Seat, forGood: true);
    }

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
            case LinkCommands.PROXY:
                server.Requests.Answer(this, values.Get("id", 0), values.Get("path", ""), values.Get("data", Array.Empty<byte>()));
                break;
            case LinkCommands.SYNC:
                Sync(values.Get("bid", 0), values.Get("lt", 0L));
                break;
            case LinkCommands.ASYNC:
                TakeOrders(values);
                break;
            case LinkCommands.BATTLE_MESSAGE when Seat != null && Seat.Room.Id == values.Get("battle_id", 0):
                Seat.Room.PassOn(Seat, values.Get("emoji", 0), values.Get("disconnect", false));
                break;
            case LinkCommands.BATTLE_MESSAGE:
                Refuse(message.Name, NotInBattle);
                break;
            case LinkCommands.REPLAY_MESSAGE or LinkCommands.HISTORY_PAGE or LinkCommands.ALL_HISTORY or LinkCommands.SQUAD_DONATE or LinkCommands.SQUAD_WAR_DONATE or LinkCommands.TRANSLATE:
                Refuse(message.Name, NotYet);
                break;
            default:
                Refuse(message.Name, "unknown command");
                break;
        }
    }

    void Sync(int battle, long after)
    {
        if (Seat?.Room.Id == battle)
            Seat.Room.Sync(Seat, after, server.Now);
        else
            Send(LinkMessage.Command(LinkCommands.BATTLE_ERROR_SYNC, new() { ["battle_id"] = battle, ["error"] = NotInBattle }));
    }

    // Orders are repeated for some seconds, also when their battle is over. An error would make the client start anew.
    void TakeOrders(JsonMap values)
    {
        if (Json.Texts(values.GetValueOrDefault("a")) is not { Count: <= MostOrdersAtOnce } orders)
            throw new InvalidDataException("Orders are a short list of texts.");
        if (Seat?.Room.Id == values.Get("bid", 0))
            foreach (var order in orders)
                Seat.Room.Take(Seat, values.Get("cid", 0L), values.Get("at", 0L), order);
    }
}
