using Lua;
using Lua.Runtime;
using Lua.Standard;

namespace Vantorel;

/// <summary>
/// Runs the game's Lua scripts: one state, one thread at a time, every call finished when it returns.
/// Scripts see no files and no system, and are stopped when they take too many instructions, too much memory or too long.
/// </summary>
public sealed class ScriptHost : IDisposable
{
    const int InstructionsBetweenChecks = 1000;
    const int DeepestCall = 200;

    // What one call may take. The time is generous: a busy machine must not stop a script that another one lets through.
    const long MostInstructions = 20_000_000, MostBytes = 1L << 30;
    const int MostMilliseconds = 5000;

    // What a script may return.
    const int DeepestTable = 100;
    const int MostEntries = 1_000_000;

    readonly LuaState lua = LuaState.Create();
    readonly LuaFunction limit;
    long instructions, startBytes, startTime;
    int depth;

    /// <param name="log">Receives what scripts print.</param>
    /// <param name="random">Chance for scripts, from 0 up to but not including 1.</param>
    public ScriptHost(Action<string> log, Func<double> random)
    {
        lua.MaxCallDepth = DeepestCall;
        lua.OpenBasicLibrary();
        lua.OpenStringLibrary();
        lua.OpenTableLibrary();
        lua.OpenMathLibrary();
        lua.OpenBitwiseLibrary();
        // These read files, compile code, or change an object's metatable for every state.
        foreach (var name in new[] { "dofile", "loadfile", "load", "collectgarbage", "getmetatable", "__lua_mathematics_library_random_instance" })
            lua.Environment[name] = LuaValue.Nil;
        Define("print", c =>
        {
            log(string.Join('\t', c.Arguments.ToArray()));
            return c.Return();
        });
        var text = this["string"].Read<LuaTable>();
        Define("upper", c => c.Return(c.GetArgument<string>(0).ToUpperInvariant()), text);
        Define("lower", c => c.Return(c.GetArgument<string>(0).ToLowerInvariant()), text);
        var math = this["math"].Read<LuaTable>();
        math["randomseed"] = LuaValue.Nil;
        Define("random", c =>
        {
            if (c.ArgumentCount == 0)
                return c.Return(random());
            int low = c.ArgumentCount > 1 ? c.GetArgument<int>(0) : 1, high = c.GetArgument<int>(c.ArgumentCount - 1);
            return c.Return(low + Math.Floor(random() * (high - low + 1.0)));
        }, math);
        limit = new("limit", (c, _) =>
        {
            var what = (instructions += InstructionsBetweenChecks) > MostInstructions ? "instructions"
                : GC.GetAllocatedBytesForCurrentThread() - startBytes > MostBytes ? "memory"
                : Environment.TickCount64 - startTime > MostMilliseconds ? "time" : null;
            return what == null ? new(c.Return()) : throw new OperationCanceledException("Script limit: " + what);
        });
    }

    public LuaValue this[string global]
    {
        get => lua.Environment[global];
        set => lua.Environment[global] = value;
    }

    /// <summary>Offers a function to scripts, as a global or in a table. It must not await.</summary>
    public void Define(string name, Func<LuaFunctionExecutionContext, int> body, LuaTable? table = null) =>
        (table ?? lua.Environment)[name] = new LuaFunction(name, (c, _) => new(body(c)));

    /// <summary>Compiles a script once; the result can be loaded into any number of hosts on any thread.</summary>
    public static Prototype Compile(string source, string name)
    {
        using var lua = LuaState.Create();
        try
        {
            return lua.Load(source, "@" + name).Proto;
        }
        catch (LuaCompileException e)
        {
            throw new ScriptException(e.Message, e);
        }
    }

    public void Load(Prototype script) => Run(new LuaClosure(lua, script, lua.Environment), []);

    public bool Has(string function) => this[function].Type == LuaValueType.Function;

    public LuaValue[] Call(string function, params ReadOnlySpan<LuaValue> arguments) =>
        Has(function) ? Run(this[function], arguments) : throw new ArgumentException("No Lua function " + function);

    /// <summary>
    /// Calls a function and reads the table that it returns; empty when there is no such function or table.
    /// Keys become texts, numbers are rounded down to integers, nested tables become nested maps.
    /// </summary>
    public JsonMap CallForMap(string function, params ReadOnlySpan<LuaValue> arguments) =>
        Has(function) && Call(function, arguments) is [var result, ..] && result.TryRead<LuaTable>(out var table) ? ToMap(table) : [];

    /// <summary>What a script has put into a table, as <see cref="CallForMap"/> reads it. A table that contains itself is refused.</summary>
    public static JsonMap ToMap(LuaTable table)
    {
        var left = MostEntries;
        return ToMap(table, 1, ref left);
    }

    static JsonMap ToMap(LuaTable table, int depth, ref int left)
    {
        if (depth > DeepestTable)
            throw new ScriptException("The table holds tables without end.");
        var map = new JsonMap();
        foreach (var (key, value) in table)
        {
            // One table may stand in many places, and fill the memory as a map.
            if (--left < 0)
                throw new ScriptException("The table holds too much.");
            object? read = value.Type switch
            {
                // A text that reads as a number is one.
                LuaValueType.Number or LuaValueType.String when value.TryRead<double>(out var number) => RoundDown(number),
                LuaValueType.String => value.Read<string>(),
                LuaValueType.Boolean => value.Read<bool>(),
                LuaValueType.Table => ToMap(value.Read<LuaTable>(), depth + 1, ref left),
                _ => null,
            };
            if (read is not (null or ""))
                map[key.ToString()] = read;
        }
        return map;
    }

    // Through a float, which takes the noise off products such as 1.1 * 10. It holds whole numbers up to 16777216 exactly:
    // scripts write times into the world instead of returning them.
    static int RoundDown(double number) => (int)MathF.Floor((float)number);

    LuaValue[] Run(LuaValue function, ReadOnlySpan<LuaValue> arguments)
    {
        var top = lua.Stack.Count;
        if (depth++ == 0)
        {
            (instructions, startBytes, startTime) = (0, GC.GetAllocatedBytesForCurrentThread(), Environment.TickCount64);
            lua.SetHook(limit, "", InstructionsBetweenChecks);
        }
        try
        {
            var call = lua.CallAsync(function, arguments);
            return call.IsCompleted ? call.GetAwaiter().GetResult() : throw new InvalidOperationException("A host function awaited: discard this host.");
        }
        catch (LuaRuntimeException e)
        {
            throw new ScriptException($"{e.Message}\n{e.LuaTraceback}", e);
        }
        catch (LuaCanceledException e) when (depth == 1)
        {
            throw new ScriptException($"{e.InnerException?.Message}\n{e.LuaTraceback}", e);
        }
        finally
        {
            depth--;
            lua.Stack.PopUntil(top);
        }
    }

    public void Dispose() => lua.Dispose();
}
