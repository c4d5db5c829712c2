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
            "3:0 at 2536, 558e55573e609e66", "3:0 at 2257, bf4ae4ada00ac801", "0:3 at 3663, 7bc33d7c5986fd3", "0:0 at 4800, 55bedc2063d7b645",
            "3:0 at 3031, 898a089199f6034d", "0:3 at 2491, d174f8ff20a5e30e", "0:3 at 4094, 31bb032751c5eb46", "3:0 at 3309, 77de58d4c7f4cf1e",
            "3:0 at 1746, 2c3f221c1cb493e0", "0:1 at 3600, 3f34756a861a7d01", "3:0 at 2248, a674273b6306583", "0:1 at 4182, 62de11e931de54f5",
        ],
        [33] = ["3:0 at 2536, 558e55573e609e66", "3:0 at 2257, bf4ae4ada00ac801", "0:0 at 4800, 5b0792f2953339b5", "0:0 at 4800, 55bedc2063d7b645"],
        [32] = ["3:0 at 2536, 558e55573e609e66", "3:0 at 2257, bf4ae4ada00ac801", "0:0 at 4800, 5b0792f2953339b5", "0:0 at 4800, 55bedc2063d7b645"],
        [31] = ["3:0 at 2536, 558e55573e609e66", "3:0 at 2257, b9e9487fb675ecbd", "0:0 at 4800, 5b0792f2953339b5", "0:0 at 4800, 1ce94cf975def7d1"],
        [30] = ["3:0 at 2696, 81e4f6b764bb818b", "3:0 at 2257, d6fb6cebf36756df", "0:0 at 4800, 70a00fb417a5c9a0", "1:0 at 3942, 6757ca84a304cfb7"],
        [29] = ["2:0 at 3600, b6dbcfd11c90b9a", "3:0 at 2330, 6cfdc2995cb6bfc8", "0:3 at 3551, 9ce87582956b32c4", "0:0 at 4800, c545d915ecb57f48"],
        [28] = ["2:0 at 3600, 61fe05b530c38e6b", "3:0 at 3164, 507e0a637b2f38b1", "0:0 at 4800, 1a3caeadc3d4c683", "0:0 at 4800, d0c52b6de00041e3"],
        [27] = ["2:0 at 3600, 61fe05b530c38e6b", "3:0 at 2259, b0aa71bc5d894cfe", "0:0 at 4800, 1a3caeadc3d4c683", "0:0 at 4800, b575d4a7ffa6c4e1"],
        [26] = ["2:0 at 3600, 61fe05b530c38e6b", "3:0 at 2259, b0aa71bc5d894cfe", "0:0 at 4800, 1a3caeadc3d4c683", "0:0 at 4800, b575d4a7ffa6c4e1"],
        [25] = ["2:0 at 3600, 61fe05b530c38e6b", "3:0 at 2581, f536c0648f88a9c7", "0:3 at 4393, a51b461923a907d6", "0:0 at 4800, e353d392467ea1b8"],
        [24] = ["3:0 at 3270, 488f5b4bc5995123", "3:0 at 2150, 9cfd5e5840462533", "0:3 at 3515, 3cd16a13deb65651", "1:0 at 3839, e77709fb4666af96"],
        [23] = ["3:0 at 3274, d908e019a36b07a8", "3:0 at 2150, 9cfd5e5840462533", "0:3 at 3515, 4709481774f0ca42", "1:0 at 3887, 763874e1f5d5894b"],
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
