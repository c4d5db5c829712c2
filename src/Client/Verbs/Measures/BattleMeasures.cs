using System.Diagnostics;

namespace Vantorel;

/// <summary>How fast battles between bots run on one core, and what they cost.</summary>
static class BattleMeasures
{
    const int Battles = 60;
    const double SecondsPerTick = 0.05;

    static readonly Lazy<Duels> duels = new(() =>
    {
        var made = new Duels(ContentParts.Read().ToConfig(), level: 9, anyCards: true);
        for (var number = 0; number < Battles; number++) // until everything is compiled
            made.Fight(number);
        return made;
    });

    /// <summary>How much faster than a player's clock.</summary>
    public static double Speed()
    {
        var results = Enumerable.Range(0, Battles).Select(number => duels.Value.Fight(number)).ToList();
        return results.Sum(r => r.Ticks) * SecondsPerTick / results.Sum(r => r.Duration.TotalSeconds);
    }

    /// <summary>Milliseconds for going back and running the most that a player's machine runs ahead, where a battle is at its fullest.</summary>
    public static double Rollback()
    {
        var battle = Fullest();
        battle.BackupManager.Backup();
        var times = new List<double>();
        for (var round = 0; round < 50; round++)
        {
            Run(battle, RealtimeBattleManager.TICKS_AHEAD);
            var start = Stopwatch.GetTimestamp();
            battle.BackupManager.RestoreBackup("bench");
            Run(battle, RealtimeBattleManager.TICKS_AHEAD);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            battle.BackupManager.RestoreBackup("bench");
        }
        times.Sort();
        return times[times.Count / 2];
    }

    /// <summary>New memory for each tick of a whole battle.</summary>
    public static double Bytes()
    {
        var duel = duels.Value.Fight(1);
        var battle = duels.Value.Refight(duel);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(battle, duel.Ticks);
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)duel.Ticks;
    }

    // Of a few battles, the moment with most actors.
    static BattleProcessor Fullest()
    {
        var best = (Duel: duels.Value.Fight(0), Tick: 0, Actors: 0);
        for (var number = 0; number < Battles; number++)
        {
            var duel = duels.Value.Fight(number);
            var battle = duels.Value.Refight(duel);
            for (var tick = 0; tick < duel.Ticks - RealtimeBattleManager.TICKS_AHEAD; tick++, Run(battle, 1))
                if (battle.AIInst.Actors.Count > best.Actors)
                    best = (duel, tick, battle.AIInst.Actors.Count);
        }
        var fullest = duels.Value.Refight(best.Duel);
        Run(fullest, best.Tick);
        return fullest;
    }

    static void Run(BattleProcessor battle, int ticks)
    {
        for (var i = 0; i < ticks; i++)
            battle.ExecuteTick(int.MaxValue);
    }
}
