using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Vantorel.Engine;

/// <summary>Reads values that are written out in the text: numbers, names of enumerations, points, colours.</summary>
static class PlainValue
{
    static readonly MethodInfo ParseAny = typeof(PlainValue).GetMethod(nameof(Parse), BindingFlags.Static | BindingFlags.NonPublic)!;

    /// <summary>Whether values of that type can be written out.</summary>
    public static bool Has(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        return type.IsEnum || type == typeof(string) || type == typeof(bool) || type == typeof(Vector2) || type == typeof(Vector3)
            || type == typeof(Vector4) || type == typeof(Quaternion) || IsParsable(type);
    }

    public static object? Read(Type type, Word word)
    {
        var inner = Nullable.GetUnderlyingType(type);
        if (inner != null && word.Text == "")
            return null;
        type = inner ?? type;
        try
        {
            return type == typeof(string) ? word.Text
                : type == typeof(bool) ? Flag(word.Text)
                : type.IsEnum ? Choice(type, word.Text)
                : type == typeof(Vector2) ? new Vector2(Numbers(word.Text, 2))
                : type == typeof(Vector3) ? Triple(word.Text)
                : type == typeof(Vector4) ? Four(word.Text)
                : type == typeof(Quaternion) ? Turn.FromEuler(new Vector3(Numbers(word.Text, 3)))
                : ParseAny.MakeGenericMethod(type).Invoke(null, BindingFlags.DoNotWrapExceptions, null, [word.Text], null);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            throw word.At.Fault($"\"{word.Text}\": {e.Message}");
        }
    }

    static bool IsParsable(Type type) =>
        type.GetInterfaces().Any(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IParsable<>) && i.GetGenericArguments()[0] == type);

    static T Parse<T>(string text) where T : IParsable<T> => T.Parse(text, CultureInfo.InvariantCulture);

    static bool Flag(string text) => text switch
    {
        "true" => true,
        "false" => false,
        _ => throw new FormatException("this is neither true nor false"),
    };

    // "middle-center" is MiddleCenter; several flags are separated by blanks.
    static object Choice(Type type, string text)
    {
        var names = text.Replace("-", "").Replace(' ', ',');
        if (Enum.TryParse(type, names, ignoreCase: true, out var value) && !char.IsDigit(text[0]))
            return value;
        throw new FormatException($"there is no such {type.Name}, only {string.Join(", ", Enum.GetNames(type))}{Spelling.Hint(names, Enum.GetNames(type))}");
    }

    // One number alone stands for all three, as in scale="2".
    static Vector3 Triple(string text) => text.Contains(' ') ? new Vector3(Numbers(text, 3)) : new Vector3(Numbers(text, 1)[0]);

    static Vector4 Four(string text) => text.Contains(' ') ? new Vector4(Numbers(text, 4)) : Colors.Parse(text);

    static float[] Numbers(string text, int count)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return words.Length == count
            ? Array.ConvertAll(words, w => float.Parse(w, NumberStyles.Float, CultureInfo.InvariantCulture))
            : throw new FormatException(count == 1 ? "one number is expected here" : $"{count} numbers are expected here");
    }
}
