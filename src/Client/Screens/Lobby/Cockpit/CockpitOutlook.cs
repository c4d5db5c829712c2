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
    const float SunGlow = 0.6f;
    const int StillWidth = 562, StillHeight = 360;

    readonly PropertyBlock floorLight = new();
    readonly List<ModelRenderer> arenasClouds = [];
    RenderTexture? picture, still;
    (ArenaSceneViewControllerBase? Arena, int Width) taken;
    float opacity = 1, opens;

    /// <summary>Stands before the arena and takes its picture. Its angle is that of the picture, too.</summary>
    public Camera Photographer = null!;

    /// <summary>Takes another one from above, as battles are seen, for the monitor.</summary>
    public Camera StillPhotographer = null!;
    public RawImage Still = null!;

    /// <summary>What is only there for the picture: clouds up to the horizon, the sky, who flies there, and the light of the hour.</summary>
    public SceneObject Props = null!;
    public ModelRenderer[] Sea = [];

    /// <summary>From the horizon up; then the glow of the sun, and the sun.</summary>
    public Glows Sky = null!;
    public Light Light = null!;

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
        Stand(-x, x, 0, 1);
        // Beside it the clouds go on as their mirror image, and below it, too: so far one sees in a very wide window.
        Stand(-2 * x, -x, 0.5f, 0);
        Stand(x, 2 * x, 1, 0.5f);

        void Stand(float left, float right, float from, float to)
        {
            quads.Add(At(left, -y, from, 0), At(left, y, from, 1), At(right, y, to, 1), At(right, -y, to, 0));
            quads.Add(At(left, -2 * y, from, 0.5f), At(left, -y, from, 0), At(right, -y, to, 0), At(right, -2 * y, to, 0.5f));
        }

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
        // Shafts of light are for large pictures. From the side they would be white cards, and the arena's clouds grey heaps.
        arena.Sun?.Active = false;
        StillPhotographer.RenderScene();
        SetHour(OutlookHour.Of(arena), arena);
        var own = arena.Object.GetBelow<Light>();
        own?.Enabled = false;
        ShowArenasClouds(arena, false);
        Props.Active = true;
        Photographer.RenderScene();
        Props.Active = false;
        ShowArenasClouds(arena, true);
        arena.Sun?.Active = true;
        own?.Enabled = true;
        arena.Floor?.SetBlock(null);
        Own.Set(ShaderPropertyIDHolder.MainTexture, picture);
        ChangeLook();
        Still.Texture = still;
        picture.Settle();
        still.Settle();
    }

    void SetHour(OutlookHour hour, ArenaSceneViewControllerBase arena)
    {
        (Light.Color, Light.Sky, Light.Ground, Light.Rim, Light.Fog) = (hour.Key, hour.Above, hour.Below, hour.Rim, hour.Air);
        floorLight.Set(ShaderPropertyIDHolder.Color, hour.Floor);
        arena.Floor?.SetBlock(floorLight);
        foreach (var clouds in Sea)
            clouds.Palette = hour.Clouds;
        Vector4[] sky = [hour.Horizon, hour.Horizon, hour.Low, hour.Middle, hour.Zenith, hour.Zenith];
        for (var i = 0; i < sky.Length - 1; i++)
            (Sky.Glow[i].Color, Sky.Glow[i].EndColor) = (sky[i], sky[i + 1]);
        (Sky.Glow[^2].Color, Sky.Glow[^1].Color) = (hour.Sun with { W = hour.Sun.W * SunGlow }, hour.Sun);
    }

    void ShowArenasClouds(ArenaSceneViewControllerBase arena, bool on)
    {
        arenasClouds.Clear();
        arena.Surroundings?.GetAllBelow(arenasClouds, inactiveToo: true);
        foreach (var model in arenasClouds)
            if (model.Shared == Sea[0].Shared)
                model.Enabled = on;
    }
}
