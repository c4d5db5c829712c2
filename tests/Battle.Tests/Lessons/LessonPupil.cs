using Vantorel;

namespace Vorrak.Tests;

/// <summary>A player who plays each card that Marigold asks for in a Lesson, and then looks on.</summary>
sealed class LessonPupil(BattleProcessor battle, int lesson)
{
    const int Porter = 150001, TinGulls = 150002, Whirls = 150003, Deckhands = 150009, Cannonball = 150014, Flarist = 150016, Usher = 150019,
        Inkslingers = 150020, Pogoist = 150022, Hatpins = 150043, Saluter = 151001, Windwell = 151008, Finale = 152004, ColdSnap = 152006, DinnerGong = 152009;

    const int Left = 14500, AtBridge = 14000;

    static readonly Dictionary<int, Advice[]> Lessons = new()
    {
        [1] = [new(Porter, AtBridge), new(Inkslingers, 11000)],
        [2] = [new(Deckhands, AtBridge), new(Whirls, AtBridge)],
        [3] = [new(Flarist, 9000), new(TinGulls, AtBridge)],
        [4] = [new(Windwell, 4000, 9000), new(Saluter, 10000), new(Porter, AtBridge) { Oil = 10 }],
        [5] = [new(Porter, 13000), new(DinnerGong, 24000) { Crowd = 3 }],
        [6] = [new(Pogoist, AtBridge, 9000), new(Hatpins, AtBridge, 9000)],
        [7] = [new(Usher, AtBridge), new(ColdSnap, 26000) { Crowd = 1 }],
        [8] = [new(Finale, Left) { Crowd = 3 }, new(Cannonball, AtBridge)],
    };

    int line;

    /// <param name="X">Where it goes; for a card that meets a crowd, how far that may be.</param>
    sealed record Advice(int Card, int X, int Y = Left)
    {
        /// <summary>That much is saved up first.</summary>
        public int Oil { get; init; }

        /// <summary>How many must stand together for it.</summary>
        public int Crowd { get; init; }
    }

    CardDeployManager Cards => battle.BlueCardManager;

    /// <summary>Sails a whole Lesson without a screen.</summary>
    /// <param name="late">Seconds that the player looks on at first.</param>
    /// <param name="thought">Seconds that he takes before each further card.</param>
    public static BattleProcessor Sail(BattleTables tables, int lesson, int late = 0, int thought = 1)
    {
        var setup = tables.Config.GetLesson(lesson)!.Get("lua_function", "");
        var battle = new BattleProcessor(new BattleContext(tables), surroundings: new() { Mode = new() { LessonCode = lesson, LessonFunction = setup } });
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
                next = now + thought * battle.AIInst.TicksPerSecond;
            }
            battle.ExecuteTick(int.MaxValue);
        }
        return battle;
    }

    /// <summary>What to play now, and where; nothing while Oil or guests are missing, and when all is done.</summary>
    public (int Card, Int2 Place)? Next()
    {
        if (line == Lessons[lesson].Length)
            return null;
        var advice = Lessons[lesson][line];
        var cost = Math.Max(advice.Oil, battle.Context.GetCardItem(advice.Card, 1)!.EnergyCost);
        return Cards.DeckMgr.ContainsCard(advice.Card) && Cards.EnergyMgr.EffectiveEnergy >= cost && PlaceFor(advice) is { } place
            ? (advice.Card, place)
            : null;
    }

    /// <summary>The card was played: on to the next line.</summary>
    public void Played() => line++;

    Int2? PlaceFor(Advice advice)
    {
        if (advice.Crowd == 0)
            return new(advice.X, advice.Y);
        var crew = battle.AIInst.Actors.FindAll(static actor => actor is { Side: ActorSide.r, Properties.IsUnit: true } && actor.HasHP());
        return crew.Find(one => one.Position.x < advice.X
            && crew.Count(other => other.Position.GetDistanceSquared(one.Position) < 2000 * 2000) >= advice.Crowd)?.Position;
    }
}
