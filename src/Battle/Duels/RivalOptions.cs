namespace Vorrak;

/// <summary>
/// Evenings of players against the rivals of each arena, one deck of theirs after the other. The player has any cards that can be found there, and
/// everything else as the rival has it.
/// </summary>
sealed class RivalOptions(CardTable cards) : DuelOptions(cards)
{
    readonly List<BotCardsDecks.BotDeck> decks = BotCardsDecks.GetAllDecks();
    readonly CardConfig[] known = [.. CardAiTables.General.Keys.Order().Select(code => cards.GetCardItem(code, 1)!)];

    protected override (PlayerBattleData Blue, PlayerBattleData Red) DrawSides(int number, Random chance)
    {
        // Each deck fights once from either side.
        var (round, place) = Math.DivRem((uint)number, (uint)decks.Count);
        var theirs = decks[(int)place];
        var step = BotCardsDecks.GetStepForLevel(theirs.level, Cards);
        int[] parts = [.. BotCardsDecks.GetHeroForLevel(theirs.level).Select(part => part.Code)];
        var rival = Side(step, theirs.deck.Select(card => card.card), parts, chance);
        rival.SetDeck(BotCardsDecks.ToCardData(theirs.deck));
        (rival.bot, rival.arena) = (true, theirs.level);
        var player = Side(step, AnyDeck(known.Where(card => card.Arena <= theirs.level).Select(card => card.CardCode), chance), parts, chance);
        return round % 2 == 0 ? (player, rival) : (rival, player);
    }
}
