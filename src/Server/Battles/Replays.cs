namespace Vantorel;

/// <summary>Hands out battles that were fought, so that players can see them again: each player's own, and those of the channels.</summary>
sealed class Replays(BattleRows rows, ShownBattles shown, Rankings rankings, ProtocolCipher cipher, Func<int> now)
{
    const int Listed = 25;

    /// <summary>Seconds for which a machine shows the lists that it has.</summary>
    const int ListsHold = 60;

    /// <summary>A player's last battles.</summary>
    public IEnumerable<SyncData.Replay> NewestOf(Account account) =>
        rows.NewestOf(account.Id, Listed).Select(battle => shown.Make(battle, battle.IdentOf(battle.SideOf(account.Id))));

    /// <summary>What a channel shows.</summary>
    /// <param name="code">An arena, or a league below 0.</param>
    public JsonMap Channel(int code) => new()
    {
        ["result"] = rows.OfChannel(code).ConvertAll(battle => (object?)new SyncData.TVReplay
        {
            replay = shown.Make(battle, battle.Ident),
            additional_data = new() { top_blue_place = rankings.PlaceOf(battle.Blue), top_red_place = rankings.PlaceOf(battle.Red) },
            view_count = battle.Views,
            sharing_count = battle.Shares,
        }),
        ["next"] = now() + ListsHold,
        ["arena"] = code,
    };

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
