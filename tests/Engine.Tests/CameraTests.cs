/*
 * Pins down how a camera maps the world onto the pixels of its target and back. xUnit makes a new
 * instance for each case, so each starts with a fresh camera, which the constructor gives a 640 by
 * 960 target, and Dispose resets the engine's static state. That state is shared, so the classes
 * of the "engine" collection must not run side by side.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>Where cameras see what, and the reverse.</summary>
[Collection("engine")]
public sealed class CameraTests : IDisposable
{
    readonly Camera camera = new SceneObject("Camera").Add<Camera>();

    public CameraTests() => camera.Target = new RenderTexture(640, 960);

    public void Dispose() => MainLoop.Reset();

    [Theory]
    [InlineData(0, 0, 80, 210, 560)]
    [InlineData(32, 18, 560, 902, 80)]
    public void The_battle_camera_shows_the_field_where_the_interface_expects_it(float x, float z, float blueX, float blueY, float redX)
    {
        (camera.Orthographic, camera.HalfHeight, camera.Lean) = (true, 18, 0.2f);
        camera.Object.SetPose(new Vector3(-17.6f, 41.6f, 9), Turn.FromEuler(54.129f, 90, 0));
        var seen = camera.ToScreen(new Vector3(x, 0, z));
        camera.Object.SetPose(new Vector3(49.6f, 41.6f, 9), Turn.FromEuler(54.129f, -90, 0));
        // The 960 rows show 2 * 18 = 36 units, and z = 0 lies 9 units off the camera's axis, so
        // 240 pixels from the middle: 320 + 240 = 560, which is 640 - 80.
        Assert.Equal((640 - blueX, blueY, 640 - redX), (MathF.Round(seen.X), MathF.Round(seen.Y), MathF.Round(camera.ToScreen(new Vector3(x, 0, z)).X)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_line_of_sight_through_a_pixel_meets_what_is_seen_there(bool orthographic)
    {
        (camera.Orthographic, camera.HalfHeight, camera.Viewport) = (orthographic, 6, new Vector4(0.25f, 0.1f, 0.5f, 0.8f));
        camera.Object.SetPose(new Vector3(1, 5, -9), Turn.FromEuler(20, 30, 0));
        var point = new Vector3(3, 1, 2);
        var seen = camera.ToScreen(point);
        Assert.True(seen.Z > 0 && camera.ToScreen(new Vector3(-5, 9, -20)).Z < 0);
        var ray = camera.RayAt(new Vector2(seen.X, seen.Y));
        // The cross product is as long as the point's distance from the ray times the direction's
        // length, so it vanishes only on the line.
        Assert.Equal(0, Vector3.Cross(point - ray.Origin, ray.Direction).Length(), 3);
    }

    [Fact]
    public void Only_heights_lean_and_only_under_parallel_rays()
    {
        camera.Object.SetPose(new Vector3(0, 20, -20), Turn.FromEuler(45, 0, 0));
        foreach (var orthographic in new[] { true, false })
        {
            (camera.Orthographic, camera.Lean) = (orthographic, 0);
            var (foot, head) = (camera.ToScreen(Vector3.Zero), camera.ToScreen(Vector3.UnitY));
            camera.Lean = 0.2f;
            Assert.Equal(foot, camera.ToScreen(Vector3.Zero));
            Assert.Equal(orthographic, camera.ToScreen(Vector3.UnitY).Y > head.Y + 1);
        }
    }
}
