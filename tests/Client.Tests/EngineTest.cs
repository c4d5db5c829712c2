using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>A test that runs frames of the engine. There is one engine in the process, so these tests take turns, each with a new one.</summary>
[Collection("engine")]
public abstract class EngineTest : IDisposable
{
    protected EngineTest() => Begin();

    public virtual void Dispose()
    {
        Begin();
        GC.SuppressFinalize(this);
    }

    static void Begin()
    {
        // No test touches what a player has on this machine.
        Device.DataFolder = Path.Combine(Path.GetTempPath(), "vantorel-tests");
        MainLoop.Reset();
        Singletons.Reset();
    }

    protected static void Frames(int count, double seconds = 0.1)
    {
        for (var i = 0; i < count; i++)
            MainLoop.Frame(seconds);
    }
}
