/*
 * Checks the game's data as a whole: actors, cards, scripts and the decks of the bots. The tests
 * read codes from the raw tables and load them through the context, then compare the loaded values
 * with the rows or with each other. A shared scale of steps runs through them: the level plus the
 * rarity's offset gives the step, and equal steps mean equal strength. The context and the code
 * lists are static, so the tests share them and must not change them.
 */
namespace Vorrak.Tests;

public class ContentTests
{
    const int HighestStep = 17;
    const int Porter = 50001;

    static readonly BattleContext context = BattleContent.NewContext();
    static readonly int[] actorCodes = [.. BattleContent.Config.Value<JsonMap>("vorrak_actors")!.Keys.Select(int.Parse)];
    static readonly int[] cardCodes = [.. BattleContent.Config.Value<JsonMap>("vorrak_cards")!.Keys.Select(int.Parse)
        .Where(c => c != HeroicCardsHelper.AttractorCode)];

    /// <summary>
    /// Turns a missing actor into an exception that names its code, so a broken reference does not
    /// end as a bare null error.
    /// </summary>
    static ActorConfig Actor(int code, int level) => context.GetActorConfig(code, level) ?? throw new InvalidOperationException($"There is no actor {code}.");

    [Fact]
    public void Every_actor_loads_at_every_level_and_names_only_actors_that_exist()
    {
        foreach (var code in actorCodes)
            for (var level = 1; level <= HighestStep; level++)
            {
                var actor = Actor(code, level);
                // Each referenced level is the actor's own plus an offset. Actors spawned at death
                // share the offset of ordinary spawns.
                foreach (var (other, otherLevel) in new[]
                {
                    (actor.BulletCode, level + actor.BulletLevelIndex),
                    (actor.BuffCode, level + actor.BuffLevelIndex),
                    (actor.SpawnObject, level + actor.SpawnObjectLevelIndex),
                    (actor.SpawnActorCode, level + actor.SpawnCharacterLevelIndex),
                    (actor.DeathSpawnActorCode, level + actor.SpawnCharacterLevelIndex),
                })
                    if (other != 0)
                        Assert.True(otherLevel >= 1 && Actor(other, otherLevel).ActorCode == other, $"{actor.Name} {level} brings {other} {otherLevel}");
            }
    }

    [Fact]
    public void Without_their_script_actors_are_told_by_the_command_that_screens_have()
    {
        // A separate copy is read because the script text is changed below, and the shared tables
        // have to stay as they are.
        var config = ContentParts.Read().ToConfig();
        // Renaming the function takes the usual way to the data away, so the lookup must get the
        // same answer through the other command.
        config.config["lua_code"] = ((string)config.config["lua_code"]!).Replace("get_actor_data", "actor_known_to_commands");
        var told = new BattleTables(config).Actors.GetActorConfig(Porter, 3);
        Assert.Equal((Actor(Porter, 3).Hitpoints, Actor(Porter, 3).Name), (told!.Hitpoints, told.Name));
    }

    [Fact]
    public void Every_property_and_function_that_data_names_exists()
    {
        // Data keys are matched to public fields by exact name, so a misspelt key in the table
        // fails here.
        var properties = typeof(ActorConfig).GetFields().Select(f => f.Name).ToHashSet();
        foreach (var (code, row) in BattleContent.Config.Value<JsonMap>("vorrak_actors")!)
            foreach (var (key, value) in (JsonMap)row!)
            {
                Assert.True(properties.Contains(key), $"{code}: {key}");
                if (key.EndsWith("Func"))
                    Assert.True(context.Scripts.Has((string)value!), $"{code}: {value}");
            }
        foreach (var card in cardCodes.Select(c => context.GetCardItem(c, 1)!))
            foreach (var function in new[] { card.DeployFunc, card.InfoFunc })
                Assert.True(function == "" || context.Scripts.Has(function), $"{card.Name}: {function}");
    }

    [Fact]
    public void A_card_brings_its_crew_on_its_own_step_whatever_its_rarity()
    {
        // Both first and last levels: a common card of level 9 and a legendary one of level 1 meet at equal strength.
        foreach (var card in cardCodes.Select(c => context.GetCardItem(c, 1)!).Where(c => !c.Mirror))
        {
            var crew = Actor(card.ActorCode, card.GetSpawnCharacterLevel());
            Assert.Equal(card.CardLevel + card.MirrorRelativeLevel, crew.ActorLevel + crew.MirrorRelativeLevel);
            // All rarities end on the same step: an epic card with offset 5 has 12 levels, a
            // legendary one with offset 8 has 9.
            Assert.Equal(HighestStep, card.LevelCount + card.MirrorRelativeLevel);
        }
    }

    [Fact]
    public void Bots_know_every_card_and_the_nearest_five_come_to_each_arena_with_two_decks()
    {
        var rows = new CsvTable(System.Text.Encoding.UTF8.GetString(ContentFolder.Bytes("Bot/cards_ai.csv"))).Records.Where(r => r["Code"] != "");
        var judged = rows.Select(r => int.Parse(r["Code"])).ToList();
        // The order counts as well as the content. If only the order is wrong, the list of missing
        // cards in the message is empty.
        Assert.True(cardCodes.Where(c => c < 155000).SequenceEqual(judged),
            "content/Bot/cards_ai.csv must have the cards of config/battle/cards.json in their order. "
            + $"Missing: {string.Join(", ", cardCodes.Where(c => c < 155000).Except(judged))}");
        Assert.Equal(Enumerable.Range(0, 10).Select(a => a.ToString()), BotCardsDecks.Get().Keys);
        for (var arena = 0; arena < 10; arena++)
        {
            var decks = BotCardsDecks.OfLevel(arena);
            // The sort is stable, so of two equally distant arenas the lower comes first: arena 5
            // gets 5, 4, 6, 3, 7, and arena 0 gets 0 to 4.
            var nearest = Enumerable.Range(0, 10).OrderBy(home => Math.Abs(home - arena)).Take(5);
            Assert.Equal(nearest.SelectMany(rival => new[] { rival, rival }), decks.Select(deck => deck.rival));
            // Five rivals with two decks each give the indexes 0 to 9.
            Assert.Equal(Enumerable.Range(0, 10).Select(index => (arena, index)), decks.Select(deck => (deck.level, deck.index)));
            Assert.All(decks, deck => Assert.Equal(8, deck.deck.DistinctBy(card => card.card).Count()));
            // Guests may bring somebody from home.
            Assert.All(decks, deck => Assert.All(deck.deck,
                card => Assert.InRange(context.GetCardItem(card.card, card.level)!.Arena, 0, Math.Max(Math.Max(1, arena), deck.rival))));
        }
    }

    [Theory]
    [InlineData(50010, 1, 1)] // Deckhand, the measure of all others
    [InlineData(50010, 9, 1.99)]
    [InlineData(50011, 1, 1.54)] // an epic Keelguard begins on the sixth step
    public void Health_and_damage_grow_by_the_step(int code, int level, double factor)
    {
        var row = BattleContent.Config.Value<JsonMap>("vorrak_actors", code.ToString())!;
        var actor = Actor(code, level);
        // The cast to double keeps the division from dropping the fraction. Hitpoints may differ
        // by 0.01 in the factor, but the damage must match exactly once rounded.
        Assert.Equal(factor, (double)actor.Hitpoints / (int)row["Hitpoints"]!, 0.01);
        Assert.Equal(Math.Round((int)row["Damage"]! * factor), actor.Damage);
    }

    /// <summary>
    /// The step is kept and the level worked out anew: level 4 with offset 5 is step 9, which is
    /// level 9 for a common card and level 1 for a legendary one with offset 8.
    /// </summary>
    [Theory]
    [InlineData(4, RarityType.Common, 9)]
    [InlineData(4, RarityType.Legendary, 1)]
    public void Understudies_copy_on_their_own_step(int level, RarityType copied, int copiesLevel) =>
        Assert.Equal(copiesLevel, BattleContent.Actors.GetClonedLevelByRarity(Actor(53010, level), copied));

    [Fact]
    public void What_data_leaves_out_follows_from_the_rest()
    {
        // One of each kind: a unit that shoots, its bullet, a building and an area effect.
        ActorConfig puffin = Actor(50006, 1), cork = Actor(puffin.BulletCode, 1), mast = Actor(51007, 1), tea = Actor(53001, 1);
        Assert.Equal(puffin.AttackCooldown / 2, puffin.RechargeDelay);
        // The unit's own damage is 0 because its bullet carries it, as the next check shows.
        Assert.True(puffin is { IsUnit: true, CollisionRadius: 350, Mass: 1, ScanRange: 5500, AttacksGround: true, ActivationTime: 20, Damage: 0 });
        Assert.True(cork is { IsBullet: true, Homing: true, OnlyEnemies: true, Speed: 600, Damage: > 0 });
        Assert.True(mast is { IsBuilding: true, CollisionRadius: 500, Mass: 0, Size: 1, ScanRange: 5500 });
        Assert.True(tea is { IsAreaEffect: true, OnlyEnemies: false, HitsGround: true, HitsAir: true, RechargeDelay: 0 });
    }
}
