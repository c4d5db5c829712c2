/*
 * Checks how a battle keeps step with a server that confirms ticks and hands out numbered
 * commands. Room plays the server: its methods raise the events that a battle listens to, and
 * Heard collects what the battle sends back. Enter joins a battle and starts it through
 * onBattleChanged, and Run then executes ticks until the battle has to wait. The tests take turns
 * with Ok or Update and Run, and look at the tick reached or at Heard.
 */
namespace Vorrak.Tests;

public class RealtimeBattleManagerTests
{
    readonly Room room = new();

    sealed class Room : IBattleRoom
    {
        public readonly List<string> Heard = [];

        public event Action<onBattleChangedStruct>? onBattleChanged;
        public event Action<onBattleUpdatedStruct>? onBattleUpdated;
        public event Action<onBattleOkStruct>? onBattleOk;

        public void Change(onBattleChangedStruct data) => onBattleChanged?.Invoke(data);
        /// <summary>
        /// Confirms a tick; n is the number of the last command that the battle should have by
        /// then.
        /// </summary>
        public void Ok(int tick, int n) => onBattleOk?.Invoke(new() { ts = tick, n = n });
        /// <summary>
        /// With room left at 0 the battle with number 7 still takes the commands, while those for
        /// room 8 are ignored.
        /// </summary>
        public void Update(int tick, int room = 0, params (int Tick, int N)[] commands) => onBattleUpdated?.Invoke(new()
        {
            ts = tick,
            b = room,
            actions = [.. commands.Select(c => new BattleActionStruct { t = c.Tick, n = c.N, s = "b",
            a = ActionsManager.GetActionStringified(1, 1, default) })],
        });

        public void VorrakSync(int battle_id, long last_ts, long actions_ts, List<string> _actions) => Heard.Add($"sync {last_ts}");
        /// <summary>
        /// Single throws unless exactly one command is sent.
        /// </summary>
        public void VorrakAsync(int battle_id, long last_ts, long actions_ts, List<string> _actions) => Heard.Add($"async {actions_ts} {_actions.Single()}");
        public void SendInBattleMessageFromUser(string? from, int battle_id, int emoji, bool disconnect, int squad_Id, string? displayName, string? xboxId) =>
            Heard.Add($"{from} {emoji}");
    }

    /// <summary>
    /// The deck has the codes from 150001 on, each at level 1; an empty squad name means no squad.
    /// </summary>
    static PlayerBattleData Player(string squad = "", int cards = 8)
    {
        var player = new PlayerBattleData { player_lvl = 9, ai_version = BattleContext.NewestRules, squad = squad == "" ? null : new() { name = squad } };
        player.SetDeck([.. Enumerable.Range(150001, cards).Select(code => new CardData(code, 1))]);
        player.SetHero(BotCardsDecks.GetHeroForLevel(1));
        return player;
    }

    static onBattleChangedStruct Start(string redSquad = "", int redCards = 8) => new()
    {
        battleId = 7,
        blue_name = "Ada",
        red_name = "Bo",
        status = EBattleStatus.BATTLE_STARTED,
        battle_options = new() { blue = Player("kites"), red = Player(redSquad, redCards) },
    };

    BattleProcessor Enter(string name, string? squad = null, onBattleChangedStruct? start = null)
    {
        var battle = new BattleProcessor(BattleContent.NewContext(), offlineMode: false, surroundings: new() { Room = room, Player = new(name, squad) });
        // An event without a listener is lost, so this has to come before Change.
        battle.BattleManager.onBattleChanged += battle.StartBattle;
        room.Change(start ?? Start());
        return battle;
    }

    static void Run(BattleProcessor battle)
    {
        // ExecuteTick gives false as soon as the battle may not go on.
        while (battle.ExecuteTick(battle.BattleManager.MaxTickAhead)) { }
    }

    /// <summary>
    /// The name comes first: Bo plays red although he is given blue's squad, kites. Cy has no part
    /// in the battle and watches, from red's side if red has his squad, and from blue's if he has
    /// none or a third one.
    /// </summary>
    [Theory]
    [InlineData("Ada", null, "", ActorSide.b, false)]
    [InlineData("Bo", "kites", "", ActorSide.r, false)]
    [InlineData("Cy", null, "moths", ActorSide.b, true)]
    [InlineData("Cy", "moths", "moths", ActorSide.r, true)]
    [InlineData("Cy", "larks", "moths", ActorSide.b, true)]
    public void The_player_sees_the_battle_from_the_own_side_and_others_from_their_squads(string name, string? squad, string redSquad,
        ActorSide side, bool watches)
    {
        var manager = Enter(name, squad, Start(redSquad)).BattleManager;
        Assert.Equal((side, watches, 7), (manager.Side, manager.Spectator, manager.BattleId));
    }

    [Fact]
    public void A_battle_with_too_small_a_deck_never_starts() => Assert.False(Enter("Ada", start: Start(redCards: 5)).BattleStarted);

    [Fact]
    public void The_battle_runs_a_little_ahead_of_what_the_server_confirms()
    {
        var battle = Enter("Ada");
        Run(battle);
        Assert.Equal(0, battle.AIInst.CurrentTick);
        room.Ok(10, 0);
        Run(battle);
        // That is 160 ticks beyond the confirmed 10; before the first Ok the battle stood at 0.
        Assert.Equal(170, battle.AIInst.CurrentTick);
        Assert.Equal(10, battle.GetApprovedTick());
    }

    [Fact]
    public void A_late_command_takes_the_battle_back_where_it_waits_for_the_server()
    {
        var battle = Enter("Ada");
        room.Ok(50, 0);
        Run(battle); // which leaves a checkpoint at the confirmed tick
        room.Heard.Clear();

        // 50 + 160 ticks have run, 0 to 209, so a command for 209 comes just too late. The battle
        // returns to its checkpoint at 50 and stays there, asking once for a sync, until Ok
        // confirms command 1; then it runs to 60 + 160 = 220.
        room.Update(60, commands: (209, 1)); // the last one that has run

        Assert.Equal(50, battle.AIInst.CurrentTick);
        Run(battle);
        Assert.Equal(50, battle.AIInst.CurrentTick);
        Assert.Equal(["sync 50"], room.Heard);
        room.Ok(60, 1);
        Run(battle);
        Assert.Equal(220, battle.AIInst.CurrentTick);
    }

    [Fact]
    public void Missing_commands_are_asked_for_and_words_for_other_battles_ignored()
    {
        var battle = Enter("Ada");
        room.Ok(20, 0);
        room.Heard.Clear();
        // Two commands are announced but none has come, so MaxTick stays at 20 and a sync is asked
        // for. It moves to 45 when both arrive for battle 7.
        room.Ok(40, 2);
        room.Update(90, room: 8, commands: (95, 1));
        Assert.Equal(20, battle.BattleManager.MaxTick);
        Assert.Equal(["sync 0"], room.Heard);
        room.Update(45, room: 7, commands: [(95, 1), (96, 2)]);
        Assert.Equal(45, battle.BattleManager.MaxTick);
    }

    [Fact]
    public void A_battle_that_did_not_start_while_the_server_goes_on_asks_for_a_new_start()
    {
        var missed = 0;
        var battle = new BattleProcessor(BattleContent.NewContext(), offlineMode: false, surroundings: new() { Room = room });
        battle.BattleManager.StartMissed += () => missed++;
        // Ten confirmations without a start are put up with; the eleventh raises StartMissed.
        for (var i = 0; i < 10; i++)
            room.Ok(i, 0);
        Assert.Equal(0, missed);
        room.Ok(10, 0);
        Assert.Equal(1, missed);
    }

    [Fact]
    public void A_deploy_goes_to_the_server_and_applies_when_it_comes_back()
    {
        var battle = Enter("Ada");
        room.Heard.Clear();
        battle.BattleManager.DeployCard(150001, 9, new(12345, 6789), 24, ActorSide.b);
        Assert.Equal(["async 24 A/FJAgAMBgk="], room.Heard);
        // The player's own command is not in the log yet, since it has no number from the server.
        Assert.Equal(0, battle.BattleManager.ActionsManager.MaxOrderedN);
    }
}
