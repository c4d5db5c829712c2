using Microsoft.Data.Sqlite;

namespace Vantorel;

/// <summary>
/// The battles in the store. Each player's newest ones stay, those that a channel shows, and all whose players have not been rewarded.
/// </summary>
/// <param name="isOpen">Whoever knows a battle's name sees it: testers have no secrets.</param>
sealed class BattleRows(Store store, int keptOfEach, bool isOpen = false)
{
    /// <summary>How many battles a channel shows.</summary>
    const int ShownInChannel = 10;

    /// <summary>Who has a channel before them may still look at those that have just left it.</summary>
    const int SeenInChannel = 2 * ShownInChannel;

    /// <summary>What is counted of replays.</summary>
    public const string Views = "views", Shares = "shares";

    const string All = "SELECT * FROM battles ";

    const string IsOf = "(blue = $0 OR red = $0)";

    /// <summary>Whoever looks at a list must not miss the others because one of them is damaged.</summary>
    const string IsWhole = "is_over AND ticks > 0 AND json_valid(options) AND json_valid(commands)";

    /// <summary>The number of the next battle.</summary>
    public int TakeNumber() => store.NextNumber("newest_battle", "SELECT MAX(id) FROM battles");

    public BattleRecord? Find(int id) => store.Find(All + "WHERE id = $0", Read, id);

    /// <summary>Those that the server did not live to see the end of.</summary>
    public List<BattleRecord> Unfinished() => store.List(All + "WHERE NOT is_over", Read);

    /// <summary>A player's finished battles, the newest first.</summary>
    public List<BattleRecord> NewestOf(int account, int count) =>
        store.List(All + $"WHERE {IsOf} AND {IsWhole} ORDER BY id DESC LIMIT $1", Read, account, count);

    /// <summary>A channel's battles, the newest first. One waits until its players have been rewarded, since only then its name is sure.</summary>
    /// <param name="code">An arena, or a league below 0.</param>
    public List<BattleRecord> OfChannel(int code)
    {
        var (column, channel) = code < 0 ? ("league", -code) : ("channel", code);
        return store.List(All + $"WHERE {column} = $0 AND {column} <> 0 AND blue_reported AND red_reported AND {IsWhole} ORDER BY id DESC LIMIT $1",
            Read, channel, ShownInChannel);
    }

    /// <summary>
    /// By what a squad's room calls it, or either side. The latter can be guessed, so it leads only to somebody's own battles and to those in a channel.
    /// </summary>
    public BattleRecord? FindIdent(string ident, Account asking) =>
        ident == "" ? null
        : int.TryParse(ident.Split('.')[0], out var id) && Find(id) is { IsOver: true, Ticks: > 0 } battle && battle.IdentOfRoom == ident ? battle
        : store.List(All + $"WHERE (blue_ident = $0 OR red_ident = $0) AND {IsWhole}", Read, ident)
            .Find(found => isOpen || found.SideOf(asking.Id) != ActorSide.v
                || found.IsReported && IsShown(found, SeenInChannel));

    /// <summary>Counts somebody once among a battle's viewers or sharers.</summary>
    /// <param name="what"><see cref="Views"/> or <see cref="Shares"/>.</param>
    public void Count(BattleRecord battle, Account account, string what)
    {
        var kind = what == Views ? 0 : 1;
        if (store.Find("SELECT 1 FROM replay_counts WHERE battle = $0 AND account = $1 AND kind = $2", _ => true, battle.Id, account.Id, kind))
            return;
        store.Write("INSERT INTO replay_counts VALUES ($0, $1, $2)", battle.Id, account.Id, kind);
        store.Write($"UPDATE battles SET {what} = {what} + 1 WHERE id = $0", battle.Id);
    }

    /// <summary>Finished battles for which a player has not been rewarded, the oldest first.</summary>
    public List<BattleRecord> UnreportedBy(int account) =>
        store.List(All + "WHERE is_over AND ((blue = $0 AND NOT blue_reported) OR (red = $0 AND NOT red_reported)) ORDER BY id", Read, account);

    public void Save(BattleRecord b)
    {
        (string Column, object Value)[] row =
        [
            ("id", b.Id), ("began", b.Began), ("content", b.Content), ("options", b.Options), ("commands", b.Commands), ("ticks", b.Ticks),
            ("is_over", b.IsOver), ("length", b.Length), ("tick_length", b.TickLength), ("channel", b.Channel), ("views", b.Views), ("shares", b.Shares),
            ("league", b.League), ("returns", b.Returns), .. Side("blue", b.Blue), .. Side("red", b.Red),
        ];
        store.Write($"""
            INSERT OR REPLACE INTO battles ({string.Join(", ", row.Select(static value => value.Column))})
            VALUES ({string.Join(", ", row.Select(static (_, i) => $"${i}"))})
            """, [.. row.Select(static value => value.Value)]);
        if (!b.IsOver)
            return;
        // Each new battle makes one old for either player. Older ones stay only as long as a channel, a chat or a link shows them.
        foreach (var account in new[] { b.Blue.Account, b.Red.Account })
            if (account != BattleRecord.Bot)
                store.List(All + $"WHERE {IsOf} ORDER BY id DESC LIMIT -1 OFFSET $1", Read, account, keptOfEach).ForEach(ForgetIfOld);
        foreach (var (column, channel) in new[] { ("channel", b.Channel), ("league", b.League) })
            if (channel != 0
                && store.Find(All + $"WHERE {column} = $0 AND {column} <> 0 ORDER BY id DESC LIMIT 1 OFFSET $1", Read, channel, ShownInChannel) is { } gone)
                ForgetIfOld(gone);
        ForgetIfOld(b);
    }

    /// <summary>How far a battle has come that goes on. It is written every second, so nothing else is.</summary>
    public void SaveProgress(BattleRecord b) =>
        store.Write("UPDATE battles SET ticks = $1, commands = $2, returns = $3 WHERE id = $0", b.Id, b.Ticks, b.Commands, b.Returns);

    void ForgetIfOld(BattleRecord b)
    {
        if (b is { IsOver: true, IsReported: true } && IsOld(b.Blue.Account) && IsOld(b.Red.Account)
            && !IsShown(b, ShownInChannel) && !IsTalkedOf() && !IsLinkedTo())
        {
            store.Write("DELETE FROM battles WHERE id = $0", b.Id);
            store.Write("DELETE FROM replay_counts WHERE battle = $0", b.Id);
        }

        bool IsOld(int account) =>
            account == BattleRecord.Bot
            || store.Find($"SELECT COUNT(*) FROM battles WHERE {IsOf} AND id > $1", row => row.GetInt32(0), account, b.Id) >= keptOfEach;

        bool IsTalkedOf() => store.Find("SELECT 1 FROM lines WHERE battle = $0 AND battle <> 0", _ => true, b.Id);

        // Links that have run out go when others are made.
        bool IsLinkedTo() => store.Find("SELECT 1 FROM links WHERE battle = $0 AND battle <> 0", _ => true, b.Id);
    }

    /// <param name="most">How many a channel has room for.</param>
    bool IsShown(BattleRecord battle, int most)
    {
        return IsIn("channel", battle.Channel) || IsIn("league", battle.League);

        bool IsIn(string column, int channel) => channel != 0
            && store.Find($"SELECT COUNT(*) FROM battles WHERE {column} = $0 AND {column} <> 0 AND id > $1", row => row.GetInt32(0), channel, battle.Id) < most;
    }

    static (string Column, object Value)[] Side(string side, SideRecord one) =>
    [
        (side, one.Account), ($"{side}_stars", one.Stars), ($"{side}_feats", one.Feats), ($"{side}_reported", one.IsReported), ($"{side}_ident", one.Ident),
    ];

    static BattleRecord Read(SqliteDataReader row)
    {
        return new(Id: Whole("id"), Blue: Side("blue"), Red: Side("red"), Began: Whole("began"), Content: Text("content"), Options: Text("options"),
            Commands: Text("commands"), Ticks: Whole("ticks"), IsOver: Flag("is_over"), Length: Whole("length"), TickLength: Whole("tick_length"),
            Channel: Whole("channel"), Views: Whole("views"), Shares: Whole("shares"), League: Whole("league"), Returns: Whole("returns"));

        SideRecord Side(string side) => new(Whole(side), Whole($"{side}_stars"), Text($"{side}_feats"), Flag($"{side}_reported"), Text($"{side}_ident"));

        int Whole(string column) => row.GetInt32(row.GetOrdinal(column));
        bool Flag(string column) => row.GetBoolean(row.GetOrdinal(column));
        string Text(string column) => row.GetString(row.GetOrdinal(column));
    }
}
