using System.Runtime;

namespace Vantorel.Engine;

/// <summary>Lets the collector run between scenes, so that it has little to do while one is played.</summary>
public static class Garbage
{
    /// <summary>Collects everything now, where nobody sees a frame that takes longer, and gives the room that is left back to the system.</summary>
    public static void Collect()
    {
        CollectObjects();
        ReturnRoom();
    }

    /// <summary>The first and longer half of it.</summary>
    public static void CollectObjects()
    {
        // The thread that mixes would have to wait, too.
        AudioDevice.PlayAhead();
        EndPutOff();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        AudioDevice.FollowAgain();
        Unloading.Sweep();
    }

    /// <summary>The second half: what native code has left unused goes back to the system.</summary>
    public static void ReturnRoom() => NativeMemory.ReturnAll();

    /// <summary>Gets the room for native code that a new scene will need, or its first frames would be the longer for it.</summary>
    public static void BringRoom() => NativeMemory.BringSmallBlocks();

    /// <summary>Lets nobody wait for the collector until so much more memory has been asked for, or until everything is collected.</summary>
    public static void PutOff(int megabytes)
    {
        EndPutOff();
        try
        {
            GC.TryStartNoGCRegion((long)megabytes << 20, disallowFullBlockingGC: true);
        }
        catch (ArgumentOutOfRangeException)
        {
            // On a small machine it has to run.
        }
    }

    static void EndPutOff()
    {
        try
        {
            if (GCSettings.LatencyMode == GCLatencyMode.NoGCRegion)
                GC.EndNoGCRegion();
        }
        catch (InvalidOperationException)
        {
            // It has just run, since there was no room left.
        }
    }

    /// <summary>Lets the collector go through everything on its own thread, while the frames go on.</summary>
    public static void CollectAside() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
}
