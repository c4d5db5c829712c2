using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The view of the lobby: it brings the player home from wherever he was, and keeps what changes there by itself.</summary>
public sealed class VorrakBuilderMapView : MapView
{
    /// <summary>How long the camera takes home, in seconds.</summary>
    const float CAMERA_ROTATION_TIME = 1;

    // From where the arena's island is seen whole. From any farther, the edge of the clouds would be seen.
    const float Steepness = 62;
    static readonly Vector3 Afar = new(-15, 58, 9);

    /// <summary>The arena when the lobby was last left; -1 after a start anew.</summary>
    public static int OurLastArena { get; set; } = -1;

    /// <summary>What the lobby remembers of the last player.</summary>
    public static void CleanUpOnRestart() => (OurLastArena, BattleResult) = (-1, UIFormVorrakBattleResult.BattleResult.None);

    public void EnterNormalViewMode(bool skipTutoral)
    {
        ActiveTool = new MainVorrakBuilderTool(this);
        ActiveTool.SetupTool();
    }

    protected override void OnFirstFrame() => Routines.Start(Begin(), this);

    IEnumerator<Wait?> Begin()
    {
        SharedBattleAchievements.Clear();
        // What was meant for a battle that never came is meant for none after it.
        MainVorrakTool.FriendlyBattle = false;
        ReplayHelper.get.ActualReplay = null;
        App.get.ShowStatusBar();
        App.get.SetProgressDone();
        var isPlaced = false;
        SetupArena(_ => isPlaced = true);
        yield return null;
        EnterNormalViewMode(skipTutoral: false);
        FlyHome(App.get.IsPreloaderShown ? 0 : CAMERA_ROTATION_TIME);
        yield return Wait.While(() => !isPlaced || !VorrakCamera.get.CameraFlyManager.FlyDone);
        OnViewInitialized();
        FpsCounter.get.InitTime = (float)Clock.RealNow;
        AutoplayHelper.Run();
    }

    static void FlyHome(float time)
    {
        var (camera, flight) = (VorrakCamera.get, VorrakCamera.get.CameraFlyManager);
        camera.SetOrthoCamera(false);
        camera.CameraToBuilder(time);
        flight.SetTargetPosAndTime(Afar, Turn.FromEuler(Steepness, 90, 0), time, ortho: false, flight.NormalFOV, flight.BattleSize);
        SceneRenderMgr.instance.RotateWorldBySide(ActorSide.b);
    }

    protected override void OnArenaChanged()
    {
        base.OnArenaChanged();
        SetupArena();
    }

    protected override void OnDestroyed()
    {
        OurLastArena = LibModel.Instance.OurCurrentArena;
        UnsubscribeToEvents();
        DestroyTool();
    }
}
