namespace Vorrak;

/// <summary>Draws the options of a duel from its number: the same number always gives the same battle.</summary>
/// <param name="level">The step on which all cards and lights stand.</param>
/// <param name="anyCards">Decks of any cards by chance instead of the bots' own ones.</param>
/// <param name="parts">The parts that heroes can be made of; none where there are no heroes.</param>
sealed class DuelOptions(CardTable cards, int level, bool anyCards, IReadOnlyList<CardConfig> parts)
{
    readonly int[] codes = [.. CardAiTables.General.Keys.Order()];

    public onBattleChangedStruct Draw(Random chance) => new()
    {
        status = EBattleStatus.BATTLE_STARTED,
        blue_name = "blue",
        red_name = "red",
        battle_options = new() { blue = DrawSide("blue", chance), red = DrawSide("red", chance) },
    };

    PlayerBattleData DrawSide(string name, Random chance)
    {
        var side = new PlayerBattleData { name = name, player_lvl = level, ai_version = BattleContext.NewestRules, seed = chance.Next(1, int.MaxValue) };
        if (anyCards)
        {
            var deck = codes.ToArray();
            chance.Shuffle(deck);
            side.SetDeck(OnStep(deck[..DeckManager.DECK_SIZE]));
            if (parts.Count > 0)
                side.SetHero(OnStep(DeckStructure.DeckHeroic.Select(position => AnyPart(DeckStructure.GetSlotNameByPresetPosition(position)!, chance))));
        }
        else
        {
            var decks = BotCardsDecks.GetAllDecks();
            var rival = decks[chance.Next(decks.Count)];
            side.SetDeck(OnStep(rival.deck.Select(card => card.card)));
            if (parts.Count > 0)
                side.SetHero(OnStep(rival.captain.Select(card => card.card)));
        }
        return side;
    }

    int AnyPart(string slot, Random chance)
    {
        var fitting = parts.Where(part => part.Slot == slot).ToArray();
        return fitting[chance.Next(fitting.Length)].CardCode;
    }

    List<CardData> OnStep(IEnumerable<int> codes) => [.. codes.Select(code => new CardData(code, LevelOnStep(code)))];

    // Rarer cards begin on higher steps, so they are at their first level while the others are still below.
    int LevelOnStep(int code) => Math.Max(1, level - cards.GetCardItem(code, 1)!.MirrorRelativeLevel);
}
