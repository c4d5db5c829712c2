/*
 * Drives MainLoop by hand with chosen frame lengths, or through Run until it ends, and checks the
 * clock, the memory used, quitting and the log. Walker is the component that takes part in frames
 * and notes how it was destroyed. Clock, Window and Device are static, so Dispose resets the loop
 * and the log test puts back what it has changed.
 */
namespace Vantorel.Engine.Tests;

/// <summary>The clock of the frames, their cost, and how the program ends.</summary>
[Collection("engine")]
public sealed class MainLoopTests : IDisposable
{
    public void Dispose() => MainLoop.Reset();

    [Fact]
    public void Time_goes_on_in_measured_steps_and_a_new_scale_counts_from_the_next_frame()
    {
        MainLoop.Frame(0.1);
        Clock.Scale = 0.5f;
        // The scale was set after the frame, so this Delta is still unscaled.
        Assert.Equal((0.1f, 0.1f), (Clock.Delta, Clock.UnscaledDelta));
        MainLoop.Frame(0.1);
        Assert.Equal((0.05f, 0.1f), (Clock.Delta, Clock.UnscaledDelta));
        Clock.Scale = 0;
        MainLoop.Frame(2);
        // The step is cut to a third of a second, but RealNow takes the full 2: 0.1 + 0.1 + 2 =
        // 2.2. Now adds the scaled steps, 0.1 + 0.05 + 0.
        Assert.Equal((0, 1 / 3f), (Clock.Delta, Clock.UnscaledDelta));
        Assert.Equal((0.15, 2.2), (Clock.Now, Clock.RealNow), new Near());
    }

    [Fact]
    public void A_steady_scene_allocates_nothing()
    {
        for (var i = 0; i < 50; i++)
            new SceneObject($"{i}").Add<Walker>();
        Routines.Start(Forever());
        // These frames come first so that whatever is allocated only once is not measured.
        for (var i = 0; i < 10; i++)
            MainLoop.Frame(0.02);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 10; i++)
            MainLoop.Frame(0.02);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        static IEnumerator<Wait?> Forever()
        {
            while (true)
                yield return null;
        }
    }

    [Fact]
    public void The_program_ends_when_the_filter_agrees_and_everything_is_told()
    {
        var asked = 0;
        var walker = new SceneObject("Walker").Add<Walker>();
        // The first request, in frame 2, is refused; the second, in frame 4, is granted.
        Window.MayQuit = () => ++asked == 2;
        walker.OnStep = () =>
        {
            if (Clock.Frame is 2 or 4)
                MainLoop.Quit();
        };
        MainLoop.Run();
        Assert.Equal((2, 5, true), (asked, Clock.Frame, walker.SawTheEnd));
    }

    [Fact]
    public void A_console_that_takes_nothing_stops_nobody()
    {
        var (console, told) = (Console.Error, "");
        void Listen(LogKind kind, string text) => told += text;
        Device.Log += Listen;
        // Console.Error belongs to the process, so the finally block must restore it even if Write
        // throws.
        Console.SetError(new FullConsole());
        try
        {
            Device.Write(LogKind.Warning, "a");
        }
        finally
        {
            Console.SetError(console);
            Device.Log -= Listen;
        }
        Assert.Equal("a", told);
    }

    sealed class FullConsole : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("No space left on device");
    }

    sealed class Walker : Component
    {
        public Action? OnStep;
        public bool SawTheEnd;

        protected override void OnFrame()
        {
            // Moving in each frame keeps the steady scene from being an idle one.
            Object.LocalPosition += System.Numerics.Vector3.UnitX * Clock.Delta;
            OnStep?.Invoke();
        }

        protected override void OnDestroyed() => SawTheEnd = MainLoop.Quitting;
    }

    sealed class Near : IEqualityComparer<(double, double)>
    {
        public bool Equals((double, double) a, (double, double) b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 1e-6;
        /// <summary>
        /// Values that are nearly equal must not differ in their hash, hence one for all.
        /// </summary>
        public int GetHashCode((double, double) _) => 0;
    }
}
