using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The fullest evening that the game allows: the training battle with its whole screen, a player who drags cards, six lights, and fifty-four crews who fight.
/// </summary>
static class CrowdedArena
{
    public static void Build(int width, int height)
    {
        Window.OpenHidden(width, height);
        MainLoop.Reset();
        Singletons.Reset();
        Chance.Seed(5);
        TrainingGround.Begin(seed: 5);
        while (!StandInPlayer.HasCards)
            MainLoop.Frame(1 / 30.0);
        StandInPlayer.SitDown();
        var crowd = BenchmarkCrowd.Join(App.get.VorrakMapView!);
        while (!crowd.IsReady)
            MainLoop.Frame(1 / 30.0);
    }
}
