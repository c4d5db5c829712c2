namespace Vantorel;

/// <summary>The same for jobs that may not exist.</summary>
public static class JobHelper
{
    /// <summary>Unlike <see cref="Job.kill"/> it leaves a job alone that does not run.</summary>
    public static void kill_job(Job? job)
    {
        if (is_running(job))
            job!.kill();
    }

    public static bool is_running(Job? job) => job is { running: true };

    [Given] public static bool is_started(Job? job) => job is { started: true };

    public static void pause_job(Job? job) => job?.pause();

    public static void resume_job(Job? job) => job?.unpause();
}
