using static Vorrak.HeroicCardsHelper;

namespace Vorrak.Tests;

/// <summary>
/// Battles whose whole course is written down. Their cards are their own, so what designers change doesn't touch them. If one goes another way, so do
/// the replays of players: the change belongs behind a switch in <see cref="AIFixes"/>, and a row for the new version of the rules here.
/// </summary>
public class OldBattleTests
{
    const int FirstCard = 150001, Mirror = 150900, Wedge = 150901, Hull = 155001, Hand = 155002, Lamp = 155003;

    static readonly (string Name, string Differences)[] kinds =
    [
        .. Fighters.All, ("hull", "Speed = 50"), ("hand", "BulletCode = arrow, Damage = 0, AttackRange = 5000, AttacksAir = true"),
        ("lamp", "Damage = 0, HeroAbilityAvailable = true, HeroAbilityCooldown = 200, HeroAbilityFunc = 'shine'"),
    ];

    /// <summary>What cards bring: the whole cast, and what is thrown from afar.</summary>
    static readonly string[] crews = [.. Fighters.Cast.Select(fighter => fighter.Name), "shell", "log"];

    const string Script = Fighters.Script + """

        for _, tower in ipairs({ actors[51001], actors[51002] }) do
            tower.BulletCode, tower.Damage, tower.AttacksAir, tower.Hitpoints = arrow, 0, true, 3000
        end
        actors[51001].InitFunc, actors[51001].ActivationEnergyCost, actors[51001].MaxTicksNotApproachingAttractor = 'man', 4, 20
        actors[1] = { Name = 'pennant' }
        function man(tower)
            if tower.ActorHeroData == nil then return {} end
            tower.Properties.Speed, tower.Properties.Mass = 50, 10
            return { children = { { code = hand, level = 1 }, { code = lamp, level = 1 } } }
        end
        function shine(part)
            part:FireBullet(shell)
            part:Spawn(frost, 1, 0, false, false)
        end
        function deploy_attractor(code, side, position) return { { code = code, level = 1, x = position.x, y = position.y } } end
        function wedge(level, position, side)
            return { { code = walker, level = 1, x = position.x, y = position.y, tick_offset = 0 },
                { code = archer, level = 1, x = position.x, y = position.y + 900, tick_offset = 5 } }
        end
        function normal_mode() battle_processor.GameSettings.X3EnergyTick = 3600 end
        """;

    const int OldestRules = 23, Battles = 12, LongestBattle = 10_000;

    /// <summary>The battles of each version of the rules: the stars of blue and red, the last tick, and a digest of all that happened.</summary>
    static readonly Dictionary<int, string[]> courses = new()
    {
        [34] =
        [
            "0:3 at 2947, 266b1e6e6a4bfaa9", "0:0 at 4800, ffbd55de4ee9c106", "0:1 at 3600, 45ca5dcb5e4dd9e9", "0:1 at 3600, 207e2fa10821c9d3",
            "0:3 at 2472, 5a8f680f5060df1f", "3:0 at 2626, 3d12681250942d28", "1:0 at 3600, 81a5bfada6ca8bbc", "0:0 at 4800, eb258a0199b714a4",
            "3:2 at 2807, fe8086141af05f3", "0:1 at 3759, 581c8876cdb02d46", "1:3 at 4290, 1a25d5a97993ceda", "0:3 at 2342, 7eb5c1e51cd699d7",
        ],
        [33] = ["0:3 at 2912, e3488d3d80758b77", "0:0 at 4800, ffbd55de4ee9c106", "0:1 at 3600, 3e4b4ced3ae4bb9", "0:1 at 3600, 207e2fa10821c9d3"],
        [32] = ["0:3 at 2912, e3488d3d80758b77", "0:0 at 4800, ffbd55de4ee9c106", "0:1 at 3600, 3e4b4ced3ae4bb9", "0:1 at 3600, 207e2fa10821c9d3"],
        [31] = ["0:3 at 2912, e3488d3d80758b77", "0:0 at 4800, ffbd55de4ee9c106", "0:1 at 3600, ca3e303458fcbeea", "0:1 at 3600, 207e2fa10821c9d3"],
        [30] = ["0:3 at 2912, e172cc022a4a2e50", "0:0 at 4800, 3c35c6eefdf136e1", "0:1 at 3600, 6ea1acad3d104df4", "0:1 at 3600, d57ea0a37fe23eaa"],
        [29] = ["0:3 at 3129, e339ecb2971e19dd", "0:0 at 4800, 2800b6c055fd4d1d", "0:1 at 3600, 274e7ba3c5bc43e2", "0:0 at 4800, e8e8180f05a23042"],
        [28] = ["0:3 at 3129, e339ecb2971e19dd", "0:0 at 4800, 2800b6c055fd4d1d", "0:1 at 3600, 274e7ba3c5bc43e2", "0:0 at 4800, e8e8180f05a23042"],
        [27] = ["0:3 at 3129, e339ecb2971e19dd", "0:0 at 4800, 2800b6c055fd4d1d", "0:1 at 3600, 274e7ba3c5bc43e2", "0:0 at 4800, def2eca5d2d758df"],
        [26] = ["0:3 at 3129, e339ecb2971e19dd", "0:0 at 4800, 2800b6c055fd4d1d", "0:1 at 3600, 274e7ba3c5bc43e2", "0:0 at 4800, def2eca5d2d758df"],
        [25] = ["0:3 at 3128, 6de846383151ad89", "0:0 at 4800, a70a6b5b354420fc", "0:1 at 3600, 67782206692bc827", "0:0 at 4800, def2eca5d2d758df"],
        [24] = ["0:3 at 3133, 81d03c764c58889e", "0:0 at 4800, eb795c768cc76cec", "0:1 at 3600, 15d2813ce929a59d", "0:0 at 4800, abf87a0d457507c"],
        [23] = ["0:3 at 3133, 6519c24239b13545", "0:0 at 4800, daa68062c21781b5", "0:1 at 3600, 15d2813ce929a59d", "0:0 at 4800, abf87a0d457507c"],
    };

    public static TheoryData<int> Versions => [.. Enumerable.Range(OldestRules, BattleContext.NewestRules - OldestRules + 1)];

    [Theory]
    [MemberData(nameof(Versions))]
    public void Old_battles_end_as_they_did(int rules)
    {
        var course = courses.GetValueOrDefault(rules, []);
        var now = Enumerable.Range(1, course.Length == 0 ? Battles : course.Length).Select(seed => Fight(seed, rules)).ToArray();
        Assert.True(course.SequenceEqual(now), $"[{rules}] = [\"{string.Join("\", \"", now)}\"],");
    }

    static string Fight(int seed, int rules)
    {
        var chance = new MersenneTwister((uint)seed);
        var battle = new BattleProcessor(new Battlefield(kinds, Script, scripts => new(scripts, Cards())).Context);
        battle.Context.Constants.heroes_in_deck = seed % 2;
        battle.StartBattle(new() { battle_options = new() { blue = Player(rules, chance), red = Player(rules, chance) } });
        var course = new StateHash();
        while (!battle.IsOverHere())
        {
            if (battle.AIInst.CurrentTick % 10 == 5)
                Order(battle, (ActorSide)chance.Next(1, 3), chance);
            Assert.True(battle.ExecuteTick(LongestBattle), "It never ends.");
            // What players see, and no more: what a battle remembers besides may be kept otherwise one day.
            foreach (var actor in battle.AIInst.Actors)
            {
                course.Add(actor.Properties.ActorCode);
                course.Add(actor.Position);
                course.Add(actor.ActorData.HP);
                course.Add(actor.ActorData.HeroAbilityReadyIn);
            }
            course.Add(battle.BlueCardManager.EnergyMgr.Energy);
            course.Add(battle.RedCardManager.EnergyMgr.Energy);
        }
        return $"{battle.AIInst.GetStarsBySide(ActorSide.b)}:{battle.AIInst.GetStarsBySide(ActorSide.r)} at {battle.AIInst.CurrentTick}, {course.Value:x}";
    }

    /// <summary>Plays whatever lies in the hand wherever it comes down, paid or not, and leads the Captain as wildly.</summary>
    static void Order(BattleProcessor battle, ActorSide side, MersenneTwister chance)
    {
        var hand = battle.GetCardManagerBySide(side).DeckMgr;
        int[] codes = [hand.Card1.Code, hand.Card2.Code, hand.Card3.Code, hand.Card4.Code, ActivateHeroCode, AttractorCode, AbilityCode];
        var order = ActionsManager.GetActionStringified(codes[chance.Next(codes.Length)], 1, new(chance.Next(1000, 31000), chance.Next(1000, 17000)));
        battle.BattleManager.OfflineSync(battle.AIInst.CurrentTick + 1, order, side);
    }

    static PlayerBattleData Player(int rules, MersenneTwister chance)
    {
        var player = new PlayerBattleData { player_lvl = 1, ai_version = rules, seed = chance.Next(1, 1000) };
        player.SetHero([new(Hull, 1), new(Hand, 1), new(Lamp, 1)]);
        int[] cards = [.. Enumerable.Range(FirstCard, crews.Length)];
        chance.Shuffle(cards);
        player.SetDeck([.. cards.Take(6).Append(Mirror).Append(Wedge).Select(code => new CardData(code, 1))]);
        return player;
    }

    static CardTable Cards()
    {
        var cards = new JsonMap();
        foreach (var crew in crews)
            cards[$"{FirstCard + cards.Count}"] = Card(crew, cost: 2 + cards.Count % 3, count: 1 + cards.Count % 4, anywhere: cards.Count % 5 > 2);
        cards[$"{Mirror}"] = new JsonMap { ["Mirror"] = true, ["EnergyCost"] = 1 };
        cards[$"{Wedge}"] = Card("walker", cost: 4, count: 2, anywhere: false);
        cards.Map($"{Wedge}")!["DeployFunc"] = "wedge";
        return new(cards, []);
    }

    static JsonMap Card(string actor, int cost, int count, bool anywhere) => new()
    {
        ["ActorCode"] = Battlefield.FirstCode + Array.FindIndex(kinds, kind => kind.Name == actor),
        ["EnergyCost"] = cost,
        ["SummonNumber"] = count,
        ["DeployInterval"] = cost,
        ["CanDeployOnEnemySide"] = anywhere,
    };
}
