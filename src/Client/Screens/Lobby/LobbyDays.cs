using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets the player's days begin while the lobby is open: what is due once a day is done at its start, and again at midnight.</summary>
sealed class LobbyDays(Action updated)
{
    Job? job;

    static RulesContext Rules => RulesContext.Client;

    public void Update()
    {
        if (Network.Requests.UpdateUserActivity() is { } day)
        {
            AwaitNext(day);
            MapView.SendActions(true);
        }
        foreach (var due in (ActionBase[])[new VorrakRefreshDonateLimitAction(Rules), new VorrakGenerateShopTechsAction(Rules),
            new VorrakGenerateShopPacksAction(Rules), new SpecialOfferTestAction(Rules, test_id: 0, test_offer: false, offerType: 0)])
            due.ExecuteAction(showMessage: false);
        MapView.SendActions(true);
        updated();
    }

    public void Stop() => JobHelper.kill_job(job);

    void AwaitNext(SetDaysInRowCounterAction day)
    {
        var next = day.Parameters.Get("begin_of_the_next_day", 0);
        var seconds = next == 0 || day.At == 0 ? 0 : Math.Max(0, next - day.At);
        var due = Math.Ceiling(Clock.RealNow) + seconds;
        Stop();
        job = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return null;
            // A machine that has slept has not counted the night. The server's clock has.
            yield return Wait.While(() => Clock.RealNow < due && (next == 0 || Rules.ServerTimeSec < next));
            Update();
        }
    }
}
