using Vantorel.Engine;

namespace Vantorel;

/// <summary>One track of a playlist.</summary>
public sealed class WzMusicClip
{
    public AudioClip clip = null!;
    public float volume = 1;

    /// <summary>How often it plays before the next one comes.</summary>
    public int numberOfPlays = 1;

    /// <summary>The how manieth time it plays now.</summary>
    internal int currentPlay = 1;
}
