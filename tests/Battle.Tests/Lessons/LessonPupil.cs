using Vantorel;

namespace Vorrak.Tests;

/// <summary>A player who does what Marigold says in a Lesson, and nothing cleverer.</summary>
sealed class LessonPupil(BattleProcessor battle, int lesson)
{
    const int Porter = 150001, TinGulls = 150002, Whirls = 150003, Deckhands = 150009, Moths = 150011, Merrygo = 150012, Cannonball = 150014, Herald = 150015,
        Flarist = 150016, Usher = 150019, Inkslingers = 150020, Pogoist = 150022, Hatpins = 150043, Saluter = 151001, Windwell = 151008, Finale = 152004,
        ColdSnap = 152006, DinnerGong = 152009, Understudies = 152014;

    const int Left = 14500, AtBridge = 14000;
    const int ThinkingTime = 20; // ticks between two cards

    // The advice is followed line by line, then again from the line that it says.
    static readonly Dictionary<int, (int Again, Advice[] Lines)> Lessons = new()
    {
        [1] = (0, [new(Porter, AtBridge), new(Inkslingers, 11000), new(Whirls, 13000)]),
        [2] = (0, [new(Deckhands, AtBridge), new(Whirls, AtBridge)]),
        [3] = (1, [new(Flarist, 9000), new(TinGulls, AtBridge), new(Moths, AtBridge)]),
        [4] = (2, [new(Windwell, 4000, 9000), new(Saluter, 10000), new(Porter, AtBridge) { Oil = 10 }, new(Merrygo, 13000),
            new(Inkslingers, 12000), new(Saluter, 10000)]),
        [5] = (0, [new(Porter, 13000), new(DinnerGong, Crowd: 3), new(Herald, 11000), new(DinnerGong, Crowd: 3)]),
        [6] = (0, [new(Pogoist, AtBridge, 9000), new(Hatpins, AtBridge, 9000)]),
        [7] = (0, [new(Usher, AtBridge), new(Usher, AtBridge), new(ColdSnap, Crowd: 1)]),
        [8] = (0, [new(Finale, Crowd: 3) { Waits = true }, new(Cannonball, AtBridge), new(Whirls, 13000), new(Understudies, Crowd: 2) { Ours = true }]),
    };

    int line;

    /// <param name="Crowd">How many must stand together for it; it goes where most do. 0 for a card that has a place.</param>
    sealed record Advice(int Card, int X = 0, int Y = Left, int Crowd = 0)
    {
        /// <summary>That much is saved up first.</summary>
        public int Oil { get; init; }

        /// <summary>Only those count who have stopped to fight.</summary>
        public bool Waits { get; init; }

        /// <summary>Our own crowd, once it is across.</summary>
        public bool Ours { get; init; }
    }

    AI World => battle.AIInst;
    CardDeployManager Cards => battle.BlueCardManager;

    /// <summary>Sails a whole Lesson without a screen.</summary>
    /// <param name="late">Seconds that the player looks on at first.</param>
    public static BattleProcessor Sail(BattleTables tables, int lesson, int late = 0)
    {
        var setup = tables.Config.GetLesson(lesson)!.Get("lua_function", "");
        var battle = new BattleProcessor(new(tables), surroundings: new() { Mode = new() { LessonCode = lesson, LessonFunction = setup } });
        var anybody = new PlayerBattleData { ai_version = BattleContext.NewestRules };
        battle.StartBattle(new() { battle_options = new() { red = anybody, blue = anybody } });
        var (pupil, log, next) = (new LessonPupil(battle, lesson), battle.BattleManager.ActionsManager, (long)late * battle.AIInst.TicksPerSecond);
        while (!battle.IsOverHere())
        {
            var now = battle.AIInst.CurrentTick;
            if (now >= next && pupil.Next() is var (card, place))
            {
                var order = DeployCommand.Write(card, level: 1, place);
                log.AddAction(RealtimeBattleManager.GetTestAction(order, now + 1, now + 1, log.MaxOrderedN + 1, ActorSide.b), now);
                pupil.Played();
                next = now + ThinkingTime;
            }
            battle.ExecuteTick(int.MaxValue);
        }
        return battle;
    }

    /// <summary>What to play now, and where; nothing while Oil or guests are missing.</summary>
    public (int Card, Int2 Place)? Next()
    {
        var lines = Lessons[lesson].Lines;
        // Whatever is not in the hand is left out.
        for (var tries = 0; tries < lines.Length && !Cards.DeckMgr.ContainsCard(lines[line].Card); tries++)
            Played();
        var advice = lines[line];
        var cost = Math.Max(advice.Oil, battle.Context.GetCardItem(advice.Card, 1)!.EnergyCost);
        return Cards.DeckMgr.ContainsCard(advice.Card) && Cards.EnergyMgr.EffectiveEnergy >= cost && PlaceFor(advice) is { } place
            ? (advice.Card, place)
            : null;
    }

    /// <summary>The card was played: on to the next line.</summary>
    public void Played()
    {
        var (again, lines) = Lessons[lesson];
        line = line + 1 < lines.Length ? line + 1 : again;
    }

    Int2? PlaceFor(Advice advice)
    {
        if (advice.Crowd == 0)
            return new(advice.X, advice.Y);
        var side = advice.Ours ? ActorSide.b : ActorSide.r;
        var crew = World.Actors.FindAll(a => a.Side == side && a.Properties.IsUnit && a.Parent == null && !a.IsMainTower() && a.HasHP());
        var best = crew.Where(a => advice.Ours ? a.Position.x > 19000 : !advice.Waits || a.Position.x < 15000 && IsFighting(a))
            .Select(a => (a.Position, Count: crew.Count(other => other.Position.GetDistanceSquared(a.Position) < 2000 * 2000)))
            .OrderByDescending(spot => spot.Count).FirstOrDefault();
        return best.Count < advice.Crowd ? null : best.Position;
    }

    static bool IsFighting(Actor actor) => actor.ActorData.NextState.LogicalState.Type() is not (StateType.Moving or StateType.Deploy);
}
