using Vantorel.Engine;

namespace Vantorel;

/// <summary>Ends sounds for owners who changed something about them, such as the pitch, and have no other wish than that they end.</summary>
public sealed class WzAudioAutoDisableManualSoundMgr : SubsystemMgrBase<WzAudioAutoDisableManualSoundMgr>
{
    readonly List<(WzAudioSource Source, double End)> playing = [];
    Job? m_updateJob;

    /// <summary>Stops the sound and gives it back when its clip has been heard once.</summary>
    public void RegistryAutoDisableManualSound(WzAudioSource in_source)
    {
        if (in_source.audioSource.Clip is not { } clip)
            return;
        playing.Add((in_source, Clock.RealNow + clip.Length));
        if (!JobHelper.is_running(m_updateJob))
            m_updateJob = Job.make(UpdateRoutine());
    }

    IEnumerator<Wait?> UpdateRoutine()
    {
        while (playing.Count > 0)
        {
            yield return null;
            for (var i = playing.Count - 1; i >= 0; i--)
                if (playing[i] is var (source, end) && end <= Clock.RealNow)
                {
                    playing.RemoveAt(i);
                    if (source.Alive())
                        End(source);
                }
        }
    }

    static void End(WzAudioSource source)
    {
        (source.audioSource.Pitch, source.audioSource.Time) = (1, 0);
        source.Stop();
        source.Release();
    }
}

/// <summary>The short way to it.</summary>
public static class AutoDisableManualSoundHelper
{
    /// <param name="in_source">Null when nothing was played.</param>
    public static void Registry(WzAudioSource? in_source)
    {
        if (in_source != null)
            WzAudioAutoDisableManualSoundMgr.instance.RegistryAutoDisableManualSound(in_source);
    }
}
