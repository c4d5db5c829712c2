namespace Vantorel;

/// <summary>Tells a full disk from everything else that can go wrong with files.</summary>
public static class FullDisk
{
    const int NoSpaceLeft = 28, NoSpaceLeftOnWindows = unchecked((int)0x80070070);

    public static bool IsReasonOf(IOException e) => e.HResult is NoSpaceLeft or NoSpaceLeftOnWindows;
}
