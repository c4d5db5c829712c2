namespace Vantorel;

/// <summary>
/// A JSON object: texts to values, in the order in which they were written.
/// A value is null, a string, a bool, an int, a long, a double, a <see cref="List{T}"/> of values or another map.
/// </summary>
public class JsonMap : OrderedDictionary<string, object?>
{
    public JsonMap() { }
    public JsonMap(IEnumerable<KeyValuePair<string, object?>> entries) : base(entries) { }
}
