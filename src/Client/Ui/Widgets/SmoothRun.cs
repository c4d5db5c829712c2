using Vantorel.Engine;

namespace Vantorel;

/// <summary>Leads a widget from one value to the next in real time, faster when the player is in a hurry.</summary>
sealed class SmoothRun
{
    Job? job;

    public float Speed { get; set; } = 1;

    /// <param name="show">Gets how far the run has come, from 0 to 1, in each frame before its end.</param>
    public void Start(float seconds, Action<float> show, Action end)
    {
        Stop();
        job = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            for (var passed = 0f; passed < seconds; passed += Clock.UnscaledDelta * Speed)
            {
                show(passed / seconds);
                yield return null;
            }
            end();
        }
    }

    public void Stop() => JobHelper.kill_job(job);
}
