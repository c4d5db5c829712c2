namespace Vantorel.Engine;

/// <summary>Lets the collector run between scenes, where nobody sees a frame that takes longer, and keeps it away from those that must not stutter.</summary>
public static class Garbage
{
    static bool isHeld;

    /// <summary>Collects now, and from then on whenever the collector likes.</summary>
    public static void Collect()
    {
        Release();
        GC.Collect();
        Unloading.Sweep();
    }

    /// <summary>Collects now, and then no more until the next call. Should the room that is set aside run out, the collector comes back by itself.</summary>
    /// <param name="bytes">The room for small objects, and as much again for large ones. What is never used costs nothing but addresses.</param>
    public static void CollectAndHold(long bytes)
    {
        // Setting room aside does not look at what is old.
        Collect();
        isHeld = GC.TryStartNoGCRegion(2 * bytes, bytes);
    }

    internal static void Release()
    {
        if (!isHeld)
            return;
        isHeld = false;
        try
        {
            GC.EndNoGCRegion();
        }
        catch (InvalidOperationException e)
        {
            Device.Write(LogKind.Warning, $"The collector came back before its time: {e.Message}");
        }
    }
}
