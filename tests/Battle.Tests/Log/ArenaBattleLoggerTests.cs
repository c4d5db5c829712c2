/*
 * Checks the text that ArenaBattleLogger writes. Entries come first, Flush then closes the log
 * with the end tick and two versions, and BattleLog is read last. A battle that steps back and
 * runs on must leave the same text as one that never did.
 */
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

public class ArenaBattleLoggerTests
{
    [Fact]
    public void Each_line_names_its_tick_and_number()
    {
        var log = new ArenaBattleLogger();
        log.AddRefusedCardLog(118, r, 150001, 9, new(12500, 6500), "UseCard failed! no");
        log.AddEnergyLog(120, b, 5);
        log.AddBattleEndedTick(3600);
        log.Flush(33);

        // Each entry begins with its line break, hence the empty first line. The literal takes its
        // breaks from the source file, which therefore needs \n line ends.
        Assert.Equal($"""

            t: 118 log: 1 s: r a: (150001) l: 9 idx: "-1"  =>  x: 12500 y: 6500 hp: 0 n_hp: 0 t_idx: "-1" m:0 pp:   UseCard failed! no
            t: 120 log: 2 s: b energy: 5
            Battle Ended Tick 3600
            Battle AI Version 33
            AI Version {BattleContext.NewestRules}
            """, log.BattleLog);
    }

    [Fact]
    public void Whoever_asks_right_after_the_end_has_all_that_came_before_and_nothing_that_came_after()
    {
        const int Lines = 30_000;
        var log = new ArenaBattleLogger();
        for (var tick = 0; tick < Lines; tick++)
            log.AddEnergyLog(tick, b, 5);
        log.Flush(33);
        log.AddEnergyLog(Lines, r, 6);

        Assert.Contains($"\nt: {Lines - 1} log: {Lines} s: b energy: 5\nBattle Ended Tick", log.BattleLog);
        // Each of the 30,000 entries brings one break and Flush three more; the entry after Flush
        // brings none.
        Assert.Equal(Lines + 3, log.BattleLog!.Count(letter => letter == '\n'));
    }

    [Fact]
    public void A_step_back_leaves_the_log_as_if_it_had_never_happened()
    {
        string Play(bool stepBack)
        {
            var field = new Battlefield([("walker", ""), ("prey", "Speed = 0, Damage = 0")], context: s => new(s, new([], [])) { BattleLogs = true });
            field.Add("walker", b, 10000, 9000);
            field.Add("prey", r, 12000, 9000);
            field.Run(30);
            field.SafePoints = true;
            field.Run(1);
            field.SafePoints = false;
            field.Run(50);
            if (stepBack)
            {
                field.BackupManager.RestoreBackup("test");
                // Makes up for the 1 + 50 ticks since the safe point at tick 30, so both runs end
                // at 81.
                field.Run(51);
            }
            field.World.BattleLogger.Flush(34);
            return field.World.BattleLogger.BattleLog!;
        }
        var log = Play(false);
        // Without this, two logs that recorded no fight would pass as equal.
        Assert.Contains("Moving => Attack", log);
        Assert.Equal(log, Play(true));
    }
}
