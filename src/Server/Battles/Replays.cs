using System.Text.Json;

namespace Vantorel;

/// <summary>Hands out battles that were fought, so that players can see them again: each player's own, and those of the channels.</summary>
/// <param name="content">The digest of the present numbers.</param>
sealed class Replays(BattleRows rows, Accounts accounts, Rankings rankings, ProtocolCipher cipher, string content, Func<int> now)
{
    const int Listed = 25;

    /// <summary>Seconds for which a machine shows the lists that it has.</summary>
    const int ListsHold = 60;

    /// <summary>Machines play back nothing of a battle with this version of the rules.</summary>
    const int NotPlayable = 0;

    /// <summary>A player's last battles.</summary>
    public IEnumerable<SyncData.Replay> NewestOf(Account account) =>
        rows.NewestOf(account.Id, Listed).Select(battle => Make(battle, battle.IdentOf(battle.SideOf(account.Id))));

    /// <summary>What a channel shows.</summary>
    /// <param name="code">An arena, or a league below 0.</param>
    public JsonMap Channel(int code) => new()
    {
        ["result"] = rows.OfChannel(code).ConvertAll(battle => (object?)new SyncData.TVReplay
        {
            replay = Make(battle, battle.Ident),
            additional_data = new() { top_blue_place = rankings.PlaceOf(battle.Blue), top_red_place = rankings.PlaceOf(battle.Red) },
            view_count = battle.Views,
            sharing_count = battle.Shares,
        }),
        ["next"] = now() + ListsHold,
        ["arena"] = code,
    };

    /// <summary>The battle that a link leads to; null when there is none, or no longer.</summary>
    /// <param name="query">See <see cref="ReplayQuery"/>.</param>
    public SyncData.Replay? Find(string query) =>
        ReplayQuery.Read(query, cipher) is { } ident && rows.FindIdent(ident) is { } battle ? Make(battle, ident) : null;

    public void CountView(string ident) => Count(ident, static battle => battle with { Views = battle.Views + 1 });

    public void CountShare(string ident) => Count(ident, static battle => battle with { Shares = battle.Shares + 1 });

    void Count(string ident, Func<BattleRecord, BattleRecord> add)
    {
        if (rows.FindIdent(ident) is { } battle)
            rows.Save(add(battle));
    }

    SyncData.Replay Make(BattleRecord battle, string ident)
    {
        var options = Json.Parse<BattleOptions>(battle.Options);
        // People can change their names since.
        options.blue.name = accounts.NameOf(battle.Blue) ?? options.blue.name;
        options.red.name = accounts.NameOf(battle.Red) ?? options.red.name;
        // With other numbers it would be another battle.
        if (battle.Content != content)
            options.blue.ai_version = options.red.ai_version = NotPlayable;
        return new()
        {
            battle_id = battle.Id,
            created_at = battle.Began,
            battle_type = options.battle_type,
            battle_options = options,
            action_log = Json.Parse<List<BattleActionStruct>>(battle.Commands),
            total_battle_length = battle.Length,
            synced_battle_length = battle.Ticks,
            tick = battle.TickLength,
            ident = ident,
            blue_stars = battle.BlueStars,
            red_stars = battle.RedStars,
            blue_fame = options.blue.fame,
            red_fame = options.red.fame,
            blue_name = options.blue.name,
            red_name = options.red.name,
        };
    }
}
