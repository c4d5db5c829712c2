using System.Collections;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A handle on one of the engine's routines: it has a name, can be paused and killed, tells when it is over, and may have others queued
/// behind it. Pausing and killing count from its next step, whichever of its nested steps that is. What a step has begun it undoes in a "finally":
/// a kill runs that at once, so whoever kills has nothing to clean up.
/// </summary>
public sealed class Job
{
    static int jobId;

    readonly Routine run;
    readonly string name;
    IEnumerator routine;
    Queue<Job>? childJobQueue;
    bool jobWasKilled;
    bool isDone;

    /// <param name="routine">Steps that know no waits, such as those of the configuration's loader, come once a frame.</param>
    public Job(IEnumerator routine, string? name = null, bool shouldStart = true)
    {
        jobId++;
        this.routine = routine;
        this.name = string.IsNullOrEmpty(name) ? $"job_{jobId}_{routine}" : name;
        run = new(Steps(), this.name);
        run.Ended += TellEnd;
        if (shouldStart)
            start();
    }

    public Job(IEnumerator routine, bool shouldStart) : this(routine, null, shouldStart) { }

    public static Job make(IEnumerator routine, bool shouldStart = true) => new(routine, shouldStart);

    /// <summary>Raised once, after all children; true when the job was killed or one of its steps failed.
    /// A job that needs no second step is over before anybody can subscribe.</summary>
    public News<bool> jobComplete { get; } = new();

    public bool started { get; private set; }
    public bool running => run is { Running: true, IsStopping: false };
    public bool paused => run.Paused;

    /// <summary>Does nothing while there is no <see cref="JobManager"/>.</summary>
    public void start()
    {
        if (JobManager.isInstantinated)
            Begin();
    }

    /// <summary>Starts the job inside another routine, which goes on when the job is over: yield Wait.For(job.startAsRoutine()).</summary>
    public IEnumerator<Wait?> startAsRoutine()
    {
        Begin();
        yield return Wait.For(run);
    }

    public void pause() => run.Paused = true;

    public void unpause() => run.Paused = false;

    public void kill()
    {
        run.StopAtNextStep();
        run.Paused = false;
        jobWasKilled = true;
    }

    [Given]
    public void killWithDebug()
    {
        if (running)
            wzLog.Debug(this, "Killing still running job: " + routine);
        kill();
    }

    public bool killed() => jobWasKilled;

    /// <summary>Queues a routine that runs when this job's own has ended. The child is only its container and never runs by itself.</summary>
    public Job createAndAddChildJob(IEnumerator child)
    {
        var job = new Job(child, shouldStart: false);
        addChildJob(job);
        return job;
    }

    public void addChildJob(Job job) => (childJobQueue ??= []).Enqueue(job);

    public void removeChildJob(Job job)
    {
        if (childJobQueue != null)
            childJobQueue = new(childJobQueue.Where(child => child != job));
    }

    [Given] public int ChildJobsCount() => childJobQueue?.Count ?? 0;

    public static void debugCheckRunning(Job? job, string name)
    {
        if (job is { running: true })
            wzLog.Warn("JobManager -> debugCheckRunning", $"Job {name} still running!");
    }

    public override string ToString() => $"[Job: running={running}, paused={paused}, name={name}]";

    void Begin()
    {
        if (started)
            return;
        started = true;
        Routines.Start(run, JobManager.get);
    }

    IEnumerator<Wait?> Steps()
    {
        yield return Wait.For(routine);
        while (childJobQueue is { Count: > 0 })
        {
            routine = childJobQueue.Dequeue().routine;
            yield return Wait.For(routine);
        }
        isDone = true;
    }

    // Whoever waits for a job must hear of its end, whatever went wrong in it.
    void TellEnd(Exception? failure)
    {
        jobWasKilled |= !isDone;
        jobComplete.Tell(jobWasKilled);
    }
}
