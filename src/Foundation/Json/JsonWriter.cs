/*
 * Walks a value and appends its JSON form to one StringBuilder. WriteValue chooses the form by the
 * runtime type; maps, lists and records go through Nest, which counts the depth, and come back to
 * WriteValue for their contents. WriteMember leaves out nulls and takes back failed members when
 * sparse is set. Text and depth belong to the instance, so each one serves a single Write: a
 * second call would return the first text again in front of its own.
 */
using System.Buffers;
using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Vantorel;

/// <summary>Writes any value as JSON text without blanks: maps, lists, records, enumerations by name.</summary>
/// <param name="sparse">Leaves out members that are null or cannot be written.</param>
sealed class JsonWriter(bool sparse)
{
    /// <summary>
    /// Also ends the recursion when an object contains itself. Json.Parse accepts deeper texts, so
    /// a value that was read can still be refused here.
    /// </summary>
    const int DeepestNesting = 25;

    static readonly SearchValues<char> Escaped = SearchValues.Create([.. Enumerable.Range(0, ' ').Select(static code => (char)code), '"', '\\']);

    readonly StringBuilder text = new();
    int depth;

    public string Write(object? value)
    {
        WriteValue(value);
        return text.ToString();
    }

    void WriteValue(object? value)
    {
        // The first matching case wins, so the narrow ones must stand before the broad ones: as an
        // IEnumerable, a string would come out as a list of characters and a map as a list of
        // pairs.
        switch (value)
        {
            case null: text.Append("null"); break;
            case string s: WriteText(s); break;
            // Goes in unescaped and unchecked, so it has to be one complete JSON value.
            case JsonText written: text.Append(written.Text); break;
            case char c: WriteText(c.ToString()); break;
            case bool b: text.Append(b ? "true" : "false"); break;
            case int i: text.Append(CultureInfo.InvariantCulture, $"{i}"); break;
            case long l: WriteLong(l); break;
            case double d: WriteFraction(double.IsFinite(d), d); break;
            case float f: WriteFraction(float.IsFinite(f), f); break;
            // A value without a name gives its digits as text, such as "7", which
            // JsonReader.ToEnum can read back.
            case Enum e: WriteText(e.ToString()); break;
            case byte or sbyte or short or ushort or uint or ulong or decimal: text.Append(CultureInfo.InvariantCulture, $"{value}"); break;
            case JsonMap map:
                Nest('{', '}', map, static (w, m) =>
                {
                    foreach (var (key, member) in m)
                        w.WriteMember(key, member);
                });
                break;
            case IDictionary map:
                Nest('{', '}', map, static (w, m) =>
                {
                    foreach (DictionaryEntry entry in m)
                        w.WriteMember(string.Create(CultureInfo.InvariantCulture, $"{entry.Key}"), entry.Value);
                });
                break;
            case IEnumerable list:
                Nest('[', ']', list, static (w, l) =>
                {
                    foreach (var item in l)
                    {
                        w.Separate('[');
                        w.WriteValue(item);
                    }
                });
                break;
            // These would otherwise fall to the default case and be taken apart as records.
            case Delegate or Type or System.Reflection.MemberInfo:
                throw new JsonException($"A {value.GetType().Name} cannot be written as JSON.");
            default:
                Nest('{', '}', value, static (w, record) =>
                {
                    foreach (var member in JsonRecord.Of(record.GetType()).Members)
                        w.WriteMember(member.Name, member.Get(record));
                });
                break;
        }
    }

    /// <summary>
    /// When the content throws, the bracket stays open and depth stays raised. A sparse WriteMember
    /// further out restores both; without one, the exception ends the whole Write.
    /// </summary>
    void Nest<T>(char open, char close, T value, Action<JsonWriter, T> writeContent)
    {
        if (depth == DeepestNesting)
            throw new JsonException($"JSON text can be nested {DeepestNesting} levels deep at most.");
        depth++;
        text.Append(open);
        writeContent(this, value);
        text.Append(close);
        depth--;
    }

    void WriteMember(string name, object? value)
    {
        if (sparse && value == null)
            return;
        // Remembers where to cut. If b fails after {"a":1 the length returns to 6, which removes
        // the comma, the name and any half-written value. A bad item in a list thus costs the
        // whole member that holds the list.
        var (length, level) = (text.Length, depth);
        try
        {
            Separate('{');
            WriteText(name);
            text.Append(':');
            WriteValue(value);
        }
        catch (Exception) when (sparse)
        {
            (text.Length, depth) = (length, level);
        }
    }

    /// <summary>
    /// The last character tells whether this is the first entry: right after the opening bracket no
    /// comma is due. This still holds after a member has been cut away, with no flag to reset.
    /// </summary>
    void Separate(char open)
    {
        if (text[^1] != open)
            text.Append(',');
    }

    // Readers in other languages keep numbers as doubles; what a double cannot hold travels as text.
    void WriteLong(long value)
    {
        var near = (double)value;
        // 9007199254740993 turns into ...992 as a double and so is written as text, while ...992
        // itself stays a number. The first test keeps out values that round up to 2^63, which no
        // long can hold. JsonReader.To turns the text back when a long is wanted.
        var exact = near < long.MaxValue && (long)near == value;
        if (exact)
            text.Append(value);
        else
            WriteText(value.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// JSON has no NaN or infinity, hence null. A double of 5.0 is written as 5, which Json.Parse
    /// returns as an int.
    /// </summary>
    void WriteFraction(bool finite, IFormattable value) =>
        text.Append(finite ? value.ToString("R", CultureInfo.InvariantCulture) : "null");

    // Most of a text goes in as it is, and the log of a battle is long.
    void WriteText(string value)
    {
        text.Append('"');
        var rest = value.AsSpan();
        // Each round copies the stretch before the next character that needs escaping, writes the
        // escape and goes on behind it. The append after the loop adds the remainder, or the whole
        // text if nothing needed escaping.
        for (int plain; (plain = rest.IndexOfAny(Escaped)) >= 0; rest = rest[(plain + 1)..])
        {
            text.Append(rest[..plain]);
            switch (rest[plain])
            {
                case '"': text.Append("\\\""); break;
                case '\\': text.Append("\\\\"); break;
                case '\n': text.Append("\\n"); break;
                case '\r': text.Append("\\r"); break;
                case '\t': text.Append("\\t"); break;
                case var control: text.Append(CultureInfo.InvariantCulture, $"\\u{(int)control:x4}"); break;
            }
        }
        text.Append(rest).Append('"');
    }
}
