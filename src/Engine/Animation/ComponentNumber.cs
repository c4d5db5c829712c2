/*
 * Gives access to a member of a component as a float, whether it is a float, an int, a bool or one
 * axis of a vector. Find looks in a cache shared by all callers and has Make search by reflection
 * only on a miss. Make then compiles a getter and a setter from expression trees, with FromNumber
 * and ToNumber converting between float and the member's type.
 */
using System.Linq.Expressions;
using System.Numerics;
using System.Reflection;

namespace Vantorel.Engine;

/// <summary>A number in a component's field, found by name once and then read and written without reflection.</summary>
sealed class ComponentNumber
{
    /// <summary>
    /// Failures are kept too, as null, so a name that does not fit is searched for only once per
    /// type.
    /// </summary>
    static readonly Dictionary<(Type, string), ComponentNumber?> Known = [];

    ComponentNumber(Func<Component, float> get, Action<Component, float> set) => (Get, Set) = (get, set);

    public Func<Component, float> Get { get; }
    public Action<Component, float> Set { get; }

    /// <summary>By a name such as "Alpha" or "Color.w"; null when the class has no such number that can be written.</summary>
    public static ComponentNumber? Find(Type type, string name)
    {
        if (!Known.TryGetValue((type, name), out var found))
            Known[(type, name)] = found = Make(type, name.Split('.'));
        return found;
    }

    static ComponentNumber? Make(Type type, string[] names)
    {
        var member = type.GetMember(names[0], BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).FirstOrDefault();
        // Read-only fields, properties lacking a getter or setter, and methods all end here as
        // null.
        if (member is not (FieldInfo { IsInitOnly: false } or PropertyInfo { CanRead: true, CanWrite: true }))
            return null;
        // The delegates take any Component and cast it to the declaring class, so a component of
        // another class throws when they are called.
        var component = Expression.Parameter(typeof(Component));
        var value = Expression.Parameter(typeof(float));
        var field = Expression.MakeMemberAccess(Expression.Convert(component, member.DeclaringType!), member);
        if (names.Length == 1)
            return FromNumber(field.Type) is { } fit && ToNumber(field) is { } read
                ? new ComponentNumber(Expression.Lambda<Func<Component, float>>(read, component).Compile(),
                    Expression.Lambda<Action<Component, float>>(Expression.Assign(field, fit(value)), component, value).Compile())
                : null;
        // The axis is matched in upper case: "Color.w" finds W on a Vector4, while a Vector2 has
        // none and gives null.
        if (field.Type != typeof(Vector2) && field.Type != typeof(Vector3) && field.Type != typeof(Vector4)
            || field.Type.GetField(names[1].ToUpperInvariant()) is not { } axis)
            return null;
        // A vector is a value: it is taken out, changed and put back.
        var whole = Expression.Variable(field.Type);
        // The other axes keep their values: setting w to .5 on (1, 0, 0, 1) stores (1, 0, 0, .5).
        var change = Expression.Block(
            [whole], Expression.Assign(whole, field),
            Expression.Assign(Expression.Field(whole, axis), value), Expression.Assign(field, whole));
        return new ComponentNumber(Expression.Lambda<Func<Component, float>>(Expression.Field(field, axis), component).Compile(),
            Expression.Lambda<Action<Component, float>>(change, component, value).Compile());
    }

    /// <summary>
    /// Ints round to the nearest, halves to the even one: 2.5 gives 2, 3.5 gives 4. Bools are true
    /// from 0.5 up.
    /// </summary>
    static Func<Expression, Expression>? FromNumber(Type type) =>
        type == typeof(float) ? number => number
        : type == typeof(int) ? number => Expression.Convert(Expression.Call(typeof(MathF), nameof(MathF.Round), null, number), typeof(int))
        : type == typeof(bool) ? number => Expression.GreaterThanOrEqual(number, Expression.Constant(0.5f))
        : null;

    /// <summary>
    /// Bools read as 1 or 0, which FromNumber turns back into the same bool.
    /// </summary>
    static Expression? ToNumber(Expression field) =>
        field.Type == typeof(float) ? field
        : field.Type == typeof(int) ? Expression.Convert(field, typeof(float))
        : field.Type == typeof(bool) ? Expression.Condition(field, Expression.Constant(1f), Expression.Constant(0f))
        : null;
}
