using System.Text.Json;

namespace Vantorel;

/// <summary>Reads and writes JSON text. Numbers keep the kind they were written in; keys keep their order.</summary>
public static class Json
{
    const int LongestWholeNumber = 18;

    /// <summary>The value that the text holds. Malformed text throws a <see cref="JsonException"/> with its line.</summary>
    public static object? Parse(ReadOnlySpan<byte> utf8)
    {
        var reader = new Utf8JsonReader(utf8, new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, MaxDepth = 256 });
        if (!reader.Read())
            throw new JsonException("The text is empty.");
        var value = ReadValue(ref reader);
        return reader.Read() ? throw new JsonException("There is more than one value.") : value;
    }

    public static object? Parse(string text) => Parse(System.Text.Encoding.UTF8.GetBytes(text));

    static object? ReadValue(ref Utf8JsonReader reader)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                var map = new JsonMap();
                while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
                {
                    var key = reader.GetString()!;
                    reader.Read();
                    map[key] = ReadValue(ref reader);
                }
                return map;
            case JsonTokenType.StartArray:
                var list = new List<object?>();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    list.Add(ReadValue(ref reader));
                return list;
            case JsonTokenType.String: return reader.GetString();
            case JsonTokenType.True: return true;
            case JsonTokenType.False: return false;
            case JsonTokenType.Null: return null;
            default: return ReadNumber(ref reader);
        }
    }

    static object ReadNumber(ref Utf8JsonReader reader)
    {
        var digits = reader.ValueSpan;
        if (digits.IndexOfAny((byte)'.', (byte)'e', (byte)'E') < 0 && digits.Length - (digits[0] == '-' ? 1 : 0) <= LongestWholeNumber)
            return reader.TryGetInt32(out var small) ? small : (object)reader.GetInt64();
        return reader.GetDouble();
    }
}
