/*
 * Checks the commands reserved for testers: where they run, what they change, and that a reported
 * battle can be replayed. The constructor restarts the server with ForTesters on, so each test
 * begins on a testers' server, and only the first one switches it off again. Give runs a command
 * on the player's side, sends it, and returns the server's refusal or an empty string.
 */
using Vorrak;

namespace Vantorel.Tests;

public sealed class TesterTests : IDisposable
{
    const int Porter = 150001;

    readonly ServerFixture game = new();

    public TesterTests() => Restart(forTesters: true);

    public void Dispose() => game.Dispose();

    void Restart(bool forTesters)
    {
        game.Settings = game.Settings with { ForTesters = forTesters };
        game.Restart();
    }

    static string Give(HeadlessPlayer player, ActionBase command)
    {
        player.Do(command);
        try
        {
            player.Send();
            return "";
        }
        catch (InvalidDataException e)
        {
            return e.Message;
        }
    }

    [Fact]
    public void Their_commands_run_nowhere_else_whatever_the_world_says()
    {
        using (var tester = game.Enter())
        {
            Assert.Equal("", Give(tester, new VorrakBuyTechTestAction(tester.Rules, Porter, 5)));
            Assert.Equal("an error was asked for", Give(tester, new ProducedErrorAction(tester.Rules)));
        }
        Restart(forTesters: false);
        using var player = game.Enter();
        // The same player was a tester before the restart, and the world loaded now no longer says
        // so.
        Assert.Equal(0, player.Rules.Model.Get("user", "other", "tester"));
        // The player marks himself as a tester in his own model only. The server must go by its
        // settings and refuse him all the same.
        player.Rules.Model.Set("user", "other", "tester", 1);
        player.Rules.Model.Commit(clear: true, saveChangesToApply: false);
        Assert.Equal("for testers", Give(player, new VorrakBuyTechTestAction(player.Rules, Porter, 5)));
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(400, 400, 2)]
    [InlineData(7000, 7000, 9)]
    [InlineData(int.MaxValue, 13800, 9)]
    public void Shine_brings_its_arena(int wanted, int fame, int arena)
    {
        using var tester = game.Enter();
        Assert.Equal("", Give(tester, new BasicAction(tester.Rules, GlobalConstants.CommandCenterCode, 1, -1, new() { ["fame"] = wanted }, "set_fame_test")));
        // Fame and arena are read from the world the server sends back. A wish of int.MaxValue
        // comes back as 13800, which is still arena 9, like 7000.
        tester.LoadWorld();
        Assert.Equal((fame, arena), (tester.Rules.Processor.fame(), tester.Rules.Model.OurCurrentArena));
    }

    [Fact]
    public void A_battle_that_is_fought_again_ends_as_it_did()
    {
        using var tester = game.Enter();
        var fight = tester.Fight();
        tester.Report(fight);
        Assert.Equal("wrong key", Give(tester, new BattleScanCheckRequest(tester.Rules, "12345678")));

        tester.Do(new BattleScanCheckRequest(tester.Rules, game.Settings.CheckKey));
        var fought = tester.Send().battle_check!;
        // The battle is rebuilt from the server's record alone and run to its end. Equal stars on
        // both sides show that the replay took the same course.
        var again = BattleProcessor.ToCheck(ServerFixture.Tables, fought)!;
        again.ExecuteBattle();

        Assert.Equal((fight.Processor.AIInst.GetStarsBySide(ActorSide.b), fight.Processor.AIInst.GetStarsBySide(ActorSide.r)),
            (again.AIInst.GetStarsBySide(ActorSide.b), again.AIInst.GetStarsBySide(ActorSide.r)));
        // A record with nothing but one action at time 0 gives null instead of a battle.
        Assert.Null(BattleProcessor.ToCheck(ServerFixture.Tables, new() { action_log = [new() { t = 0 }] }));
    }
}
