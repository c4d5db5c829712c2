using System.Collections;
using Lua;

namespace Vantorel;

/// <summary>Turns the values of commands and records into those of scripts. Keys stay texts; lists count from 1.</summary>
static class ScriptValues
{
    /// <param name="without">Keys that the script does not get to see.</param>
    public static LuaTable ToTable(JsonMap map, IReadOnlyCollection<string>? without = null)
    {
        var table = new LuaTable(0, map.Count);
        foreach (var (key, value) in map)
            if (without == null || !without.Contains(key))
                table[key] = ToLua(value);
        return table;
    }

    public static LuaValue ToLua(object? value)
    {
        switch (value)
        {
            case null: return LuaValue.Nil;
            case string text: return text;
            case bool flag: return flag;
            case int number: return number;
            case long or double or float: return Convert.ToDouble(value);
            case JsonMap map: return ToTable(map);
            case IList list: return ToArray(list);
            // A typed map or a record of the protocol: the script sees what the server will read.
            default: return ToLua(Json.Parse(Json.Write(value)));
        }
    }

    static LuaTable ToArray(IList list)
    {
        var table = new LuaTable(list.Count, 0);
        for (var i = 0; i < list.Count; i++)
            table[i + 1] = ToLua(list[i]);
        return table;
    }
}
