namespace Vorrak;

/// <summary>What a script answered, or one entry of it. What is missing reads as nothing.</summary>
readonly struct ScriptAnswer(JsonMap? map)
{
    public bool Exists => map != null;

    public int Number(string key, int missing = 0) => Value(key) is int number ? number : missing;
    public bool Flag(string key) => Value(key) is true;
    public Int2 Point(string x, string y) => new(Number(x), Number(y));
    public ScriptAnswer Entry(string key) => new(Value(key) as JsonMap);

    /// <summary>All entries in the order of their keys as texts, so that "10" comes before "2".</summary>
    public IEnumerable<ScriptAnswer> Sorted() =>
        map == null ? [] : map.OrderBy(e => e.Key, StringComparer.Ordinal).Select(e => new ScriptAnswer(e.Value as JsonMap));

    object? Value(string key) => map != null && map.TryGetValue(key, out var value) ? value : null;
}
