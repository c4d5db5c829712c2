using Vantorel.Engine;

namespace Vantorel;

/// <summary>Fetches a link behind a spinner, and lets a screen hand it on. There is one at a time.</summary>
public sealed class LinkSharing
{
    /// <summary>Seconds for which the spinner stays while another program opens.</summary>
    const float HandingOver = 1;

    Job? job;

    public bool IsRunning => JobHelper.is_running(job);

    /// <summary>Takes the place of a sharing that still runs.</summary>
    /// <param name="share">Gets the link, or nothing.</param>
    /// <param name="done">Called when the spinner has gone, unless it was stopped.</param>
    public void Begin(GameShorterParams parameters, Action<string> share, Action? done = null)
    {
        Stop();
        job = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            using (SpinnerHold.Now())
            {
                var link = new GameShorter(parameters);
                yield return Wait.For(link.Request());
                share(link.CurrentUrl);
                yield return Wait.Real(HandingOver);
            }
            done?.Invoke();
        }
    }

    public void Stop() => JobHelper.kill_job(job);
}
