/*
 * Queues sound groups and requests their clips in one job, which ends when the queue is empty and
 * is started again by the next Add.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Loads sounds before they are heard, a few each frame.</summary>
sealed class SoundPreparation
{
    const int MAX_SOUNDS_PER_FRAME = 5;

    readonly Queue<WzAudioGroup> waiting = [];
    Job? job;
    int prepared;

    public void Add(WzAudioGroup group)
    {
        waiting.Enqueue(group);
        if (!JobHelper.is_running(job))
            job = Job.make(Load());
    }

    IEnumerator<Wait?> Load()
    {
        while (waiting.TryDequeue(out var group))
        {
            group.Prewarm();
            // The count runs on across jobs, so the pause comes after every fifth group overall.
            if (++prepared % MAX_SOUNDS_PER_FRAME == 0)
                yield return null;
        }
    }
}
