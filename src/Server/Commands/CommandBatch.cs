using System.Text.Json;

namespace Vantorel;

/// <summary>
/// A client's request with all the commands that it has collected. Each is read only when its turn has come: thousands may wait, and as text they take a
/// small part of the memory.
/// </summary>
sealed class CommandBatch
{
    /// <summary>The report of a long battle has a fifth of it. Only texts may be long: testers' reports bring the whole log of the battle.</summary>
    const int MostValues = 15_000, MostParts = 1500;

    readonly byte[] text;
    readonly List<Range> commands = [];

    /// <param name="text">Of a <see cref="SyncData.SystemRequest"/>.</param>
    /// <param name="readRest">Reads that request, from which the commands are missing.</param>
    public CommandBatch(byte[] text, Func<byte[], SyncData.SystemRequest?> readRest)
    {
        this.text = text;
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
                commands.Add(Next(ref reader));
            end = (int)reader.TokenStartIndex;
        }
        Request = readRest([.. text.AsSpan(..start), .. text.AsSpan(end..)]) ?? throw new InvalidDataException("empty request");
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

    static Range Next(ref Utf8JsonReader reader)
    {
        var (start, depth, values, parts) = ((int)reader.TokenStartIndex, reader.CurrentDepth, 0, 0);
        if (reader.TokenType is JsonTokenType.StartObject or JsonTokenType.StartArray)
            while (reader.Read() && reader.CurrentDepth > depth)
            {
                values++;
                parts += reader.TokenType is JsonTokenType.StartObject or JsonTokenType.StartArray ? 1 : 0;
            }
        return values <= MostValues && parts <= MostParts ? start..(int)reader.BytesConsumed : throw new InvalidDataException("unreadable request");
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
