namespace Vantorel;

/// <summary>A network that shows films and says how they ended.</summary>
public interface IVideoNetwork
{
    bool IsSupported { get; }

    News Finished { get; }
    News Skipped { get; }
    News Failed { get; }

    /// <param name="zone">One of the network's places for films; null for the usual one.</param>
    bool IsReady(string? zone);

    void Show(string? zone);

    /// <summary>The game stands still, or goes on.</summary>
    void Pause(bool isPaused);
}
