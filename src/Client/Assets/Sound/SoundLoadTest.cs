/*
 * Runs one endless job that plays a sound through the manager, waits and plays again until Stop
 * ends it. The debug settings are read anew in each round, so the place, the choice of sound and
 * the delay can change while it runs.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Plays sounds without end, as fast as testers want it.</summary>
sealed class SoundLoadTest
{
    Job? job;

    public void Start(WzAudioManager manager, IReadOnlyDictionary<string, WzAudioGroup> sounds)
    {
        if (!JobHelper.is_running(job))
            job = Job.make(Play(manager, sounds));
    }

    public void Stop() => JobHelper.kill_job(job);

    static IEnumerator<Wait?> Play(WzAudioManager manager, IReadOnlyDictionary<string, WzAudioGroup> sounds)
    {
        var groups = sounds.Values.ToArray();
        var group = Any();
        // A single sound is repeated here: its variations come in turn, and -1 lifts the limit on
        // how many may sound at once.
        if (!DebugTool.RandomSound)
            (group.random, group.instancesMaxCount) = (false, -1);
        while (true)
        {
            if (DebugTool.sound_3d)
                manager.PlaySoundAtPoint(group.Name, new Vector3(Chance.Range(-10, 10), Chance.Range(-10, 10), 0));
            else
                manager.PlaySound2D(group.Name);
            if (DebugTool.RandomSound)
                group = Any();
            // The manager still refuses a name that began less than 0.1 seconds ago, so a shorter
            // delay does not make one sound play more often.
            yield return Wait.Real(DebugTool.sound_delay);
        }

        WzAudioGroup Any() => groups[Chance.Range(0, groups.Length)];
    }
}
