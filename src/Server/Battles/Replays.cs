namespace Vantorel;

/// <summary>Hands out battles that were fought, so that players can see them again: each player's own, and those of the channels.</summary>
/// <param name="uptime">In seconds.</param>
sealed class Replays(BattleRows rows, ShownBattles shown, Rankings rankings, ProtocolCipher cipher, Func<long> clock, Func<double> uptime)
{
    const int Listed = 25;

    /// <summary>Seconds for which a machine shows the lists that it has.</summary>
    const int ListsHold = 60;

    /// <summary>A player's last battles; null when they have asked too often.</summary>
    public Task<SyncData.Replay[]>? NewestOf(Account account)
    {
        if (!account.Replays.Take(uptime()))
            return null;
        var found = rows.NewestOf(account.Id, Listed).ConvertAll(battle => shown.Prepare(battle, battle.Of(battle.SideOf(account.Id)).Ident));
        return Task.Run(() => found.Select(static make => make()).ToArray());
    }

    /// <summary>What a channel shows, as it is answered: only what can be watched.</summary>
    /// <param name="code">An arena, or a league below 0.</param>
    public Task<string> Channel(Account asking, int code)
    {
        if (!asking.Replays.Take(uptime()))
            throw new InvalidDataException("too fast");
        var next = (int)(clock() / 1000) + ListsHold;
        var found = rows.OfChannel(code).FindAll(shown.IsPlayable).ConvertAll(battle => (Battle: battle, Make: shown.Prepare(battle, battle.Ident),
            Places: new SyncData.TVReplay.AdditionalData
            {
                top_blue_place = rankings.PlaceOf(battle.Blue.Account),
                top_red_place = rankings.PlaceOf(battle.Red.Account),
            }));
        return Task.Run(() => Json.Write(new JsonMap
        {
            ["result"] = found.ConvertAll(static one => (object?)new SyncData.TVReplay
            {
                replay = one.Make(),
                additional_data = one.Places,
                view_count = one.Battle.Views,
                sharing_count = one.Battle.Shares,
            }),
            ["next"] = next,
            ["arena"] = code,
        }));
    }

    /// <param name="query">See <see cref="ReplayQuery"/>.</param>
    public bool IsNamedBy(string query) => ReplayQuery.Read(query, cipher) != null;

    /// <summary>The battle that a link leads to; null when there is none, or no longer. By other rules than then it would end otherwise.</summary>
    /// <param name="query">See <see cref="ReplayQuery"/>.</param>
    public SyncData.Replay? Find(string query, Account asking) =>
        ReplayQuery.Read(query, cipher) is { } ident && rows.FindIdent(ident, asking) is { } battle && shown.IsPlayable(battle)
            ? shown.Make(battle, ident) : null;

    /// <param name="what"><see cref="BattleRows.Views"/> or <see cref="BattleRows.Shares"/>.</param>
    public void Count(string ident, Account account, string what)
    {
        if (rows.FindIdent(ident, account) is { } battle)
            rows.Count(battle, account, what);
    }
}
