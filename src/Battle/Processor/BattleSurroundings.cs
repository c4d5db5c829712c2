using Lua;

namespace Vorrak;

/// <summary>What a battle takes from the program around it. All of it may be left out: a battle on a server has no screen and no player.</summary>
public sealed class BattleSurroundings
{
    /// <summary>The room on the real-time server, for battles that have one.</summary>
    public IBattleRoom? Room { get; init; }

    /// <summary>The game's clock in seconds.</summary>
    public Func<float> Time { get; init; } = () => 0;

    public LocalPlayer Player { get; init; }
    public ModeChoice Mode { get; init; } = new();

    /// <summary>The command that reports the battle to the server.</summary>
    public ActionBase? BattleAction { get; init; }

    /// <summary>The battle screen, which scripts know as <c>main_tool</c>.</summary>
    public LuaValue MainTool { get; init; }

    /// <summary>How the opponent's bot judges its cards, when a tester has chosen that.</summary>
    public Dictionary<int, CardAiData>? BotPredefinedAi { get; init; }

    // What scripts may ask.
    public int BuildVersion { get; init; }
    public Platforms Platform { get; init; }

    /// <summary>Chance for bots. The battle itself never draws from it.</summary>
    public Random Chance { get; init; } = Random.Shared;
}
