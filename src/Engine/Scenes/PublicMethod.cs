using System.Globalization;
using System.Reflection;

namespace Vantorel.Engine;

/// <summary>A method, or an event, that is called by its name: by a message, a clip event or a click bound in a template.</summary>
sealed class PublicMethod
{
    readonly MethodInvoker? invoker;
    readonly FieldInfo? slot;
    readonly Type? parameter;

    PublicMethod(MethodInfo method)
    {
        invoker = MethodInvoker.Create(method);
        parameter = method.GetParameters().FirstOrDefault()?.ParameterType;
    }

    PublicMethod(FieldInfo slot) => (this.slot, parameter) = (slot, slot.FieldType.GetGenericArguments().FirstOrDefault());

    /// <summary>Of several overloads the one with an argument is taken: whoever calls without one leaves it empty.</summary>
    public static PublicMethod? Find(Type type, string name)
    {
        var method = type.GetMember(name, MemberTypes.Method, BindingFlags.Instance | BindingFlags.Public).Cast<MethodInfo>()
            .Where(m => !m.IsGenericMethodDefinition && m.GetParameters().Length <= 1 && !m.GetParameters().Any(p => p.ParameterType.IsByRef))
            .MaxBy(m => m.GetParameters().Length);
        return method != null ? new PublicMethod(method)
            : type.GetField(name) is { } slot && slot.FieldType.IsAssignableTo(typeof(ICallable)) ? new PublicMethod(slot)
            : null;
    }

    /// <summary>The names of all that can be called so, for messages.</summary>
    public static IEnumerable<string> Names(Type type) =>
        type.GetMethods().Select(m => m.Name).Concat(type.GetFields().Where(f => f.FieldType.IsAssignableTo(typeof(ICallable))).Select(f => f.Name));

    public void Call(object target, object? argument)
    {
        if (slot != null)
            ((ICallable)slot.GetValue(target)!).Call((Component)target, parameter == null ? null : Fit(argument));
        else if (parameter == null)
            invoker!.Invoke(target);
        else
            invoker!.Invoke(target, Fit(argument));
    }

    /// <summary>Whether a text can be given as the argument.</summary>
    public bool Takes(string argument)
    {
        try
        {
            return parameter != null && Fit(argument) != null;
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentException)
        {
            return false;
        }
    }

    object? Fit(object? argument) =>
        parameter!.IsInstanceOfType(argument) ? argument
        : parameter.IsEnum && argument is string name ? Enum.Parse(parameter, name)
        : argument is IConvertible && parameter.IsPrimitive ? Convert.ChangeType(argument, parameter, CultureInfo.InvariantCulture)
        : argument is IConvertible && parameter == typeof(string) ? Convert.ToString(argument, CultureInfo.InvariantCulture)
        : null;
}
