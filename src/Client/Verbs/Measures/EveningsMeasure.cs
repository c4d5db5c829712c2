using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Measures how large the program grows while somebody sails one evening after the other, and opens every screen between them.</summary>
static class EveningsMeasure
{
    public const string Option = "measure-evenings";

    const int Evenings = 10;
    const int Settled = 2;

    // In frames of that length an evening passes in a fraction of its time.
    const double Frame = 1 / 20.0;

    // While the server thinks no more time passes than really does: nobody's patience ends because the measure is in a hurry.
    const double WaitingFrame = 1 / 500.0;

    // Hurried frames bring a screen and its pictures sooner.
    const float Look = .4f;

    // Whoever has seen everything looks at the Bridge for a moment.
    const float Rest = 20;

    const string Peak = "peak";

    static readonly Lazy<Func<string, double>> Told = new(() => OwnProcess.Run($"{Option} {Evenings}")[0]);

    /// <summary>The most that the process ever had in memory, in megabytes.</summary>
    public static double PeakMemory() => Told.Value(Peak);

    /// <summary>What it holds when everything has been met; from then on it should hardly grow.</summary>
    public static double SettledMemory() => Told.Value(After(Settled));

    public static double LastMemory() => Told.Value(After(Evenings));

    /// <summary>Lets the server follow the hurried frames.</summary>
    public static ServerSettings ByOurClock(ServerSettings usual)
    {
        var begin = usual.Clock();
        return usual with { Clock = () => begin + (long)(Clock.RealNow * 1000), BattleClock = static () => Clock.RealNow };
    }

    /// <summary>Inside the program that is measured: runs its frames until that many evenings are over, or somebody ends it.</summary>
    public static void Sail(int evenings)
    {
        var sailing = OwnProcess.Measure(Steps(evenings));
        while (sailing.Running && !App.get.isQuit)
            MainLoop.Frame(Network.Requests.HasWaitingRoutes || Network.Requests.actionQueueCount > 0 ? WaitingFrame : Frame);
    }

    static IEnumerator<Wait?> Steps(int evenings)
    {
        yield return Wait.For(StartMeasure.ReachLobby());
        yield return Wait.For(ScreenTour.Prepare());
        for (var evening = 1; evening <= evenings; evening++)
        {
            yield return Wait.For(Sail());
            yield return Wait.For(ScreenTour.Take(Look, static (_, _) => { }));
            yield return Wait.Real(Rest);
            using var program = Process.GetCurrentProcess();
            OwnProcess.Tell(After(evening), program.WorkingSet64 / 1e6);
            OwnProcess.Tell(Peak, program.PeakWorkingSet64 / 1e6);
        }
    }

    static IEnumerator<Wait?> Sail()
    {
        yield return Wait.For(Visitor.Press("BattleButton"));
        yield return Wait.While(static () => !StandInPlayer.HasCards);
        StandInPlayer.SitDown(prolongs: false);
        yield return Wait.While(static () => Scene.First<UIFormVorrakBattleResult>() == null);
        yield return Wait.For(Visitor.Press("Home"));
        yield return Wait.For(StartMeasure.ReachLobby());
        yield return Wait.For(Visitor.GoToBridge());
    }

    static string After(int evening) => $"after evening {evening}";
}
