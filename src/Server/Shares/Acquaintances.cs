namespace Vantorel;

/// <summary>Who has brought a player here, and which squads they keep an eye on.</summary>
sealed class Acquaintances(Store store, Accounts accounts, SquadRows squads)
{
    // Where the player's world keeps the number of whoever has brought them.
    const string Thing = "soc", Referrer = "ref";

    const int MostOtherGames = 5;

    static readonly Refusal Known = new("somebody was first", InGoodFaith: true), Nobody = new("nobody else of that name", InGoodFaith: true);

    /// <summary>Notes who has invited the player, once and for all.</summary>
    public ServerCommand SetReferrer => new()
    {
        Parameters = new() { ["inviter_name"] = "text" },
        Do = call =>
        {
            if (call.Account.Rules.Model.Get(Account.Section, Thing, Referrer) != 0)
                return Known;
            return accounts.IdOf(call.Parameters.Get("inviter_name", "")) is > 0 and var id && id != call.Account.Id ? null : Nobody;
        },
        Then = call => call.Account.Note(Thing, Referrer, accounts.IdOf(call.Parameters.Get("inviter_name", ""))),
    };

    /// <summary>Notes who somebody says they are in another game. Anybody can say so, hence nothing comes of it.</summary>
    public ServerCommand NoteOtherGame => new()
    {
        Parameters = new() { ["uid"] = "text", ["game"] = "text", ["info"] = "text" },
        Do = call =>
        {
            store.Write("INSERT OR REPLACE INTO other_games VALUES ($0, $1, $2, $3)", call.Account.Id, call.Parameters.Get("game", ""),
                call.Parameters.Get("uid", ""), call.Parameters.Get("info", ""));
            store.Write("DELETE FROM other_games WHERE rowid IN (SELECT rowid FROM other_games WHERE account = $0 ORDER BY rowid DESC LIMIT -1 OFFSET $1)",
                call.Account.Id, MostOtherGames);
            return null;
        },
    };

    /// <summary>As they are now, for <see cref="GamePaths.BIND_FRIENDS"/>.</summary>
    public List<SyncData.SquadInfo> FavouriteSquadsOf(Account account) =>
    [
        .. (account.Rules.Model.our_world!.Map("user")?.Map("favourite_squads")?.Keys ?? Enumerable.Empty<string>())
            .Select(id => squads.InfoOf(int.Parse(id))).OfType<SyncData.SquadInfo>(),
    ];
}
