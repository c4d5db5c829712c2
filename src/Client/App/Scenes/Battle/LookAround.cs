using Vantorel.Engine;

namespace Vorrak;

/// <summary>Whoever comes back into an evening looks around first: it stands still for a moment, on the server in this program, too.</summary>
sealed class LookAround
{
    const int Seconds = 3;

    readonly PaceHold pause = new();
    Job? job;

    public void Begin(RealtimeBattleManager battle)
    {
        // Others would not wait for him.
        if (!ServerAddress.get.IsElsewhere && !battle.Spectator)
            job = Job.make(Steps(battle));
    }

    public void Stop() => JobHelper.kill_job(job);

    IEnumerator<Wait?> Steps(RealtimeBattleManager battle)
    {
        Network.Connection.LookAway();
        pause.Begin();
        try
        {
            // First he reads that it goes on. Whoever is asked whether to leave does not look meanwhile.
            yield return Wait.Real(1);
            for (var left = Seconds; left > 0; left--)
            {
                yield return Wait.While(static () => App.get.AsksWhetherToLeave);
                App.get.ShowMessage(StringUtils.TextForm(left), MessageDetailsType.BattleEndCountdown);
                yield return Wait.Real(1);
            }
            yield return Wait.While(static () => App.get.AsksWhetherToLeave);
        }
        finally
        {
            pause.End();
        }
        battle.Sync();
    }
}
