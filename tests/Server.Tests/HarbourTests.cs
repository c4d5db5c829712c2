/*
 * Checks the bot players who fill the top list, and the daily battles they fight among themselves.
 * The constructor starts a server whose bots need not wait, so a round begins at midnight without
 * anybody's help. Tests then look at it as a player would, through the top list and the replay
 * channels, and AwaitRound holds them back until both show the round. FolkWait decides what can be
 * seen: zero lets bots fight, an hour keeps their fame as it was set.
 */
using Vorrak;

namespace Vantorel.Tests;

public sealed class HarbourTests : IDisposable
{
    /// <summary>
    /// Arenas count from 0, so the bots live in arenas 0 to 9, and borders needs one entry more
    /// than there are bots.
    /// </summary>
    const int Folk = 10;

    /// <summary>Where the arenas begin, and how far the folk of the last one get.</summary>
    static readonly int[] borders = [0, 150, 400, 800, 1400, 2100, 3000, 4000, 5400, 7000, 7800];

    readonly ServerFixture game = new();

    public HarbourTests()
    {
        game.Settings = game.Settings with { FolkWait = TimeSpan.Zero };
        // At midnight the next round begins.
        game.Restart(ServerFixture.UntilNoon);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Folk_sail_one_round_a_day_and_stay_where_they_live()
    {
        using (var player = game.Enter())
        {
            // Ten evenings are spread over channels 1 to 9: two in channel 1 and one in each
            // other, 2 + 8.
            AwaitRound(player);
            // Every channel has its evening; that of the first arena is shown in the next one's.
            for (var arena = 1; arena < Folk; arena++)
                Assert.Equal(arena == 1 ? 2 : 1, Channel(player, arena).Count);
        }
        // A day later everybody is compared with midnight, and the next round begins.
        game.Restart(TimeSpan.FromDays(3));
        using var again = game.Enter();
        var top = Top(again).top100!;
        Assert.Equal(Folk, top.Length);
        Assert.All(top, folk => Assert.EndsWith(" (bot)", folk.name));
        Assert.All(top, folk => Assert.True(folk.old_fame > 0));
        // The list falls by fame, so reversed its index is the arena: the weakest must have 0 to
        // 149, the strongest 7000 to 7799. InRange includes both ends, hence the - 1.
        foreach (var (arena, folk) in top.Reverse().Index())
            Assert.InRange(folk.fame, borders[arena], borders[arena + 1] - 1);
    }

    [Fact]
    public void Folk_of_an_older_store_are_lifted_to_where_they_belong()
    {
        game.Settings = game.Settings with { FolkWait = TimeSpan.FromHours(1) };
        game.Restart();
        using (var player = game.Enter())
        {
            var top = Top(player).top100!;
            // Each bot starts halfway between its arena's borders: (0 + 150) / 2 = 75, (7000 +
            // 7800) / 2 = 7400.
            Assert.Equal([7400, 6200, 4700, 3500, 2550, 1750, 1100, 600, 275, 75], top.Select(folk => folk.fame));
            // On their first day nobody has risen or fallen.
            Assert.All(top, folk => Assert.Equal(folk.fame, folk.old_fame));
        }
        // Bots have ids below zero. Their fame is kept twice, as a column and inside the world's
        // JSON, so both are changed. 60 is proper only for arena 0, whose bot keeps it; the other
        // nine are lifted.
        game.Edit(store => store.Write("UPDATE accounts SET fame = 60, world = json_set(world, '$.user.stats.fame', 60) WHERE id < 0"));
        using var again = game.Enter();
        Assert.Equal([7400, 6200, 4700, 3500, 2550, 1750, 1100, 600, 275, 60], Top(again).top100!.Select(folk => folk.fame));
    }

    [Fact]
    public void An_evening_of_folk_can_be_fought_again()
    {
        using var player = game.Enter();
        AwaitRound(player);
        var replay = Json.To<SyncData.TVReplay>(Channel(player, 5)[0])!.replay!;
        Assert.Equal("Late Biscuits (bots)", replay.battle_options.blue.squad?.name);
        // The referee gets no bots, only the recorded actions and length, so equal ticks and stars
        // prove that the log alone determines the result.
        var referee = new Referee(ServerFixture.Tables, replay.battle_options, bots: null, replay.action_log, replay.synced_battle_length);
        referee.Finish();
        Assert.Equal((replay.synced_battle_length, replay.blue_stars, replay.red_stars),
            (referee.Ticks, referee.StarsOf(ActorSide.b), referee.StarsOf(ActorSide.r)));
    }

    static TopResponse Top(HeadlessPlayer player) => Json.Parse<TopResponse>(player.Ask(GamePaths.TOP_PLAYERS, ""))!;

    static List<object?> Channel(HeadlessPlayer player, int arena) =>
        (List<object?>)Json.ParseMap(player.Ask(GamePaths.REPLAY_CHANNEL, $$"""{"arena": {{arena}}}"""))["result"]!;

    static TopResponse.TopData[] AwaitRound(HeadlessPlayer player)
    {
        Patience.Until(() => Channel(player, Folk - 1).Count > 0, pause: 2000);
        // The list may be a moment older.
        Patience.Until(() => Top(player).top100!.Any(folk => folk.fame != 0), pause: 1000);
        return Top(player).top100!;
    }
}
