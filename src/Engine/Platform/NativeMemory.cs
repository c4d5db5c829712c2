using System.Runtime.InteropServices;
using Memory = System.Runtime.InteropServices.NativeMemory;

namespace Vantorel.Engine;

/// <summary>How the system's C library keeps what pictures, the driver and other native code have given back.</summary>
static partial class NativeMemory
{
    const int LargeBlock = 1024 * 1024;
    const int SpareRoom = 32 * 1024 * 1024;
    const int MappedFrom = -3; // M_MMAP_THRESHOLD
    const int ReturnedFrom = -1; // M_TRIM_THRESHOLD
    const int BringForWriting = 23; // MADV_POPULATE_WRITE, which older systems refuse
    const int PageSize = 4096;
    const int SmallBlock = 64 * 1024, RoomAhead = 12 * 1024 * 1024;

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
    /// Has the system bring the pages of the next small blocks now, all together. Where it has to look at each page by itself, as on virtual machines, that
    /// takes twice as long, and a driver that draws by itself asks for thousands in the first frames of a new scene.
    /// </summary>
    public static unsafe void BringSmallBlocks() => Ask(static () =>
    {
        Span<nint> blocks = stackalloc nint[RoomAhead / SmallBlock];
        foreach (ref var block in blocks)
            block = (nint)Memory.Alloc(SmallBlock);
        var failure = 0;
        // Most follow each other.
        for (int first = 0, next; first < blocks.Length; first = next)
        {
            for (next = first + 1; next < blocks.Length && blocks[next] - blocks[next - 1] is > 0 and < SmallBlock + PageSize; next++) { }
            var start = blocks[first] / PageSize * PageSize;
            failure |= Advise(start, blocks[next - 1] + SmallBlock - start, BringForWriting);
        }
        foreach (var block in blocks)
            Memory.Free((void*)block);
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
