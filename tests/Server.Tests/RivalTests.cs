/*
 * Checks how computer rivals follow one another from evening to evening, and how strong they are.
 * Each test has a store in a folder of its own with one player in it. Meet is the step forward: it
 * asks for a battle and saves it as over, and until that has happened the player is given the same
 * rival with the same deck. Tests that need a real fight hand the options from Meet to a Referee.
 */
using Vorrak;

namespace Vantorel.Tests;

public sealed class RivalTests : IDisposable
{
    static readonly Config config = ServerFixture.Tables.Config;

    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;
    readonly Store store;
    readonly BattleRows rows;
    readonly Account player;
    readonly Crews crews;
    readonly Rivals rivals;

    public RivalTests()
    {
        store = new(folder);
        rows = new(store, keptOfEach: 25);
        var accounts = new Accounts(store, config, new(folder));
        var ranks = new Ranks(store, () => 0);
        player = accounts.Make("somebody");
        crews = new(config, new(store, ranks));
        rivals = new(new(accounts, config, ranks), rows);
    }

    public void Dispose()
    {
        store.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    [InlineData(9)]
    public void Rivals_take_turns_and_change_their_decks(int arena)
    {
        player.Rules.Model.Set(Account.Section, "stats", "current_arena", arena);
        // The list is needed: Meet saves a battle, so a lazy sequence would play new evenings each
        // time it is read.
        var evenings = Enumerable.Range(1, 20).Select(_ => Meet().red).ToList();
        Assert.Equal(5, evenings.Take(5).Select(rival => rival.name).Distinct().Count());
        // Takes three evenings in a row: after A and then B, the third rival may be neither A nor
        // B.
        Assert.All(evenings.Zip(evenings.Skip(1), evenings.Skip(2)),
            three => Assert.DoesNotContain(three.Third.name, (string?[])[three.First.name, three.Second.name]));
        Assert.All(evenings.GroupBy(rival => rival.name), one => Assert.Equal(2, one.Select(rival => Json.Write(rival.GetDeck())).Distinct().Count()));
        Assert.All(evenings, rival => Assert.EndsWith(" (bot)", rival.name));
    }

    [Fact]
    public void Whoever_sends_a_rival_away_gets_the_same_again()
    {
        player.Rules.Model.Set(Account.Section, "stats", "current_arena", 9);
        // Meet stands in the loop's step, so it runs after the ten questions, which must all have
        // had one answer.
        for (var evening = 0; evening < 5; evening++, Meet())
            Assert.Single(Enumerable.Range(0, 10).Select(_ => rivals.For(player)).Select(rival => rival.Folk.Name + Json.Write(rival.Deck)).Distinct());
    }

    [Fact]
    public void The_first_evening_is_easy_and_later_whoever_does_nothing_loses()
    {
        // This Meet uses up the first evening, which is why the loop below begins at 2.
        var easy = new Referee(ServerFixture.Tables, Meet(), bots: [ActorSide.r]);
        easy.Advance(60 * easy.World.TicksPerSecond);
        Assert.Equal(["r", "r"], easy.Commands.Select(command => command.s));

        // Each of those who come, with one of their decks at least
        for (var evening = 2; evening <= 5; evening++)
        {
            var referee = new Referee(ServerFixture.Tables, Meet(), bots: [ActorSide.r]);
            referee.Finish();
            Assert.Equal(BattleResult.red_victory, referee.World.GetBattleResult());
        }
    }

    /// <summary>The player's next evening, which is over at once.</summary>
    BattleOptions Meet()
    {
        var options = crews.Options(player, red: null, rivals);
        rows.Save(new(rows.TakeNumber(), new(player.Id, IsReported: true), SideRecord.OfBot, Began: 0, "", Json.Write(options), Ticks: 900, IsOver: true));
        return options;
    }
}
