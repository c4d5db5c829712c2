using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Vantorel;

/// <summary>Keeps other programs off a folder for as long as a file in it is held. The system lets go of that however the program ends.</summary>
public static partial class SoleUse
{
    const int HeldOnLinux = 11, HeldOnMac = 35, HeldOnWindows = unchecked((int)0x80070020);

    // For flock, and for open: programs that this one starts must not hold the folder on.
    const int Exclusive = 2, AtOnce = 4, Release = 8, OwnOnLinux = 0x80000, OwnOnMac = 0x1000000;

    /// <summary>Null while another program has it. Whatever else is wrong with the folder is thrown: nobody can mend it by ending that program.</summary>
    public static FileStream? TryClaim(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        try
        {
            return new(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when (e.HResult is HeldOnLinux or HeldOnMac or HeldOnWindows)
        {
            return null;
        }
    }

    /// <summary>
    /// The same for a folder's most precious claim, which holds whatever becomes of its file: everywhere but on Windows that can be deleted meanwhile, and
    /// the next program would claim a new one. So the folder itself is held, too, which only one claim can do.
    /// </summary>
    public static IDisposable? TryClaimFolder(string folder, string file)
    {
        var claim = TryClaim(Path.Combine(folder, file));
        if (claim == null || OperatingSystem.IsWindows())
            return claim;
        var itself = Open(folder, OperatingSystem.IsMacOS() ? OwnOnMac : OwnOnLinux);
        // A file system that can't lock folders leaves it at the file.
        if (Lock(itself, Exclusive | AtOnce) == 0 || Marshal.GetLastPInvokeError() is not (HeldOnLinux or HeldOnMac))
            return new FileAndFolder(claim, itself);
        itself.Dispose();
        claim.Dispose();
        return null;
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial SafeFileHandle Open(string path, int flags);

    [LibraryImport("libc", EntryPoint = "flock", SetLastError = true)]
    private static partial int Lock(SafeFileHandle file, int operation);

    sealed record FileAndFolder(FileStream File, SafeFileHandle Folder) : IDisposable
    {
        public void Dispose()
        {
            // A program that is just being started has a copy of the handle for a moment, so to close it may not be enough.
            _ = Lock(Folder, Release);
            Folder.Dispose();
            File.Dispose();
        }
    }
}
