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
    const float ClearAir = 0.6f;
    const int StillWidth = 562, StillHeight = 360;

    static readonly Vector4 Dawn = new(1, 0.88f, 0.7f, 1), Blush = new(1, 0.73f, 0.66f, 1);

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

    /// <summary>The sky's gradient, from the horizon up.</summary>
    public Glows Sky = null!;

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
        var light = arena.Object.GetBelow<Light>();
        var farFog = light?.FarFog ?? 0;
        if (light != null)
            PaintSky(light);
        Props.Active = true;
        (Photographer.Target, StillPhotographer.Target) = (picture, still);
        StillPhotographer.RenderScene();
        // From the side the air would bleach the island, and its shafts of light would stand there as white cards.
        arena.Sun?.Active = false;
        light?.FarFog = farFog * ClearAir;
        Photographer.RenderScene();
        arena.Sun?.Active = true;
        light?.FarFog = farFog;
        Props.Active = false;
        Own.Set(ShaderPropertyIDHolder.MainTexture, picture);
        ChangeLook();
        Still.Texture = still;
    }

    // A dawn in the arena's own air. Nights have little of it.
    void PaintSky(Light light)
    {
        var air = light.Fog;
        var day = Math.Clamp((air.X + air.Y + air.Z) / 3 * 1.5f - 0.25f, 0.15f, 1);
        var horizon = Vector4.Lerp(air, Dawn, day);
        var middle = Vector4.Lerp(air, Blush, day * 0.75f);
        (Sky.Glow[0].Color, Sky.Glow[0].EndColor) = (Solid(horizon), Solid(middle));
        (Sky.Glow[1].Color, Sky.Glow[1].EndColor) = (Solid(middle), Solid(air * 0.86f));

        static Vector4 Solid(Vector4 color) => color with { W = 1 };
    }
}
