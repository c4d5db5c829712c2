using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// What the game asks of the system around it. On phones that is a plug-in; on a desktop the system itself answers, as far as it can. What the
/// system has to tell, it tells the application by its "native" methods.
/// </summary>
public sealed class wzSupport
{
    wzSupport() { }

    public static wzSupport instance { get; } = new();

    /// <summary>Each request is written to the log.</summary>
    public static bool DEBUG_MODE { get; set; }

    /// <summary>What stands in for a phone's own programs. Testers put a practice one here.</summary>
    public IPhonePlugIn PlugIn { get; set; } = new NoPhone();

    /// <summary>The open identifier of a phone. A desktop has none.</summary>
    public string getOdin() => Answer(nameof(getOdin), "");

    public void sendToBackground()
    {
        Window.Minimise();
        Answer(nameof(sendToBackground), "done");
    }

    /// <summary>The free space where the game keeps its data, in mebibytes; nothing when it is unknown.</summary>
    public int? getFreeDiskSpace()
    {
        try
        {
            return Answer<int?>(nameof(getFreeDiskSpace), (int)Math.Min(new DriveInfo(Device.DataFolder).AvailableFreeSpace >> 20, int.MaxValue));
        }
        // Windows knows no drive of a folder that lies on another machine.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            wzLog.Error(e);
            return null;
        }
    }

    T Answer<T>(string asked, T answer)
    {
        if (DEBUG_MODE)
            wzLog.Debug(this, $"{asked}: {answer}");
        return answer;
    }
}
