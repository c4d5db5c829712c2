using System.Collections;

namespace Vantorel;

/// <summary>Reads, merges and converts string-keyed maps.</summary>
public static class DictionaryUtils
{
    /// <summary>The stored value, whatever it is, or the default when there is no map or no such key.</summary>
    public static TValue GetValueOrDefault<TKey, TValue>(IReadOnlyDictionary<TKey, TValue>? map, TKey key, TValue defaultValue) =>
        map != null && map.TryGetValue(key, out var value) ? value : defaultValue;

    /// <summary>Merges the source into the target. What the target holds stays, except that maps on both sides are merged further.</summary>
    public static void DeepMerge(JsonMap target, JsonMap source)
    {
        foreach (var (key, value) in source)
        {
            if (target.TryAdd(key, value))
                continue;
            if (target[key] is IDictionary held && value is IDictionary added
                && ToDictionaryStringObject(held) is { } into && ToDictionaryStringObject(added) is { } from)
            {
                DeepMerge(into, from);
                target[key] = into;
            }
        }
    }

    /// <summary>The map itself when it is a JSON object, a copy when it maps texts to one kind of value, null for any other map.</summary>
    public static JsonMap? ToDictionaryStringObject(IDictionary? map) => map switch
    {
        null => null,
        JsonMap json => json,
        IEnumerable<KeyValuePair<string, object?>> values => new JsonMap(values),
        IEnumerable<KeyValuePair<string, string>> or IEnumerable<KeyValuePair<string, int>> or IEnumerable<KeyValuePair<string, bool>>
            or IEnumerable<KeyValuePair<string, float>> => Copy(map),
        _ when MapsTextsToLists(map) => Copy(map),
        _ => null,
    };

    /// <summary>The map itself when it holds texts, the text forms of a JSON object's members without the null ones, null for any other map.</summary>
    public static Dictionary<string, string>? ToDictionaryStringString(IDictionary? map)
    {
        if (map is not JsonMap json)
            return map as Dictionary<string, string>;
        var texts = new Dictionary<string, string>(json.Count);
        foreach (var (key, value) in json)
            if (value != null)
                texts[key] = StringUtils.TextForm(value);
        return texts;
    }

    /// <summary>The members of a JSON object as texts; null, with a line in the log, when the text holds no object.</summary>
    public static Dictionary<string, string>? ParseToDictionaryStringString(string? text) =>
        ToDictionaryStringString(Json.TryRead<JsonMap>(text, wzLog.Error));

    public static string ToWzJson(object? value) => Json.Write(value);

    static JsonMap Copy(IDictionary map)
    {
        var copy = new JsonMap();
        foreach (DictionaryEntry entry in map)
            copy.Add((string)entry.Key, entry.Value);
        return copy;
    }

    static bool MapsTextsToLists(IDictionary map) => map.GetType().GetInterfaces().Any(i =>
        i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IDictionary<,>)
        && i.GenericTypeArguments[0] == typeof(string) && typeof(IEnumerable).IsAssignableFrom(i.GenericTypeArguments[1]));
}
