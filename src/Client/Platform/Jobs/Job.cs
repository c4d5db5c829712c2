using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A routine with a name that can be paused and killed, tells when it is over, and may have others queued behind it.
/// Pausing and killing count from its next step.
/// </summary>
public sealed class Job
{
    static int jobId;

    readonly string name;
    IEnumerator<Wait?> routine;
    Queue<Job>? childJobQueue;
    bool jobWasKilled;

    public Job(IEnumerator<Wait?> routine, string? name = null, bool shouldStart = true)
    {
        jobId++;
        this.routine = routine;
        this.name = string.IsNullOrEmpty(name) ? $"job_{jobId}_{routine}" : name;
        if (shouldStart)
            start();
    }

    public Job(IEnumerator<Wait?> routine, bool shouldStart) : this(routine, null, shouldStart) { }

    public static Job make(IEnumerator<Wait?> routine, bool shouldStart = true) => new(routine, shouldStart);

    /// <summary>Raised once, after all children; true when the job was killed or one of its steps failed.
    /// A job that needs no second step is over before anybody can subscribe.</summary>
    public event Action<bool>? jobComplete;

    public bool started { get; private set; }
    public bool running { get; private set; }
    public bool paused { get; private set; }

    /// <summary>Does nothing while there is no <see cref="JobManager"/>.</summary>
    public void start()
    {
        if (JobManager.isInstantinated)
            Begin();
    }

    /// <summary>Starts the job inside another routine, which goes on when the job is over: yield Wait.For(job.startAsRoutine()).</summary>
    public IEnumerator<Wait?> startAsRoutine()
    {
        yield return Wait.For(Begin());
    }

    public void pause() => paused = true;

    public void unpause() => paused = false;

    public void kill()
    {
        running = false;
        paused = false;
        jobWasKilled = true;
    }

    public void killWithDebug()
    {
        if (running)
            wzLog.Debug(this, "Killing still running job: " + routine);
        kill();
    }

    public bool killed() => jobWasKilled;

    /// <summary>Queues a routine that runs when this job's own has ended. The child is only its container and never runs by itself.</summary>
    public Job createAndAddChildJob(IEnumerator<Wait?> child)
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

    public int ChildJobsCount() => childJobQueue?.Count ?? 0;

    public static void debugCheckRunning(Job? job, string name)
    {
        if (job is { running: true })
            wzLog.Warn("JobManager -> debugCheckRunning", $"Job {name} still running!");
    }

    public override string ToString() => $"[Job: running={running}, paused={paused}, name={name}]";

    Routine Begin()
    {
        started = running = true;
        return Routines.Start(Run(), JobManager.get);
    }

    IEnumerator<Wait?> Run()
    {
        while (running)
        {
            if (paused)
                yield return null;
            else if (Step())
                yield return routine.Current;
            else if (running && childJobQueue is { Count: > 0 })
                routine = childJobQueue.Dequeue().routine;
            else
                running = false;
        }
        routine.Dispose();
        jobComplete?.Invoke(jobWasKilled);
    }

    // Whoever waits for a job must hear of its end, whatever went wrong in it.
    bool Step()
    {
        try
        {
            return routine.MoveNext();
        }
        catch (Exception e)
        {
            wzLog.Error(e);
            kill();
            return false;
        }
    }
}
