/*
 * Checks in which frame a routine takes its steps and what ends it. Routines are iterators that
 * yield a Wait, or null for the next frame; Start runs the first step at once, and MainLoop.Frame
 * brings the later ones. The tests call Frame by hand with fixed lengths and note Clock.Frame at
 * each step. The numbers count from the reset in Dispose, so a test relies on the one before
 * having cleaned up.
 */
namespace Vantorel.Engine.Tests;

/// <summary>When the steps of routines come.</summary>
[Collection("engine")]
public sealed class RoutineTests : IDisposable
{
    readonly List<int> frames = [];

    public void Dispose() => MainLoop.Reset();

    /// <summary>
    /// Frames last 0.1 s at half speed, so 0.3 s of real time takes three frames and 0.3 s of game
    /// time six. "while" is held until frame 4; its second wait finds the condition false already
    /// and still costs one frame. An ended routine costs none. For inner steps, the outer and inner
    /// routine both note frame 1, and in frame 2 the inner one ends, the outer goes on and starts
    /// the next.
    /// </summary>
    public static TheoryData<string, int[]> Waits => new()
    {
        { "next frame", [1, 2, 3] },
        { "end of frame", [1, 2, 3] },
        { "real 0", [1, 2, 3] },
        { "real 0.3", [1, 4, 7] },
        { "game 0.3", [1, 7, 13] },
        { "while", [1, 4, 5] },
        { "ended routine", [1, 1, 1] },
        { "inner steps", [1, 1, 2, 2, 2, 3, 3] },
    };

    [Theory]
    [MemberData(nameof(Waits))]
    public void Each_wait_ends_in_its_frame(string what, int[] expected)
    {
        Clock.Scale = 0.5f;
        // Brings the clock to frame 1 before the start, which is why the expected lists begin with
        // 1.
        MainLoop.Frame(0.1);
        var routine = Routines.Start(Steps());
        for (var i = 0; i < 15; i++)
            MainLoop.Frame(0.1);
        Assert.Equal(expected, frames);
        Assert.False(routine.Running);

        IEnumerator<Wait?> Steps()
        {
            for (var i = 0; i < 3; i++)
            {
                frames.Add(Clock.Frame);
                // No wait follows the third step, so the routine ends with it.
                if (i < 2)
                    yield return what switch
                    {
                        "end of frame" => Wait.EndOfFrame,
                        "real 0" => Wait.Real(0),
                        "real 0.3" => Wait.Real(0.3f),
                        "game 0.3" => Wait.Game(0.3f),
                        "while" => Wait.While(() => Clock.Frame < 4),
                        "ended routine" => Wait.For(Routines.Start(Nothing())),
                        "inner steps" => Wait.For(Inner()),
                        _ => null,
                    };
            }
        }

        IEnumerator<Wait?> Inner()
        {
            frames.Add(Clock.Frame);
            yield return null;
            frames.Add(Clock.Frame);
        }
    }

    [Fact]
    public void Who_waits_for_a_routine_goes_on_in_the_pass_in_which_it_ends()
    {
        // Older needs the variable before Younger exists. That works because the iterator reads it
        // at its second step, in frame 1, when it has long been set.
        Routine? younger = null;
        var done = 0;
        Routines.Start(Older());
        younger = Routines.Start(Younger());
        for (var i = 0; i < 5; i++)
            MainLoop.Frame(0.1);
        // Younger ends in frame 3. Older was started first, yet it must go on in that same frame
        // and not in frame 4.
        Assert.Equal(3, done);

        IEnumerator<Wait?> Older()
        {
            yield return null;
            yield return Wait.For(younger!);
            done = Clock.Frame;
        }

        static IEnumerator<Wait?> Younger()
        {
            yield return null;
            yield return null;
            yield return null;
        }
    }

    [Fact]
    public void A_routine_started_in_a_frame_takes_its_second_step_in_the_next_one()
    {
        // The routine starts in the middle of frame 1, and the pass of that frame must not give it
        // a second step.
        new SceneObject("Starter").Add<Starter>().OnStep = () => Routines.Start(Steps());
        MainLoop.Frame(0.1);
        MainLoop.Frame(0.1);
        Assert.Equal([1, 2], frames);

        IEnumerator<Wait?> Steps()
        {
            frames.Add(Clock.Frame);
            yield return null;
            frames.Add(Clock.Frame);
        }
    }

    [Theory]
    [InlineData("disable the component", true)]
    [InlineData("switch off", false)]
    [InlineData("switch off and on", false)]
    [InlineData("destroy", false)]
    public void A_routine_ends_with_its_owners_object(string what, bool runs)
    {
        var owner = new SceneObject("Owner", new SceneObject("Above")).Add<Starter>();
        var (ended, cleaned) = (0, 0);
        var routine = Routines.Start(Steps(), owner);
        // Counts the calls, so ending twice would show as 2.
        routine.Ended += _ => ended++;
        owner.Enabled = what != "disable the component";
        // Switches off the object above and not the owner itself. It is on again before the next
        // frame, so the routine must have ended at the switch and must not come back.
        owner.Object.Parent!.Active = !what.StartsWith("switch off");
        owner.Object.Parent!.Active = true;
        if (what == "destroy")
            owner.Object.Destroy();
        MainLoop.Frame(0.1);
        Assert.Equal((runs, runs ? 0 : 1, runs ? 0 : 1), (routine.Running, ended, cleaned));

        IEnumerator<Wait?> Steps()
        {
            try
            {
                while (true)
                    yield return null;
            }
            finally
            {
                // The loop has no end of its own, so this runs when the suspended iterator is
                // disposed. Whatever stops a routine has to do that, or its clean-up is lost.
                cleaned++;
            }
        }
    }

    [Fact]
    public void A_result_of_another_thread_that_fails_costs_nobody_theirs()
    {
        var came = false;
        // Posted actions wait for the next frame. The exception has to be caught around the single
        // action, or the second one would be lost.
        Routines.Post(() => throw new InvalidOperationException("test"));
        Routines.Post(() => came = true);
        MainLoop.Frame(0.02);
        Assert.True(came);
    }

    [Fact]
    public void A_step_that_throws_ends_its_routine_and_nothing_else()
    {
        Exception? failure = null;
        // Subscribing after Start is early enough here, because the first step only yields and the
        // throw comes in the next frame.
        Routines.Start(Steps()).Ended += e => failure = e;
        var other = Routines.Start(Other());
        MainLoop.Frame(0.1);
        Assert.Equal("torn", failure?.Message);
        Assert.False(other.Running);

        static IEnumerator<Wait?> Steps()
        {
            yield return null;
            throw new InvalidOperationException("torn");
        }

        static IEnumerator<Wait?> Other()
        {
            yield return null;
        }
    }

    static IEnumerator<Wait?> Nothing()
    {
        // Makes this an iterator that ends in its first step, so the routine is over when Start
        // returns.
        yield break;
    }

    sealed class Starter : Component
    {
        public Action? OnStep;

        protected override void OnFrame()
        {
            OnStep?.Invoke();
            // Cleared after the call, so that the action runs in one frame only.
            OnStep = null;
        }
    }
}
