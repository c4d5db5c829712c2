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

    /// <summary>Cards that a bot brings although it goes easy on a beginner: an evening against nobody teaches nothing.</summary>
    const int CardsForBeginners = 2;

    /// <summary>Half an hour: no battle lasts so long.</summary>
    public const int MostTicks = 36_000;

    readonly BattleProcessor battle;
    readonly List<Bot> bots;
    readonly HashSet<(ActorSide, long Id, long Tick, string Command)> known = [];
    readonly Dictionary<ActorSide, int> tried = [];
    readonly List<BattleActionStruct> commands = [];
    readonly List<ActionData> onTheWay = []; // their ticks are not confirmed
    readonly List<BattleActionStruct> waiting = []; // for their card to come into the hand
    readonly int resumedAt;

    /// <param name="bots">The sides that nobody else plays.</param>
    /// <param name="played">The commands of a battle that broke off.</param>
    /// <param name="ticks">As far as that had come.</param>
    /// <param name="isOver">It has ended there, and is not fought again.</param>
    public Referee(BattleTables tables, BattleOptions options, IReadOnlyList<ActorSide>? bots, List<BattleActionStruct>? played = null, int ticks = 0,
        bool isOver = false)
    {
        battle = Prepare(tables, options);
        (resumedAt, IsOver, Confirmed) = (ticks, isOver, isOver ? ticks : 0);
        if (played != null)
        {
            commands.AddRange(played);
            battle.BattleManager.ActionsManager.AddAction(new() { actions = played }, currentTick: 0);
            foreach (var record in played)
                if (DeployCommand.TryRead(record, out var action, out _))
                    onTheWay.Add(action);
        }
        this.bots = [.. (bots ?? []).Select(Make)];

        Bot Make(ActorSide side)
        {
            var bot = new Bot(battle, side) { TakesSecondLane = options.Of(side).seed % 2 == 0 };
            bot.AddBotActivityFlag(OptionNotes.BotActivityIn(options));
            return bot;
        }
    }

    /// <summary>All commands in their order; the first has number 1.</summary>
    public IReadOnlyList<BattleActionStruct> Commands => commands;

    /// <summary>The last tick to which no command is added any more.</summary>
    public int Confirmed { get; private set; }

    public bool IsOver { get; private set; }

    /// <summary>The number of ticks that were fought.</summary>
    public int Ticks => Math.Max(resumedAt, battle.AIInst.CurrentTick);

    public AI World => battle.AIInst;

    public ulong Hash => battle.Hash();

    public int StarsOf(ActorSide side) => battle.AIInst.GetStarsBySide(side);

    public bool IsLostBy(ActorSide side) => StarsOf(side) < StarsOf(side.Opponent());

    /// <summary>Counts a player's feats from here on.</summary>
    public BattleGoals CountFeats(ActorSide side, BattleAchievementsHelper feats) =>
        new(battle.AIInst, battle.BackupManager, side, feats.Achievements, feats.FillGetEpicOfferCards(battle.BattleOptions.Of(side.Opponent())));

    /// <summary>A battle at its first tick, as both players' machines have it.</summary>
    public static BattleProcessor Prepare(BattleTables tables, BattleOptions options)
    {
        // A bot that begins anew must come to the same plans.
        var battle = new BattleProcessor(new BattleContext(tables), surroundings: new() { Chance = new(options.red.seed) });
        battle.StartBattle(new() { status = EBattleStatus.BATTLE_STARTED, battle_options = options });
        return battle;
    }

    /// <summary>Takes a player's command. It comes too late for a tick that is confirmed, and moves behind it.</summary>
    /// <param name="id">The sender's number: commands are repeated until they are answered.</param>
    /// <returns>Whether it counts now. One whose card is about to come into the hand may count later.</returns>
    public bool Take(ActorSide side, long id, long tick, string command)
    {
        if (IsOver || command.Length > LongestCommand || tried.GetValueOrDefault(side) >= MostCommands || !known.Add((side, id, tick, command)))
            return false;
        tried[side] = tried.GetValueOrDefault(side) + 1;
        return Take(new() { t = Math.Min(tick, Confirmed + FurthestAhead), s = $"{side}", a = command });
    }

    /// <summary>Confirms all ticks up to this one.</summary>
    public void Advance(int tick)
    {
        while (Confirmed < tick)
        {
            Confirmed++;
            if (IsOver)
                continue;
            Fight();
            if (onTheWay.RemoveAll(action => action.Tick <= Confirmed) > 0)
                TakeWaiting();
        }
    }

    /// <summary>Fights on to the end. The players give no commands any more.</summary>
    public void Finish()
    {
        while (!IsOver && Confirmed < MostTicks)
            Advance(Confirmed + 1);
        IsOver = true;
    }

    void Fight()
    {
        var world = battle.AIInst;
        while (world.CurrentTick <= Confirmed && !IsOver)
            IsOver = !battle.ExecuteTick(world.CurrentTick + 1) || battle.IsOverHere();
        foreach (var bot in bots)
            if (bot.CanDeploy() || ShowsUp(bot))
                foreach (var order in bot.Decide(battle.GetCardManagerBySide(bot.Side), world.CurrentTick))
                    // What it decided before the battle broke off is known. It thinks it over again to remember its plans.
                    if (Confirmed > resumedAt)
                        Take(bot.Side, world.CurrentTick, Confirmed + BotDelay, order.ToString());
    }

    bool ShowsUp(Bot bot) => battle.GetCardManagerBySide(bot.Side).EnergyMgr is var oil && oil.Energy == oil.MaxEnergy
        && commands.Count(command => command.s == $"{bot.Side}" && command.t < Confirmed + BotDelay) < CardsForBeginners;

    bool Take(BattleActionStruct given)
    {
        var record = given with { n = commands.Count + 1, t = Math.Max(given.t, Confirmed + 1) };
        if (!DeployCommand.TryRead(record, out var action, out var fault) || !IsPossible(action, out fault))
        {
            wzLog.Warn(this, fault);
            return false;
        }
        // The other player's machine doesn't know this hand and would believe anything, so only what lies in it counts. The sender's machine
        // runs ahead: there, cards that are on their way have made room already.
        if (!HeroicCardsHelper.IsSpecialCodeForHeroes(action.CardCode))
        {
            var before = onTheWay.FindAll(other => other.Side == action.Side);
            if (before.Exists(other => other.CardCode == action.CardCode) || !DeckOf(action.Side).ContainsCard(action.CardCode))
            {
                if (before.Count > 0)
                    waiting.Add(given);
                return false;
            }
        }
        commands.Add(record);
        onTheWay.Add(action);
        battle.BattleManager.ActionsManager.AddAction(new() { actions = [record] }, Confirmed);
        return true;
    }

    void TakeWaiting()
    {
        var again = waiting.ToList();
        waiting.Clear();
        again.ForEach(given => Take(given));
    }

    bool IsPossible(ActionData action, out string fault)
    {
        fault = $"Side {action.Side} can't play card {action.CardCode} at {action.Position}.";
        return action.Position is { x: < MapData.X_SIZE, y: < MapData.Y_SIZE }
            && (HeroicCardsHelper.IsSpecialCodeForHeroes(action.CardCode) || DeckOf(action.Side).AvailableCards.Any(card => card.Code == action.CardCode));
    }

    DeckManager DeckOf(ActorSide side) => battle.GetCardManagerBySide(side).DeckMgr;
}
