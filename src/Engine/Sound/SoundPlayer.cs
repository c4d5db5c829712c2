using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Plays one clip at a time, at the place of its object.</summary>
public sealed class SoundPlayer : Component
{
    static int lastNumber;

    AudioClip? clip;

    // Its own hold on what it plays: the clip may be unloaded meanwhile.
    SoundData? data;
    double time;
    int number;
    bool begins;

    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            Stop();
            clip = value;
        }
    }

    public float Volume { get; set; } = 1;

    /// <summary>How fast the clip is played, and so how high it sounds.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>With 0 it is heard the same everywhere, with 1 from where the object is.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Metres from the listener up to which it is as loud as it can be.</summary>
    public float Near { get; set; } = 14;

    /// <summary>Metres from which on it is not heard.</summary>
    public float Far { get; set; } = 70;

    public MixerGroup? Group { get; set; }

    public bool PlayWhenEnabled { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds from the beginning of the clip.</summary>
    public float Time
    {
        get => (float)time;
        set
        {
            time = Math.Clamp(value, 0, clip?.Length ?? 0);
            BeginAnew();
        }
    }

    /// <summary>Plays the clip from its <see cref="Time"/>; one that is being played begins again.</summary>
    public void Play()
    {
        if (clip == null || !Works)
            return;
        clip.Load();
        if (IsPlaying)
            time = 0;
        else
            Mixer.Add(this);
        IsPlaying = true;
        BeginAnew();
    }

    public void Stop()
    {
        IsPlaying = false;
        data = null;
        time = 0;
    }

    protected override void OnEnabled()
    {
        if (PlayWhenEnabled)
            Play();
    }

    protected override void OnDisabled() => Stop();

    /// <summary>Goes on by real seconds, heard or not.</summary>
    internal void Go(double seconds)
    {
        // A clip that is still being made is waited for, or its beginning would be lost.
        if (!IsPlaying || Data == null)
            return;
        if (!begins)
            time += seconds * Pitch;
        begins = false;
        if (time < clip!.Length)
            return;
        if (Loop)
            time %= clip.Length;
        else
            Stop();
    }

    internal Sounding? Sounding(SceneObject? ears)
    {
        if (Data is not { } data)
            return null;
        var loudness = Volume * (Group?.Gain ?? 1);
        var (left, right) = SpatialBlend > 0 && ears != null ? Hear(ears) : (1, 1);
        return new Sounding(number, data, clip!.Channels, time, Loop, MathF.Max(0, Pitch), left * loudness, right * loudness);
    }

    SoundData? Data => data ??= clip?.Data;

    // For the mixing thread a jump is another sound: the old one fades out while this one fades in.
    void BeginAnew() => (number, begins) = (++lastNumber, true);

    (float Left, float Right) Hear(SceneObject ears)
    {
        var way = Object.Position - ears.Position;
        var distance = way.Length();
        var loudness = distance <= Near ? 1 : Near / distance * MathF.Max(0, 1 - (distance - Near) / (Far - Near));
        // What is close by is heard with both ears.
        var side = distance == 0 ? 0 : Vector3.Dot(way / distance, ears.Right) * MathF.Min(1, distance / Near) * 0.7f;
        return (Blend(loudness * MathF.Min(1, 1 - side)), Blend(loudness * MathF.Min(1, 1 + side)));
    }

    float Blend(float spatial) => 1 + (spatial - 1) * SpatialBlend;
}
