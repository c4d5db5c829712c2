using System.Runtime.CompilerServices;
using Lua.Runtime;

namespace Vantorel;

/// <summary>
/// Makes script states that know the configuration: one for each player's rules, and one for each battle,
/// which sees no player's world.
/// </summary>
public static class RulesScripts
{
    // Compiling takes milliseconds, loading what is compiled a fraction of one.
    static readonly ConditionalWeakTable<string, Prototype> Compiled = [];

    /// <summary>A state with the configuration under <c>global_config</c> and the configuration's scripts loaded.</summary>
    public static ScriptHost Create(Config config)
    {
        var host = CreateEmpty(config, isServer: false);
        Load(host, config.GetLuaCode());
        return host;
    }

    /// <summary>The same before any script has run, for whoever has globals to add.</summary>
    public static ScriptHost CreateEmpty(Config config, bool isServer)
    {
        var host = new ScriptHost(message => wzLog.Debug(nameof(LuaHelper), message), NoChance);
        host["global_config"] = ScriptValues.ToTable(config.DirectValue<JsonMap>("configs") ?? []);
        host["is_server"] = isServer;
        // A fresh generator for each call: equal arguments give equal results on every machine.
        host.Define("rnd", c => c.Return(new MersenneTwister((uint)(long)c.GetArgument<double>(0)).Next(c.GetArgument<int>(1), c.GetArgument<int>(2))));
        return host;
    }

    public static void Load(ScriptHost host, string source)
    {
        if (source != "")
            host.Load(Compiled.GetValue(source, s => ScriptHost.Compile(s, "rules.lua")));
    }

    static double NoChance() => throw new InvalidOperationException("Chance must fall alike on every machine: use rnd(seed, min, max).");
}
