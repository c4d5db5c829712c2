/*
 * Fills the rows with the squads of the league and lets them fade in one after the other. Refresh
 * writes the rows and fades them out; the news of UICockpitTop, heard only while this component is
 * enabled, starts the arrival or breaks it off. Both ways lead to LetArrive, which ends a running
 * arrival before it begins another.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The squads of the player's league. Its rows come one after the other when the player looks at them.</summary>
public sealed class LeagueTable : Component
{
    const float TopItemsFadeInInterval = 0.1f;

    /// <summary>
    /// UICockpitTop tells only of changes, so the last one is remembered here: a Refresh while the
    /// table is in view must start the arrival itself, as no news will come.
    /// </summary>
    static bool isSeen;

    readonly Subscriptions news = new();
    Job? arrival;

    public UICockpitLeagueTopItem[] LeagueTopPlaces = [];

    public void Refresh()
    {
        var squads = LeagueHelper.IsInLeague() ? LeagueHelper.Now.LeagueSquads : null;
        Object.Active = squads != null;
        if (squads == null || LibModel.Instance.Squad.OurSquadBasicInfo is not { } ours)
            return;
        // Both run before the rows are filled, since a row's Show reads position_changed and
        // progression.
        LeagueHelper.CalculateLeaguePositionChanged();
        LeagueHelper.CalculateLeagueSquadsProgression();
        for (var i = 0; i < LeagueTopPlaces.Length; i++)
        {
            LeagueTopPlaces[i].FadeOut();
            LeagueTopPlaces[i].Object.Active = i < squads.Length;
            if (i < squads.Length)
                LeagueTopPlaces[i].Show(squads[i], ours);
        }
        if (isSeen)
            LetArrive();
    }

    protected override void OnEnabled()
    {
        news.Add(UICockpitTop.TopBecomeVisible, BecomeVisible);
        news.Add(UICockpitTop.TopBecomeInvisible, BecomeInvisible);
    }

    protected override void OnDisabled()
    {
        news.Dispose();
        JobHelper.kill_job(arrival);
    }

    void BecomeVisible()
    {
        isSeen = true;
        LetArrive();
    }

    void BecomeInvisible()
    {
        isSeen = false;
        JobHelper.kill_job(arrival);
        foreach (var row in LeagueTopPlaces)
            row.FadeOut();
    }

    void LetArrive()
    {
        JobHelper.kill_job(arrival);
        arrival = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            // Behind the picture of a form nobody would see them come.
            while (UIScreenshoter.ScreenshotCounter > 0)
                yield return null;
            foreach (var row in LeagueTopPlaces)
            {
                // Refresh fills the rows from the front, so the first inactive one marks the end:
                // with three squads the job stops at the fourth row.
                if (!row.Object.Active)
                    yield break;
                yield return Wait.Real(TopItemsFadeInInterval);
                row.FadeIn();
            }
        }
    }
}
