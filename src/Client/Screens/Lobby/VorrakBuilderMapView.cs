using Vantorel.Engine;

namespace Vorrak;

/// <summary>The view of the lobby. It has no screens yet.</summary>
public sealed class VorrakBuilderMapView : MapView
{
    protected override void OnFirstFrame()
    {
        wzLog.InfoOnce(nameof(VorrakBuilderMapView), "The lobby has no screens yet.");
        SharedBattleAchievements.Clear();
        // What was meant for a battle that never came is meant for none after it.
        MainVorrakTool.FriendlyBattle = false;
        ReplayHelper.get.ActualReplay = null;
        App.get.ShowStatusBar();
        App.get.SetProgressDone();
        OnViewInitialized();
        FpsCounter.get.InitTime = (float)Clock.RealNow;
        AutoplayHelper.Run();
    }

    protected override void OnDestroyed()
    {
        UnsubscribeToEvents();
        DestroyTool();
    }
}
