using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vantorel.Engine;

/// <summary>A field or property that templates fill.</summary>
sealed class Member
{
    // The runtime writes fields fast by itself, also those behind plain properties.
    readonly FieldInfo? field;
    readonly PropertyInfo? property;
    MethodInvoker? setter;

    public Member(FieldInfo field) => (Name, Type, Posed, this.field) = (field.Name, field.FieldType, PoseOf(field), field);

    public Member(PropertyInfo property)
    {
        (Name, Type, Posed, this.property) = (property.Name, property.PropertyType, PoseOf(property), property);
        if (IsPlain(property.GetMethod) && IsPlain(property.SetMethod))
            field = property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic);
    }

    public string Name { get; }
    public Type Type { get; }

    /// <summary>What code does with the objects that it names.</summary>
    public PoseValues Posed { get; }

    /// <summary>A reference that the class cannot do without, and does not fill itself.</summary>
    public bool IsNeeded(object fresh) =>
        field != null && Type.IsAssignableTo(typeof(Thing)) && field.GetValue(fresh) == null
        && new NullabilityInfoContext().Create(field).ReadState == NullabilityState.NotNull;

    /// <summary>A reference into the scene, or a list of them, that the class leaves empty.</summary>
    public bool IsWired(object fresh) => field != null
        && (LeadsIntoScene(Type) && field.GetValue(fresh) == null
            || FieldReader.ItemType(Type) is { } item && LeadsIntoScene(item) && field.GetValue(fresh) is null or ICollection { Count: 0 });

    public object? Get(object target) => field != null ? field.GetValue(target) : property!.GetValue(target);

    public void Set(object target, object? value)
    {
        if (field != null)
            field.SetValue(target, value);
        else
            (setter ??= MethodInvoker.Create(property!.SetMethod!)).Invoke(target, value);
    }

    static PoseValues PoseOf(MemberInfo member) => member.GetCustomAttribute<PosedAttribute>()?.Pose ?? default;

    static bool LeadsIntoScene(Type type) => type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component));

    static bool IsPlain(MethodInfo? accessor) => accessor == null || accessor.IsDefined(typeof(CompilerGeneratedAttribute));
}
