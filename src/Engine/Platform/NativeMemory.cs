using System.Runtime.InteropServices;

namespace Vantorel.Engine;

/// <summary>How the system's C library keeps what pictures, the driver and other native code have given back.</summary>
static partial class NativeMemory
{
    const int LargeBlock = 1024 * 1024;
    const int MappedFrom = -3; // M_MMAP_THRESHOLD

    /// <summary>
    /// Large blocks go back to the system at once. On Linux the library otherwise learns, from the first picture that is let go, to keep them all:
    /// a quarter of the program's memory was such leftovers.
    /// </summary>
    public static void ReturnLargeBlocks()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(MappedFrom, LargeBlock);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Other libraries than GNU's never keep them.
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
