using Vantorel.Engine;

namespace Vorrak;

/// <summary>Passes a battle on to others, with a link that leads to its replay.</summary>
sealed class ReplaySharing
{
    const string Source = "battle_result_replay";

    /// <summary>Seconds for which the spinner stays while the other program opens.</summary>
    const float HandingOver = 1;

    Job? job;

    /// <summary>The battle that has just ended, as a replay.</summary>
    /// <param name="at">The moment of the battle's report.</param>
    public static SyncData.Replay GetReplayToShare(VorrakMapView view, int at)
    {
        var (options, battle) = (view.GetBattleOptions(), view.AIInst);
        return new()
        {
            battle_options = options,
            battle_id = view.BattleManager.BattleId,
            created_at = at,
            synced_battle_length = view.BattleManager.MaxTick,
            total_battle_length = battle.BattleLength + battle.BattleOvertime,
            tick = battle.TICK_LENGTH,
            ident = ShareUtils.generateReplayIdent(at),
            action_log = [.. view.BattleManager.ActionsManager.RawActions],
            red_name = options.red.name,
            red_display_name = options.red.display_name,
            red_xbox_id = options.red.xbox_id,
            red_fame = options.red.fame,
            red_stars = battle.GetStarsBySide(ActorSide.r),
            red_squad_id = options.red.squad?.id ?? 0,
            blue_name = options.blue.name,
            blue_display_name = options.blue.display_name,
            blue_xbox_id = options.blue.xbox_id,
            blue_fame = options.blue.fame,
            blue_stars = battle.GetStarsBySide(ActorSide.b),
            blue_squad_id = options.blue.squad?.id ?? 0,
        };
    }

    /// <summary>Takes the place of a sharing that still runs.</summary>
    public void ShareReplay(SyncData.Replay replay, string? customMessage)
    {
        JobHelper.kill_job(job);
        var own = job = Job.make(Steps(), shouldStart: false);
        // One that was replaced ends late, when the spinner belongs to the next.
        own.jobComplete += _ =>
        {
            if (job == own)
                Stop();
        };
        own.start();

        IEnumerator<Wait?> Steps()
        {
            var link = new GameShorter(new(Source) { ReplayIdent = replay.ident });
            App.get.CreateMessagesTool().SetSpinner(true);
            yield return Wait.For(Job.make(link.Request(), shouldStart: false).startAsRoutine());
            ShareHelper.ShareReplay(replay, link.CurrentUrl, customMessage);
            yield return Wait.Real(HandingOver);
        }
    }

    public void Stop()
    {
        if (job == null)
            return;
        JobHelper.kill_job(job);
        job = null;
        if (App.isInstantinated)
            App.get.MessagesTool?.SetSpinner(false);
    }
}
