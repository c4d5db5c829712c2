namespace Vantorel;

/// <summary>Keeps other programs off a folder for as long as a file in it is held. The system lets go of that however the program ends.</summary>
public static class SoleUse
{
    const int HeldOnLinux = 11, HeldOnMac = 35, HeldOnWindows = unchecked((int)0x80070020);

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
}
