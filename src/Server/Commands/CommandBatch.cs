using System.Text.Json;

namespace Vantorel;

/// <summary>
/// A client's request with all the commands that it has collected. Each is read only when its turn has come: thousands may wait, and as text they take a
/// small part of the memory.
/// </summary>
sealed class CommandBatch
{
    /// <summary>In bytes: four times what a day without a server brings, but for the logs.</summary>
    const int Longest = 4 << 20;

    /// <summary>
    /// In bytes. Nothing here reads longer ones. Machines send the log of each battle along, which is as long as thousands of commands, and all its orders:
    /// whoever leads his Captain by the hand gives several in a second.
    /// </summary>
    const int LongestText = 16 << 10, LongestList = 24_000;

    /// <summary>Of the lists in a command.</summary>
    const int DepthOfLists = 3;

    readonly byte[] text;
    readonly List<Range> commands;

    /// <param name="text">Of a <see cref="SyncData.SystemRequest"/>.</param>
    public CommandBatch(byte[] text)
    {
        this.text = text = WithoutLogs(text);
        if (text.Length > Longest)
            throw new InvalidDataException("unreadable request");
        (commands, var stats, var others) = Split(text);
        Request = Json.To<SyncData.SystemRequest>(RequestReader.Parse(others)) ?? throw new InvalidDataException("empty request");
        // Whoever has been away from the server for long has counted much, which must not keep their commands from being done.
        Stats = Tallies.Write(stats.Take(Tallies.MostOfRequest).Select(Read).OfType<JsonMap>());
    }

    /// <summary>What the client says beside its commands.</summary>
    public SyncData.SystemRequest Request { get; }

    /// <summary>What it has counted, a line for each record.</summary>
    public List<string> Stats { get; }

    public int Count => commands.Count;

    /// <summary>Null for what is no command, or too much for one: the others still count.</summary>
    public IEnumerable<JsonMap?> Commands => commands.Select(Read);

    JsonMap? Read(Range part)
    {
        try
        {
            return RequestReader.Parse(text.AsSpan(part)) as JsonMap;
        }
        catch (Exception e) when (e is InvalidDataException or JsonException)
        {
            return null;
        }
    }

    /// <returns>Where the parts of the two long lists stand, and the text without them.</returns>
    static (List<Range> Actions, List<Range> Stats, byte[] Others) Split(byte[] text)
    {
        var (actions, stats, others, from) = (new List<Range>(), new List<Range>(), new MemoryStream(), 0);
        var reader = new Utf8JsonReader(text);
        while (reader.Read())
        {
            var list = reader.CurrentDepth != 1 || reader.TokenType != JsonTokenType.PropertyName ? null
                : reader.ValueTextEquals(nameof(SyncData.SystemRequest.actions)) ? actions
                : reader.ValueTextEquals(nameof(SyncData.SystemRequest.stats)) ? stats
                : null;
            if (list == null || !reader.Read() || reader.TokenType != JsonTokenType.StartArray)
                continue;
            others.Write(text.AsSpan(from..(int)reader.BytesConsumed));
            list.Clear();
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            {
                var first = (int)reader.TokenStartIndex;
                reader.Skip();
                list.Add(first..(int)reader.BytesConsumed);
            }
            from = (int)reader.TokenStartIndex;
        }
        others.Write(text.AsSpan(from..));
        return (actions, stats, others.ToArray());
    }

    static byte[] WithoutLogs(byte[] text)
    {
        var reader = new Utf8JsonReader(text);
        var (kept, from) = (new MemoryStream(), 0);
        while (reader.Read())
        {
            var start = (int)reader.TokenStartIndex;
            var end = reader;
            if (reader.TokenType == JsonTokenType.StartArray && reader.CurrentDepth == DepthOfLists)
                end.Skip();
            if (end.BytesConsumed - start <= (reader.TokenType == JsonTokenType.String ? LongestText : LongestList))
                continue;
            kept.Write(text.AsSpan(from..start));
            kept.Write("null"u8);
            reader = end;
            from = (int)reader.BytesConsumed;
        }
        if (from == 0)
            return text;
        kept.Write(text.AsSpan(from..));
        return kept.ToArray();
    }
}
