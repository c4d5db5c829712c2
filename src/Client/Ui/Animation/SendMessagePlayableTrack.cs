using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells others something at certain moments, counted from when it is switched on.</summary>
public sealed class SendMessagePlayableTrack : Component
{
    public List<SendMessagePlayableClip> Clips = [];

    float time;

    protected override void OnEnabled() => time = -1;

    protected override void OnFrame()
    {
        var before = time;
        time = before < 0 ? 0 : before + Clock.Delta;
        foreach (var clip in Clips)
            if (clip.Start > before && clip.Start <= time)
                clip.Play();
    }
}

/// <summary>One moment of the track.</summary>
public sealed class SendMessagePlayableClip
{
    /// <summary>In seconds.</summary>
    public float Start;

    /// <summary>Whose method is called.</summary>
    public SceneObject sender = null!;
    public string message = "";

    public void Play()
    {
        if (!sender.Send(message))
            wzLog.Error(nameof(SendMessagePlayableClip), $"{sender.Path} has no method {message}.");
    }
}
