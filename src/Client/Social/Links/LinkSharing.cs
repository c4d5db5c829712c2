using Vantorel.Engine;

namespace Vantorel;

/// <summary>Fetches a link behind a spinner, and lets a screen hand it on. There is one at a time.</summary>
public sealed class LinkSharing
{
    /// <summary>Seconds for which the spinner stays while another program opens.</summary>
    const float HandingOver = 1;

    Job? job;

    public bool IsRunning => job != null;

    /// <summary>Takes the place of a sharing that still runs.</summary>
    /// <param name="share">Gets the link, or nothing.</param>
    /// <param name="done">Called when the spinner has gone, unless it was stopped.</param>
    public void Begin(GameShorterParams parameters, Action<string> share, Action? done = null)
    {
        JobHelper.kill_job(job);
        var own = job = Job.make(Steps(), shouldStart: false);
        // One that was replaced ends late, when the spinner belongs to the next.
        own.jobComplete += wasKilled =>
        {
            if (job != own)
                return;
            Stop();
            if (!wasKilled)
                done?.Invoke();
        };
        own.start();

        IEnumerator<Wait?> Steps()
        {
            var link = new GameShorter(parameters);
            App.get.CreateMessagesTool().SetSpinner(true);
            yield return Wait.For(link.Request());
            share(link.CurrentUrl);
            yield return Wait.Real(HandingOver);
        }
    }

    public void Stop()
    {
        if (job == null)
            return;
        var ended = job;
        job = null;
        JobHelper.kill_job(ended);
        if (App.isInstantinated)
            App.get.MessagesTool?.SetSpinner(false);
    }
}
