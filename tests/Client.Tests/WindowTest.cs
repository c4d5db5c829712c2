using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>
/// A test of the whole game, with a window. These come after all others: once there is a window, every frame of every test is drawn.
/// Whoever only needs a screen of some size says <see cref="Window.Resize"/>.
/// </summary>
[Collection(Last)]
public abstract class WindowTest : EngineTest
{
    public const string Last = "window";

    protected WindowTest(int width, int height)
    {
        Window.OpenHidden(width, height);
        // All that draws runs, but nobody looks at the pixels.
        Gpu.Muted = true;
    }

    protected override bool OpensWindow => true;

    [CollectionDefinition(Last, DisableParallelization = true)]
    public sealed class AfterAllOthers;
}
