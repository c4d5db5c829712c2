using System.Diagnostics;
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A full battle as one frame sees it: six lights, fifty-four crews who walk, their feet, and an interface of the size of the battle's.</summary>
static class BattleMeasure
{
    const int Crews = 54;
    const int WarmUp = 200;
    const int Frames = 600;

    static readonly string[] Models =
        ["deckhand", "deckhand", "whirl", "flarist", "bellmender", "stilter", "kiteray", "crabbow", "keelguard", "captain", "cask", "mortar"];

    /// <summary>The median frame in milliseconds, until the last pixel is drawn.</summary>
    public static double Time()
    {
        Build();
        var times = new List<double>();
        for (var frame = 0; frame < WarmUp + Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            MainLoop.Frame(1 / 60.0);
            Gpu.Finish();
            if (frame >= WarmUp)
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        MainLoop.Reset();
        times.Sort();
        return times[Frames / 2];
    }

    /// <summary>Bytes of memory that a frame asks for once everything has come to rest.</summary>
    public static double Allocations()
    {
        Build();
        for (var frame = 0; frame < WarmUp; frame++)
            MainLoop.Frame(1 / 60.0);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < Frames; frame++)
            MainLoop.Frame(1 / 60.0);
        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        MainLoop.Reset();
        return (double)allocated / Frames;
    }

    static void Build()
    {
        Window.OpenHidden(640, 960);
        MainLoop.Reset();
        Chance.Seed(5);
        var camera = ArenaStage.Build("arena_high_terrace");
        ArenaStage.PutLights();
        for (var i = 0; i < Crews; i++)
        {
            var place = new Vector3(Chance.Range(4f, 28f), 0, Chance.Range(1f, 17f));
            ArenaStage.Put(Models[i % Models.Length], (ModelSide)(i % 2), place).Walk();
        }
        BuildInterface(camera);
    }

    // Plates, a hand of cards and a bar with a number over every head.
    static void BuildInterface(Camera camera)
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Camera = camera;
        Put("board", new Vector2(0, -390), new Vector2(640, 180));
        Put("board", new Vector2(-230, 450), new Vector2(172, 46));
        Put("board", new Vector2(230, 450), new Vector2(172, 46));
        for (var i = 0; i < 4; i++)
            Put("board", new Vector2(-150 + i * 134, -370), new Vector2(124, 143));
        for (var i = 0; i < Crews + 6; i++)
        {
            var at = new Vector2(-240 + i % 10 * 53, -240 + i / 10 * 110);
            Put("board", at, new Vector2(40, 8));
            var level = new SceneObject("Level", canvas.Object).Add<TextLabel>();
            level.Text = (i % 13 + 1).ToString();
            level.Rect.AnchoredPosition = at - new Vector2(24, 0);
            level.Rect.SizeDelta = new Vector2(16);
        }

        void Put(string sprite, Vector2 at, Vector2 size)
        {
            var image = new SceneObject(sprite, canvas.Object).Add<Image>();
            image.Sprite = Sprite.Named(sprite);
            image.Rect.AnchoredPosition = at;
            image.Rect.SizeDelta = size;
        }
    }
}
