/*
 * Checks the order in which jobs, their children, waits and delayed calls run, frame by frame.
 * Steps and the local routines write to one shared log, Start adds "done" or "killed" when a job
 * ends, and Frames moves time on. A test compares the log after a given number of frames, so the
 * exact frame of an entry is part of what is checked.
 */
using System.Collections;
using Vantorel.Engine;

namespace Vantorel.Tests;

public class JobTests : EngineTest
{
    readonly List<string> log = [];

    public JobTests() => JobManager.Create();

    /// <summary>
    /// Yields one time fewer than it logs: with count 2 it logs a1, waits a frame, logs a2 and
    /// ends. With count 1 it never waits.
    /// </summary>
    IEnumerator<Wait?> Steps(string name, int count)
    {
        for (var i = 1; i < count; i++)
        {
            log.Add(name + i);
            yield return null;
        }
        log.Add(name + count);
    }

    Job Start(IEnumerator<Wait?> steps)
    {
        var job = Job.make(steps);
        // Subscribed after make has already run the first step, so what that step logs comes
        // before the end is told.
        job.jobComplete.Subscribe(killed => log.Add(killed ? "killed" : "done"));
        return job;
    }

    [Fact]
    public void The_first_step_runs_within_the_call_and_the_children_follow()
    {
        var job = Start(Steps("a", 2));
        Assert.Equal(["a1"], log);
        var child = job.createAndAddChildJob(Steps("b", 2));
        // Added and taken away again before the parent's own steps are over, so x1 must never
        // appear in the log.
        job.removeChildJob(job.createAndAddChildJob(Steps("x", 1)));
        job.addChildJob(new Job(Steps("c", 1), shouldStart: false));
        Frames(1);
        // The parent's last step and the first child's first one fall into the same frame. The
        // second child waits for the first, and "done" comes only after both.
        Assert.Equal(["a1", "a2", "b1"], log);
        Frames(2);
        Assert.Equal(["a1", "a2", "b1", "b2", "c1", "done"], log);
        Assert.False(child.started || job.running);
    }

    /// <summary>
    /// Puts the steps one level deeper, so that pausing, killing and failing are also tried through
    /// a nested wait.
    /// </summary>
    static IEnumerator<Wait?> Around(IEnumerator steps)
    {
        yield return Wait.For(steps);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Pause_and_kill_count_from_the_next_step(bool nested)
    {
        var job = Start(nested ? Around(Steps("a", 9)) : Steps("a", 9));
        job.pause();
        Frames(3);
        job.unpause();
        Frames(1);
        Assert.Equal(["a1", "a2"], log);
        job.kill();
        job.kill();
        // Neither kill is told within the call. The frames that follow bring a single "killed" for
        // the two, and a3 never runs.
        Assert.Equal(["a1", "a2"], log);
        Frames(2);
        Assert.Equal(["a1", "a2", "killed"], log);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_kill_undoes_at_once_what_was_begun_and_waits_for_nothing(bool fromWithin)
    {
        // Declared apart from the call that fills it, because Shadow refers to it. The first step
        // runs inside Start while this is still null, so Shadow may use it only after its first
        // yield.
        Job? job = null;
        job = Start(Around(Shadow()));
        Frames(1);
        if (!fromWithin)
            job.kill();
        Assert.Equal(["dark", "bright"], log);
        Frames(2);
        Assert.Equal(["dark", "bright", "killed"], log);

        IEnumerator<Wait?> Shadow()
        {
            log.Add("dark");
            try
            {
                yield return null;
                if (fromWithin)
                    job!.kill();
                // This wait never ends by itself, so "bright" can only come from the kill running
                // the finally block.
                yield return Wait.While(static () => true);
            }
            finally
            {
                log.Add("bright");
            }
        }
    }

    [Fact]
    public void A_question_is_over_once_and_whoever_waits_hears_of_it()
    {
        var asked = new Reply<int>();
        var heard = asked.As(static number => $"{number}");
        var waiter = Start(heard.Steps());
        asked.Give(7);
        // The first answer stands: neither a second one nor calling off changes it. Whoever asks
        // afterwards, as Then does below, still gets "7".
        asked.Give(8);
        asked.CallOff();
        heard.Then(log.Add, () => log.Add("off"));
        Frames(2);
        Assert.Equal(["7", "done"], log);

        // Killing who waits calls off what he waits for, at its root.
        asked = new();
        Start(asked.As(static number => number).Steps()).kill();
        // Registered after the reply was called off, and yet told at once, with no frame in
        // between.
        asked.Then(static _ => { }, () => log.Add("off"));
        Assert.Equal("off", log[^1]);
        Assert.False(waiter.running);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_failing_step_ends_its_own_job_alone_and_is_told(bool nested)
    {
        var failing = Start(nested ? Around(Fail()) : Fail());
        failing.createAndAddChildJob(Steps("child", 1));
        var other = Start(Steps("a", 3));
        Frames(3);
        // The failing job was made first, so its end is logged before a2 in the same frame. It is
        // told as "killed", and its child never starts.
        Assert.Equal(["a1", "killed", "a2", "a3", "done"], log);
        Assert.False(failing.running || other.running);

        static IEnumerator<Wait?> Fail()
        {
            yield return null;
            throw new InvalidOperationException();
        }
    }

    [Fact]
    public void Steps_that_know_no_waits_come_once_a_frame()
    {
        Start(Around(Plain()));
        Frames(1);
        Assert.Equal(["a"], log);
        Frames(1);
        Assert.Equal(["a", "b", "done"], log);

        IEnumerator Plain()
        {
            yield return null;
            log.Add("a");
            yield return null;
            log.Add("b");
        }
    }

    [Fact]
    public void A_job_that_kills_itself_starts_no_child()
    {
        Job? job = null;
        job = Start(Die());
        // The child is added while the job still runs. The kill in the next frame keeps it from
        // starting, although the job's own steps end there too.
        job.createAndAddChildJob(Steps("child", 1));
        Frames(1);
        Assert.Equal(["killed"], log);

        IEnumerator<Wait?> Die()
        {
            yield return null;
            job!.kill();
        }
    }

    [Fact]
    public void A_routine_can_wait_for_a_job()
    {
        Job.make(Waiter());
        Frames(3);
        Assert.Equal(["a1", "a2", "after"], log);

        IEnumerator<Wait?> Waiter()
        {
            // The inner job is made without starting, and the outer routine drives it. "after"
            // must not come before its last step.
            yield return Wait.For(new Job(Steps("a", 2), shouldStart: false).startAsRoutine());
            log.Add("after");
        }
    }

    [Fact]
    public void Delayed_calls_come_in_their_frame()
    {
        // From the first frame on only the frames count, not how busy the machine is.
        Frames(1);
        // Even a wait of zero doesn't run within the call, which the empty log below shows.
        wzTimer.Wait(0, () => log.Add("no time"));
        wzTimer.Wait(0.35f, () => log.Add("0.35 s"));
        wzTimer.SkipFrame(() => log.Add("next frame"));
        wzTimer.WaitEndOfFrame(() => log.Add("end of frame"));
        Assert.Empty(log);
        Frames(1);
        Assert.Equal(["no time", "next frame", "end of frame"], log);
        // After three frames 0.35 s must not have passed, after five it must. This holds for
        // frames of about 0.07 to 0.116 s, so a different default length would break the test.
        Frames(2);
        Assert.Equal(3, log.Count);
        Frames(2);
        Assert.Equal("0.35 s", log[^1]);
    }
}
