using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Measures what could stutter in the first battle after a cold start: one against a bot on this machine, played to the end of its overtime. Frames
/// are timed from one to the next, so the best that they can take is a sixtieth of a second.
/// </summary>
static class WholeBattleMeasure
{
    public const string Option = "measure-battle";

    // The opening runs as for a player; after it the battle is hurried, which makes its frames fuller.
    const float Opening = 12, Hurry = 5;
    const float ResultSeconds = 8;

    const string Collections = "collections", Older = "older collections", Pause = "pause", Bytes = "megabytes";
    const string Approach = "approach", Battle = "battle", Result = "result";

    static readonly PaceHold hurry = new();
    static readonly Lazy<Func<string, double>> Told = new(() => OwnProcess.Run(Option)[0]);

    public static double AllCollections() => Told.Value(Collections);

    /// <summary>Those above generation 0.</summary>
    public static double OlderCollections() => Told.Value(Older);

    public static double LongestPause() => Told.Value(Pause);

    /// <summary>Of all threads.</summary>
    public static double Megabytes() => Told.Value(Bytes);

    /// <summary>From the lobby until the hand comes.</summary>
    public static double LongestApproachFrame() => Told.Value(Approach);

    public static double LongestBattleFrame() => Told.Value(Battle);

    public static double LongestResultFrame() => Told.Value(Result);

    /// <summary>Inside the program that is measured: plays, and tells.</summary>
    public static IEnumerator<Wait?> Tell()
    {
        yield return Wait.For(StartMeasure.ReachLobby());
        yield return Wait.Real(StartMeasure.FirstLook);
        App.get.EnterVorrakBattleOffline();
        yield return Wait.For(Watch(Approach, () => Scene.First<UIFormDeployVorrak>() != null));

        var battle = App.get.VorrakMapView!;
        var (all, older, bytes) = (GC.CollectionCount(0), GC.CollectionCount(1), GC.GetTotalAllocatedBytes());
        Routines.Start(Play());
        yield return Wait.For(Watch(Battle, () => battle.BattleFinished, Pause));
        OwnProcess.Tell(Collections, GC.CollectionCount(0) - all);
        OwnProcess.Tell(Older, GC.CollectionCount(1) - older);
        OwnProcess.Tell(Bytes, (GC.GetTotalAllocatedBytes() - bytes) / 1e6);

        hurry.End();
        var end = Clock.RealNow + ResultSeconds;
        yield return Wait.For(Watch(Result, () => Clock.RealNow > end));
    }

    static IEnumerator<Wait?> Play()
    {
        yield return Wait.While(() => !StandInPlayer.HasCards);
        StandInPlayer.SitDown();
        yield return Wait.Real(Opening);
        hurry.Begin(Hurry);
    }

    // A frame is told by the one after it, so the frame that ends a stretch counts for the next stretch.
    static IEnumerator<Wait?> Watch(string frames, Func<bool> isOver, string? pauses = null)
    {
        using var watch = new FrameWatch();
        yield return Wait.While(() => !isOver());
        OwnProcess.Tell(frames, watch.Longest.TotalMilliseconds);
        if (pauses != null)
            OwnProcess.Tell(pauses, watch.LongestPause.TotalMilliseconds);
    }
}
