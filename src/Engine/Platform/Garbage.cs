namespace Vantorel.Engine;

/// <summary>Lets the collector run between scenes, where nobody sees a frame that takes longer, and keeps it away from those that must not stutter.</summary>
public static class Garbage
{
    // Several times what the longest battle asks for; large things are its music. Memory that is never used costs nothing but addresses.
    const long SmallBytes = 96 << 20, LargeBytes = 96 << 20;

    static bool isHeld;

    /// <summary>Collects now, and from then on whenever the collector likes.</summary>
    public static void Collect()
    {
        Release();
        GC.Collect();
    }

    /// <summary>Collects now, and then no more until the next call. Should the room that is set aside run out, the collector comes back by itself.</summary>
    public static void CollectAndHold()
    {
        Release();
        isHeld = GC.TryStartNoGCRegion(SmallBytes + LargeBytes, LargeBytes);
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
