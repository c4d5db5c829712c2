using Vantorel.Engine;

namespace Vantorel;

/// <summary>Asks for a short link that leads into the game. No service makes them yet, so there is never one.</summary>
public sealed class GameShorter(GameShorterParams parameters)
{
    /// <summary>Empty without a link.</summary>
    public string CurrentUrl => "";

    public IEnumerator<Wait?> Request()
    {
        wzLog.InfoOnce(nameof(GameShorter), $"There is no service yet that makes links, such as for \"{parameters.ShareFrom}\".");
        yield break;
    }
}

/// <summary>Where a link leads.</summary>
/// <param name="ShareFrom">The screen from which it is shared.</param>
public sealed record GameShorterParams(string ShareFrom)
{
    public string? ReplayIdent { get; init; }
}
