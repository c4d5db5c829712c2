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

    /// <summary>Nothing here reads longer ones. Machines send the log of each battle along, which is as long as thousands of commands.</summary>
    const int LongestText = 16 << 10;

    readonly byte[] text;
    readonly List<Range> commands = [];

    /// <param name="text">Of a <see cref="SyncData.SystemRequest"/>.</param>
    public CommandBatch(byte[] text)
    {
        this.text = text = WithoutLongTexts(text);
        if (text.Length > Longest)
            throw new InvalidDataException("unreadable request");
        var (start, end) = (0, 0);
        var reader = new Utf8JsonReader(text);
        while (reader.Read())
        {
            if (reader.CurrentDepth != 1 || reader.TokenType != JsonTokenType.PropertyName
                || !reader.ValueTextEquals(nameof(SyncData.SystemRequest.actions)) || !reader.Read() || reader.TokenType != JsonTokenType.StartArray)
                continue;
            start = (int)reader.BytesConsumed;
            commands.Clear();
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            {
                var first = (int)reader.TokenStartIndex;
                reader.Skip();
                commands.Add(first..(int)reader.BytesConsumed);
            }
            end = (int)reader.TokenStartIndex;
        }
        Request = Json.To<SyncData.SystemRequest>(RequestReader.Parse([.. text.AsSpan(..start), .. text.AsSpan(end..)]))
            ?? throw new InvalidDataException("empty request");
        Stats = Tallies.Write(Request.stats);
        Request.stats = null;
    }

    /// <summary>What the client says beside its commands.</summary>
    public SyncData.SystemRequest Request { get; }

    /// <summary>What it has counted, a line for each record.</summary>
    public List<string> Stats { get; }

    public int Count => commands.Count;

    /// <summary>Null for what is no command, or too much for one: the others still count.</summary>
    public IEnumerable<JsonMap?> Commands => commands.Select(Read);

    JsonMap? Read(Range command)
    {
        try
        {
            return RequestReader.Parse(text.AsSpan(command)) as JsonMap;
        }
        catch (Exception e) when (e is InvalidDataException or JsonException)
        {
            return null;
        }
    }

    static byte[] WithoutLongTexts(byte[] text)
    {
        var reader = new Utf8JsonReader(text);
        var (kept, from) = (new MemoryStream(), 0);
        while (reader.Read())
        {
            if (reader.TokenType != JsonTokenType.String || reader.ValueSpan.Length <= LongestText)
                continue;
            kept.Write(text.AsSpan(from..(int)reader.TokenStartIndex));
            kept.Write("null"u8);
            from = (int)reader.BytesConsumed;
        }
        if (from == 0)
            return text;
        kept.Write(text.AsSpan(from..));
        return kept.ToArray();
    }
}
