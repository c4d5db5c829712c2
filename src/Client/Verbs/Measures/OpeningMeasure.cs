using Vantorel.Engine;

namespace Vantorel;

/// <summary>Measures what could stutter while a player opens each screen for the first time after a cold start.</summary>
static class OpeningMeasure
{
    public const string Option = "measure-screens";

    const int Runs = 3;

    // Until a screen has appeared, and its pictures have come
    const float Look = 1.2f;

    /// <summary>The longest frame, in milliseconds. Of several starts each screen's best one counts: a busy machine only makes them worse.</summary>
    public static double LongestFrame()
    {
        // An evening before, so that there is something in the log and in the squad's chat
        var told = OwnProcess.Run([$"{EveningsMeasure.Option} 1", .. Enumerable.Repeat(Option, Runs)])[1..];
        return ScreenTour.Screens.Max(screen => told.Min(run => run(screen)));
    }

    /// <summary>Inside the program that is measured: opens everything, and tells.</summary>
    public static IEnumerator<Wait?> Tell()
    {
        yield return Wait.For(StartMeasure.ReachLobby());
        yield return Wait.For(ScreenTour.Prepare());
        yield return Wait.Real(StartMeasure.FirstLook);
        yield return Wait.For(ScreenTour.Take(Look, OwnProcess.Tell));
    }
}
