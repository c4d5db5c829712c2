using System.Runtime.InteropServices;

namespace Vantorel.Engine;

/// <summary>The console that Windows opens beside a program that was started by a double click.</summary>
public static partial class OwnConsole
{
    /// <summary>Closes it. Whoever has typed a command keeps theirs.</summary>
    public static void Close()
    {
        // The command line and the program would be two.
        if (!OperatingSystem.IsWindows() || GetConsoleProcessList(new uint[2], 2) != 1)
            return;
        Console.SetOut(StreamWriter.Null);
        Console.SetError(StreamWriter.Null);
        FreeConsole();
    }

    [LibraryImport("kernel32")]
    private static partial uint GetConsoleProcessList([Out] uint[] processes, uint length);

    [LibraryImport("kernel32")]
    private static partial int FreeConsole();
}
