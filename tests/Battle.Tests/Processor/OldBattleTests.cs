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
            tower.BulletCode, tower.Damage, tower.AttacksAir, tower.Hitpoints = arrow, 0, true, 9000
        end
        actors[51001].InitFunc, actors[51001].ActivationEnergyCost, actors[51001].MaxTicksNotApproachingAttractor = 'man', 4, 20
        actors[1] = { Name = 'pennant', Hitpoints = 1 }
        function man(tower)
            if tower.ActorHeroData == nil then return {} end
            tower.Properties.Speed, tower.Properties.Mass, tower.Properties.BulletCode, tower.Properties.AttackRange = 50, 10, 0, 0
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
            "0:3 at 2869, aad7ec491090e831", "0:3 at 2843, 377cfa5d75c02e4f", "0:3 at 2188, dbe3f36b62a9c8ae", "1:0 at 4455, e0a7601c741f2150",
            "0:3 at 2985, da3630bf257602ee", "1:0 at 3600, a707d6533e989ae7", "0:0 at 4800, 82dd0236a0d9fbcb", "3:0 at 2069, a36fd341e3979dd6",
            "3:0 at 3548, ca3cb3f3805c08a0", "1:0 at 3600, 57ceca9b4aa52e00", "3:0 at 3759, c3e6d21b75ab7195", "1:0 at 4221, 4588164eb8edbae7",
        ],
        [33] = ["0:3 at 2885, 46e8dbb4cfd2a444", "0:3 at 2843, 377cfa5d75c02e4f", "0:3 at 2189, 715702dca2d3ae29", "1:0 at 4455, e0a7601c741f2150"],
        [32] = ["0:3 at 2885, 46e8dbb4cfd2a444", "0:3 at 2843, 377cfa5d75c02e4f", "0:3 at 2189, 715702dca2d3ae29", "1:0 at 4455, e0a7601c741f2150"],
        [31] = ["0:3 at 2885, 46e8dbb4cfd2a444", "0:3 at 2843, 377cfa5d75c02e4f", "0:3 at 2188, b2db105a84bebbee", "1:0 at 4453, 6d4fccee25b98247"],
        [30] = ["0:3 at 3245, 68b098293718773d", "0:3 at 2770, d5219c6bb11aec8", "0:3 at 2188, 7797028de3fe5be8", "1:0 at 4337, 301fbedbb1916583"],
        [29] = ["0:3 at 3341, 7a81aafa1bbcc0b9", "0:3 at 3168, c0a7e2c09fd4b3c7", "0:3 at 2227, 92677a174e7f6ade", "0:3 at 3371, 767c797f17fc3ecd"],
        [28] = ["0:3 at 3369, 45e689946acf8067", "0:3 at 3215, 77a5ee2c897e18b2", "0:3 at 2214, 90303ee88437b73d", "0:3 at 3561, aee6cd9f21ab99d2"],
        [27] = ["0:3 at 3369, 45e689946acf8067", "0:3 at 3206, e2c040a73c55e114", "0:3 at 2214, 90303ee88437b73d", "0:3 at 3563, c03dc8fea0e292b"],
        [26] = ["0:3 at 3369, 45e689946acf8067", "0:3 at 3206, e2c040a73c55e114", "0:3 at 2214, 90303ee88437b73d", "0:3 at 3563, c03dc8fea0e292b"],
        [25] = ["0:3 at 3351, ee39fdaf864a894", "0:3 at 3000, 9f88c432e0cbfc3a", "0:3 at 2214, 90303ee88437b73d", "0:3 at 3471, 9f3dd4be3d7cca52"],
        [24] = ["0:3 at 3318, d95d856b94302069", "0:3 at 3310, ebfb69db9a5898af", "0:3 at 2210, b86f82b2a8e2a1c0", "0:3 at 3345, e93cabb4ef4c6a85"],
        [23] = ["0:3 at 3340, 20ca8567fe8f3ce2", "0:3 at 3155, ad83720b9287d591", "0:3 at 2210, d97389b502087ae4", "0:3 at 3345, e93cabb4ef4c6a85"],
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
        // Half of them have Captains, the other half guests whom no card has brought.
        if (seed % 2 == 0)
            Fighters.Invite(battle.AIInst, LongestBattle, chance);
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
