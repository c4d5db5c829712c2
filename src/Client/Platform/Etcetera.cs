using Vantorel.Engine;

namespace Vantorel;

/// <summary>Web pages and the disk.</summary>
public static class Etcetera
{
    /// <summary>Shows a page in the system's browser; there is no web view of our own to show it in.</summary>
    public static void showWebView(string url) => Device.OpenUrl(url);

    /// <summary>The free space where the game keeps its data, in mebibytes; nothing when it is unknown.</summary>
    public static int? GetFreeDiskSpace()
    {
        var free = wzSupport.instance.getFreeDiskSpace();
        wzLog.Debug("Etcetera -> GetFreeDiskSpace", $"Freed disk space: {free}");
        return free;
    }
}
