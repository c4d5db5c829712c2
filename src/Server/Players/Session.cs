using System.Security.Cryptography;

namespace Vantorel;

/// <summary>One client's connection: first a login, then everything else. What breaks the rules ends it.</summary>
sealed class Session(ILink link, LocalServer server)
{
    const int LongestIdentifier = 128;
    const int WrongLogin = 1, TooOld = 2;

    bool isClosed;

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
        else if (message.Kind is not (LinkKind.Variables or LinkKind.RoomText))
            throw new InvalidDataException($"{message.Kind} is the server's word.");
    }

    void LogIn(JsonMap values)
    {
        if (Account != null)
            throw new InvalidDataException("Nobody logs in twice.");
        var parameters = values.Map("params") ?? [];
        var identifier = values.Get("user", "");
        var password = server.Cipher.Encrypt($"{identifier}|{parameters.Get("build_number", 0)}") ?? [];
        if (values.Get("zone", "") != LinkMessage.ZONE || identifier.Length is 0 or > LongestIdentifier || parameters.Get("name", "") != identifier
            || !CryptographicOperations.FixedTimeEquals(password, parameters.Get("pass", Array.Empty<byte>())))
        {
            Send(LinkMessage.LoginRefused("wrong login", WrongLogin));
            return;
        }
        if (!new PlayerBattleData { ai_version = parameters.Get("ai_version", 0) }.AIVersionSupported())
        {
            Send(LinkMessage.LoginRefused("the program is too old", TooOld));
            return;
        }
        Key = Accounts.KeyOf(identifier);
        Account = server.LogIn(this);
        Send(LinkMessage.LoggedIn());
        server.Battles.Return(this);
    }

    void LeaveRoom(int room)
    {
        if (Seat?.Room.Id == room)
            Seat.Room.Leave(Seat, forGood: true);
    }

    void TakeCommand(LinkMessage message)
    {
        var values = message.Values;
        switch (message.Name)
        {
            case LinkCommands.TCP_PING or LinkCommands.UDP_PING:
                Send(LinkMessage.Command(message.Name, [], message.Fast));
                break;
            case LinkCommands.PROXY:
                server.Requests.Answer(this, values.Get("id", 0), values.Get("path", ""), values.Get("data", Array.Empty<byte>()));
                break;
            case LinkCommands.SYNC:
                if (FindSeat(values) is { } asking)
                    asking.Room.Sync(asking, values.Get("lt", 0L), server.Now);
                break;
            case LinkCommands.ASYNC:
                if (FindSeat(values) is { } playing)
                    foreach (var command in values.Get("a", new List<object?>()))
                        playing.Room.Take(playing, values.Get("cid", 0L), values.Get("at", 0L), (string)command!);
                break;
            case LinkCommands.BATTLE_MESSAGE:
                Seat?.Room.PassOn(Seat, values.Get("emoji", 0), values.Get("disconnect", false));
                break;
            case LinkCommands.REPLAY_MESSAGE or LinkCommands.HISTORY_PAGE or LinkCommands.ALL_HISTORY or LinkCommands.SQUAD_DONATE or LinkCommands.SQUAD_WAR_DONATE or LinkCommands.TRANSLATE:
                wzLog.InfoOnce(nameof(Session), $"There are no squads and chats on this server yet: {message.Name} has no answer.");
                break;
            default:
                throw new InvalidDataException($"There is no command \"{message.Name}\".");
        }
    }

    // Commands for a battle that is over may still be on their way.
    Seat? FindSeat(JsonMap values)
    {
        var battle = values.Get("bid", 0);
        if (Seat?.Room.Id == battle)
            return Seat;
        Send(LinkMessage.Command(LinkCommands.BATTLE_ERROR_SYNC, new() { ["battle_id"] = battle, ["error"] = "not in this battle" }));
        return null;
    }
}
