/*
 * Converts the values that Json.Parse yields into a requested type by reflection. To chooses by
 * target type and by value, and passes the work to ToEnum, ToNumber, ToList, ToMap or ToRecord.
 * The last three call To again for what they contain, so the recursion follows the nesting of the
 * value. Refusals are JsonExceptions built by Wrong, which Json.TryRead turns into null.
 */
using System.Collections;
using System.Text.Json;

namespace Vantorel;

/// <summary>Turns JSON values into typed ones: records, lists, maps, enumerations by name or number.</summary>
static class JsonReader
{
    /// <summary>Members that the record lacks are ignored; members that the value lacks keep what the record's constructor gave them.</summary>
    public static object? To(Type type, object? value)
    {
        // A null in the JSON still counts as a value: it sets an int member to 0 and a string
        // member to null, whatever the constructor had put there.
        if (value == null)
            return type.IsValueType && Nullable.GetUnderlyingType(type) == null ? Activator.CreateInstance(type) : null;
        // A value that fits already is handed on as the same instance, not copied; asking for
        // object or JsonMap therefore shares the parsed value.
        if (type.IsInstanceOfType(value))
            return value;
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsEnum)
            return ToEnum(type, value);
        // Without the exception for bool, Convert.ChangeType would turn 1 into true.
        if (type.IsPrimitive && type != typeof(bool) && value is (int or long or double))
            return ToNumber(type, value);
        // What no double can hold was written as text.
        if (type == typeof(long) && value is string digits && long.TryParse(digits, out var large))
            return large;
        if (value is List<object?> list)
            return ToList(type, list);
        return value is not JsonMap map ? throw Wrong(type, value)
            : typeof(IDictionary).IsAssignableFrom(type) ? ToMap(type, map)
            // Scripts can't tell an empty list from an empty object.
            : typeof(IList).IsAssignableFrom(type) && map.Count == 0 ? ToList(type, [])
            : ToRecord(type, map);
    }

    /// <summary>
    /// Names must match in case. Digits in a text are accepted too, so "7" gives the value 7 even
    /// if no name belongs to it, and a plain int is not checked against the names either.
    /// </summary>
    static object ToEnum(Type type, object value) =>
        value is string name && Enum.TryParse(type, name, out var named) ? named
        : value is int number ? Enum.ToObject(type, number)
        : throw Wrong(type, value);

    /// <summary>
    /// 3.0 becomes the int 3, 3.5 is refused, and 300 for a byte overflows and is refused as well.
    /// The filter below lets the JsonException from inside the try pass unchanged.
    /// </summary>
    static object ToNumber(Type type, object value)
    {
        try
        {
            // A fraction must not vanish in a whole number.
            return value is double d && d != Math.Floor(d) && type != typeof(double) && type != typeof(float)
                ? throw Wrong(type, value)
                : Convert.ChangeType(value, type);
        }
        catch (Exception e) when (e is OverflowException or InvalidCastException)
        {
            throw Wrong(type, value);
        }
    }

    static object ToList(Type type, List<object?> list)
    {
        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, list.Count);
            for (var i = 0; i < list.Count; i++)
                array.SetValue(To(type.GetElementType()!, list[i]), i);
            return array;
        }
        // Some maps are lists as well.
        if (!typeof(IList).IsAssignableFrom(type) || !type.IsGenericType || typeof(IDictionary).IsAssignableFrom(type))
            throw Wrong(type, list);
        // The first type argument is taken as the item type, so a list class with type arguments
        // of its own must put that one first.
        var typed = (IList)Activator.CreateInstance(type)!;
        foreach (var item in list)
            typed.Add(To(type.GenericTypeArguments[0], item));
        return typed;
    }

    static object ToMap(Type type, JsonMap map)
    {
        var typed = (IDictionary)Activator.CreateInstance(type)!;
        // Asks the interface for the value type, since a class derived from a dictionary may have
        // no type arguments itself.
        var valueType = type.GetInterfaces().First(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IDictionary<,>)).GenericTypeArguments[1];
        foreach (var (key, value) in map)
            typed[key] = To(valueType, value);
        return typed;
    }

    static object ToRecord(Type type, JsonMap map)
    {
        // A list type gets here when the object has members: {"a":1} can't become a List<int>,
        // while {} can.
        if (type.IsPrimitive || type == typeof(string) || type.IsAbstract || typeof(IList).IsAssignableFrom(type))
            throw Wrong(type, map);
        // The constructor without parameters runs first, which is where the defaults of missing
        // members come from. A struct stays boxed here, so that the setters change this one
        // instance.
        var record = Activator.CreateInstance(type)!;
        foreach (var member in JsonRecord.Of(type).Members)
            if (map.TryGetValue(member.Name, out var value))
                member.Set(record, To(member.Type, value));
        return record;
    }

    /// <summary>
    /// Names a collection by its type but quotes a single value, as in "A Int32 cannot be made from
    /// abc."
    /// </summary>
    static JsonException Wrong(Type type, object value) =>
        new($"A {type.Name} cannot be made from {(value is ICollection ? value.GetType().Name : value)}.");
}
