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
            "3:0 at 2302, aba1d17a612f8a13", "0:3 at 3026, f7b2e7c43e1e4959", "3:0 at 2346, 3c80a1636ac8430f", "0:3 at 3230, 6d010a8f2e0e149d",
            "3:0 at 1524, 2c926495519c314a", "3:0 at 2359, 9536e273471b862a", "3:0 at 2911, 20b29975e8044868", "3:0 at 3575, ace9b607a646590b",
            "3:0 at 1345, c7f37715e97ab9dd", "0:0 at 4800, 37b067f59e34c06a", "0:1 at 3600, 32e1a951f2c25099", "0:3 at 2790, 7e0d88e90731e7b8",
        ],
        [33] = ["3:0 at 2281, 49b350db0d739879", "0:3 at 3026, f7b2e7c43e1e4959", "3:0 at 2165, a973cf88ced1b651", "0:3 at 3230, 6d010a8f2e0e149d"],
        [32] = ["3:0 at 2281, 49b350db0d739879", "0:3 at 3026, f7b2e7c43e1e4959", "3:0 at 2165, a973cf88ced1b651", "0:3 at 3230, 6d010a8f2e0e149d"],
        [31] = ["3:0 at 2281, 49b350db0d739879", "0:3 at 3026, f7b2e7c43e1e4959", "3:0 at 1557, 18f60013275765e0", "0:3 at 3230, 6d010a8f2e0e149d"],
        [30] = ["3:0 at 2281, 5898d1f490bd6aa9", "0:3 at 3026, f7b2e7c43e1e4959", "3:0 at 1557, 3c03454cb04796c3", "0:3 at 3230, 6d010a8f2e0e149d"],
        [29] = ["3:0 at 2196, b200bb258ec3560c", "0:1 at 3600, 8a2d50e2b7b84dc", "1:2 at 4673, aae6fd5eb184570c", "0:3 at 2183, 9bc55b55625f3cde"],
        [28] = ["3:0 at 2196, b200bb258ec3560c", "0:1 at 3600, 8a2d50e2b7b84dc", "1:2 at 4673, aae6fd5eb184570c", "0:3 at 2183, 9bc55b55625f3cde"],
        [27] = ["3:0 at 1623, c2df6fe54f0bef0d", "0:1 at 3600, 8a2d50e2b7b84dc", "1:0 at 3600, 3e2a6a2b8bc98733", "0:3 at 2183, 9bc55b55625f3cde"],
        [26] = ["3:0 at 1623, c2df6fe54f0bef0d", "0:1 at 3600, 8a2d50e2b7b84dc", "1:0 at 3600, 3e2a6a2b8bc98733", "0:3 at 2183, 9bc55b55625f3cde"],
        [25] = ["3:0 at 1623, c2df6fe54f0bef0d", "0:1 at 3600, ada7e864c2f7bd3c", "1:0 at 3600, 358ff30a56a1b0cc", "0:3 at 2141, 66daec2882af36ba"],
        [24] = ["3:0 at 1626, 8a5df268ec52dfe7", "0:1 at 3600, 44e7be954434ec39", "1:0 at 3600, b6098befa4f0ff38", "0:3 at 2163, 7f34a9652e310a91"],
        [23] = ["3:0 at 1626, 8a5df268ec52dfe7", "0:1 at 3600, 44e7be954434ec39", "1:0 at 3600, 70e466b116df67a7", "0:3 at 2163, 7f34a9652e310a91"],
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
        var player = new PlayerBattleData { player_lvl = 1, ai_version = rules, seed = chance.Next(1, 1000), t = Hull, tl = 1, la = Hand, lal = 1, ra = Lamp, ral = 1 };
        int[] cards = [.. Enumerable.Range(FirstCard, Fighters.Cast.Length)];
        chance.Shuffle(cards);
        player.SetDeck([.. cards.Take(6).Append(Mirror).Append(Wedge).Select(code => new CardData(code, 1))]);
        return player;
    }

    static CardTable Cards()
    {
        var cards = new JsonMap();
        foreach (var (name, _) in Fighters.Cast)
            cards[$"{FirstCard + cards.Count}"] = Card(name, cost: 2 + cards.Count % 3, count: 1 + cards.Count % 4);
        cards[$"{Mirror}"] = new JsonMap { ["Mirror"] = true, ["EnergyCost"] = 1 };
        cards[$"{Wedge}"] = Card("walker", cost: 4, count: 2);
        cards.Map($"{Wedge}")!["DeployFunc"] = "wedge";
        return new(cards, []);
    }

    static JsonMap Card(string actor, int cost, int count) => new()
    {
        ["ActorCode"] = Battlefield.FirstCode + Array.FindIndex(kinds, kind => kind.Name == actor),
        ["EnergyCost"] = cost,
        ["SummonNumber"] = count,
    };
}
