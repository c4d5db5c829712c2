/*
 * Fights battles from fixed seeds under each version of the rules and compares their stars, last
 * tick and digest with the written rows. Fight makes the cards, decks, guests and commands of a
 * battle from its seed, feeds in a command now and then, and hashes what players can see after
 * each tick. One random generator serves all of these, so the order of its calls is part of each
 * result. Cards, kinds and script are shared by the versions, and a change to them can move
 * battles in each row.
 */
using static Vorrak.HeroicCardsHelper;

namespace Vorrak.Tests;

/// <summary>
/// Battles whose whole course is written down. Their cards are their own, so what designers change doesn't touch them. If one goes another way, so do
/// the replays of players: the change belongs behind a switch in <see cref="AIFixes"/>, and a row for the new version of the rules here.
/// </summary>
public class OldBattleTests
{
    /// <summary>
    /// Cards for the crews are numbered upwards from FirstCard. Mirror and Wedge lie far above, out
    /// of reach of that count.
    /// </summary>
    const int FirstCard = 150001, Mirror = 150900, Wedge = 150901, Hull = 155001, Hand = 155002, Lamp = 155003;

    /// <summary>
    /// Order matters here: an actor's code is Battlefield.FirstCode plus its place in this list,
    /// and codes go into the digest. New kinds belong at the end.
    /// </summary>
    static readonly (string Name, string Differences)[] kinds =
    [
        .. Fighters.All, ("hull", "Speed = 50"), ("hand", "BulletCode = arrow, Damage = 0, AttackRange = 5000, AttacksAir = true"),
        ("lamp", "Damage = 0, HeroAbilityAvailable = true, HeroAbilityCooldown = 200, HeroAbilityFunc = 'shine'"),
    ];

    /// <summary>What cards bring: the whole cast, and what is thrown from afar.</summary>
    static readonly string[] crews = [.. Fighters.Cast.Select(fighter => fighter.Name), "shell", "log"];

    /// <summary>
    /// Follows on from the fighters' script and uses their names as codes. The towers shoot arrows
    /// without damage of their own. When tower 51001 has hero data, man takes its arrows away,
    /// gives it speed and adds hand and lamp as children; without hero data it adds nothing. wedge
    /// puts an archer 900 behind the walker in y and five ticks later.
    /// </summary>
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

    /// <summary>
    /// Battles is how many are fought for a version that has no row yet. LongestBattle limits the
    /// ticks and also sets how long guests keep coming.
    /// </summary>
    const int OldestRules = 23, Battles = 12, LongestBattle = 10_000;

    /// <summary>The battles of each version of the rules: the stars of blue and red, the last tick, and a digest of all that happened.</summary>
    static readonly Dictionary<int, string[]> courses = new()
    {
        [35] =
        [
            "3:0 at 2543, 5a5020a7d5102fc6", "3:0 at 2257, 99b2d48cd84d8efe", "0:3 at 3862, bcf7d6d7c5f287f9", "0:0 at 4800, 1cf70b433ecff331",
            "3:0 at 2951, b691b40c90f3081a", "0:3 at 2491, 72f0d238200891f7", "0:3 at 4164, cbbfbbcdfeef0f03", "3:0 at 3309, c2de1e267145d05a",
            "3:0 at 1747, 73b50b1aae891586", "0:1 at 3600, bc83037cd3e958bd", "3:0 at 2283, 34c1025ad3650923", "0:1 at 4182, f2525f456ce965e1",
        ],
        [34] =
        [
            "3:0 at 2580, 7fed62a279569d74", "3:0 at 2257, b120beab94a6e96a", "0:3 at 3862, bcf7d6d7c5f287f9", "0:0 at 4800, 1cf70b433ecff331",
            "3:0 at 2891, 84b9f30f13f9bd53", "0:3 at 2491, 72f0d238200891f7", "0:3 at 4160, 213b888638e894c0", "3:0 at 3309, 4319989fa9b3ca3a",
            "3:0 at 1747, 73b50b1aae891586", "0:1 at 3600, aba1c49975c656e9", "3:0 at 2283, 34c1025ad3650923", "0:1 at 4182, 273a3ae05801670b",
        ],
        [33] = ["3:0 at 2580, 7fed62a279569d74", "3:0 at 2257, b120beab94a6e96a", "0:3 at 3706, 8e3dc360fe3a6b8e", "0:0 at 4800, 1cf70b433ecff331"],
        [32] = ["3:0 at 2580, 7fed62a279569d74", "3:0 at 2257, b120beab94a6e96a", "0:3 at 3706, 8e3dc360fe3a6b8e", "0:0 at 4800, 1cf70b433ecff331"],
        [31] = ["3:0 at 2580, 7fed62a279569d74", "3:0 at 2257, a1ce7b5ecc5153db", "0:3 at 3706, 8e3dc360fe3a6b8e", "0:0 at 4800, c610d1fadd700c8a"],
        [30] = ["3:0 at 2740, fb4358bd5b91f4f8", "3:0 at 2257, 2d4074ee9eb8bbc9", "0:0 at 4800, dc054d42514c2cd5", "1:0 at 3942, 9b7c30f9b725a530"],
        [29] = ["2:0 at 3600, 382c878ddb7e8eaa", "3:0 at 2330, 5350c4e2714aaf3f", "0:0 at 4800, b5ceec0a70c31cf9", "0:0 at 4800, 33407cf7fb75200b"],
        [28] = ["2:0 at 3600, 946f31efa8dd210", "3:0 at 3164, 2b342dc5ad68bd28", "0:0 at 4800, f04c824754fea6c5", "0:0 at 4800, c77f03f2e3e28cfb"],
        [27] = ["2:0 at 3600, 946f31efa8dd210", "3:0 at 2259, 4993277c3f08c4ef", "0:0 at 4800, f04c824754fea6c5", "0:0 at 4800, b2a58328f76147d3"],
        [26] = ["2:0 at 3600, 946f31efa8dd210", "3:0 at 2259, 4993277c3f08c4ef", "0:0 at 4800, f04c824754fea6c5", "0:0 at 4800, b2a58328f76147d3"],
        [25] = ["2:0 at 3600, 946f31efa8dd210", "3:0 at 2581, 4eb3093159889fca", "0:0 at 4800, 58537d6290aba602", "0:0 at 4800, 1a75dddbbb9778e4"],
        [24] = ["1:0 at 3600, 6fb654009eda4af", "3:0 at 2150, 78ca28e6afab641d", "0:3 at 3852, cb4bb4379ebf49f6", "1:0 at 3839, f954d3607e84571b"],
        [23] = ["1:0 at 3600, e75846c09bfd6a98", "3:0 at 2150, 78ca28e6afab641d", "0:3 at 3852, 492393acb18094cc", "1:0 at 3887, 55532013a716f44f"],
    };

    /// <summary>
    /// Both ends are included: from 23 to 35 there are 13 versions. Raising NewestRules adds a case
    /// here without further change.
    /// </summary>
    public static TheoryData<int> Versions => [.. Enumerable.Range(OldestRules, BattleContext.NewestRules - OldestRules + 1)];

    [Theory]
    [MemberData(nameof(Versions))]
    public void Old_battles_end_as_they_did(int rules)
    {
        // A version without a row gets an empty one, which can't match the battles fought for it.
        // The test then fails, and its message is the row to be written above.
        var course = courses.GetValueOrDefault(rules, []);
        // Seeds count from 1, so the third entry of a row belongs to seed 3. Short rows fight only
        // as many battles as they have entries.
        var now = Enumerable.Range(1, course.Length == 0 ? Battles : course.Length).Select(seed => Fight(seed, rules)).ToArray();
        Assert.True(course.SequenceEqual(now), $"[{rules}] = [\"{string.Join("\", \"", now)}\"],");
    }

    static string Fight(int seed, int rules)
    {
        var chance = new MersenneTwister((uint)seed);
        var battle = new BattleProcessor(new Battlefield(kinds, Script, scripts => new(scripts, Cards())).Context);
        // Odd seeds get Captains and even ones don't. This has to be set before StartBattle makes
        // the towers.
        battle.Context.Constants.heroes_in_deck = seed % 2;
        // Blue is drawn before red from the same generator. Swapping the two would exchange their
        // decks and so change the course of the battle.
        battle.StartBattle(new() { battle_options = new() { blue = Player(rules, chance), red = Player(rules, chance) } });
        // Half of them have Captains, the other half guests whom no card has brought.
        if (seed % 2 == 0)
            Fighters.Invite(battle.AIInst, LongestBattle, chance);
        var course = new StateHash();
        while (!battle.IsOverHere())
        {
            // Commands come at ticks 5, 15, 25 and so on. The side is drawn as 1 or 2, blue or
            // red, as the upper bound is left out.
            if (battle.AIInst.CurrentTick % 10 == 5)
                Order(battle, (ActorSide)chance.Next(1, 3), chance);
            // ExecuteTick returns false once the limit is reached, so a battle that finds no end
            // fails here and doesn't loop for ever.
            Assert.True(battle.ExecuteTick(LongestBattle), "It never ends.");
            // What players see, and no more: what a battle remembers besides may be kept otherwise one day.
            foreach (var actor in battle.AIInst.Actors)
            {
                // The digest depends on which values are added and on the order of actors in the
                // list, so adding one more value here makes the written rows useless.
                course.Add(actor.Properties.ActorCode);
                course.Add(actor.Position);
                course.Add(actor.ActorData.HP);
                course.Add(actor.ActorData.HeroAbilityReadyIn);
            }
            course.Add(battle.BlueCardManager.EnergyMgr.Energy);
            course.Add(battle.RedCardManager.EnergyMgr.Energy);
        }
        // The x format drops leading zeros, which is why some digests have 15 digits and not 16.
        return $"{battle.AIInst.GetStarsBySide(ActorSide.b)}:{battle.AIInst.GetStarsBySide(ActorSide.r)} at {battle.AIInst.CurrentTick}, {course.Value:x}";
    }

    /// <summary>Plays whatever lies in the hand wherever it comes down, paid or not, and leads the Captain as wildly.</summary>
    static void Order(BattleProcessor battle, ActorSide side, MersenneTwister chance)
    {
        var hand = battle.GetCardManagerBySide(side).DeckMgr;
        // The four cards in the hand share the draw with three special codes, so about three
        // commands in seven concern the Captain or the attractor.
        int[] codes = [hand.Card1.Code, hand.Card2.Code, hand.Card3.Code, hand.Card4.Code, ActivateHeroCode, AttractorCode, AbilityCode];
        var order = ActionsManager.GetActionStringified(codes[chance.Next(codes.Length)], 1, new(chance.Next(1000, 31000), chance.Next(1000, 17000)));
        // Meant for the coming tick, the command is never late. One for a tick already gone would
        // send the battle back to a checkpoint.
        battle.BattleManager.OfflineSync(battle.AIInst.CurrentTick + 1, order, side);
    }

    static PlayerBattleData Player(int rules, MersenneTwister chance)
    {
        var player = new PlayerBattleData { player_lvl = 1, ai_version = rules, seed = chance.Next(1, 1000) };
        // The hero is set for even seeds too; whether it takes part is up to heroes_in_deck.
        player.SetHero([new(Hull, 1), new(Hand, 1), new(Lamp, 1)]);
        int[] cards = [.. Enumerable.Range(FirstCard, crews.Length)];
        // Shuffling before taking six gives each deck different crews without repeats. Mirror and
        // Wedge then fill it up to eight, so both are in each deck.
        chance.Shuffle(cards);
        player.SetDeck([.. cards.Take(6).Append(Mirror).Append(Wedge).Select(code => new CardData(code, 1))]);
        return player;
    }

    static CardTable Cards()
    {
        var cards = new JsonMap();
        // Properties follow from the number of cards made so far, read before the new one is
        // stored. The first is 150001 with cost 2, one actor and its own side only; the fourth is
        // 150004 with cost 2, four actors and leave to come down anywhere.
        foreach (var crew in crews)
            cards[$"{FirstCard + cards.Count}"] = Card(crew, cost: 2 + cards.Count % 3, count: 1 + cards.Count % 4, anywhere: cards.Count % 5 > 2);
        cards[$"{Mirror}"] = new JsonMap { ["Mirror"] = true, ["EnergyCost"] = 1 };
        cards[$"{Wedge}"] = Card("walker", cost: 4, count: 2, anywhere: false);
        // The function decides what this card brings, a walker and an archer, in place of a plain
        // group of walkers.
        cards.Map($"{Wedge}")!["DeployFunc"] = "wedge";
        cards[$"{AttractorCode}"] = new JsonMap { ["ActorCode"] = AttractorCode, ["CanDeployOnEnemySide"] = true };
        return new(cards, []);
    }

    /// <summary>
    /// The actor's name must be one of kinds, since its place there gives the code. The cost also
    /// serves as the interval between the actors of a group, which varies the timing without
    /// another parameter.
    /// </summary>
    static JsonMap Card(string actor, int cost, int count, bool anywhere) => new()
    {
        ["ActorCode"] = Battlefield.FirstCode + Array.FindIndex(kinds, kind => kind.Name == actor),
        ["EnergyCost"] = cost,
        ["SummonNumber"] = count,
        ["DeployInterval"] = cost,
        ["CanDeployOnEnemySide"] = anywhere,
    };
}
