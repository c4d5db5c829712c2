using System.Diagnostics;
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>
/// A test that runs frames of the engine. There is one engine in the process, so these tests take turns, each with a new one. Others of their collection
/// write errors to the log, which played games watch.
/// </summary>
[Collection("engine")]
public abstract class EngineTest : IDisposable
{
    // No test meets what a player, another test or another run has left.
    static readonly string Folder = Directory.CreateTempSubdirectory("vantorel-tests").FullName;

    static EngineTest() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(Folder, recursive: true);

    protected EngineTest() => Begin();

    /// <summary>Said by tests of the last collection, <see cref="WindowTest.Last"/>.</summary>
    protected virtual bool OpensWindow => false;

    public virtual void Dispose()
    {
        Begin();
        GC.SuppressFinalize(this);
        Assert.True(!Gpu.Ready || OpensWindow, "Only the last tests may open a window.");
    }

    static void Begin()
    {
        Device.DataFolder = Folder;
        MainLoop.Reset();
        File.Delete(Path.Combine(Folder, "preferences.json"));
        Chance.Seed(1);
        Singletons.Reset();
        // Nor does a screen open where another test has left it.
        VorrakBuilderMapView.CleanUpOnRestart();
        // A window that was left for a battle would come back on the next test's Bridge.
        SavedTools.Forget();
    }

    protected static void Frames(int count, double seconds = 0.1)
    {
        for (var i = 0; i < count; i++)
            MainLoop.Frame(seconds);
    }

    /// <summary>Runs frames until it is so. What other threads read for it comes late on a busy machine: then there are more, and slower ones.</summary>
    protected static void Until(Func<bool> reached, double seconds = 1 / 60.0)
    {
        const int Usual = 1500;
        for (var i = 0; i < Usual && !reached(); i++)
            Frames(1, seconds);
        Await(reached, seconds);
    }

    /// <summary>Runs frames until something is there that another thread brings, however busy the machine is.</summary>
    protected static void Await(Func<bool> isThere, double seconds = 0.1) => Await(isThere, () => seconds);

    protected static void Await(Func<bool> isThere, Func<double> seconds)
    {
        const int Patience = 120;
        for (var begin = Stopwatch.GetTimestamp(); !isThere() && Stopwatch.GetElapsedTime(begin).TotalSeconds < Patience;)
        {
            Thread.Sleep(1);
            Frames(1, seconds());
        }
        Assert.True(isThere(), $"Waited in vain. On the screen: {OnScreen()}");
    }

    protected static string OnScreen()
    {
        var labels = new List<WzText>();
        foreach (var root in Scene.Roots)
            root.GetAllBelow(labels);
        return string.Join(" | ", labels.Select(label => label.text).Where(text => text != "").Distinct());
    }

    /// <summary>Feeds events to the window, one a frame.</summary>
    protected static void Feed(params ReadOnlySpan<InputEvent> events)
    {
        foreach (var e in events)
        {
            Input.Feed(e);
            Frames(1, 1 / 60.0);
        }
    }

    protected static void Click(SceneObject widget) => Click(PlaceOf(widget));

    protected static void Click(Vector2 at) => Feed(InputEvent.Press(at), InputEvent.Release(at));

    /// <summary>Takes something from one place to another, and holds it there.</summary>
    protected static void Drag(Vector2 from, Vector2 to)
    {
        const int Steps = 6;
        Feed(InputEvent.Press(from));
        for (var i = 1; i <= Steps; i++)
            Feed(InputEvent.Move(Vector2.Lerp(from, to, (float)i / Steps)));
    }

    /// <summary>Where its middle is seen, in pixels.</summary>
    protected static Vector2 PlaceOf(SceneObject widget) => widget.Get<UIRect>()!.MiddleOnScreen();
}
