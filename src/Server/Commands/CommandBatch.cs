using System.Text.Json;

namespace Vantorel;

/// <summary>
/// A client's request with all the commands that it has collected. Each is read only when its turn has come: thousands may wait, and as text they take a
/// small part of the memory.
/// </summary>
sealed class CommandBatch
{
    /// <summary>The report of a long battle has a fifth of it.</summary>
    const int LongestCommand = 64 << 10, MostParts = 1500;

    readonly byte[] text;
    readonly List<Range> commands = [];

    /// <param name="text">Of a <see cref="SyncData.SystemRequest"/>.</param>
    /// <param name="readRest">Reads that request, from which the commands are missing.</param>
    public CommandBatch(byte[] text, Func<byte[], SyncData.SystemRequest?> readRest)
    {
        this.text = text;
        var reader = new Utf8JsonReader(text);
        var (rest, copied) = (new MemoryStream(), 0);
        while (reader.Read())
        {
            if (reader.CurrentDepth != 1 || reader.TokenType != JsonTokenType.PropertyName
                || !reader.ValueTextEquals(nameof(SyncData.SystemRequest.actions)))
                continue;
            reader.Read();
            if (reader.TokenType != JsonTokenType.StartArray)
                continue;
            rest.Write(text.AsSpan(copied..(int)reader.BytesConsumed));
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            {
                var start = (int)reader.TokenStartIndex;
                reader.Skip();
                commands.Add(Checked(start..(int)reader.BytesConsumed));
            }
            copied = (int)reader.TokenStartIndex;
        }
        rest.Write(text.AsSpan(copied));
        Request = readRest(rest.ToArray()) ?? throw new InvalidDataException("empty request");
        Stats = Tallies.Write(Request.stats);
        Request.stats = null;
    }

    /// <summary>What the client says beside its commands.</summary>
    public SyncData.SystemRequest Request { get; }

    /// <summary>What it has counted, a line for each record.</summary>
    public List<string> Stats { get; }

    public int Count => commands.Count;

    /// <summary>Null for what is no command.</summary>
    public IEnumerable<JsonMap?> Commands => commands.Select(Read);

    Range Checked(Range command)
    {
        var own = text.AsSpan(command);
        return own.Length <= LongestCommand && own.Count((byte)'{') + own.Count((byte)'[') <= MostParts ? command
            : throw new InvalidDataException("unreadable request");
    }

    JsonMap? Read(Range command)
    {
        try
        {
            return Json.Parse(text.AsSpan(command)) as JsonMap;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
