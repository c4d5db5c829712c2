namespace Vantorel;

/// <summary>What a message between a client and the server is for. The numbers travel.</summary>
public enum LinkKind : byte
{
    /// <summary>Client: who I am. Nothing else is heard before it.</summary>
    Login = 1,

    /// <summary>Server: welcome.</summary>
    LoggedIn = 2,

    /// <summary>Server: the login was refused.</summary>
    LoginRefused = 3,

    /// <summary>Server: the session is over, the link stays.</summary>
    LoggedOut = 4,

    /// <summary>Client: may I use the fast way, on which messages can get lost or overtake each other?</summary>
    StartFastWay = 5,

    /// <summary>Server: the answer to it.</summary>
    FastWay = 6,

    /// <summary>Both: a command by its name, see <see cref="LinkCommands"/>.</summary>
    Command = 7,

    /// <summary>Both: a text for everybody in a room.</summary>
    RoomText = 8,

    /// <summary>Server: you are in this room now.</summary>
    RoomJoined = 9,

    /// <summary>Server: you could not be brought into a room.</summary>
    RoomRefused = 10,

    /// <summary>Client: I leave the room.</summary>
    LeaveRoom = 11,

    /// <summary>Server: somebody else entered a room that you are in.</summary>
    UserEntered = 12,

    /// <summary>Server: somebody left a room that you are in, or you did.</summary>
    UserLeft = 13,

    /// <summary>Client: facts about me that changed since the login.</summary>
    Variables = 14,

    /// <summary>Server: the last word before it closes the link.</summary>
    Closing = 15,
}

/// <summary>One message on a link. Its values are what JSON knows, and byte arrays.</summary>
/// <param name="Name">The command's name; empty for all other kinds.</param>
public sealed record LinkMessage(LinkKind Kind, string Name, JsonMap Values)
{
    /// <summary>The reasons that a player is told when the server closes the link.</summary>
    public const string KICKED = "kick", BANNED = "ban";

    /// <summary>Reasons that pass: whoever comes back after some seconds may be let in.</summary>
    public const string FULL = "full", CLOSING = "closing";

    /// <summary>Why a login is refused. Only <see cref="TOO_MANY_NEW"/> passes, within an hour.</summary>
    public const int WRONG_LOGIN = 1, OTHER_RULES = 2, TOO_MANY_NEW = 3, DAMAGED = 4;

    public const string ZONE = "Vantorel";

    /// <summary>Among a client's variables: the player writes, while an opponent is sought.</summary>
    public const string IS_TALKING = "is_talking";

    /// <summary>
    /// The same: the player looks away from a battle, which stands still where nobody else is in it. With the next question for its commands it goes on.
    /// </summary>
    public const string LOOKS_AWAY = "looks_away";

    /// <summary>Travels on the fast way: it may get lost, come twice or overtake others.</summary>
    public bool Fast { get; init; }

    /// <summary>The bytes as which it came.</summary>
    public int Size { get; init; }

    // What a client says

    /// <param name="identifier">The secret that opens the account.</param>
    /// <param name="versions">
    /// "build_number", "ai_version", "min_ai_version", "ground", "develop_build", "locale"; where the player is known already, "starter_name" and
    /// "display_name".
    /// </param>
    public static LinkMessage Login(string identifier, ProtocolCipher cipher, JsonMap versions) => new(LinkKind.Login, "", new()
    {
        ["zone"] = ZONE,
        ["user"] = identifier,
        ["password"] = $"{DateTimeOffset.UtcNow.ToUnixTimeSeconds()}",
        ["params"] = new JsonMap(versions) { ["pass"] = Pass(identifier, cipher, versions), ["name"] = identifier },
    });

    /// <summary>What proves at a login that the client has the server's cipher.</summary>
    public static byte[] Pass(string identifier, ProtocolCipher cipher, JsonMap versions) => cipher.Encrypt($"{identifier}|{versions.Get("build_number", 0)}")!;

    public static LinkMessage StartFastWay() => new(LinkKind.StartFastWay, "", []);

    public static LinkMessage LeaveRoom(int room) => new(LinkKind.LeaveRoom, "", new() { ["room"] = room });

    public static LinkMessage Variables(JsonMap variables) => new(LinkKind.Variables, "", variables);

    // What both say

    public static LinkMessage Command(string name, JsonMap parameters, bool fast = false) => new(LinkKind.Command, name, parameters) { Fast = fast };

    /// <param name="sender">The sender's account name, set by the server; a client leaves it out.</param>
    public static LinkMessage RoomText(int room, string message, string? sender = null) =>
        new(LinkKind.RoomText, "", new() { ["room"] = room, ["message"] = message, ["sender"] = sender });

    // What the server says

    public static LinkMessage LoggedIn() => new(LinkKind.LoggedIn, "", []);

    public static LinkMessage LoginRefused(string errorMessage, int errorCode) =>
        new(LinkKind.LoginRefused, "", new() { ["errorMessage"] = errorMessage, ["errorCode"] = errorCode });

    [Given] public static LinkMessage LoggedOut() => new(LinkKind.LoggedOut, "", []);

    public static LinkMessage FastWay(bool success) => new(LinkKind.FastWay, "", new() { ["success"] = success });

    public static LinkMessage RoomJoined(LinkRoom room) => new(LinkKind.RoomJoined, "", room.ToMap());

    public static LinkMessage UserEntered(int room, string user) => new(LinkKind.UserEntered, "", new() { ["room"] = room, ["user"] = user });

    public static LinkMessage UserLeft(int room, string user) => new(LinkKind.UserLeft, "", new() { ["room"] = room, ["user"] = user });

    /// <param name="reason"><see cref="KICKED"/>, <see cref="BANNED"/> or anything for the log.</param>
    public static LinkMessage Closing(string reason) => new(LinkKind.Closing, "", new() { ["reason"] = reason });
}
