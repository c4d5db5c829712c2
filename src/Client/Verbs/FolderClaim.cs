namespace Vantorel;

/// <summary>
/// Keeps a second game off a data folder: both would save their preferences and commands over each other's. The system lets go of it however
/// the program ends.
/// </summary>
sealed class FolderClaim : IDisposable
{
    readonly FileStream file;

    /// <summary>Fails with a <see cref="FolderInUseException"/> while another game has the folder.</summary>
    /// <param name="patience">So long it waits for one that is just ending: its window goes first.</param>
    public FolderClaim(string folder, TimeSpan patience = default)
    {
        try
        {
            FileStream? claimed = null;
            SpinWait.SpinUntil(() => (claimed = SoleUse.TryClaim(Path.Combine(folder, "game.lock"))) != null, patience);
            file = claimed ?? throw new FolderInUseException(folder);
        }
        catch (Exception e) when (e is UnauthorizedAccessException || e is IOException io and not FolderInUseException && !FullDisk.IsReasonOf(io))
        {
            throw new IOException($"The game can't write into the folder {folder}, where it keeps your progress. ({e.Message})", e);
        }
    }

    public void Dispose() => file.Dispose();
}
