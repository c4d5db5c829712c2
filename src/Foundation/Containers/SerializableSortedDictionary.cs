/*
 * Copies the map into two lists and back; entry i of both lists forms one pair, so
 * OnBeforeSerialize must run before the lists are read and OnAfterDeserialize after they are
 * filled.
 */
namespace Vantorel;

/// <summary>A sorted map that travels as two parallel lists, which a template can hold.</summary>
[Given]
public class SerializableSortedDictionary<TKey, TValue> : SortedDictionary<TKey, TValue> where TKey : notnull
{
    public List<TKey> keys = [];
    public List<TValue> values = [];

    public void OnBeforeSerialize()
    {
        keys = [.. Keys];
        values = [.. Values];
    }

    public void OnAfterDeserialize()
    {
        // Emptied before the check, so lists of unequal length leave an empty map.
        Clear();
        if (keys.Count != values.Count)
            throw new InvalidOperationException($"there are {keys.Count} keys and {values.Count} values after deserialization. Make sure that both "
                + "key and value types are serializable.");
        for (var i = 0; i < keys.Count; i++)
            Add(keys[i], values[i]);
    }
}
