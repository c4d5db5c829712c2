using System.Text;

namespace Vorrak.Tests;

/// <summary>The real field with whatever a test puts on it. No tick passes unless the test lets it.</summary>
sealed class Battlefield : IBattleDriver
{
    /// <summary>A common walker that hits ten points every second; its blow falls half a second after it reached its target.</summary>
    const string Walker = "IsUnit = true, Hitpoints = 100, Damage = 10, Speed = 60, CollisionRadius = 300, Mass = 4, AttackCooldown = 20, "
        + "RechargeDelay = 10, AttackRange = 300, ScanRange = 5000, AttacksGround = true";
    const string Tower = "IsBuilding = true, Hitpoints = 1000, Damage = 10, CollisionRadius = 1000, Size = 3, AttackCooldown = 20, "
        + "RechargeDelay = 10, AttackRange = 7000, ScanRange = 7000, AttacksGround = true, AttacksAir = true";

    /// <summary>The kinds have codes in their order from this one on.</summary>
    public const int FirstCode = 100;

    /// <summary>A buff that freezes.</summary>
    public const int Ice = 54003;

    readonly Dictionary<string, int> codes = [];
    readonly CardDeployManager blue, red;

    /// <param name="kinds">Names and what makes them differ from a common walker, as fields of a script table.</param>
    /// <param name="script">More script functions.</param>
    public Battlefield((string Name, string Differences)[] kinds, string script = "", Func<ScriptHost, BattleContext>? context = null, bool backups = true)
    {
        // Scripts and differences name a kind by the global that holds its code.
        var source = new StringBuilder();
        foreach (var (name, _) in kinds)
            source.AppendLine($"{name} = {codes[name] = FirstCode + codes.Count}");
        source.AppendLine($"actors = {{ [{AI.MAIN_TOWER_CODE}] = {{ {Tower}, Name = 'main' }}, [{AI.SECONDARY_TOWER_CODE}] = {{ {Tower}, "
            + $"Name = 'secondary' }}, [{Ice}] = {{ Name = 'ice' }} }}");
        foreach (var (name, differences) in kinds)
            source.AppendLine($"actors[{name}] = {{ {Walker}, Name = '{name}', {differences} }}");
        source.AppendLine("function get_actor_data(code, level) return actors[code] end");
        source.AppendLine(script);

        var scripts = new ScriptHost(_ => { }, () => 0.5);
        scripts.Load(ScriptHost.Compile(source.ToString(), "test"));
        Context = context?.Invoke(scripts) ?? new(scripts, new([], []));
        var settings = new GameModeSettings();
        GameModeSettings.SetDefaultGameSettings(settings);
        World = new(Context, settings);
        blue = new(Context, ActorSide.b);
        red = new(Context, ActorSide.r);
        BackupManager = new(World, blue, red, !backups);
    }

    public Battlefield(string script, params (string, string)[] kinds) : this(kinds, script) { }

    public BattleContext Context { get; }
    public AI World { get; }
    public BackupManager BackupManager { get; }

    public int Code(string name) => codes[name];

    /// <summary>Puts one down where it acts at once.</summary>
    public Actor Add(string name, ActorSide side, int x, int y) =>
        World.CreateActor(codes[name], 1, side, new(x, y), World.Deploy, new() { EnergyManager = GetCardManagerBySide(side).EnergyMgr });

    public Actor AddTower(int code, ActorSide side, int x, int y) => World.CreateActor(code, 1, side, new(x, y), World.Deploy);

    public void Run(int ticks)
    {
        for (var i = 0; i < ticks; i++)
            Assert.True(World.Tick(int.MaxValue, this, offline: true));
    }

    /// <summary>Lets ticks pass until something holds; how many it took.</summary>
    public int RunUntil(Func<bool> holds, int atMost = 1000)
    {
        for (var ticks = 0; ticks <= atMost; ticks++, Run(1))
            if (holds())
                return ticks;
        throw new Xunit.Sdk.XunitException($"It did not happen within {atMost} ticks.");
    }

    public ulong Hash()
    {
        var hash = new StateHash();
        World.AddTo(ref hash);
        blue.AddTo(ref hash);
        red.AddTo(ref hash);
        return hash.Value;
    }

    public CardDeployManager GetCardManagerBySide(ActorSide side) => side == ActorSide.r ? red : blue;
    public int GetCardLevelForSide(int cardCode, ActorSide side) => 1;

    public bool TryGetCommands(int tick, out IReadOnlyList<ActionData> commands, out bool isSafePoint)
    {
        commands = [];
        isSafePoint = SafePoints;
        return !CommandsAreMissing;
    }

    public bool SafePoints { get; set; }
    public bool CommandsAreMissing { get; set; }
}
