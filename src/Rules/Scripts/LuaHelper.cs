using Lua;
using Vorrak;

namespace Vantorel;

/// <summary>Runs the configuration's scripts for one player's rules. They read and write the player's world like any command.</summary>
public sealed class LuaHelper(RulesContext rules)
{
    readonly Dictionary<string, bool> functionsAvailability = [];
    ScriptHost? host;
    CardTable? madeFor;
    string luaCodeSource = "";

    public static LuaHelper Instance => RulesContext.Client.Lua;

    ScriptHost LuaScript
    {
        get
        {
            // Made when it is first needed: many players of a server never run a script. A new configuration has scripts of its own.
            if (madeFor != rules.Config.Cards)
                Init();
            return host!;
        }
    }

    /// <summary>Begins anew with the present configuration. What was set from outside is gone.</summary>
    public void Init()
    {
        var model = rules.Model;
        host?.Dispose();
        (host, madeFor) = (RulesScripts.CreateEmpty(rules.Config, rules.IsServer), rules.Config.Cards);
        host.Define("model_set", c =>
        {
            model.Set(c.GetArgument<string>(0), c.GetArgument<string>(1), c.GetArgument<string>(2), c.GetArgument<int>(3));
            return c.Return();
        });
        host.Define("model_get", c => c.Return(model.Get(c.GetArgument<string>(0), c.GetArgument<string>(1), c.GetArgument<string>(2))));
        host.Define("model_remove_key", c =>
        {
            model.RemoveKey(c.GetArgument<string>(1), c.GetArgument<string>(2), c.GetArgument<string>(3), c.GetArgument<bool>(0));
            return c.Return();
        });
        host.Define("read_remote_config", c => c.Return(ScriptValues.ToLua(model.Session.ReadKeyFromRemoteConfig(c.GetArgument<string>(0)))));
        InitLuaCode();
    }

    /// <summary>Runs the configuration's scripts again: functions are defined anew, globals that they set are set again.</summary>
    public void InitLuaCode()
    {
        var source = rules.Config.GetLuaCode() + rules.Application.TakeExtraLuaCode();
        if (source != "")
            luaCodeSource = source;
        try
        {
            RulesScripts.Load(LuaScript, source);
            functionsAvailability.Clear();
        }
        catch (ScriptException e)
        {
            wzLog.Error(this, $"Error executing the main lua config file. {e.Message}");
        }
    }

    [Given] public void SetObj(object value, string name) => LuaScript[name] = LuaValue.FromObject(value);

    [Given] public void RemoveObj(string name) => LuaScript[name] = LuaValue.Nil;

    /// <summary>Whether the scripts declare <c>function name(</c>, written exactly so.</summary>
    public bool HasFunction(string name)
    {
        _ = LuaScript;
        if (!functionsAvailability.TryGetValue(name, out var available))
            functionsAvailability[name] = available = luaCodeSource.Contains($" {name}(", StringComparison.Ordinal);
        return available;
    }

    public LuaValue CallLuaFunction(string function, params ReadOnlySpan<LuaValue> arguments) =>
        LuaScript.Call(function, arguments) is [var result, ..] ? result : LuaValue.Nil;

    /// <summary>What the function returns as a map; empty when the scripts have no such function.</summary>
    public JsonMap CallLuaFunctionFillResult(string function, params ReadOnlySpan<LuaValue> arguments) =>
        HasFunction(function) ? LuaScript.CallForMap(function, arguments) : [];

    /// <summary>
    /// Runs the script function that a command names. What it returns is the command's error, unless it holds
    /// "no_err_copy_to_cmd": then the command finds it under "result".
    /// </summary>
    public JsonMap? execute(JsonMap parameters, JsonMap cmd)
    {
        var function = StringUtils.TextForm(parameters.GetValueOrDefault("lua_function"));
        try
        {
            var heldBack = Json.Texts(cmd.GetValueOrDefault("dont_send_to_lua"));
            var result = CallLuaFunction(function, ScriptValues.ToTable(parameters), ScriptValues.ToTable(cmd, heldBack));
            if (result.Type == LuaValueType.Nil)
                return null;
            var map = result.TryRead<LuaTable>(out var table) ? ScriptHost.ToMap(table) : [];
            if (!map.ContainsKey("no_err_copy_to_cmd"))
                return map;
            cmd["result"] = map;
            return null;
        }
        catch (Exception e)
        {
            wzLog.Error(this, $"function: {function}: {e}");
            return new() { ["code"] = e.Message };
        }
    }
}
