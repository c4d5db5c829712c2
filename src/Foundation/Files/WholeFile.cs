namespace Vantorel;

/// <summary>Replaces files so that, whatever happens, either the old content is there or the new one.</summary>
public static class WholeFile
{
    /// <param name="secret">Only the owner may read it.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool secret = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var fresh = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (secret && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using (var stream = new FileStream(fresh, options))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            Move(fresh, path);
        }
        catch
        {
            Discard(fresh);
            throw;
        }
    }

    /// <summary>Puts a file that something else has written in the place of another. Only the owner may read it.</summary>
    public static void Replace(string path, string by)
    {
        using (var handle = File.OpenHandle(by, FileMode.Open, FileAccess.ReadWrite))
            RandomAccess.FlushToDisk(handle);
        Hide(by);
        Move(by, path);
    }

    /// <summary>Windows refuses while a virus scanner or the search reads one of the two files, which takes them a moment.</summary>
    public static void Move(string path, string to)
    {
        const int MostTries = 10, Pause = 20;
        for (var tries = 1; ; tries++)
            try
            {
                File.Move(path, to, overwrite: true);
                return;
            }
            catch (Exception e) when (tries < MostTries && e is (IOException or UnauthorizedAccessException) and not FileNotFoundException)
            {
                Thread.Sleep(Pause);
            }
    }

    /// <summary>Removes what was begun and broken off: on a full disk, it takes the room that others need.</summary>
    public static void Discard(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.InfoOnce(nameof(WholeFile), $"{path} can't be removed: {e.Message}");
        }
    }

    /// <summary>From now on only the owner may read the file. Disks of other systems may know no owners, and are played on all the same.</summary>
    public static void Hide(string path)
    {
        if (OperatingSystem.IsWindows())
            return;
        try
        {
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.InfoOnce(nameof(WholeFile), $"{path} can't be hidden from others: {e.Message}");
        }
    }
}
