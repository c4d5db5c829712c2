using System.Collections;
using FriendlyBattleState = Vantorel.SyncData.ChatMessage.FriendlyBattleState;

namespace Vantorel;

/// <summary>Squads and everybody talk here. Others hear only what is saved, and in the server's own words for who said it and when.</summary>
sealed class Chats(Store store, SquadRows squads, Accounts accounts, ShownBattles battles, ConfigConstants constants, ServerSettings settings,
    Func<double> uptime)
{
    /// <summary>A client sends its whole record of a line, of which little counts.</summary>
    const int LongestRecord = 4096;

    const string TooFast = "chat_too_fast", Resting = "chat_resting", NotSayable = "chat_not_sayable";

    readonly Lines lines = new(store, battles);
    readonly Dictionary<int, ChatRoom> rooms = [];

    /// <summary>Somebody has come into a squad's room, and knows what was said last.</summary>
    public event Action<Session, int>? Entered;

    /// <summary>Brings somebody who has come into the rooms where they belong.</summary>
    public void Return(Session session)
    {
        if (squads.SeatOf(session.Account!.Id) is { IsAboard: true } seat)
            Enter(session.Account, seat.Squad);
        EnterEverybodys(session);
    }

    /// <summary>Only who has chosen a name can be answered.</summary>
    public void EnterEverybodys(Session session)
    {
        if (session.Account!.IsNamed)
            Enter(session.Account, ChatRoom.Everybody);
    }

    /// <summary>Whoever is away enters when they come. The folk are always there, without a connection.</summary>
    /// <param name="squad">Its number, or <see cref="ChatRoom.Everybody"/>.</param>
    public void Enter(Account account, int squad)
    {
        var room = RoomOf(squad);
        if (account.Session is not { } session)
        {
            if (account.Id < 0)
                room.Tell(LinkMessage.UserEntered(room.Id, account.Name));
        }
        else if (!room.Members.Contains(session))
        {
            room.Enter(session);
            SendPage(session, room, before: int.MaxValue, isFirst: true);
            if (squad != ChatRoom.Everybody)
                Entered?.Invoke(session, squad);
        }
    }

    public void Leave(Account account, int squad)
    {
        var room = RoomOf(squad);
        if (account.Session is { } session)
            room.Leave(session, forGood: true);
        else if (account.Id < 0)
            room.Tell(LinkMessage.UserLeft(room.Id, account.Name));
    }

    /// <summary>The others know somebody by a new name.</summary>
    public void Rename(Session session, string before)
    {
        foreach (var room in session.Rooms.OfType<ChatRoom>().Where(room => room.Squad != ChatRoom.Everybody))
        {
            room.Tell(LinkMessage.UserLeft(room.Id, before), except: session);
            room.Tell(LinkMessage.UserEntered(room.Id, session.Account!.Name), except: session);
            TellChange(room.Squad);
        }
        EnterEverybodys(session);
    }

    /// <summary>The squad is gone. Whoever was still there is not any more.</summary>
    public void Close(int squad)
    {
        if (!rooms.Remove(squad, out var room))
            return;
        foreach (var session in room.Members.ToList())
            room.Leave(session, forGood: true);
    }

    /// <summary>The members' machines load the squad again.</summary>
    public void TellChange(int squad) => Tell(squad, LinkMessage.Command(LinkCommands.SQUAD_UPDATED, []));

    /// <summary>Those in whose rooms there has been anybody.</summary>
    public IEnumerable<int> Squads => rooms.Keys.Where(squad => squad != ChatRoom.Everybody);

    /// <summary>The members who are here.</summary>
    public IReadOnlyList<Session> MembersOf(int squad) => rooms.GetValueOrDefault(squad)?.Members ?? [];

    /// <summary>All members who are here hear it.</summary>
    public void Tell(int squad, LinkMessage message) => rooms.GetValueOrDefault(squad)?.Tell(message);

    /// <summary>The same once all that has been done is saved.</summary>
    public void TellWhenSaved(int squad, LinkMessage message, Session? except = null)
    {
        if (rooms.GetValueOrDefault(squad)?.Members.Where(member => member != except).ToList() is { Count: > 0 } members)
            store.WhenSaved(isSaved =>
            {
                if (isSaved)
                    members.ForEach(member => member.Send(message));
            });
    }

    public void TellWhenSaved(Session session, LinkMessage message) => store.WhenSaved(isSaved =>
    {
        if (isSaved)
            session.Send(message);
    });

    /// <summary>The server itself says something, once the command is through.</summary>
    /// <param name="text">The key of a text.</param>
    public void Say(CommandCall call, int squad, string text, params ReadOnlySpan<string> names)
    {
        var line = lines.Add(squad, sender: 0, Now, new()
        {
            ["tp"] = (int)ChatMessageMode.MessageToRoom,
            ["msg"] = text,
            ["msg_p"] = names.ToArray().ToList<object?>(),
        });
        call.Later(() => Pass(RoomOf(squad), line, sender: null));
    }

    /// <summary>Somebody asks their squad for a card, once the command is through.</summary>
    /// <param name="card">Its code is all that the line says.</param>
    /// <param name="show">Gets the line's number. How far the Asking is stands in the asker's online section, and nobody may read the line before that.</param>
    public void Ask(CommandCall call, int squad, int card, Action<int> show)
    {
        var line = lines.Add(squad, call.Account.Id, Now, Sign(call.Account, ChatMessageMode.DonateMessage, $"{card}", deck: null));
        show((int)line["id"]!);
        call.Later(() => Pass(RoomOf(squad), line, sender: null));
    }

    /// <summary>Nobody who comes later has to read the line.</summary>
    public void Forget(int line) => lines.Remove(line);

    // Battles of members

    /// <summary>Who is here, by squads. The folk always are.</summary>
    public IEnumerable<(int Squad, IReadOnlyList<Session> Members)> OnDeck =>
        rooms.Values.Where(room => room.Squad != ChatRoom.Everybody && room.Members.Count > 0).Select(room => (room.Squad, room.Members));

    /// <summary>
    /// Shows a squad a challenge, the battle that has come of it, or its replay: whatever there is by now. It is one line, which moves down each time.
    /// </summary>
    public void ShowBattle(int squad, Account owner, int battle, string mode)
    {
        if (squads.Find(squad) == null)
            return;
        // Machines believe only what is newer than what they know.
        var at = Math.Max(Now, lines.Remove(squad, battle) + 1);
        Pass(RoomOf(squad), lines.Add(squad, owner.Id, at, SignBattle(owner, battle, FriendlyBattleState.CREATED, mode), battle), sender: null);
    }

    /// <summary>A challenge has come to nothing.</summary>
    public void HideBattle(int squad, Account owner, int battle)
    {
        var line = SignBattle(owner, battle, FriendlyBattleState.CANCELED, mode: "");
        (line["ts"], line["s_n"], line["s_u"], line["s_id"]) = (Math.Max(Now, lines.Remove(squad, battle) + 1), owner.Name, owner.Name, squad);
        Tell(squad, Text(squad, line));
    }

    /// <summary>What is said to whoever is here, and to nobody later.</summary>
    public static LinkMessage Text(int squad, JsonMap line) => LinkMessage.RoomText(ChatRoom.IdOf(squad), Json.Write(line));

    /// <summary>Takes out what an earlier server has left open.</summary>
    /// <returns>Who waited for a friendly evening then.</returns>
    public List<int> ForgetForsaken() => lines.RemoveForsaken();

    /// <summary>Somebody says something. What can't be said is refused, with the number that the line has on its writer's machine.</summary>
    public void Hear(Session session, int roomId, string record)
    {
        var line = Parse(record);
        var number = line.Get("id", 0);
        var room = session.Rooms.Find(room => room.Id == roomId) as ChatRoom;
        var words = StringUtils.Readable(line.Get("msg", ""));
        var (kind, account) = (Json.To<ChatMessageMode>(line.GetValueOrDefault("tp") ?? 0), session.Account!);
        var deck = kind == ChatMessageMode.CardsPreset ? ShownDeck.Read(account, line) : null;
        var battle = kind == ChatMessageMode.ShareReplayMessage ? battles.Find(line.Map("ShareReplayData")?.Get("ident", "") ?? "", account) : null;
        if (room == null || !MaySay(room, kind, hasThing: deck != null || battle != null)
            || words.Length < 1 || words.Length > constants.chat_message_max_chars)
            Refuse(NotSayable);
        else if (room.Squad == ChatRoom.Everybody && account.Voice.IsResting)
            Refuse(Resting);
        else if (!account.Voice.Take(uptime()) || deck != null && !account.Voice.MayShowDeck(uptime())
            || battle != null && !account.Voice.MayShowReplay(uptime()))
            Refuse(TooFast);
        else
            Pass(room, lines.Add(room.Squad, account.Id, Now, Sign(account, kind, words, deck, battle), battle?.Id ?? 0), session, Refuse);

        void Refuse(string error) => session.Send(LinkMessage.Command(LinkCommands.REFUSED, new()
        {
            ["cmd"] = $"{LinkKind.RoomText}",
            ["error"] = error,
            ["id"] = number,
            ["rest"] = account.Voice.RestsFor,
        }));
    }

    /// <summary>Answers who wants to read further back; nothing for who is not in that room.</summary>
    public bool TryRead(Session session, string roomName, int before)
    {
        if (Find(session, roomName) is not { } room)
            return false;
        SendPage(session, room, before, isFirst: false);
        return true;
    }

    /// <summary>The same for all that is kept, in steps after each of which others may have their turn; null for who is not in that room.</summary>
    public IEnumerable? ReadAll(Session session, string roomName) => Find(session, roomName) is { } room ? SendAll(session, room) : null;

    int Now => (int)(settings.Clock() / 1000);

    /// <summary>
    /// Somebody minds what another has said. Whoever runs the server reads it in the log, also in the short one; nobody is punished.
    /// </summary>
    public Refusal? Report(CommandCall call)
    {
        if (!call.Account.Voice.MayReport(uptime()))
            return Refusal.Told(TooFast);
        var (name, words) = (StringUtils.Readable(call.Parameters.Get("name", "")), StringUtils.Readable(call.Parameters.Get("message", "")));
        // Anybody can put words into another's mouth.
        var isKnown = words == "" || lines.HaveSaid(accounts.IdOf(name), words, squads.SeatOf(call.Account.Id)?.Squad ?? ChatRoom.Everybody);
        wzLog.Warn(this, $"{call.Account.Name} reports {LogShare.Quote(name)}{(isKnown ? "" : ", of whom no such line is kept")}"
            + (words == "" ? "" : ": " + LogShare.Quote(words)));
        return null;
    }

    static ChatRoom? Find(Session session, string name) => session.Rooms.OfType<ChatRoom>().FirstOrDefault(room => room.Name == name);

    ChatRoom RoomOf(int squad)
    {
        if (!rooms.TryGetValue(squad, out var room))
            rooms[squad] = room = new(squad, () => squads.SeatsOf(squad)
                .Where(seat => !seat.IsPerson && seat.IsAboard)
                .Select(seat => accounts.NameOf(seat.Account)!));
        return room;
    }

    static JsonMap Parse(string record) => record.Length <= LongestRecord ? Json.TryRead<JsonMap>(record) ?? [] : [];

    // All other kinds of lines are the server's own.
    static bool MaySay(ChatRoom room, ChatMessageMode kind, bool hasThing) => room.Squad == ChatRoom.Everybody
        ? kind == ChatMessageMode.GlobalChatMessage
        : kind == ChatMessageMode.Message || hasThing;

    // Nobody's own word for who they are counts.
    JsonMap Sign(Account account, ChatMessageMode kind, string words, JsonMap? deck = null, BattleRecord? battle = null)
    {
        var line = new JsonMap { ["tp"] = (int)kind, ["msg"] = words, ["s_l"] = Math.Max(1, account.Rules.Processor.level()) };
        if (squads.SeatOf(account.Id) is { IsAboard: true } seat)
            (line["s_q_r"], line["s_q_n"]) = ((int)seat.Role, squads.Find(seat.Squad)!.Name);
        // Others may want it translated.
        if (account.Session?.Language is { } language)
            line["loc"] = language;
        if (deck != null)
            line["Preset"] = deck;
        if (battle != null)
            // Whoever has only watched stands beside the host.
            line["SenderSideIsBlueInReplay"] = battle.SideOf(account.Id) != ActorSide.r;
        return line;
    }

    JsonMap SignBattle(Account owner, int battle, FriendlyBattleState state, string mode)
    {
        var line = Sign(owner, ChatMessageMode.FriendlyBattleMessage, words: "");
        var options = new JsonMap { ["extra"] = new GameModeSetup { mode = mode } };
        line["msg_data"] = new JsonMap { ["battle_id"] = battle, ["msg_state"] = (int)state, ["data"] = new JsonMap { ["battle_options"] = options } };
        return line;
    }

    // The writer has the line already, under a number of their own.
    void Pass(ChatRoom room, JsonMap line, Session? sender, Action<string>? refuse = null)
    {
        var message = LinkMessage.RoomText(room.Id, Json.Write(line), sender?.Account!.Name);
        var others = room.Members.Where(member => member != sender).ToList();
        store.WhenSaved(isSaved =>
        {
            if (isSaved)
                others.ForEach(other => other.Send(message));
            else
                refuse?.Invoke(NotSayable);
        });
    }

    void SendPage(Session session, ChatRoom room, int before, bool isFirst)
    {
        var (page, next) = lines.Page(room.Squad, before);
        SendPage(session, room, Json.Write(page), next, isFirst);
    }

    IEnumerable SendAll(Session session, ChatRoom room)
    {
        var (pages, before) = (new List<string>(), (int?)int.MaxValue);
        while (before != null)
        {
            (var page, before) = lines.Page(room.Squad, before.Value);
            if (page.Count > 0)
                pages.Insert(0, Json.Write(page)[1..^1]);
            yield return null;
        }
        SendPage(session, room, $"[{string.Join(',', pages)}]", next: null, isFirst: false);
    }

    static void SendPage(Session session, ChatRoom room, string history, int? next, bool isFirst)
    {
        var values = new JsonMap { ["sourceRoom"] = room.Id, ["first_batch"] = isFirst, ["history"] = history };
        if (next != null)
            values["pos"] = next;
        session.Send(LinkMessage.Command(LinkCommands.ROOM_HISTORY, values));
    }
}
