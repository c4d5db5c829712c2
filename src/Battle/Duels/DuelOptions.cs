namespace Vorrak;

/// <summary>Draws the options of a duel from its number: the same number always gives the same battle.</summary>
/// <param name="level">The step on which all cards and lights stand.</param>
/// <param name="anyCards">Decks of any cards by chance instead of the bots' own ones.</param>
sealed class DuelOptions(CardTable cards, int level, bool anyCards)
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
        side.SetDeck([.. DrawDeck(chance).Select(code => new CardData(code, LevelOnStep(code)))]);
        return side;
    }

    int[] DrawDeck(Random chance)
    {
        if (!anyCards)
        {
            var decks = BotCardsDecks.GetAllDecks();
            return [.. decks[chance.Next(decks.Count)].deck.Select(card => card.card)];
        }
        var deck = codes.ToArray();
        chance.Shuffle(deck);
        return deck[..DeckManager.DECK_SIZE];
    }

    // Rarer cards begin on higher steps, so they are at their first level while the others are still below.
    int LevelOnStep(int code) => Math.Max(1, level - cards.GetCardItem(code, 1)!.MirrorRelativeLevel);
}
