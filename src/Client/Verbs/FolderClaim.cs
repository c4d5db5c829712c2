namespace Vantorel;

/// <summary>
/// Keeps a second game off a data folder: both would save their preferences and commands over each other's. The system lets go of it however
/// the program ends.
/// </summary>
sealed class FolderClaim : IDisposable
{
    readonly FileStream file;

    /// <summary>Fails with a <see cref="FolderInUseException"/> while another game has the folder.</summary>
    public FolderClaim(string folder)
    {
        Directory.CreateDirectory(folder);
        try
        {
            file = new(Path.Combine(folder, "game.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when (!FullDisk.IsReasonOf(e))
        {
            throw new FolderInUseException(folder, e);
        }
    }

    public void Dispose() => file.Dispose();
}
