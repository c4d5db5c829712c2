using System.Text.Json;

namespace Vantorel;

/// <summary>
/// Reads and writes JSON text. Numbers keep the kind they were written in; keys keep their order.
/// Whatever is wrong with a text throws a <see cref="JsonException"/> and nothing else.
/// </summary>
public static class Json
{
    const int LongestWholeNumber = 18;

    /// <summary>The value that the text holds. Malformed text throws a <see cref="JsonException"/> with its line.</summary>
    public static object? Parse(ReadOnlySpan<byte> utf8)
    {
        var reader = new Utf8JsonReader(utf8, new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, MaxDepth = 256 });
        try
        {
            if (!reader.Read())
                throw new JsonException("The text is empty.");
            var value = ReadValue(ref reader);
            return reader.Read() ? throw new JsonException("There is more than one value.") : value;
        }
        catch (InvalidOperationException e)
        {
            throw new JsonException("A text holds half a character.", e);
        }
    }

    public static object? Parse(string text) => Parse(System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>The object that the text holds; any other value is refused.</summary>
    public static JsonMap ParseMap(string text) => Parse(text) as JsonMap ?? throw new JsonException("A JSON object is expected.");

    /// <summary>The text as a record, list or map of that type.</summary>
    public static T? Parse<T>(string text) => To<T>(Parse(text));

    /// <summary>The same for what others have written: null when there is no text, or when it is damaged or holds something else.</summary>
    /// <param name="tell">Hears what is wrong with the text.</param>
    public static T? TryRead<T>(string? text, Action<JsonException>? tell = null) where T : class
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : Parse<T>(text);
        }
        catch (JsonException e)
        {
            tell?.Invoke(e);
            return null;
        }
    }

    /// <summary>A parsed value as a record, list or map of that type.</summary>
    public static T? To<T>(object? value) => (T?)JsonReader.To(typeof(T), value);

    /// <summary>The value as text without blanks. Records are written with all their public members.</summary>
    /// <param name="sparse">Leaves out members that are null or cannot be written.</param>
    public static string Write(object? value, bool sparse = false) => new JsonWriter(sparse).Write(value);

    /// <summary>The list as texts, also when it is empty; null when it is no list or holds anything else.</summary>
    public static List<string>? Texts(object? value)
    {
        if (value is not List<object?> list)
            return value as List<string>;
        var texts = new List<string>(list.Count);
        foreach (var item in list)
        {
            if (item is not string text)
                return null;
            texts.Add(text);
        }
        return texts;
    }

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
