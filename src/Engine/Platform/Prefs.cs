using System.Globalization;
using System.Text.Json;

namespace Vantorel.Engine;

/// <summary>Small values that outlive the program. The keys are taken as they are; the game adds its own prefix.</summary>
public static class Prefs
{
    /// <summary>Milliseconds from one write in the background to the next.</summary>
    const int Pause = 500;

    static SortedDictionary<string, object>? values;
    static bool changed;

    // Says what went wrong, if anything did.
    static Task<string?>? writing;
    static string? trouble;
    static long begun;

    /// <summary>The whole number under that key; the default when there is none, or something else.</summary>
    public static int GetInt(string key, int otherwise = 0) => Values.TryGetValue(key, out var value) && value is int number ? number : otherwise;

    public static float GetFloat(string key, float otherwise = 0) => Values.TryGetValue(key, out var value) && value is float number ? number : otherwise;

    public static string GetString(string key, string otherwise = "") => Values.TryGetValue(key, out var value) && value is string text ? text : otherwise;

    public static void Set(string key, int value) => Put(key, value);

    public static void Set(string key, float value) => Put(key, value);

    public static void Set(string key, string value) => Put(key, value);

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Delete(string key) => changed |= Values.Remove(key);

    public static void DeleteAll()
    {
        changed |= Values.Count > 0;
        Values.Clear();
    }

    /// <summary>Writes everything to disk at once. The engine does so itself when the program ends, and soon after each change.</summary>
    public static void Save()
    {
        Finish();
        if (!changed)
            return;
        changed = false;
        Judge(TryWrite(FilePath, Write(Values)));
    }

    /// <summary>After each frame of a game that is played. A program that dies has lost no more than a moment, and no frame waits for the disk.</summary>
    internal static void SaveSoon()
    {
        if (writing is { IsCompleted: false } || Environment.TickCount64 - begun < Pause)
            return;
        Finish();
        if (!changed)
            return;
        (changed, begun) = (false, Environment.TickCount64);
        var (path, content) = (FilePath, Write(Values));
        writing = Task.Run(() => TryWrite(path, content));
    }

    /// <summary>Reads the file anew when the next value is asked for.</summary>
    internal static void Reset()
    {
        Finish();
        (values, changed, trouble) = (null, false, null);
    }

    static void Finish()
    {
        if (writing != null)
            Judge(writing.Result);
        writing = null;
    }

    // What has failed is tried again, and told once.
    static void Judge(string? fault)
    {
        changed |= fault != null;
        if (fault != null && fault != trouble)
            Device.Write(LogKind.Error, $"The preferences could not be saved: {fault}");
        trouble = fault;
    }

    static string? TryWrite(string path, byte[] content)
    {
        try
        {
            WholeFile.Write(path, content);
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
    }

    static SortedDictionary<string, object> Values => values ??= Read();

    static string FilePath => Path.Combine(Device.DataFolder, "preferences.json");

    static void Put(string key, object value)
    {
        if (Values.TryGetValue(key, out var old) && old.Equals(value))
            return;
        Values[key] = value;
        changed = true;
    }

    static byte[] Write(SortedDictionary<string, object> values)
    {
        using var stream = new MemoryStream();
        using (var writer = new Utf8JsonWriter(stream, new JsonWriterOptions { Indented = true }))
        {
            writer.WriteStartObject();
            foreach (var (key, value) in values)
            {
                writer.WritePropertyName(key);
                if (value is int whole)
                    writer.WriteNumberValue(whole);
                else if (value is float number)
                    writer.WriteRawValue(Text(number));
                else
                    writer.WriteStringValue((string)value);
            }
            writer.WriteEndObject();
        }
        return stream.ToArray();
    }

    // The point or the exponent tells it from a whole number.
    static string Text(double number)
    {
        var text = double.IsFinite(number) ? number.ToString("R", CultureInfo.InvariantCulture) : "0";
        return text.AsSpan().IndexOfAny('.', 'E') < 0 ? text + ".0" : text;
    }

    static SortedDictionary<string, object> Read()
    {
        var read = new SortedDictionary<string, object>(StringComparer.Ordinal);
        if (!File.Exists(FilePath))
            return read;
        try
        {
            foreach (var (key, value) in Json.ParseMap(File.ReadAllText(FilePath)))
                if (value is double number)
                    read[key] = (float)number;
                // Whoever has changed the file by hand may have written what no preference can be.
                else if (value is int or string)
                    read[key] = value;
        }
        catch (JsonException e)
        {
            // Set aside and not deleted: support may still read what a player has lost.
            WholeFile.Move(FilePath, FilePath + ".damaged");
            Device.Write(LogKind.Error, $"The preferences are damaged and begin anew: {e.Message}");
        }
        return read;
    }
}
