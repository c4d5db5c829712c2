namespace Vantorel;

/// <summary>
/// Takes every edit of the world back, exactly: order of keys, maps that came or went, values that are no numbers.
/// Rules walk the world in its order, so a command that failed here must not leave another order than on the server.
/// </summary>
sealed class UndoLog
{
    readonly List<Edit> edits = [];

    /// <summary>Remembers what stands under a key before it is written or removed.</summary>
    public void Remember(JsonMap map, string key)
    {
        var index = map.IndexOf(key);
        edits.Add(new Edit(map, key, index, index < 0 ? null : map.GetAt(index).Value));
    }

    public void TakeBack()
    {
        for (var i = edits.Count - 1; i >= 0; i--)
        {
            var (map, key, index, value) = edits[i];
            if (index < 0)
                map.Remove(key);
            else if (map.ContainsKey(key))
                map[key] = value;
            else
                map.Insert(index, key, value);
        }
        edits.Clear();
    }

    public void Forget() => edits.Clear();

    readonly record struct Edit(JsonMap Map, string Key, int Index, object? Value);
}
