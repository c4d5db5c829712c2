using ConfigData = Vantorel.SyncData.SystemResponse.ConfigData;

namespace Vantorel;

/// <summary>
/// Finds the files that the server has named by their digests: among what the program brings, in the cache of earlier runs, or at an address.
/// They are packed and enciphered everywhere.
/// </summary>
/// <param name="diskFull">Called, on any thread, when a file could not be kept, most likely for want of space.</param>
public sealed class ConfigFiles(ProtocolCipher cipher, string cacheFolder, Action diskFull)
{
    const int LargestDownload = 64 << 20;

    readonly EncryptedFile cache = new(cipher, diskFull);

    /// <summary>The bytes that the program brings under a name such as "configs/" and a digest.</summary>
    public Func<string, byte[]?> BuiltIn { get; init; } = _ => null;

    public Func<string, Task<byte[]>> Download { get; init; } =
        new HttpClient { Timeout = TimeSpan.FromSeconds(60), MaxResponseContentBufferSize = LargestDownload }.GetByteArrayAsync;

    /// <summary>The game server's own address, for files that are named relative to it.</summary>
    public string ServerUrl { get; set; } = "";

    /// <summary>How long a failed download waits before it is tried again.</summary>
    public TimeSpan Pause { get; init; } = TimeSpan.FromSeconds(1);

    /// <summary>What there is on this machine; null when it has to be downloaded. It touches nothing but files, so any thread may ask.</summary>
    internal string? ReadLocal(ConfigData file) =>
        (BuiltIn("configs/" + file.md5) is { } bytes ? Unpack(bytes) : null) ?? ReadCache(file);

    /// <summary>
    /// A file from the server as text, with its true digest; it is kept for later runs when that is the announced one.
    /// No text when it is unreadable; an error when it cannot be had, an <see cref="InvalidDataException"/> when the server has nothing to give.
    /// </summary>
    internal async Task<(string? Text, string Md5)> ReadRemote(ConfigData file)
    {
        var bytes = await Download(file.URL(ServerUrl));
        if (bytes.Length == 0)
            throw new InvalidDataException("the answer is empty");
        var (text, md5) = (Unpack(bytes), CryptoUtils.GetMd5FromBytes(bytes));
        if (md5 != file.md5)
            wzLog.Error(this, "Config data md5 not equals calculated md5!");
        else if (text != null)
            cache.SaveDataInHiddenFile(CacheFile(file), bytes);
        return (text, md5);
    }

    string? ReadCache(ConfigData file)
    {
        var path = CacheFile(file);
        // Its name promises its content; a file that was damaged since is fetched again.
        return FileUtil.GetMD5HashFromFile(path) == file.md5 ? GZipHelper.DecompressImmediatelyToString(cache.LoadBytes(path)) : null;
    }

    string CacheFile(ConfigData file) => Path.Combine(cacheFolder, file.md5!);

    string? Unpack(byte[] bytes) => GZipHelper.DecompressImmediatelyToString(cipher.Decrypt(bytes));
}
