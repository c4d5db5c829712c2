/*
 * Checks where shadows fall by drawing a small scene and reading its pixels. The constructor
 * builds it: a camera that looks straight down, a slanting light, a floor, a body and two slabs
 * above. Fallen draws it without and with shadows and gives the difference in brightness at two
 * points, which the tests compare with limits. Shadows.Settings is shared, so Dispose sets it back
 * to its default.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>Light that comes along +x meets two slabs in the air. One shadow falls on the floor, the other on somebody who stands there.</summary>
[Collection("engine")]
public sealed class ShadowTests : IDisposable
{
    const int Size = 64;

    // Metres that the picture shows; the middle is at 0.
    const float Width = 8;

    readonly Camera camera;
    readonly MeshRenderer slab;

    public ShadowTests()
    {
        Window.OpenHidden(Size, Size);
        camera = new SceneObject("Camera").Add<Camera>();
        (camera.Orthographic, camera.HalfHeight, camera.Target) = (true, Width / 2, new RenderTexture(Size, Size));
        camera.Object.SetPose(new Vector3(0, 10, 0), Turn.FromEuler(90, 0, 0));
        // Tipped by 45 degrees and turned to +x, the light goes as far sideways as down. A slab at
        // x = -2 and height 2 so throws its shadow on the floor at x = 0, the middle column that
        // At reads.
        new SceneObject("Light") { LocalRotation = Turn.FromEuler(45, 90, 0) }.Add<Light>().CastsShadows = true;
        new SceneObject("Ground").Add<ShadowGround>().Size = new Vector2(Width);
        Place("box 8 .2 8 @ 0 -.1 0", "Scenery");
        slab = Place("box 1.6 .3 1.6 @ -2 2 -2", "Unit");
        Place("box 1.6 .3 1.6 @ -2 2 2", "Unit");
        // Its top is at 0.4, so the light from the second slab meets it at x = -0.4, within its
        // half width of 0.8.
        Place("box 1.6 .4 1.6 @ 0 .2 2", "Unit");
    }

    public void Dispose()
    {
        Shadows.Settings = default;
        MainLoop.Reset();
    }

    [Theory]
    [InlineData(ShadowFall.Nowhere, false, false)]
    [InlineData(ShadowFall.Ground, true, false)]
    [InlineData(ShadowFall.Scenery, true, false)]
    [InlineData(ShadowFall.Everything, true, true)]
    public void Shadows_fall_where_the_settings_have_them(ShadowFall fall, bool onFloor, bool onBody)
    {
        var (floor, body) = Fallen(fall);
        Assert.Equal((onFloor, onBody), (floor > 20, body > 20));
    }

    [Fact]
    public void Who_is_not_there_any_more_casts_none()
    {
        // The slab can still be drawn, but it covers x from -2.8 to -1.2 and stays out of the
        // column that is read.
        slab.Shadow = 0;
        Assert.All([ShadowFall.Ground, ShadowFall.Scenery], fall => Assert.InRange(Fallen(fall).Floor, -2, 2));
    }

    [Fact]
    public void A_model_that_has_come_off_its_figure_still_casts_one()
    {
        slab.Object.Active = false;
        var flyer = new SceneObject("Dowager").Add<ModelRenderer>();
        (flyer.Model, flyer.Shared) = ("dowager", new Material(Shaders.Find("Unit")));
        // The bone leaves its figure, which stays at the origin, and takes the slab's place. The
        // shadow has to follow the bone.
        flyer.Bones[0].SetParent(null, keepWorld: true);
        flyer.Bones[0].Position = new Vector3(-2, 2, -2);
        Assert.All([ShadowFall.Ground, ShadowFall.Scenery], fall => Assert.InRange(Fallen(fall).Floor, 20, 255));
    }

    /// <summary>How much darker both places are than without any shadows.</summary>
    (int Floor, int Body) Fallen(ShadowFall fall)
    {
        var (lit, shaded) = (Picture(default), Picture(new ShadowSettings(fall, 512, 70, 5)));
        // Lit minus shaded, so a positive number means darker. Both points are at x = 0, one on
        // the floor and one on the body.
        return (At(lit, -2) - At(shaded, -2), At(lit, 2) - At(shaded, 2));

        byte[] Picture(ShadowSettings settings)
        {
            Shadows.Settings = settings;
            camera.Render();
            return camera.Target!.ReadPixels();
        }

        // There are 8 pixels to a metre, and row 0 has the greatest z. For z = -2 the row is (0.5
        // + 0.25) * 64 = 48 and the column 32; four bytes make a pixel, and the first is read.
        static int At(byte[] pixels, float z) => pixels[((int)((0.5f - z / Width) * Size) * Size + Size / 2) * 4];
    }

    static MeshRenderer Place(string mesh, string shader)
    {
        var shown = new SceneObject(mesh).Add<MeshRenderer>();
        (shown.Mesh, shown.Shared) = (MeshText.Find(mesh), new Material(Shaders.Find(shader)));
        return shown;
    }
}
