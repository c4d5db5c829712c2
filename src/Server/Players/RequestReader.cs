using System.Text.Json;

namespace Vantorel;

/// <summary>A request as it lies ready for the server's thread.</summary>
/// <param name="Body">What was asked; for a request that can't be read, the reason.</param>
sealed record ReadRequest(int Id, string Path, object? Body);

/// <summary>
/// Unpacks what clients ask. For a large request that takes longer than to answer it, so it needs nothing of the server's thread, and waits for other large
/// ones.
/// </summary>
sealed class RequestReader(ProtocolCipher cipher, PackedContent content, Backroom quickWork, Backroom slowWork)
{
    /// <summary>In bytes, packed or not. What has no more is read at once, and what has more than all that an hour brings waits for others like it.</summary>
    const int Small = 4 << 10, Large = 64 << 10;

    /// <summary>
    /// Values, names and ends of lists that are parsed at once. A tiny value takes fifty times its text in memory, and whoever cleans up after many of them
    /// stops the whole server. The report of a battle with all the orders that it may have needs 6,000.
    /// </summary>
    const int MostParts = 8_000;

    public Task<ReadRequest> Read(Account from, JsonMap values)
    {
        var (id, path, data) = (values.Get("id", 0), values.Get("path", ""), values.Get<byte[]?>("data", null) ?? []);
        if (data.Length > Large)
            return slowWork.Do(from, () => Unpack(cipher.Decrypt(data)));
        var packed = data.Length == 0 ? null : wzLog.For(from.Log, () => cipher.Decrypt(data));
        return GZipHelper.SizeOf(packed) switch
        {
            <= Small => Task.FromResult(Unpack(packed)),
            <= Large => quickWork.Do(from, () => Unpack(packed)),
            _ => slowWork.Do(from, () => Unpack(packed)),
        };

        ReadRequest Unpack(byte[]? bytes) => new(id, path, BodyOf(path, bytes));
    }

    /// <summary>The value that a client's text holds.</summary>
    public static object? Parse(ReadOnlySpan<byte> text)
    {
        var reader = new Utf8JsonReader(text);
        for (var parts = 0; reader.Read(); parts++)
            if (parts == MostParts)
                throw new InvalidDataException("unreadable request");
        return Json.Parse(text);
    }

    /// <summary>
    /// In bytes, unpacked. A game that was without a server for a day has much to tell at once, with a log of up to 1 MB for each battle; all else is short.
    /// </summary>
    static int LargestOf(string path) => path switch
    {
        GamePaths.BATCH => 16 << 20,
        GamePaths.STATS or GamePaths.TELEMETRY or GamePaths.SUPPORT => 256 << 10,
        _ => 32 << 10,
    };

    object? BodyOf(string path, byte[]? packed)
    {
        try
        {
            return path switch
            {
                GamePaths.BATCH => new CommandBatch(Unpack()),
                GamePaths.CHOOSE_NAME => ReadMap().Get<string?>("name", null) ?? "",
                GamePaths.PARTNER_GAME => ReadMap().Get("game", ""),
                GamePaths.SUPPORT => SupportPosts.Write(ReadMap()),
                GamePaths.STATS => Tallies.Write(ReadMap().GetValueOrDefault("stats") as List<object?>),
                GamePaths.TELEMETRY => Tallies.Write(Parse(Unpack()) as List<object?>),
                GamePaths.DOWNLOAD_STATE => Tallies.Write([ReadMap()]),
                GamePaths.SOCIAL_STATUS or GamePaths.PRACTICE or GamePaths.BIND_FRIENDS or GamePaths.CREATE_LINK or GamePaths.LINK_DATA
                    or GamePaths.SPEECH => ReadMap(),
                GamePaths.REPLAY_CHANNEL => ReadMap().Get("arena", 0),
                _ => FileBehind(path),
            };
        }
        catch (Exception e) when (e is InvalidDataException or JsonException)
        {
            // What the reader says may quote the request.
            return new InvalidDataException(e is InvalidDataException ? e.Message : "unreadable request");
        }

        byte[] Unpack() => GZipHelper.DecompressImmediatelyToBytes(packed, LargestOf(path)) ?? throw new InvalidDataException("unreadable request");

        JsonMap ReadMap() => Parse(Unpack()) as JsonMap ?? throw new JsonException("A JSON object is expected.");
    }

    byte[]? FileBehind(string path) =>
        path.StartsWith(GamePaths.CONFIGS, StringComparison.Ordinal) ? content.Find(path)
        : path.StartsWith(GamePaths.BUNDLES, StringComparison.Ordinal) ? Archives.Find(path)
        : null;
}
