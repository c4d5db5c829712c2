namespace Vorrak;

/// <summary>
/// Everything that one battle remembers beside its actors. Each battle has its own and passes it down,
/// so that two battles in one process never feel each other.
/// </summary>
public sealed class BattleContext
{
    public const int NewestRules = PlayerBattleData.NewestRules;

    public BattleContext(BattleTables tables) : this(RulesScripts.Create(tables.Config), tables.Cards, tables.Actors) => Constants = tables.Config.Constants;

    /// <param name="scripts">The configuration's scripts, with a state of this battle's own.</param>
    /// <param name="actors">Shared with other battles under the same configuration, which saves building it anew.</param>
    public BattleContext(ScriptHost scripts, CardTable cards, ActorTable? actors = null)
    {
        Cards = cards;
        Scripts = scripts;
        Actors = actors ?? new(scripts, cards, static (_, _) => null);
        RuleVersion = NewestRules;
    }

    public ScriptHost Scripts { get; }
    public CardTable Cards { get; }
    public ActorTable Actors { get; }
    public ConfigConstants Constants { get; } = new();

    /// <summary>The version of the battle rules in force: the smaller one of both players'.</summary>
    [System.Diagnostics.CodeAnalysis.MemberNotNull(nameof(Fixes), nameof(PF))]
    public int RuleVersion
    {
        get;
        set
        {
            field = value;
            Fixes = new(value);
            PF = new(MapData.Arena, Fixes);
        }
    }

    public AIFixes Fixes { get; private set; }
    public Pathfinder PF { get; private set; }

    /// <summary>Milliseconds of one tick.</summary>
    public int TickLength { get; set; } = UsualTickLength;

    /// <summary>In milliseconds; the data of cards count in such ticks.</summary>
    public const int UsualTickLength = 50;

    /// <summary>Whether the player on this machine has learned the game. Until then battles without a server are lessons for them.</summary>
    public bool TutorialCompleted { get; init; } = true;

    /// <summary>The side whose player still learns the game: the other one hits less hard. The battle's options say which.</summary>
    public ActorSide? Learner { get; set; }

    /// <summary>The side that a battle only finds out the needs of: decks and energy stand still, and the other side can't die.</summary>
    public ActorSide? PrewarmSide { get; init; }
    public bool PrewarmMode => PrewarmSide != null;

    // What testers switch.

    /// <summary>Writes what actors do into the battle log.</summary>
    public bool BattleLogs { get; init; }

    /// <summary>The units of the player on this machine have ten times their hit points.</summary>
    public bool CheatMode { get; init; }

    /// <summary>Bodies walk through each other.</summary>
    public bool DisablePhysics { get; init; }

    /// <summary>Every battle is a draw after a hundred ticks.</summary>
    public bool ShowFormBattleResultOnBattleStart { get; init; }

    /// <summary>Players and cards have their tournament levels in every battle.</summary>
    public bool TournamentMode { get; init; }

    /// <summary>In battles without a server, the player is red.</summary>
    public bool PlayForRed { get; init; }

    /// <summary>In battles without a server, the opponent copies what the player does, and bots keep still.</summary>
    public bool MirrorDeploy { get; init; }

    /// <summary>Bots fight for their training.</summary>
    public bool TeachBots { get; init; }

    public BotTest BotTest { get; init; }

    public ActorConfig? GetActorConfig(int code, int level) => Actors.GetActorConfig(code, level);
    public CardConfig? GetCardItem(int code, int level) => Cards.GetCardItem(code, level);
}
