/*
 * Checks where the camera rig puts its cameras: behind a side, in windows of other shapes, on a
 * flight and under a jolt. The constructor starts the services and fixes a window of 640 by 960
 * before it takes the shared rig, so the expected numbers belong to that shape. Each test gives
 * the rig one order, runs some frames and then reads the transition or the ortho camera.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class CameraTests : EngineTest
{
    readonly VorrakCamera rig;

    public CameraTests()
    {
        Services.Start();
        Window.Resize(640, 960);
        rig = VorrakCamera.get;
        MainLoop.Frame(0.1);
    }

    [Theory]
    [InlineData(false, false, -17.6f, 41.6f, 90)]
    [InlineData(true, false, 49.6f, 41.6f, 270)]
    [InlineData(false, true, -17.6f, 43, 90)]
    public void A_battle_is_watched_from_behind_the_own_side(bool red, bool replay, float x, float y, float turn)
    {
        // A flight of length 0 is over after one frame, so the asserts read its goal and no place
        // on the way.
        rig.CameraToBattle(0, red, replay);
        Frames(1);
        Assert.True(rig.CameraFlyManager.FlyDone);
        AssertNear(new Vector3(x, y, 9), rig.TransitionCamera.Object.Position);
        AssertNear(new Vector3(54.129f, turn, 0), rig.TransitionCamera.Object.Euler);
        Assert.Equal(18, rig.OrthoCamera.HalfHeight, 0.001);
    }

    /// <summary>
    /// 1920 / 1080 is 1.78 and still fits into a half height of 18; 2400 / 1080 is 2.22, and the
    /// half height grows to 19.0125.
    /// </summary>
    [Theory]
    [InlineData(1600, 900, 18)]
    [InlineData(1080, 1920, 18)]
    [InlineData(1080, 2400, 18 * 1.05625)]
    public void A_window_of_another_shape_shows_the_whole_field(int width, int height, double half)
    {
        rig.CameraToBattle(0, red: false, replayCameraMode: false);
        Frames(1);
        Window.Resize(width, height);
        Frames(2);
        Assert.Equal(half, rig.OrthoCamera.HalfHeight, 0.001);
    }

    [Fact]
    public void A_flight_turns_before_it_arrives()
    {
        rig.CameraToBattle(1, red: false, replayCameraMode: false);
        Frames(3);
        var camera = rig.TransitionCamera.Object;
        var goal = new Vector3(-17.6f, 41.6f, 9);
        // The goal lies about 46.1 from the origin, so the camera must still be within 27.6 of it
        // while its tilt has already passed 37.9 of 54.129 degrees.
        Assert.True(camera.Position.Length() < goal.Length() * 0.6f);
        Assert.True(camera.Euler.X > 54.129f * 0.7f);
        Frames(8);
        Assert.True(rig.CameraFlyManager.FlyDone);
    }

    [Fact]
    public void A_shaken_camera_comes_back_to_its_very_place()
    {
        rig.RotateToSide(ActorSide.b, false);
        rig.SetOrthoCamera(true);
        var camera = rig.OrthoCamera.Object;
        // Nothing is drawn: after each picture it stands where it belongs.
        rig.OrthoCamera.Enabled = false;
        rig.AddJolt(0.35f, 1, vibrate: false);
        // The jolt can be seen only from inside a frame, since the camera is back at zero once
        // Frames returns; this component looks during the late step.
        var seen = camera.Add<Watcher>();
        Frames(12, 0.05);
        Assert.True(seen.Moved);
        Assert.Equal(Vector3.Zero, camera.LocalPosition);
    }

    [Fact]
    public void A_point_of_the_screen_is_a_point_on_the_ground()
    {
        rig.RotateToSide(ActorSide.b, false);
        rig.SetOrthoCamera(true);
        Frames(1);
        var ground = new Vector3(10, 0, 4);
        // Goes there and back: the ground point is projected to the screen, and the ray through
        // that pixel must hit the same point.
        var screen = rig.GetActiveCamera().ToScreen(ground);
        AssertNear(ground, rig.GetRayAndHit(new Vector2(screen.X, screen.Y)).Hit);
    }

    static void AssertNear(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} is not {expected}");

    /// <summary>Sees the camera where it stands when the picture is drawn.</summary>
    sealed class Watcher : Component
    {
        public bool Moved { get; private set; }

        protected override void OnLateFrame() => Moved |= Object.LocalPosition != Vector3.Zero;
    }
}
