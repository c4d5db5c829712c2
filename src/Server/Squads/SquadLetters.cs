/*
 * Lets officers write to one member or to the whole squad, and keeps each letter as a row per
 * reader until that reader removes it. Write checks the writer's hat and the text, stores the rows
 * and then has the readers' machines told to load their inbox anew. For turns the rows into inbox
 * entries, each carrying the command and number with which Remove is called later.
 */
using static Vantorel.Refusal;

namespace Vantorel;

/// <summary>Letters from officers to members, who read them in their papers. Each is kept until it is put away.</summary>
sealed class SquadLetters(Store store, SquadRows rows, Accounts accounts, Chats chats, ConfigConstants constants)
{
    /// <summary>
    /// Serves both as the key in the command table and as the "cmd" of every inbox entry, so the
    /// button on a letter leads back to Remove.
    /// </summary>
    public const string PutAway = "put_away_squad_letter";

    const int KeptOfAccount = 50;

    /// <summary>Beyond the numbers of the harbour's own letters.</summary>
    const int FirstNumber = 1_000_000;

    static readonly Refusal Empty = new("empty letter", InGoodFaith: true), SmallHat = Told("squad_small_hat"),
        NotAboard = Told("squad_not_aboard"), Unknown = new("unknown letter", InGoodFaith: true);

    /// <summary>Writes to one member, or with no name to all, the writer among them. The rules see to the pause between two letters.</summary>
    public Refusal? Write(CommandCall call)
    {
        var (writer, name) = (call.Account, call.Parameters.Get("name", ""));
        // No name means a letter to all, which takes a general; a letter to one takes a major.
        // Whoever only waits at a door is refused like a small hat.
        if (rows.SeatOf(writer.Id) is not { IsAboard: true } own || !own.Role.IsAtLeast(name == "" ? SquadMemberRole.general : SquadMemberRole.major))
            return SmallHat;
        // Fit gives null for a text that is too long, so that is refused in the same way as an
        // empty one.
        if (Squads.Fit(call.Parameters.Get("message", ""), constants.squad_message_from_commander_max_length) is not { Length: > 0 } text)
            return Empty;
        // Apprentices never count as readers. With a name the list holds only seats whose account
        // bears exactly that name, so a stranger's name ends in NotAboard.
        var readers = rows.SeatsOf(own.Squad).FindAll(seat => seat.IsAboard && (name == "" || accounts.NameOf(seat.Account) == name));
        if (readers.Count == 0)
            return NotAboard;
        // The folk have no letter box, and take no offence.
        foreach (var reader in readers.Where(reader => reader.IsPerson))
        {
            // The query takes FirstNumber off again, so that the counter and the table count
            // alike: a highest id of 1,000,007 is 7 to the counter.
            store.Write("INSERT INTO squad_letters VALUES ($0, $1, $2, $3, $4, $5)",
                FirstNumber + store.NextNumber("newest_letter", $"SELECT MAX(id) - {FirstNumber} FROM squad_letters"),
                reader.Account, writer.Id, own.Squad, writer.Rules.ServerTimeSec, text);
            // Keeps the newest 50 letters of this reader. The inner query finds the 51st from the
            // top, and it goes with all older ones; with 50 or fewer it finds nothing, the
            // comparison is with NULL, and no row is deleted.
            store.Write("""
                DELETE FROM squad_letters
                WHERE account = $0 AND id <= (SELECT id FROM squad_letters WHERE account = $0 ORDER BY id DESC LIMIT 1 OFFSET $1)
                """, reader.Account, KeptOfAccount);
        }
        var news = LinkMessage.Command(LinkCommands.FORCE_INBOX_RELOAD, []);
        if (name == "")
            call.Later(() => chats.Tell(own.Squad, news));
        else
            call.Later(() => accounts.Find(readers[0].Account)?.Session?.Send(news));
        return null;
    }

    public Refusal? Remove(CommandCall call)
    {
        var letter = call.Parameters.Get("letter", 0);
        // The account is part of the search, so nobody can remove another's letter by guessing its
        // number. The deletion below may therefore go by the number alone.
        if (!store.Find("SELECT 1 FROM squad_letters WHERE id = $0 AND account = $1", _ => true, letter, call.Account.Id))
            return Unknown;
        store.Write("DELETE FROM squad_letters WHERE id = $0", letter);
        return null;
    }

    /// <summary>
    /// A letter outlives its squad: the LEFT JOIN then yields no name and no badge, and the title
    /// is just "Ann" instead of "Ann, Gulls". Times are stored in seconds and sent in milliseconds,
    /// multiplied as long because the product does not fit an int.
    /// </summary>
    public List<JsonMap> For(Account account) => store.List("""
        SELECT l.id, l.at, l.letter, a.name, l.squad, s.name, s.badge FROM squad_letters l
        JOIN accounts a ON a.id = l.sender LEFT JOIN squads s ON s.id = l.squad WHERE l.account = $0 ORDER BY l.id
        """, row => new JsonMap
    {
        ["inbox"] = true,
        ["action_id"] = row.GetInt32(0),
        ["cmd"] = PutAway,
        ["object_code"] = GlobalConstants.CommandCenterCode,
        ["object_id"] = 1,
        ["letter"] = row.GetInt32(0),
        ["apply_at"] = row.GetInt32(1) * 1000L,
        ["inbox_params"] = new JsonMap
        {
            ["type"] = (int)SyncData.InboxMessage.Type.MessageFromSquad,
            ["title"] = row.IsDBNull(5) ? row.GetString(3) : $"{row.GetString(3)}, {row.GetString(5)}",
            ["text"] = row.GetString(2),
            ["sender_name"] = row.GetString(3),
            ["squad_id"] = row.GetInt32(4),
            ["squad_badge"] = row.IsDBNull(6) ? null : new JsonMap { ["bp"] = row.GetString(6) },
            ["show_button"] = true,
            ["button_text"] = "letter_put_away",
            ["button_color"] = "Blue",
        },
    }, account.Id);
}
