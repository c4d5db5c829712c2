/*
 * Checks one generation of teaching, in which tables of card values fight each other and all but
 * the best are changed.
 */
namespace Vorrak.Tests;

public class BotTeacherTests
{
    [Fact]
    public void The_best_table_stays_while_the_others_change_and_all_fight_each_other_twice()
    {
        var deck = BotCardsDecks.GetForLevel(1, 0);
        // All start from equal tables, so a later difference can only be a mutation. Id 2 has the
        // most victories and keeps its table.
        List<BotTeacher.AiDataTest> players = [.. Enumerable.Range(0, 3)
            .Select(id => new BotTeacher.AiDataTest { Id = id, Victories = id, AiData = CardAiTables.CopyOfGeneral() })];

        var results = new BotTeacher(BattleContent.Tables, folder: "", "test_key", chance: new MersenneTwister(1)).TeachGeneration(deck, players);

        // Three players make three pairs, and each pair fights again with the sides swapped, which
        // gives six battles.
        Assert.Equal([(2, 1), (1, 2), (2, 0), (0, 2), (1, 0), (0, 1)], results.Select(r => (r.RedAi.Id, r.BlueAi.Id)));
        Assert.All(results, r => Assert.NotEqual(BattleResult.unknown, r.TestBattleResult.Result));
        Assert.All(results, r => Assert.Equal("test_key", r.TestBattleResult.BattleActionParameters["key"]));
        static string Text(Dictionary<int, CardAiData> table) => string.Join('\n', table);
        Assert.Equal([false, false, true], players.Select(p => Text(p.AiData) == Text(CardAiTables.General)));
        Assert.Equal(["▅", "▅", "▇"], players.Select(p => p.MutationsList.Single()));
    }
}
