using System.Diagnostics;

namespace Vorrak;

/// <summary>
/// Lets bots fight each other without a screen, each battle by its number. Battles share nothing that changes,
/// so any number of them may run side by side.
/// </summary>
public sealed class Duels
{
    readonly DuelOptions options;

    /// <param name="level">The step on which all cards and lights stand.</param>
    /// <param name="anyCards">Decks of any cards by chance instead of the bots' own ones.</param>
    public Duels(Config config, int level, bool anyCards)
    {
        Tables = new(config);
        var hasHeroes = config.Constants.heroes_in_deck > 0;
        options = new EqualOptions(Tables.Cards, level, anyCards, hasHeroes ? [.. Tables.Cards.All.Where(card => card.Slot != "" && !card.NotInUse)] : []);
    }

    /// <summary>Players against the rivals of all arenas.</summary>
    public Duels(Config config)
    {
        Tables = new(config);
        options = new RivalOptions(Tables.Cards);
    }

    public BattleTables Tables { get; }

    /// <param name="hashTicks">Also notes the state after each tick.</param>
    public DuelResult Fight(int seed, bool hashTicks = false)
    {
        var begin = Stopwatch.GetTimestamp();
        var chance = ChanceFor(seed);
        var start = options.Draw(seed, chance);
        var battle = NewBattle(offline: true, new() { Chance = chance });
        battle.StartBattle(start);
        var hashes = new List<ulong>();
        if (hashTicks)
            battle.TickDone += () => hashes.Add(battle.Hash());
        battle.ExecuteBotsBattle(Bot(ActorSide.b), Bot(ActorSide.r));
        return new()
        {
            Seed = seed,
            Start = start,
            Commands = battle.BattleManager.ActionsManager.RawActions,
            Result = battle.AIInst.GetBattleResult(),
            BlueStars = battle.AIInst.GetStarsBySide(ActorSide.b),
            RedStars = battle.AIInst.GetStarsBySide(ActorSide.r),
            Ticks = battle.AIInst.CurrentTick,
            Hash = battle.Hash(),
            Duration = Stopwatch.GetElapsedTime(begin),
            Hashes = hashes,
        };

        Bot Bot(ActorSide side) => new(battle, side) { TakesSecondLane = chance.Next(2) == 0 };
    }

    /// <summary>A battle that is ready to be fought again: it knows all commands of the duel.</summary>
    public BattleProcessor Refight(DuelResult duel, BattleSurroundings? surroundings = null)
    {
        var battle = NewBattle(offline: true, surroundings ?? new());
        battle.StartBattle(duel.Start);
        battle.BattleManager.BattleUpdatedHandler(new() { actions = [.. duel.Commands], ts = duel.Ticks });
        return battle;
    }

    /// <summary>Fights a duel that was hashed again over a bad line. Null when every confirmed tick is the same.</summary>
    public Difference? Disturb(DuelResult duel) => new Disturbance(this, duel).FindDifference();

    internal BattleProcessor NewBattle(bool offline, BattleSurroundings surroundings) =>
        new(new BattleContext(Tables), offlineMode: offline, surroundings: surroundings);

    /// <summary>Numbers that lie close together give chances that have nothing in common.</summary>
    internal static MersenneTwister ChanceFor(int seed)
    {
        var hash = new StateHash();
        hash.Add(seed);
        return new((uint)hash.Value);
    }
}
