namespace Vantorel.Tests;

public sealed class PlayerTests : IDisposable
{
    readonly ServerFixture game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void An_evening_is_kept_for_the_next_one()
    {
        string world;
        using (var player = game.Enter())
        {
            player.Do(new VorrakCopyDeckAction(player.Rules, 1, 2));
            player.Do(new VorrakActivateDeckAction(player.Rules, 2));
            player.Send();
            var fight = player.Fight();
            Assert.True(player.Rules.Model.Get("user", "stats", "last_activity") > 0);
            player.LoadWorld();
            world = Json.Write(player.Rules.Model.world);
        }
        game.Restart();
        using var again = game.Enter();
        Assert.Equal(world, Json.Write(again.Rules.Model.world));
        Assert.Equal(2, again.Rules.Model.Get("user", "stats", "active_deck_id"));
    }
}
