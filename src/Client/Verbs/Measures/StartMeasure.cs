using System.Diagnostics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Measures a cold start as a player feels it.</summary>
static class StartMeasure
{
    public const string Option = "measure";

    const string Drawn = "first frame", Ready = "battle ready";

    static readonly Lazy<Func<string, double>> Told = new(() => OwnProcess.Run(Option));

    public static double FirstFrame() => Told.Value(Drawn);

    public static double BattleReady() => Told.Value(Ready);

    /// <summary>Inside the program that is measured: tells both times, and ends it.</summary>
    public static IEnumerator<Wait?> Tell()
    {
        yield return Wait.EndOfFrame;
        Say(Drawn);
        yield return Wait.While(() => !StandInPlayer.HasCards);
        yield return Wait.EndOfFrame;
        Say(Ready);
        App.get.QuitNow();
    }

    static void Say(string what) => OwnProcess.Tell(what, Math.Round((DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds));
}
