/*
 * Spoils stored rows by SQL and then plays on, to show that the other players are still served.
 * Each test first builds a world through real requests, changes the store inside game.Edit, and
 * enters the players again so that the server has to read the spoiled rows. Many steps have no
 * assertion of their own: a request that throws fails the test.
 */
namespace Vantorel.Tests;

/// <summary>One row of the store can't be understood any more. That is its owner's misfortune alone.</summary>
public sealed class DamageTests : SquadPlayers
{
    const int Deckhands = 150001;

    [Fact]
    public void A_damaged_row_in_any_table_costs_nobody_else_their_evening()
    {
        var (ada, bob, cyd) = (Enter("Ada"), Enter("Bob"), Enter("Cyd"));
        var squad = Found(ada, "Wind Otters");
        Do(ada, new JoinLeagueAction(ada.Rules));
        foreach (var player in new[] { bob, cyd })
            Do(player, new SquadsJoinOpenAction(player.Rules, squad));
        cyd.Report(cyd.Fight());
        Do(cyd, new SendRequestAction(cyd.Rules, Deckhands));
        Say(cyd, RoomOf(cyd), new() { id = 1, message = "Ahoy" });
        Hear(bob, message => message.Values.Get("message", "").Contains("Ahoy"));

        List<string> tables = [];
        game.Edit(store =>
        {
            // Damage updates an existing row and does nothing to an empty table, so these two get
            // a row by hand.
            store.Write("INSERT INTO kept_places VALUES (2, 'a', 3, 150001, 1)");
            store.Write("INSERT INTO league_results VALUES (1, 3, '{}')");
            tables = store.List("SELECT name FROM sqlite_master WHERE type = 'table'", row => row.GetString(0));
        });
        foreach (var table in tables)
        {
            // Nothing is repaired between rounds, so each table is spoiled on top of the earlier
            // ones, and Bob must still get in.
            game.Edit(store => Damage(store, table));
            bob = Enter("Bob");
            Hear(bob, LinkCommands.ROOM_HISTORY);
            Assert.NotEmpty(Json.Parse<TopResponse>(bob.Ask(GamePaths.TOP_PLAYERS, "{}"))!.top100!);
            Assert.NotNull(Json.Parse<TopSquadsResponse>(bob.Ask(GamePaths.TOP_SQUADS, "{}")));
            for (var arena = 1; arena < 10; arena++)
                bob.Ask(GamePaths.REPLAY_CHANNEL, $$"""{"arena": {{arena}}}""");
            // The damage may have cost Bob his own membership, so the member list is checked just
            // when he still belongs to the squad.
            if (Ask(bob).system!.squad_id == squad)
                Assert.NotEmpty(Do(bob, new SquadsGetInfoAction(bob.Rules, squad)).squads![$"{squad}"].members!);
            Do(bob, new BasicAction(bob.Rules, GlobalConstants.CommandCenterCode, 1, -1, new() { ["user_name"] = "Cyd" }, "get_profile"));
        }
        bob.Report(bob.Fight());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_evening_that_cannot_be_read_shuts_nobody_out(bool isOver)
    {
        var ada = Enter("Ada");
        ada.FindBattle();
        // A lone brace is JSON cut short. With blue_reported at 0 the battle still looks
        // unreported, both as a running one and as a finished one.
        game.Edit(store => store.Write("UPDATE battles SET options = '{', is_over = $0, blue_reported = 0", isOver));
        ada = Enter("Ada");
        ada.FindBattle();
    }

    [Fact]
    public void Whoever_was_aboard_a_lost_squad_finds_another()
    {
        var (ada, bob) = (Enter("Ada"), Enter("Bob"));
        Do(bob, new SquadsJoinOpenAction(bob.Rules, Found(ada, "Wind Otters")));
        game.Edit(store => store.Write("DELETE FROM squads"));
        (ada, bob) = (Enter("Ada"), Enter("Bob"));
        // The same name is founded again, so nothing left of the lost squad may stand in its way.
        var squad = Found(ada, "Wind Otters");
        Do(bob, new SquadsJoinOpenAction(bob.Rules, squad));
        Assert.Equal((squad, squad), (Ask(ada).system!.squad_id, Ask(bob).system!.squad_id));
    }

    [Theory]
    [InlineData("json_remove(world, '$.online')")]
    [InlineData("json_set(world, '$.online', 'nonsense')")]
    public void A_member_without_what_others_may_see_of_them_hides_nobody_else(string world)
    {
        game.OnlyPeople();
        var (ada, bob) = (Enter("Ada"), Enter("Bob"));
        var squad = Found(ada, "Wind Otters");
        Do(bob, new SquadsJoinOpenAction(bob.Rules, squad));
        // The world argument is an SQL expression that SQLite must evaluate, so it is spliced into
        // the statement and not bound as a value.
        game.Edit(store => store.Write($"UPDATE accounts SET world = {world} WHERE name = 'Bob'"));
        ada = Enter("Ada");
        Check();
        bob = Enter("Bob");
        Check();
        Do(bob, new SendRequestAction(bob.Rules, Deckhands));

        // Captures the variable ada, not its value, so both calls use the session entered after
        // the damage.
        void Check() => Assert.Equal(2, Do(ada, new SquadsGetInfoAction(ada.Rules, squad)).squads![$"{squad}"].members!.Length);
    }

    // The newest row: whoever came last has it. Texts can be cut; where there are none, a number can be nonsense.
    static void Damage(Store store, string table)
    {
        // Text columns come first, and numbers are tried where a table has none. Key columns (pk
        // above 0) are left alone so the row keeps its identity. Columns name and world give "name
        // = '{', world = '{'"; SQLite stores such text even in an INTEGER column.
        foreach (var type in (string[])["TEXT", "INTEGER"])
            if (store.List("SELECT name FROM pragma_table_info($0) WHERE pk = 0 AND type = $1", row => $"{row.GetString(0)} = '{{'", table, type)
                is { Count: > 0 } columns)
            {
                store.Write($"UPDATE {table} SET {string.Join(", ", columns)} WHERE rowid = (SELECT MAX(rowid) FROM {table})");
                return;
            }
    }
}
