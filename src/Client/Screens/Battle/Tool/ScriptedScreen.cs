using System.Collections;
using System.Numerics;
using System.Reflection;
using Lua;

namespace Vorrak;

/// <summary>
/// What the scripts of game modes can do with the screen. They call operations by name that are marked as a <see cref="LuaMemberAttribute"/>, as
/// <c>main_tool:DeployBySide(150009, { x = 9500, y = 3500 }, 20, "b", true)</c>; <c>time_scale_changer_static</c> is the pace of the game.
/// </summary>
static class ScriptedScreen
{
    /// <returns>main_tool.</returns>
    public static LuaTable Give(ScriptHost scripts, VorrakMapView view)
    {
        scripts["time_scale_changer_static"] = Offer(scripts, typeof(TimeScaleChanger), static () => null);
        return Offer(scripts, typeof(MainVorrakTool), () => view.ActiveTool as MainVorrakTool);
    }

    /// <param name="target">Whose operations they are at that moment. While there is nobody, only static ones do anything.</param>
    static LuaTable Offer(ScriptHost scripts, Type type, Func<object?> target)
    {
        var offered = new LuaTable { Metatable = [] };
        // Most modes call nothing, so an operation is only looked for when it is asked for.
        scripts.Define("__index", ask =>
        {
            var name = ask.GetArgument(1).ToString();
            if (Array.Find(type.GetMethods(), method => method.Name == name && method.IsDefined(typeof(LuaMemberAttribute))) is not { } operation)
                throw new ArgumentException($"{type.Name} offers scripts no {name}. What it does offer is marked as a LuaMember in {type.Name}.cs.");
            scripts.Define(name, call =>
            {
                var one = target();
                return call.Return(one != null || operation.IsStatic ? Call(one, operation, call.Arguments, offered) : LuaValue.Nil);
            }, offered);
            return ask.Return(offered[name]);
        }, offered.Metatable);
        return offered;
    }

    static LuaValue Call(object? target, MethodInfo operation, ReadOnlySpan<LuaValue> given, LuaValue self)
    {
        // Called with a colon, the object itself comes first.
        if (given.Length > 0 && given[0] == self)
            given = given[1..];
        var parameters = operation.GetParameters();
        var arguments = new object?[parameters.Length];
        for (var i = 0; i < arguments.Length; i++)
        {
            var (parameter, value) = (parameters[i], i < given.Length ? given[i] : LuaValue.Nil);
            arguments[i] = value.Type == LuaValueType.Nil && parameter.HasDefaultValue ? parameter.DefaultValue
                : Read(value, parameter.ParameterType) ?? throw new ArgumentException($"{operation.Name} can't take {value} as {parameter.Name}.");
        }
        return operation.Invoke(target, BindingFlags.DoNotWrapExceptions, null, arguments, null) switch
        {
            bool answer => answer,
            int answer => answer,
            float answer => answer,
            string answer => answer,
            Vector3 place => new LuaTable { ["x"] = place.X, ["y"] = place.Y, ["z"] = place.Z },
            _ => LuaValue.Nil,
        };
    }

    /// <summary>Null when the value is nothing of that kind.</summary>
    static object? Read(LuaValue value, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(bool))
            return value.ToBoolean();
        if (type == typeof(string))
            return value.TryRead<string>(out var text) ? text : null;
        if (type.IsEnum)
            return Enum.TryParse(type, value.ToString(), out var member) && Enum.IsDefined(type, member) ? member : null;
        if (type == typeof(int) || type == typeof(float))
            return !value.TryRead<double>(out var number) ? null : type == typeof(int) ? (int)number : (object)(float)number;
        if (value.TryRead<LuaTable>(out var table) && !type.IsInstanceOfType(table))
            return ReadRecord(table, type);
        return value.TryRead<object>(out var thing) && type.IsInstanceOfType(thing) ? thing : null;
    }

    /// <summary>A table without names is a list; any other names fields, as <c>{ StopTime = true, Dialogs = { { Message = "tutorial_msg_6" } } }</c>.</summary>
    static object? ReadRecord(LuaTable table, Type type)
    {
        if (!type.IsValueType && type.GetConstructor(Type.EmptyTypes) == null)
            return null;
        var made = Activator.CreateInstance(type);
        foreach (var (key, value) in table)
            if (made is IList list)
                list.Add(Read(value, type.GetGenericArguments()[0]));
            else if (type.GetField($"{key}", BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase) is { } field
                && Read(value, field.FieldType) is { } part)
                field.SetValue(made, part);
            else
                throw new ArgumentException($"{type.Name} can't take {value} as {key}.");
        return made;
    }
}
