using System.Globalization;
using System.Reflection;

namespace Vantorel.Engine;

/// <summary>A method that is called by its name: by a message, a clip event or a click bound in a template.</summary>
sealed class PublicMethod
{
    readonly MethodInvoker invoker;
    readonly Type? parameter;

    PublicMethod(MethodInfo method)
    {
        invoker = MethodInvoker.Create(method);
        parameter = method.GetParameters().FirstOrDefault()?.ParameterType;
    }

    /// <summary>Of several overloads the one with an argument is taken: whoever calls without one leaves it empty.</summary>
    public static PublicMethod? Find(Type type, string name)
    {
        var method = type.GetMethods(BindingFlags.Instance | BindingFlags.Public)
            .Where(m => m.Name == name && !m.IsGenericMethodDefinition && m.GetParameters().Length <= 1 && !m.GetParameters().Any(p => p.ParameterType.IsByRef))
            .MaxBy(m => m.GetParameters().Length);
        return method == null ? null : new PublicMethod(method);
    }

    public void Call(object target, object? argument)
    {
        if (parameter == null)
            invoker.Invoke(target);
        else
            invoker.Invoke(target, Fit(argument));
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
