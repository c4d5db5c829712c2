/*
 * Checks the accounts that the server keeps in a Store and the CommandLog that decides whether a
 * numbered command is new, has run, was refused or is outdated. The tests of accounts work in a
 * temporary folder of their own, and Open puts a new Accounts over a store, so that what it finds
 * has to come from there. The tests of CommandLog need no store: Load opens a loading, Note
 * records a command, Outdate closes the world that the client knows, and Judge answers for a
 * loading and a number.
 */
namespace Vantorel.Tests;

public sealed class AccountTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("vantorel").FullName;

    /// <summary>
    /// The tests dispose their store before this runs, so no open file stands in the way of the
    /// deletion.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Somebody_who_is_away_can_be_changed_and_changed_back()
    {
        using var store = new Store(folder);
        var accounts = Open(store);
        var absent = accounts.Make("key");
        Assert.Same(absent, accounts.FindNamed(absent.Name.ToUpperInvariant()));
        absent.Load();
        var before = absent.WriteWorld();

        var refused = new CommandCall(null!, [], new());
        refused.Change(absent).Rules.Model.Set("user", "stats", "minerals", 1);
        refused.ChangeOnline(absent, online => online["cards"] = 1);
        // Has to undo both the change to the world and the one to the online section, since the
        // whole text is compared.
        refused.TakeBack();
        Assert.Equal(before, absent.WriteWorld());

        var accepted = new CommandCall(null!, [], new());
        accepted.Change(absent).Rules.Model.Set("user", "stats", "minerals", 7);
        accepted.ChangeOnline(absent, online => online["cards"] = 2);
        accepted.Keep();
        // What their machine has done with the old world doesn't count any more.
        Assert.Equal(CommandLog.State.Outdated, absent.Commands.Judge(loading: 1, number: 1));
        store.Commit();

        // A second Accounts reads the account afresh, so these values can't come from the object
        // changed above.
        var world = Open(store).Find(absent.Id)!.Rules.Model.our_world!;
        Assert.Equal((7, 2, 2), (world.Map("user")!.Map("stats")!["minerals"], world.Map("online")!["cards"], world.Map("online")!["version"]));
    }

    [Fact]
    public void Testers_begin_where_they_want_and_may_use_their_commands()
    {
        using var store = new Store(folder);
        var player = new Accounts(store, ServerFixture.Tables.Config, new(folder) { ForTesters = true, StartingWorld = "practised" }).Make("key");
        TesterCommands.Mark(player, isTester: true);
        Assert.Equal(900, player.Fame);
        // Run returns the error, so null means that the command was accepted.
        Assert.Null(player.Run("vx_reset_shop_timers", GlobalConstants.CommandCenterCode, new() { ["at"] = player.Rules.ServerTimeSec }));
    }

    [Fact]
    public void Nothing_is_done_before_what_was_done_last()
    {
        using var store = new Store(folder);
        var player = Open(store).Make("key");
        var (now, early) = (player.Rules.ServerTimeSec, new JsonMap { ["at"] = player.Rules.ServerTimeSec - 100 });
        player.Run("increment_fb_msg_counter", GlobalConstants.CommandCenterCode, early);
        // Run writes the corrected time into the caller's own map. Making the account was the last
        // thing done, so 100 seconds earlier becomes about now.
        Assert.InRange(early.Get("at", 0), now - 1, now + 1);
    }

    /// <summary>
    /// On arena 1 a player with 155 loses 5 and ends at 150, while one with 300 loses the full 20.
    /// On arena 0 a defeat costs nothing.
    /// </summary>
    [Theory]
    [InlineData(0, 100, 0)]
    [InlineData(1, 155, -5)]
    [InlineData(1, 300, -20)]
    [InlineData(9, 6905, -20)]
    public void A_defeat_costs_what_it_can_and_carries_its_own_minus(int arena, int fame, int change)
    {
        using var store = new Store(folder);
        var player = Open(store).Make("key");
        player.Rules.Model.Set("user", "stats", "current_arena", arena);
        player.Rules.Model.Set("user", "stats", "fame", fame);
        Assert.Equal(change, new Crews(ServerFixture.Tables.Config, squads: null!).StakesOf(player).Lose);
    }

    [Fact]
    public void Commands_come_again_overtake_each_other_and_belong_to_a_loading()
    {
        var log = new CommandLog("", ranBefore: 0);
        log.Load();
        log.Note(loading: 1, number: 1, hasRun: true);
        log.Note(loading: 1, number: 4, hasRun: true);
        log.Note(loading: 1, number: 5, hasRun: false);
        // The answer to this one got lost, so the client goes on with the first world.
        log.Load();
        // Writing the log as text and reading it back shows that the judgement survives storage.
        log = new($"{log}", ranBefore: 0);
        // 2 and 3 were overtaken by 4 and count as refused, like 5, which was refused itself. 6 is
        // above them all and new.
        Assert.Equal("HasRun Refused Refused HasRun Refused New", string.Join(' ', Enumerable.Range(1, 6).Select(number => log.Judge(1, number))));

        log.Load();
        // A command on loading 3 shows that the client has moved on. From then on 6 is outdated if
        // it comes from loading 1, but 4, which ran there, is still recognized as done.
        log.Note(loading: 3, number: 6, hasRun: true);
        Assert.Equal(CommandLog.State.Outdated, log.Judge(loading: 1, number: 6));
        Assert.Equal(CommandLog.State.HasRun, log.Judge(loading: 1, number: 4));
    }

    [Fact]
    public void A_world_that_others_change_every_day_remembers_no_more_loadings_for_it()
    {
        var log = new CommandLog("", ranBefore: 0);
        log.Load();
        log.Note(loading: 1, number: 1, hasRun: true);
        // Many changes in a row must not push loading 1 out of the log, or its command 1 would no
        // longer be known as done.
        for (var gift = 0; gift < 20; gift++)
            log.Outdate();
        Assert.Equal((CommandLog.State.HasRun, CommandLog.State.Outdated), (log.Judge(1, 1), log.Judge(1, 2)));

        for (var day = 0; day < 100; day++)
        {
            log.Load();
            log.Note(log.Newest, log.Last + 1, hasRun: true);
            log.Outdate();
        }
        // Outdate moves Newest on, so the day's command belongs to the loading before it.
        Assert.Equal(CommandLog.State.HasRun, log.Judge(log.Newest - 1, log.Last));
        // The text must not grow with the days: 100 of them have to fit into 1000 characters.
        Assert.InRange($"{log}".Length, 1, 1000);
    }

    Accounts Open(Store store) => new(store, ServerFixture.Tables.Config, new(folder));
}
