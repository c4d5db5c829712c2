/*
 * Fights a battle to its end in one blocking call, with commands known beforehand or with two bots
 * that choose them. Both ways go through `Run`, then log the time taken and return the world's
 * result. `StartBattle` must have set the battle up before.
 */
using System.Diagnostics;

namespace Vorrak;

/// <summary>Runs battles to their end without a screen and without waiting.</summary>
static class HeadlessBattle
{
    /// <summary>An hour. Modes without a clock end here when nobody wins.</summary>
    const int MostTicks = 20 * 3600;

    public static BattleResult Check(BattleProcessor battle, ActionBase? result)
    {
        var start = Stopwatch.GetTimestamp();
        Run(battle, beforeTick: null, limit: battle.BattleManager.MaxTick);
        Log(battle, $"ExecuteBattle done in {Stopwatch.GetElapsedTime(start).TotalSeconds}");
        if (result != null)
        {
            // Filled in only after the run, since the report reads the stars, the log and the
            // approved tick.
            battle.AddBattleParametersToActionFromBattleProcessor(result);
            result.Enqueue();
            result.Rules.Processor.ProcessRequests(false);
        }
        return battle.AIInst.GetBattleResult();
    }

    public static BattleResult LetBotsFight(BattleProcessor battle, Bot blueBot, Bot redBot)
    {
        var start = Stopwatch.GetTimestamp();
        var deploying = 0L;
        Run(battle, tick =>
        {
            // Bots give no commands before tick 2.
            if (tick <= 1)
                return;
            var before = Stopwatch.GetTimestamp();
            blueBot.DeployManual(battle.BlueCardManager, tick);
            redBot.DeployManual(battle.RedCardManager, tick);
            deploying += Stopwatch.GetTimestamp() - before;
        });
        // `deploying` is a sum of raw timestamp differences, so it is converted as a span that
        // starts at 0. With 900 ms in all and 300 for the bots, 600 are logged for the ticks.
        var (total, bots) = (Stopwatch.GetElapsedTime(start), Stopwatch.GetElapsedTime(0, deploying));
        Log(battle, $"ExecuteBotsBattle done in {total.TotalMilliseconds:0} (bots deploy took {bots.TotalMilliseconds:0}, execute tick "
            + $"{(total - bots).TotalMilliseconds:0})");
        return battle.AIInst.GetBattleResult();
    }

    /// <param name="limit">As far as the battle is known.</param>
    static void Run(BattleProcessor battle, Action<int>? beforeTick, int limit = MostTicks)
    {
        // However far the commands reach, the run stops at 72000 ticks.
        limit = Math.Min(limit, MostTicks);
        var world = battle.AIInst;
        // Nothing can come late here, so every tick that ran counts.
        while (!battle.IsOverHere())
        {
            beforeTick?.Invoke(world.CurrentTick);
            // Asks for one tick at a time. A refusal ends the run, because no command will arrive
            // during this loop and trying again would never finish.
            if (world.CurrentTick < limit && battle.ExecuteTick(world.CurrentTick + 1))
                continue;
            wzLog.Error(nameof(HeadlessBattle), $"The battle can't go on at tick {world.CurrentTick}.");
            return;
        }
    }

    static void Log(BattleProcessor battle, string what) => wzLog.Info(battle,
        $"{what} {battle.AIInst.GetBattleResult()} blue stars: {battle.AIInst.GetStarsBySide(ActorSide.b)} red stars: "
            + $"{battle.AIInst.GetStarsBySide(ActorSide.r)}");
}
