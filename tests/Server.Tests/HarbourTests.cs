using Vorrak;

namespace Vantorel.Tests;

public sealed class HarbourTests : IDisposable
{
    const int Folk = 10;

    readonly ServerFixture game = new();

    public HarbourTests()
    {
        game.Settings = game.Settings with { FolkWait = TimeSpan.Zero };
        game.Restart();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Folk_sail_one_round_a_day_and_earn_their_places()
    {
        using (var player = game.Enter())
        {
            var top = AwaitRound(player);
            Assert.Equal(Folk, top.Length);
            Assert.All(top, folk => Assert.EndsWith(" (bot)", folk.name));
            Assert.Equal(top.OrderByDescending(folk => folk.fame), top);
            Assert.Contains(top, folk => folk.fame >= 30);

            // Every channel has its evening; that of the first arena is shown in the next one's.
            for (var arena = 1; arena < Folk; arena++)
                Assert.Equal(arena == 1 ? 2 : 1, Channel(player, arena).Count);
        }
        // A day later everybody is compared with midnight, and the next round begins.
        game.Restart(TimeSpan.FromDays(3));
        using var again = game.Enter();
        Assert.Contains(Top(again).top100!, folk => folk.old_fame >= 30);
    }

    [Fact]
    public void An_evening_of_folk_can_be_fought_again()
    {
        using var player = game.Enter();
        AwaitRound(player);
        var replay = Json.To<SyncData.TVReplay>(Channel(player, 5)[0])!.replay!;
        Assert.Equal("Late Biscuits (bots)", replay.battle_options.blue.squad?.name);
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
