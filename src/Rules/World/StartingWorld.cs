using Vorrak;

namespace Vantorel;

/// <summary>Makes the worlds that players begin with, from the configuration's "starting_worlds".</summary>
public static class StartingWorld
{
    const string NewPlayer = "new";

    /// <param name="seed">The player's own chance. No two players should have the same.</param>
    public static JsonMap Make(Config config, int seed, string name = NewPlayer)
    {
        var plan = PlanOf(config, name);
        var world = Json.ParseMap(Json.Write(plan.Map("world")));
        Child(Child(world, "user"), "other")["seed"] = seed;

        var decks = ((List<object?>)plan["decks"]!).Select(deck => ((List<object?>)deck!).Cast<int>().ToArray()).ToArray();
        for (var i = 0; i < decks.Length; i++)
            for (var position = 0; position < decks[i].Length; position++)
                Child(Child(world, GlobalConstants.WorldSections.VorrakDecks), $"{i + 1}")[DeckStructure.DeckCards[position]] = decks[i][position];

        var step = plan.Get("card_step", 0);
        foreach (var code in step == 0 ? decks.SelectMany(deck => deck) : config.Cards.All.Where(card => !card.NotInUse).Select(card => card.CardCode))
        {
            var first = config.Cards.GetCardItem(code, 1)!;
            var card = Child(Child(world, GlobalConstants.WorldSections.VorrakTechs), $"{code}");
            // A card is there once it counts.
            (card["level"], card["count"]) = (Math.Max(1, step - first.MirrorRelativeLevel), 1);
            // Nobody is news to a player who begins with them.
            card["seen"] = 1;
        }
        GiveCaptain(world);
        return world;
    }

    /// <summary>Every player has the three parts of a Captain, and one in each deck. Those who began before there was any get theirs here.</summary>
    public static void GiveCaptain(JsonMap world)
    {
        foreach (var (position, code) in DeckStructure.BaseHero)
        {
            var part = Child(Child(world, GlobalConstants.WorldSections.VorrakTechs), $"{code}");
            if (part.Get("level", 0) == 0)
                (part["level"], part["count"], part["seen"]) = (1, Math.Max(1, part.Get("count", 0)), 1);
            foreach (var preset in Enum.GetValues<PresetPosition>())
                if (Child(Child(world, GlobalConstants.WorldSections.VorrakDecks), $"{(int)preset}") is var deck && deck.Get(position, 0) == 0)
                    deck[position] = code;
        }
    }

    // A world may name another one that it is like, and say only what is different.
    static JsonMap PlanOf(Config config, string name)
    {
        var plan = config.Value<JsonMap>("starting_worlds", name)
            ?? throw new InvalidDataException($"There is no starting world \"{name}\", only "
                + $"{string.Join(", ", (config.Value<JsonMap>("starting_worlds") ?? []).Keys)}.");
        if (plan.Get("like", "") is not { Length: > 0 } other)
            return plan;
        plan = Json.ParseMap(Json.Write(plan));
        DictionaryUtils.DeepMerge(plan, PlanOf(config, other));
        return plan;
    }

    static JsonMap Child(JsonMap map, string key)
    {
        if (map.Map(key) is { } child)
            return child;
        var added = new JsonMap();
        map[key] = added;
        return added;
    }
}
