using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vantorel.Engine;

/// <summary>A field or property that templates fill.</summary>
sealed class Member
{
    readonly FieldInfo? field;
    readonly Action<object, object?>? setter;
    readonly PropertyInfo? property;

    public Member(FieldInfo field) : this(field.Name, field.FieldType) => this.field = field;

    public Member(PropertyInfo property) : this(property.Name, property.PropertyType)
    {
        this.property = property;
        // The runtime fills fields without further ado; a setter that does something is compiled when a template first uses it.
        if (property.GetMethod?.IsDefined(typeof(CompilerGeneratedAttribute)) == true && property.SetMethod?.IsDefined(typeof(CompilerGeneratedAttribute)) != false)
            field = property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic);
        if (field == null)
            setter = (target, value) => (Compiled ??= Compile(property))(target, value);
    }

    Member(string name, Type type) => (Name, Type) = (name, type);

    public string Name { get; }
    public Type Type { get; }

    /// <summary>A reference that the class cannot do without, and does not fill itself.</summary>
    public bool IsNeeded(object fresh) =>
        field != null && (Type == typeof(SceneObject) || Type.IsAssignableTo(typeof(Thing)))
        && field.GetValue(fresh) == null && new NullabilityInfoContext().Create(field).ReadState == NullabilityState.NotNull;

    public object? Get(object target) => field != null ? field.GetValue(target) : property!.GetValue(target);

    public void Set(object target, object? value)
    {
        if (field != null)
            field.SetValue(target, value);
        else
            setter!(target, value);
    }

    Action<object, object?>? Compiled { get; set; }

    static Action<object, object?> Compile(PropertyInfo property)
    {
        var target = Expression.Parameter(typeof(object));
        var value = Expression.Parameter(typeof(object));
        return Expression.Lambda<Action<object, object?>>(
            Expression.Assign(Expression.Property(Expression.Convert(target, property.DeclaringType!), property), Expression.Convert(value, property.PropertyType)),
            target, value).Compile();
    }
}
