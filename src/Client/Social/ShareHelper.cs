namespace Vantorel;

/// <summary>Hands what a player wants to show to other programs. None is connected yet.</summary>
public static class ShareHelper
{
    /// <summary>Whether anything can be shared. Screens offer no button for it otherwise.</summary>
    public static bool IsAvailable => false;

    /// <summary>Passes on a link into the game.</summary>
    public static void ShareIngame(string url) => wzLog.InfoOnce(nameof(ShareHelper), "There is nothing yet that a link could be shared with.");

    public static void ShareReplay(SyncData.Replay replay, string url, string? customMessage) =>
        wzLog.InfoOnce(nameof(ShareHelper), "There is nothing yet that a replay could be shared with.");
}
