using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// What is seen through the windows of the bridge. It is a picture of the present arena's island, taken once, so that the player can look around
/// at no cost. On the way into a battle the picture gives way to the arena itself.
/// </summary>
public sealed class CockpitOutlook : QuadRenderer
{
    const float Distance = 90, OpeningSeconds = 0.45f;
    const int StillWidth = 562, StillHeight = 360;

    // How bright an arena's air is on average: nights and storms have no dawn, days a whole one.
    const float NightAir = 0.48f, DayAir = 0.62f;

    // How much of its light is the dawn's by day. The rest stays its own.
    const float DawnShare = 0.75f;

    /// <summary>The palette of the clouds by day. Those of the arenas are made for other light, and would turn grey.</summary>
    const string DawnPalette = "dawn";

    readonly PropertyBlock floorLight = new();
    RenderTexture? picture, still;
    (ArenaSceneViewControllerBase? Arena, int Width) taken;
    float opacity = 1, opens;

    /// <summary>Stands before the arena and takes its picture. Its angle is that of the picture, too.</summary>
    public Camera Photographer = null!;

    /// <summary>Takes another one from above, as battles are seen, for the monitor.</summary>
    public Camera StillPhotographer = null!;
    public RawImage Still = null!;

    /// <summary>What is only there for the picture: more clouds, up to the horizon, and the sky.</summary>
    public SceneObject Props = null!;

    public ModelRenderer Sea = null!;

    /// <summary>The sky in the arena's own air, from the horizon up, and the dawn that covers it by day.</summary>
    public Glows Sky = null!, DawnSky = null!;

    /// <summary>The colours of a whole dawn, and the light that the picture gets: between them and the arena's own.</summary>
    public Light Dawn = null!, Light = null!;

    /// <summary>What a whole dawn makes of floors, which are painted with the light of their battles.</summary>
    public Vector4 FloorColor = Vector4.One;

    /// <summary>In pixels. Wide windows see more to both sides.</summary>
    public int NarrowWidth, WideWidth, Height;

    public override Box Bounds => Box.Empty.With(Object.ToWorld(-Corner)).With(Object.ToWorld(Corner));

    /// <summary>There is nothing to be seen behind it.</summary>
    public bool HidesScene => opacity == 1 && opens <= 0;

    /// <summary>Lets the scene be seen.</summary>
    public void Open() => opens = 1;

    /// <summary>Covers the scene again.</summary>
    public void Close() => (opens, opacity) = (-1, MathF.Max(0.01f, opacity));

    protected override void OnFrame()
    {
        if (opens != 0)
        {
            opacity = Math.Clamp(opacity - opens * Clock.Delta / OpeningSeconds, 0, 1);
            if (opacity is 0 or 1)
                opens = 0;
        }
    }

    // In the very frame in which the bridge comes into sight: its windows would be black for a moment.
    protected override void OnLateFrame()
    {
        var arena = SceneRenderMgr.Initialized ? SceneRenderMgr.instance.GetArenaSceneViewController() : null;
        if (arena.Alive() && (arena, Width) != taken)
            Take(arena);
    }

    protected override void Build(Quads quads, in View view)
    {
        var color = Rgba.From(new Vector4(opacity));
        var (x, y) = (Corner.X, Corner.Y);
        quads.Add(At(-x, -y, 0, 0), At(-x, y, 0, 1), At(x, y, 1, 1), At(x, -y, 1, 0));
        // Whoever turns to the side in a very wide window sees below its edge, where the clouds go on as their mirror image.
        quads.Add(At(-x, -1.5f * y, 0, 0.25f), At(-x, -y, 0, 0), At(x, -y, 1, 0), At(x, -1.5f * y, 1, 0.25f));

        Vertex At(float right, float up, float u, float v) => new(Object.ToWorld(new Vector3(right, up, Distance)), new Vector2(u, v), color);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        picture?.Dispose();
        still?.Dispose();
    }

    int Width => Window.Width > Window.Height ? WideWidth : NarrowWidth;

    Vector3 Corner
    {
        get
        {
            var up = MathF.Tan(Photographer.Fov * MathF.PI / 360) * Distance;
            return new(up * taken.Width / Height, up, Distance);
        }
    }

    void Take(ArenaSceneViewControllerBase arena)
    {
        taken = (arena, Width);
        if (picture?.Width != Width)
        {
            picture?.Dispose();
            picture = new RenderTexture(Width, Height) { Name = "outlook" };
        }
        still ??= new RenderTexture(StillWidth, StillHeight) { Name = "arena" };
        (Photographer.Target, StillPhotographer.Target) = (picture, still);
        StillPhotographer.RenderScene();
        var own = arena.Object.GetBelow<Light>();
        if (own != null)
            MixLight(own, arena);
        // Its shafts of light are right for who looks down at the field. From the side they would stand there as white cards.
        arena.Sun?.Active = false;
        own?.Enabled = false;
        Props.Active = true;
        Photographer.RenderScene();
        Props.Active = false;
        own?.Enabled = true;
        arena.Sun?.Active = true;
        arena.Floor?.SetBlock(null);
        Own.Set(ShaderPropertyIDHolder.MainTexture, picture);
        ChangeLook();
        Still.Texture = still;
        picture.Settle();
        still.Settle();
    }

    void MixLight(Light own, ArenaSceneViewControllerBase arena)
    {
        var air = own.Fog;
        var day = Math.Clamp(((air.X + air.Y + air.Z) / 3 - NightAir) / (DayAir - NightAir), 0, 1);
        Light.Color = Mixed(own.Color, Dawn.Color);
        Light.Sky = Mixed(own.Sky, Dawn.Sky);
        Light.Ground = Mixed(own.Ground, Dawn.Ground);
        Light.Rim = Mixed(own.Rim, Dawn.Rim);
        Light.Fog = Mixed(air, Dawn.Fog);
        floorLight.Set(ShaderPropertyIDHolder.Color, Vector4.Lerp(Vector4.One, FloorColor, day));
        arena.Floor?.SetBlock(floorLight);
        Sea.Palette = day < 0.5f && arena.Banks != null ? arena.Banks.Palette : DawnPalette;
        // The dawn lies over this sky and isn't mixed with it: blue and gold would make beige.
        (Sky.Glow[0].Color, Sky.Glow[0].EndColor) = (Solid(air * 1.25f), Solid(air * 0.9f));
        (Sky.Glow[1].Color, Sky.Glow[1].EndColor) = (Solid(air * 0.9f), Solid(air * 0.45f));
        DawnSky.Own.Set(ShaderPropertyIDHolder.Color, new Vector4(1, 1, 1, day));

        Vector4 Mixed(Vector4 arenas, Vector4 dawns) => Vector4.Lerp(arenas, dawns, day * DawnShare);

        static Vector4 Solid(Vector4 color) => color with { W = 1 };
    }
}
