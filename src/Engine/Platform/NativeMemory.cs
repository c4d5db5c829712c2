using System.Runtime.InteropServices;

namespace Vantorel.Engine;

/// <summary>How the system's C library keeps what pictures, the driver and other native code have given back.</summary>
static partial class NativeMemory
{
    const int LargeBlock = 1024 * 1024;
    const int SpareRoom = 16 * 1024 * 1024;
    const int MappedFrom = -3; // M_MMAP_THRESHOLD
    const int ReturnedFrom = -1; // M_TRIM_THRESHOLD

    /// <summary>
    /// Large blocks go back to the system at once. On Linux the library otherwise learns, from the first picture that is let go, to keep them all:
    /// a quarter of the program's memory was such leftovers.
    /// </summary>
    public static void ReturnLargeBlocks() => Ask(static () => SetOption(MappedFrom, LargeBlock));

    /// <summary>
    /// Small blocks keep their room. A driver that draws by itself asks for hundreds of them in each frame and gives them back at its end, and to have the
    /// system bring every page anew takes longer than to draw.
    /// </summary>
    public static void KeepSmallBlocks() => Ask(static () => SetOption(ReturnedFrom, SpareRoom));

    /// <summary>Gives back what lies unused between the small blocks, too. Takes some 20 milliseconds.</summary>
    public static void ReturnAll() => Ask(static () => Trim(0));

    static void Ask(Func<int> request)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = request();
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Other libraries than GNU's keep nothing.
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint keep);

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
