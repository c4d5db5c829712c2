using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The players of sounds: those that rest, and those that are out somewhere in the scene.</summary>
sealed class WzAudioSources
{
    const int DefaultPoolCapacity = 10;

    readonly SceneObject home;
    readonly Queue<WzAudioSource> resting = [];
    readonly List<WzAudioSource> playing = [];

    public WzAudioSources(SceneObject home)
    {
        this.home = home;
        for (var i = 0; i < DefaultPoolCapacity; i++)
            resting.Enqueue(Make());
    }

    /// <summary>Those that play, and those that their owners have not released.</summary>
    public IReadOnlyList<WzAudioSource> Out => playing;

    public int Playing(WzAudioGroup group)
    {
        var count = 0;
        foreach (var source in playing)
            if (source.currentAudioGroup == group)
                count++;
        return count;
    }

    /// <summary>One that sits on the carrier, at its middle or at a point of the world.</summary>
    public WzAudioSource Take(SceneObject carrier, Vector3? point)
    {
        var source = resting.TryDequeue(out var rested) ? rested : Make();
        source.Carrier = carrier;
        source.Object.SetParent(carrier, keepWorld: false);
        if (point is { } place)
            source.Object.Position = place;
        playing.Add(source);
        return source;
    }

    public void TakeBack(WzAudioSource source)
    {
        if (!playing.Remove(source) || !source.Alive())
            return;
        source.Carrier = null;
        source.Object.SetParent(home, keepWorld: false);
        source.Object.LocalPosition = Vector3.Zero;
        resting.Enqueue(source);
    }

    public void Stop(Predicate<WzAudioSource> which)
    {
        for (var i = playing.Count - 1; i >= 0; i--)
            if (i < playing.Count && which(playing[i]))
                playing[i].Stop();
    }

    /// <summary>Takes back who has come to an end, and forgets who was destroyed together with his carrier.</summary>
    public void Go()
    {
        for (var i = playing.Count - 1; i >= 0; i--)
            if (!playing[i].Alive())
                playing.RemoveAt(i);
            else
                playing[i].Go();
    }

    WzAudioSource Make()
    {
        var made = new SceneObject(nameof(WzAudioSource), home);
        made.Add<SoundPlayer>();
        return made.Add<WzAudioSource>();
    }
}
