/*
 * Finds by reflection which members of a type appear in JSON, under which names, and how to get
 * and set them. JsonReader and JsonWriter both ask Of, so reading and writing follow the same
 * names and order. The result for a type is built on first use and then shared by all threads.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json.Serialization;

namespace Vantorel;

/// <summary>How a record class looks as a JSON object: its public read-write properties, then its public fields, in the order they are declared.</summary>
sealed class JsonRecord
{
    static readonly ConcurrentDictionary<Type, JsonRecord> Known = new();

    JsonRecord(Type type)
    {
        const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance;
        // Indexers are left out because they need an argument; init-only properties count as
        // writable.
        var properties = type.GetProperties(Public)
            .Where(p => p is { CanRead: true, CanWrite: true } && p.SetMethod!.IsPublic && p.GetIndexParameters().Length == 0 && IsWritten(p))
            .Select(p => new Member(NameOf(p), p.PropertyType, p.GetValue, p.SetValue));
        var fields = type.GetFields(Public)
            .Where(f => !f.IsInitOnly && IsWritten(f))
            .Select(f => new Member(NameOf(f), f.FieldType, f.GetValue, f.SetValue));
        Members = [.. properties, .. fields];
    }

    public IReadOnlyList<Member> Members { get; }

    public static JsonRecord Of(Type type) => Known.GetOrAdd(type, t => new JsonRecord(t));

    /// <summary>
    /// The mere presence of the attribute excludes a member; its Condition is not looked at.
    /// </summary>
    static bool IsWritten(MemberInfo member) => !member.IsDefined(typeof(JsonIgnoreAttribute));

    static string NameOf(MemberInfo member) => member.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? member.Name;

    public sealed record Member(string Name, Type Type, Func<object, object?> Get, Action<object, object?> Set);
}
