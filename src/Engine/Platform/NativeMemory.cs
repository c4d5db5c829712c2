using System.Runtime.InteropServices;
using Memory = System.Runtime.InteropServices.NativeMemory;

namespace Vantorel.Engine;

/// <summary>How the system's C library keeps what pictures, the driver and other native code have given back.</summary>
static partial class NativeMemory
{
    const int LargeBlock = 1024 * 1024;
    const int SpareRoom = 48 * 1024 * 1024;
    const int MappedFrom = -3; // M_MMAP_THRESHOLD
    const int ReturnedFrom = -1; // M_TRIM_THRESHOLD
    const int InLargePages = 14; // MADV_HUGEPAGE
    const int BringForWriting = 23; // MADV_POPULATE_WRITE, which older systems refuse
    const int PageSize = 4096, LargePage = 2 * 1024 * 1024;
    const int RoomAhead = 24 * 1024 * 1024;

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

    /// <summary>
    /// Has the system bring the room for the next small blocks now, in large pages. A driver that draws by itself asks for thousands of small ones in the first
    /// frames of a new scene, and each takes its time: on virtual machines again when it is first written to, even if the system has brought it before.
    /// </summary>
    public static unsafe void BringSmallBlocks() => Ask(static () =>
    {
        // In one piece: where anything is written already, no large page comes. For the moment it counts as small, or it would go back at once.
        SetOption(MappedFrom, RoomAhead + LargeBlock);
        var room = (nint)Memory.Alloc(RoomAhead);
        SetOption(MappedFrom, LargeBlock);
        var start = (room + PageSize - 1) / PageSize * PageSize;
        // Its end would come in small pages again.
        var length = (room + RoomAhead) / LargePage * LargePage - start;
        var failure = Advise(start, length, InLargePages) | Advise(start, length, BringForWriting);
        Memory.Free((void*)room);
        return failure;
    });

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

    [LibraryImport("libc.so.6", EntryPoint = "madvise")]
    private static partial int Advise(nint start, nint length, int advice);
}
