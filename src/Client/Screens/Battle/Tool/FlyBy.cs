using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Sends the camera over the arena: when an opponent is long in coming, and when the battle is over.</summary>
sealed class FlyBy(VorrakMapView battle)
{
    const string BenchmarkFlight = "flyby_benchmark";
    const float WayBack = 0.5f;

    SceneObject? flight;
    Job? beginning, ending;

    static ArenaObjectsPool Pool => ArenaObjectsPool.get;
    bool IsRed => !battle.AIInst.TrueBlue;

    public static void Prepare() => Pool.PrewarmObjectInstances(GlobalConstants.flyby_prefab_path, 1);

    /// <param name="force">Also before a battle against a bot.</param>
    public void BeginAfter(float seconds, bool force)
    {
        if ((force || !battle.Kind.IsOffline) && !JobHelper.is_running(beginning))
            beginning = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.Real(seconds);
            Take(GlobalConstants.flyby_prefab_path, isSlow: false);
        }
    }

    /// <summary>The opponent is there. A flight that has not begun never does; one that runs gives way to the battle's camera.</summary>
    public void EndWaiting()
    {
        if (beginning == null)
            return;
        JobHelper.kill_job(beginning);
        beginning = null;
        if (flight == null || JobHelper.is_running(ending))
            return;
        // The world has just been turned for red. The flight turns with it, and nobody sees either.
        if (IsRed)
        {
            var (middle, turn) = (MovingState.GetConvertedVectorFromInt2(MapData.GetCenterOfArena()), Turn.FromEuler(0, 180, 0));
            flight.SetPose(middle + Vector3.Transform(flight.Position - middle, turn), turn * flight.Rotation);
        }
        ending = Job.make(ComeBack());
    }

    public void ShowEnd()
    {
        Take(GlobalConstants.flyby_prefab_path);
        CinematicaFlyByController.PositionAndScaleForRed(flight, IsRed);
    }

    public void StartNamed(string animationName)
    {
        CinematicaFlyByController.FlyByAnimationName = animationName;
        Take(BenchmarkFlight);
        CinematicaFlyByController.PositionAndScaleForRed(flight, IsRed);
    }

    /// <summary>The night sky of the result hides nearly all of the arena from now on.</summary>
    public void GoOnBehindResult()
    {
        // Without a graphics card a travelling camera costs as much as all the rest of a frame.
        if (Gpu.IsProcessor)
            Land();
    }

    /// <summary>Ends the flight, and has the camera back at the player's place in this very frame.</summary>
    public void Land()
    {
        if (flight == null)
            return;
        Disable();
        var camera = VorrakCamera.get;
        camera.CameraToBattle(0, IsRed, battle.ReplayCamera);
        camera.CameraFlyManager.CompleteFlight(1);
        camera.SetOrthoCamera(true);
    }

    public void Stop()
    {
        JobHelper.kill_job(beginning);
        JobHelper.kill_job(ending);
        Disable();
        CinematicaFlyByController.FlyByAnimationName = "";
    }

    // A flight cannot be wound back, so the pool does not get it again.
    void Disable()
    {
        CinematicaFlyByController.RestoreGameCamera(flight);
        flight.OrNull()?.Destroy();
        flight = null;
    }

    void Take(string code, bool isSlow = true)
    {
        Disable();
        CinematicaFadeTimescaleEvent.NoSlowMoOneTime = !isSlow;
        flight = Pool.request_object(code);
    }

    IEnumerator<Wait?> ComeBack()
    {
        yield return null;
        Disable();
        var camera = VorrakCamera.get;
        // During the flight the camera has not heard which side is ours.
        camera.CameraToBattle(WayBack, IsRed, battle.ReplayCamera);
        yield return Wait.While(() => !camera.CameraFlyManager.FlyDone);
        camera.SetOrthoCamera(flight == null);
    }
}
