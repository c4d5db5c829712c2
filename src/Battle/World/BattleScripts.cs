using Lua;

namespace Vorrak;

/// <summary>
/// Calls the configuration's scripts for a battle, at once or when a tick begins. A script that fails is told in the log and the battle
/// goes on, the same way on every machine. Scripts must not keep anything from one call to the next: no step back would restore it.
/// </summary>
sealed class BattleScripts(ScriptHost host)
{
    readonly Dictionary<int, List<Hook>> byTick = [];
    readonly List<Hook> atEnd = [];

    // The ticks of all hooks in the order of their registration, so that a checkpoint can cut them back.
    readonly List<int> registered = [];
    int savedRegistered, savedAtEnd;

    readonly record struct Hook(string Function, LuaValue Param);

    static BattleScripts() => StrictMembers.Guard(typeof(BattleScripts).Assembly);

    public ScriptAnswer Ask(string function, params ReadOnlySpan<LuaValue> arguments)
    {
        try
        {
            return new(host.CallForMap(function, arguments));
        }
        catch (ScriptException e)
        {
            wzLog.Error(this, e.Message);
            return default;
        }
    }

    public void CallIfDefined(string? function, params ReadOnlySpan<LuaValue> arguments)
    {
        if (string.IsNullOrEmpty(function) || !host.Has(function))
            return;
        try
        {
            host.Call(function, arguments);
        }
        catch (ScriptException e)
        {
            wzLog.Error(this, e.Message);
        }
    }

    public void OnTick(int tick, string function, LuaValue param)
    {
        if (!byTick.TryGetValue(tick, out var hooks))
            byTick[tick] = hooks = [];
        hooks.Add(new(function, param));
        registered.Add(tick);
    }

    public void OnBattleEnded(string function, LuaValue param) => atEnd.Add(new(function, param));

    public void RunTick(int tick)
    {
        if (byTick.TryGetValue(tick, out var hooks))
            Run(hooks);
    }

    public void RunEnd() => Run(atEnd);

    // What a hook adds to its own list comes too late.
    void Run(List<Hook> hooks)
    {
        for (int i = 0, count = hooks.Count; i < count; i++)
            CallIfDefined(hooks[i].Function, hooks[i].Param);
    }

    /// <summary>A position that a script gave, as a table with x and y.</summary>
    public static Int2 ReadPosition(LuaValue value) =>
        value.TryRead<LuaTable>(out var table)
            ? new(table["x"].Read<int>(), table["y"].Read<int>())
            : throw new ArgumentException("A position with x and y is expected here.");

    public static Int2? ReadPositionIfAny(LuaValue value) => value.Type == LuaValueType.Nil ? null : ReadPosition(value);

    public void AddTo(ref StateHash hash)
    {
        hash.Add(registered.Count);
        hash.Add(atEnd.Count);
    }

    public void Save() => (savedRegistered, savedAtEnd) = (registered.Count, atEnd.Count);

    public void Restore()
    {
        for (var i = registered.Count - 1; i >= savedRegistered; i--)
            byTick[registered[i]].RemoveAt(byTick[registered[i]].Count - 1);
        registered.RemoveRange(savedRegistered, registered.Count - savedRegistered);
        atEnd.RemoveRange(savedAtEnd, atEnd.Count - savedAtEnd);
    }
}
