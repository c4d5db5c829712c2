/*
 * Converts attribute texts to typed values, with one reader function for each type. Has and Read
 * both go through Reader, which looks in the shared table Readers and lets Find work out what is
 * not there yet. Readers report bad text with a FormatException or OverflowException, and Read
 * turns these into a fault with the word's place in the content file. Has must be true for a type
 * before Read is called with it.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Vantorel.Engine;

/// <summary>Reads values that are written out in the text: numbers, names of enumerations, points, colours.</summary>
static class PlainValue
{
    /// <summary>
    /// Starts with the types that need a notation of their own and grows as Reader meets others. A
    /// null entry means that the type cannot be written out.
    /// </summary>
    static readonly Dictionary<Type, Func<string, object?>?> Readers = new()
    {
        [typeof(string)] = text => text,
        [typeof(bool)] = text => text switch
        {
            "true" => true,
            "false" => false,
            _ => throw new FormatException("this is neither true nor false"),
        },
        [typeof(Vector2)] = text => new Vector2(Numbers(text, 2)),
        // One number alone stands for all three, as in scale="2".
        [typeof(Vector3)] = text => text.Contains(' ') ? new Vector3(Numbers(text, 3)) : new Vector3(Numbers(text, 1)[0]),
        [typeof(Vector4)] = text => text.Contains(' ') ? new Vector4(Numbers(text, 4)) : Colors.Parse(text),
        [typeof(Quaternion)] = text => Turn.FromEuler(new Vector3(Numbers(text, 3))),
    };

    /// <summary>
    /// Looked up by name alone, so a second method called Parse in this class would make the lookup
    /// ambiguous and fail.
    /// </summary>
    static readonly MethodInfo ParseAny = typeof(PlainValue).GetMethod(nameof(Parse), BindingFlags.Static | BindingFlags.NonPublic)!;

    /// <summary>Whether values of that type can be written out.</summary>
    public static bool Has(Type type) => Reader(type) != null;

    public static object? Read(Type type, Word word)
    {
        try
        {
            return Reader(type)!(word.Text);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            // Only these two exceptions mean a bad text, such as "300" for a byte; others pass
            // through unchanged.
            throw word.At.Fault($"\"{word.Text}\": {e.Message}");
        }
    }

    /// <summary>For types whose Parse says what is wrong with a text.</summary>
    public static bool TryParse<T>(string? text, [MaybeNullWhen(false)] out T result) where T : class, IParsable<T>
    {
        try
        {
            // A null text gives false without a call to Parse.
            result = text == null ? null : T.Parse(text, CultureInfo.InvariantCulture);
        }
        catch (FormatException)
        {
            result = null;
        }
        return result != null;
    }

    static Func<string, object?>? Reader(Type type)
    {
        // A stored null is found here too, so the search by reflection is not repeated for
        // unreadable types.
        if (!Readers.TryGetValue(type, out var reader))
            Readers[type] = reader = Find(type);
        return reader;
    }

    static Func<string, object?>? Find(Type type)
    {
        // For int? an empty text is null and "5" is read as an int. If the inner type has no
        // reader, neither has the nullable one.
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return Reader(inner) is { } read ? text => text == "" ? null : read(text) : null;
        if (type.IsEnum)
            return text => Choice(type, text);
        // The type must be parsable as itself. ParseAny is then closed over it, and its result is
        // boxed to fit the table.
        return type.GetInterfaces().Any(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IParsable<>) && i.GetGenericArguments()[0] == type)
            ? ParseAny.MakeGenericMethod(type).CreateDelegate<Func<string, object?>>()
            : null;
    }

    static object? Parse<T>(string text) where T : IParsable<T> => T.Parse(text, CultureInfo.InvariantCulture);

    // "middle-center" is MiddleCenter; several flags are separated by blanks.
    static object Choice(Type type, string text)
    {
        // Enum.TryParse separates flags by commas, hence the exchange. It also accepts numbers, so
        // "3" is turned down by its first digit; an empty text has already failed before text[0]
        // is read.
        var names = text.Replace("-", "").Replace(' ', ',');
        if (Enum.TryParse(type, names, ignoreCase: true, out var value) && !char.IsDigit(text[0]))
            return value;
        throw new FormatException($"there is no such {type.Name}, only {string.Join(", ", Enum.GetNames(type))}{Spelling.Hint(names, Enum.GetNames(type))}");
    }

    /// <summary>So many numbers, separated by blanks.</summary>
    public static float[] Numbers(string text, int count)
    {
        // Repeated blanks count as one. A wrong count throws: "1 2" where three are wanted.
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return words.Length == count
            ? Array.ConvertAll(words, w => float.Parse(w, NumberStyles.Float, CultureInfo.InvariantCulture))
            : throw new FormatException(count == 1 ? "one number is expected here" : $"{count} numbers are expected here");
    }
}
