/*
 * Sends ten numbered cameras and one named flight around a running battle and checks that each
 * gives back what it took. Seen gathers the view, the active camera, the flyby flag, the pace and
 * the arena bars into one tuple, so comparing it with the one taken before covers them together.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Cameras that fly around a running battle.</summary>
public sealed class FilmedBattleTests : PlayedBattleTest
{
    [Fact]
    public void Whoever_films_a_battle_gives_camera_and_pace_back()
    {
        AwaitHand();
        var rig = VorrakCamera.get;
        var before = Seen();
        for (var camera = 1; camera <= 10; camera++)
        {
            Screen.StartCinematicFlyBy(camera);
            Frames(4);
            Assert.True(rig is { CameraControlledByFlyby: true, OrthoCamera.Enabled: false, TransitionCamera.Enabled: true }, $"{camera}");
            Assert.NotEqual(before, Seen());
            // The next one takes over from every other.
            if (camera % 2 == 0)
                continue;
            // Camera 3 starts while 2 still flies, so stopping 3 must bring back the state from
            // before 2.
            ReplayHelper.instance.StopCinematicReplay();
            Frames(2);
            Assert.Equal(before, Seen());
        }
        ReplayHelper.instance.StopCinematicReplay();
        Screen.StartFlyBy("flyby_around");
        Frames(4);
        Assert.True(rig.CameraControlledByFlyby);
        Screen.DisableFlyBy();
        Frames(2);
        Assert.Equal(before, Seen());

        (Vector3, Camera, bool, float, bool) Seen()
        {
            var shown = rig.GetActiveCamera();
            // Rounded to whole pixels, so that tiny differences in the camera's position do not
            // count.
            var at = shown.ToScreen(new(5, 0, 5));
            return (new(MathF.Round(at.X), MathF.Round(at.Y), 0), shown, rig.CameraControlledByFlyby, Clock.Scale, ProgressBblArenaMgr.instance.Enable);
        }
    }
}
