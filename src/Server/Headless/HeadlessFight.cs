/*
 * Plays one battle without a screen, from the server's first description of it to the confirmed
 * end. The constructor hooks the battle to the player's messages and sets up the processor and the
 * bot; Run then loops over listening, simulating and letting the bot deploy cards. Messages come
 * in through Take, which turns them into the room's events, and go out through Say. Take runs
 * inside the player's own Listen or Await, so the loop hears the server only while it listens. Run
 * serves once, since it unhooks Take at its end.
 */
namespace Vantorel;

/// <summary>A battle in a room of the server, as the machine of a <see cref="HeadlessPlayer"/> has it.</summary>
public sealed class HeadlessFight : IBattleRoom
{
    /// <summary>Ticks that the machine runs ahead of the last confirmed one, about as far as a player's.</summary>
    const int Lead = 5;

    /// <summary>Whoever hears nothing for so long asks again.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.5);

    readonly HeadlessPlayer player;
    readonly Bot bot;
    long sent;

    public HeadlessFight(HeadlessPlayer player, BattleTables tables, onBattleChangedStruct battle)
    {
        this.player = player;
        Processor = new(new BattleContext(tables), battle.battleId, offlineMode: false,
            surroundings: new() { Room = this, Player = new(player.Rules.User.userName, null) });
        // Both subscriptions come before InitBattleWithChanges, so that nothing raised during it
        // is missed.
        Processor.BattleManager.onBattleChanged += Processor.StartBattle;
        player.Received += Take;
        Processor.BattleManager.InitBattleWithChanges(battle);
        var side = Processor.BattleManager.Side;
        var feats = new BattleAchievementsHelper(player.Rules, tables.Actors);
        var offers = feats.FillGetEpicOfferCards(battle.battle_options.Of(side.Opponent()));
        Processor.Goals = new(Processor.AIInst, Processor.BackupManager, side, feats.Achievements, offers);
        bot = new(Processor, side);
    }

    public event Action<onBattleChangedStruct>? onBattleChanged;
    public event Action<onBattleUpdatedStruct>? onBattleUpdated;
    public event Action<onBattleOkStruct>? onBattleOk;

    public BattleProcessor Processor { get; }

    /// <summary>Fights until the server has confirmed the end.</summary>
    public void Run()
    {
        var (world, manager, cards) = (Processor.AIInst, Processor.BattleManager, Processor.GetCardManagerBySide(bot.Side));
        // What is on its way to the server is spent already.
        cards.CommandArrived += (_, cost) => cards.EnergyMgr.FreeReservedEnergy(cost);
        // Set by the check that ends the loop, and handed to EndBattle below.
        int end;
        while (!Processor.IsOverForGood(out end))
        {
            // False means half a second of silence, not a lost connection, which Listen mends
            // itself.
            if (!player.Listen(Patience))
                manager.Sync();
            // With MaxTick at 100, no tick is begun once CurrentTick has reached 105.
            while (world.CurrentTick < manager.MaxTick + Lead && !Processor.IsOverHere() && Processor.ExecuteTick(manager.MaxTickAhead)) { }
            foreach (var (code, level, point) in bot.Decide(cards, world.CurrentTick))
            {
                // Energy is held back from the moment of deploying until CommandArrived frees it;
                // codes special to heroes reserve none.
                if (!HeroicCardsHelper.IsSpecialCodeForHeroes(code))
                    cards.ReserveEnergy(cards.GetEnergyCost(new(code, level)));
                manager.DeployCard(code, level, point, Processor.MinTickForNewAction(), bot.Side);
            }
        }
        world.EndBattle(end);
        Processor.SaveActionsForStats(manager.ActionsManager.ActionsByTick.Values.SelectMany(tick => tick));
        manager.Clear();
        // The player outlives the fight, and a later battle's messages would otherwise reach this
        // one too.
        player.Received -= Take;
    }

    void IBattleRoom.VorrakSync(int battle_id, long last_ts, long actions_ts, List<string> _actions) =>
        Say(LinkCommands.SYNC, battle_id, last_ts, actions_ts, _actions);

    void IBattleRoom.VorrakAsync(int battle_id, long last_ts, long actions_ts, List<string> _actions) =>
        Say(LinkCommands.ASYNC, battle_id, last_ts, actions_ts, _actions);

    void IBattleRoom.SendInBattleMessageFromUser(string? from, int battle_id, int emoji, bool disconnect, int squad_Id, string? displayName, string? xboxId) { }

    /// <summary>
    /// Both kinds of message share one counter, so the first has cid 1; only ASYNC goes out as
    /// fast.
    /// </summary>
    void Say(string command, int battle, long last, long tick, List<string> actions) => player.Tell(LinkMessage.Command(command, new()
    {
        ["bid"] = battle,
        ["lt"] = last,
        ["at"] = tick,
        ["cid"] = ++sent,
        ["a"] = actions.ToList<object?>(),
    }, fast: command == LinkCommands.ASYNC));

    /// <summary>
    /// Other messages are passed over. The player sets Battle before it raises Received, so the
    /// value is there when BATTLE_CHANGED arrives.
    /// </summary>
    void Take(LinkMessage message)
    {
        var values = message.Values;
        if (message.Name == LinkCommands.OK)
            onBattleOk?.Invoke(new() { ts = values.Get("t", 0L), n = values.Get("n", 0) });
        else if (message.Name == LinkCommands.UP)
            onBattleUpdated?.Invoke(new() { ts = values.Get("t", 0L), b = values.Get("b", -1), actions = Json.To<List<BattleActionStruct>>(values["a"]) });
        else if (message.Name == LinkCommands.BATTLE_CHANGED)
            onBattleChanged?.Invoke(player.Battle!.Value);
    }
}
