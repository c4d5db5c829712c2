namespace Vorrak;

/// <summary>Draws the options of a duel from its number: the same number always gives the same battle.</summary>
abstract class DuelOptions(CardTable cards)
{
    protected CardTable Cards { get; } = cards;

    public onBattleChangedStruct Draw(int number, Random chance)
    {
        var (blue, red) = DrawSides(number, chance);
        (blue.name, red.name) = ("blue", "red");
        return new()
        {
            status = EBattleStatus.BATTLE_STARTED,
            blue_name = blue.name,
            red_name = red.name,
            battle_options = new() { blue = blue, red = red },
        };
    }

    protected abstract (PlayerBattleData Blue, PlayerBattleData Red) DrawSides(int number, Random chance);

    /// <param name="step">Where the lights and all cards and parts stand.</param>
    /// <param name="parts">The hero's; none where there are no heroes.</param>
    protected PlayerBattleData Side(int step, IEnumerable<int> deck, IEnumerable<int> parts, Random chance)
    {
        var side = new PlayerBattleData { player_lvl = step, ai_version = BattleContext.NewestRules, seed = chance.Next(1, int.MaxValue) };
        side.SetDeck(OnStep(deck));
        side.SetHero(OnStep(parts));
        return side;

        // Rarer cards begin on higher steps, so they are at their first level while the others are still below.
        List<CardData> OnStep(IEnumerable<int> codes) =>
            [.. codes.Select(code => new CardData(code, Math.Max(1, step - Cards.GetCardItem(code, 1)!.MirrorRelativeLevel)))];
    }

    /// <summary>A deck of any of these cards.</summary>
    protected static int[] AnyDeck(IEnumerable<int> codes, Random chance)
    {
        var deck = codes.ToArray();
        chance.Shuffle(deck);
        return deck[..DeckManager.DECK_SIZE];
    }
}
