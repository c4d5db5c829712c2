using System.Text.Json;

namespace Vantorel;

/// <summary>
/// A JSON object: texts to values, in the order in which they were written.
/// A value is null, a string, a bool, an int, a long, a double, a <see cref="List{T}"/> of values or another map.
/// </summary>
public class JsonMap : OrderedDictionary<string, object?>
{
    public JsonMap() { }
    public JsonMap(IEnumerable<KeyValuePair<string, object?>> entries) : base(entries) { }

    /// <summary>The value as it is stored, or the other one when the key is missing. A value of another type is an error: nothing is converted.</summary>
    public T Get<T>(string key, T otherwise) =>
        !TryGetValue(key, out var value) ? otherwise
        : value is T typed ? typed
        : value is null && default(T) is null ? default!
        : throw new JsonException($"\"{key}\" holds {value ?? "null"} where a {typeof(T).Name} is expected.");

    /// <summary>The map under the key; null when there is none or something else stands there.</summary>
    public JsonMap? Map(string key) => TryGetValue(key, out var value) ? value as JsonMap : null;

    /// <summary>A number of any kind, for figures that may be written with or without a fraction.</summary>
    public double Number(string key, double otherwise) =>
        !TryGetValue(key, out var value) ? otherwise
        : value is int or long or double ? Convert.ToDouble(value)
        : throw new JsonException($"\"{key}\" holds {value ?? "null"} where a number is expected.");
}
