using Lua;

namespace Vantorel;

/// <summary>
/// Shows the configuration to scripts as a table. Only what a script touches is converted, since a server holds a state
/// for every player. Walking a table with <c>pairs</c> gives the order of the configuration, whatever was read before.
/// </summary>
sealed class ConfigTables
{
    readonly Dictionary<LuaTable, JsonMap> sources = new(ReferenceEqualityComparer.Instance);
    readonly LuaTable behaviour = new();

    public ConfigTables(ScriptHost host)
    {
        var next = new LuaFunction("next", (c, _) => new(Next(c)));
        host.Define("__index", c => c.Return(Read(c.GetArgument<LuaTable>(0), c.GetArgument(1))), behaviour);
        host.Define("__pairs", c => c.Return(next, c.GetArgument(0), LuaValue.Nil), behaviour);
    }

    public LuaTable Show(JsonMap map)
    {
        var table = new LuaTable { Metatable = behaviour };
        sources.Add(table, map);
        return table;
    }

    // Called for a key that the table does not hold yet.
    LuaValue Read(LuaTable table, LuaValue key)
    {
        if (key.Type != LuaValueType.String || !sources[table].TryGetValue(key.Read<string>(), out var value))
            return LuaValue.Nil;
        var shown = Convert(value);
        table[key] = shown;
        return shown;
    }

    LuaValue Convert(object? value) => value switch
    {
        JsonMap map => Show(map),
        List<object?> list => ScriptValues.ToArray(list, Convert),
        _ => ScriptValues.ToLua(value),
    };

    int Next(LuaFunctionExecutionContext call)
    {
        var table = call.GetArgument<LuaTable>(0);
        var source = sources[table];
        var last = call.GetArgument(1);
        for (var i = last.Type == LuaValueType.String ? source.IndexOf(last.Read<string>()) + 1 : 0; i < source.Count; i++)
        {
            LuaValue key = source.GetAt(i).Key;
            var value = table.TryGetValue(key, out var shown) ? shown : Read(table, key);
            if (value.Type != LuaValueType.Nil)
                return call.Return(key, value);
        }
        return call.Return(LuaValue.Nil);
    }
}
