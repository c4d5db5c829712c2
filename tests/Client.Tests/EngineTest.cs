using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>A test that runs frames of the engine. There is one engine in the process, so these tests take turns, each with a new one.</summary>
[Collection("engine")]
public abstract class EngineTest : IDisposable
{
    protected EngineTest() => Dispose();

    public void Dispose()
    {
        MainLoop.Reset();
        Singletons.Reset();
        GC.SuppressFinalize(this);
    }

    protected static void Frames(int count, double seconds = 0.1)
    {
        for (var i = 0; i < count; i++)
            MainLoop.Frame(seconds);
    }
}
