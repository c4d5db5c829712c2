/*
 * Reflects over a class to learn which fields and properties templates may fill, and keeps the
 * result in a static dictionary. Of is the way in: on the first request for a type it runs the
 * private constructor, which gathers the members by name and then picks out the needed, wired and
 * posed ones. Needed and Wired are judged with a fresh instance of the class at hand.
 */
using System.Reflection;

namespace Vantorel.Engine;

/// <summary>What templates can fill in a class: its public fields and properties, and private ones marked <see cref="AuthoredAttribute"/>.</summary>
sealed class ClassMembers
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Dictionary<Type, ClassMembers> Known = [];

    readonly Dictionary<string, Member> members = [];

    ClassMembers(Type type)
    {
        // Goes from the class up through its bases, and TryAdd keeps the first of a name, so a
        // member that hides or overrides an inherited one wins. DeclaredOnly shows one level at a
        // time, which also brings in the private members of bases.
        for (var level = type; level != null && level != typeof(object) && level != typeof(Thing); level = level.BaseType)
        {
            if (level == typeof(Component))
            {
                members.TryAdd(nameof(Component.Enabled), new Member(level.GetProperty(nameof(Component.Enabled))!));
                break;
            }
            // Unless marked, a read-only public field counts only as an event, because binding
            // adds to the event already there.
            foreach (var field in level.GetFields(Own))
                if (field is { IsPublic: true, IsInitOnly: false } || field.IsDefined(typeof(AuthoredAttribute)) || field.IsPublic && IsEvent(field.FieldType))
                    members.TryAdd(field.Name, new Member(field));
            foreach (var property in level.GetProperties(Own))
                if (property.GetIndexParameters().Length == 0
                    && (property.SetMethod is { IsPublic: true } || property.IsDefined(typeof(AuthoredAttribute))
                        || property.GetMethod is { IsPublic: true } && IsEvent(property.PropertyType)))
                    members.TryAdd(property.Name, new Member(property));
        }
        Posed = [.. members.Values.Where(m => m.Posed != default)];
        if (type.IsValueType || type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) == null)
            return;
        // Runs the parameterless constructor, even a private one, so whatever a class does there
        // happens also when its members are merely looked up.
        var fresh = Activator.CreateInstance(type, nonPublic: true)!;
        Needed = [.. members.Values.Where(m => m.IsNeeded(fresh))];
        Wired = [.. members.Values.Where(m => m.IsWired(fresh))];
    }

    /// <summary>References that must be given.</summary>
    public IReadOnlyList<Member> Needed { get; } = [];

    /// <summary>References that lead to the object of their own name below, unless they are given.</summary>
    public IReadOnlyList<Member> Wired { get; } = [];

    /// <summary>Those that name what code poses.</summary>
    public IReadOnlyList<Member> Posed { get; }

    public IEnumerable<string> Names => members.Keys;

    public static ClassMembers Of(Type type)
    {
        if (!Known.TryGetValue(type, out var found))
            Known[type] = found = new ClassMembers(type);
        return found;
    }

    public Member? Find(string name) => members.GetValueOrDefault(name);

    static bool IsEvent(Type type) => type.IsAssignableTo(typeof(BoundEvent));
}
