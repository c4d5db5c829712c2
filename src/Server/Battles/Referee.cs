namespace Vantorel;

/// <summary>
/// Decides one battle: which commands count, in which order and at which tick. It fights the battle along up to the tick that it has
/// confirmed, where nothing can change any more, and plays the bot's side if there is one.
/// </summary>
sealed class Referee
{
    /// <summary>Ticks between a bot's decision and its command, so that it reaches the players in time.</summary>
    const int BotDelay = 10;

    /// <summary>How far ahead of the last confirmed tick a command may lie.</summary>
    const int FurthestAhead = 2 * RealtimeBattleManager.TICKS_AHEAD;

    /// <summary>How many different commands a side may try, so that nobody fills the server's memory or uses up the other's share.</summary>
    const int MostCommands = 2_500;

    const int LongestCommand = 16;

    readonly BattleProcessor battle;
    readonly Bot? bot;
    readonly HashSet<(ActorSide, long Id, long Tick, string Command)> known = [];
    readonly Dictionary<ActorSide, int> tried = [];
    readonly List<BattleActionStruct> commands = [];
    readonly List<ActionData> onTheWay = []; // their ticks are not confirmed

    /// <param name="bots">The side that nobody else plays.</param>
    public Referee(BattleTables tables, BattleOptions options, ActorSide? bots)
    {
        battle = Prepare(tables, options);
        if (bots is not { } side)
            return;
        // It goes easy on beginners.
        var opponent = options.Of(side.Opponent());
        bot = new(battle, side, opponentArena: opponent.arena, opponentFame: opponent.fame);
    }

    /// <summary>All commands in their order; the first has number 1.</summary>
    public IReadOnlyList<BattleActionStruct> Commands => commands;

    /// <summary>The last tick to which no command is added any more.</summary>
    public int Confirmed { get; private set; }

    public bool IsOver { get; private set; }

    /// <summary>The number of ticks that were fought.</summary>
    public int Ticks => battle.AIInst.CurrentTick;

    public ulong Hash => battle.Hash();

    /// <summary>A battle at its first tick, as both players' machines have it.</summary>
    public static BattleProcessor Prepare(BattleTables tables, BattleOptions options)
    {
        var battle = new BattleProcessor(new(tables));
        battle.StartBattle(new() { status = EBattleStatus.BATTLE_STARTED, battle_options = options });
        return battle;
    }

    /// <summary>Takes a player's command. It comes too late for a tick that is confirmed, and moves behind it.</summary>
    /// <param name="id">The sender's number: commands are repeated until they are answered.</param>
    /// <returns>Whether it counts.</returns>
    public bool Take(ActorSide side, long id, long tick, string command)
    {
        if (IsOver || command.Length > LongestCommand || tried.GetValueOrDefault(side) >= MostCommands || !known.Add((side, id, tick, command)))
            return false;
        tried[side] = tried.GetValueOrDefault(side) + 1;
        var record = new BattleActionStruct
        {
            n = commands.Count + 1,
            t = Math.Clamp(tick, Confirmed + 1, Confirmed + FurthestAhead),
            s = $"{side}",
            a = command,
        };
        if (!DeployCommand.TryRead(record, out var action, out var fault) || !IsPossible(action, out fault))
        {
            wzLog.Warn(this, fault);
            return false;
        }
        commands.Add(record);
        onTheWay.Add(action);
        battle.BattleManager.ActionsManager.AddAction(new() { actions = [record] }, Confirmed);
        return true;
    }

    /// <summary>Confirms all ticks up to this one.</summary>
    public void Advance(int tick)
    {
        while (Confirmed < tick)
        {
            Confirmed++;
            onTheWay.RemoveAll(action => action.Tick <= Confirmed);
            if (!IsOver)
                Fight();
        }
    }

    void Fight()
    {
        var world = battle.AIInst;
        while (world.CurrentTick <= Confirmed && !IsOver)
            IsOver = !battle.ExecuteTick(world.CurrentTick + 1) || battle.IsOverHere();
        if (bot != null && bot.CanDeploy() && bot.Choose(battle.GetCardManagerBySide(bot.Side), world.CurrentTick) is { } choice)
            Take(bot.Side, world.CurrentTick, Confirmed + BotDelay, ActionsManager.GetActionStringified(choice.Card.Code, choice.Card.Level, choice.Point));
    }

    bool IsPossible(ActionData action, out string fault)
    {
        fault = $"Side {action.Side} can't play card {action.CardCode} at {action.Position}.";
        return action.Position is { x: < MapData.X_SIZE, y: < MapData.Y_SIZE }
            && (HeroicCardsHelper.IsSpecialCodeForHeroes(action.CardCode) || IsInHand(action.Side, action.CardCode));
    }

    // The other player's machine doesn't know this hand and would believe anything. The sender's runs ahead:
    // a card that is on its way there has already made room for the next one.
    bool IsInHand(ActorSide side, int card)
    {
        var deck = battle.GetCardManagerBySide(side).DeckMgr;
        var played = onTheWay.Where(a => a.Side == side && !HeroicCardsHelper.IsSpecialCodeForHeroes(a.CardCode)).Select(a => a.CardCode).ToList();
        return !played.Contains(card)
            && (deck.ContainsCard(card) || (played.Count > 0 && deck.CardNext.Code == card) || (played.Count > 1 && deck.AvailableCards.Any(c => c.Code == card)));
    }
}
