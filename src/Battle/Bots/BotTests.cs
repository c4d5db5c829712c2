namespace Vorrak;

/// <summary>The decks and plays of bots under test.</summary>
static class BotTests
{
    const int SameCard = 150013;
    const int EpicLevel = 4;
    const int AiBotsLevel = 8;

    // How far from a side's own place, and between which rows, cards fall by chance.
    const int Spread = 2000, MinRow = 3000, MaxRow = 14000;

    static readonly int[] epicCards = [150040, 150036, 150029, 150027, 150025, 150024, 150021, 150010];

    /// <summary>The deck with which both sides play a test; none in ordinary battles.</summary>
    public static List<CardData>? DeckFor(BattleContext context, Random chance)
    {
        if (context.TeachBots)
            return null;
        switch (context.BotTest)
        {
            case BotTest.TwoSameBotsBattle:
                return [.. Enumerable.Repeat(new CardData(SameCard, 1), DeckManager.DECK_SIZE)];
            case BotTest.EpicBots:
                var cards = epicCards.ToArray();
                chance.Shuffle(cards);
                return [.. cards.Select(code => new CardData(code, EpicLevel))];
            case BotTest.AiBots:
                return BotCardsDecks.ToCardData(BotCardsDecks.GetRandomForLevel(AiBotsLevel, chance));
            default:
                return null;
        }
    }

    /// <summary>One attempt of a bot under test.</summary>
    /// <returns>How many seconds more than usual it waits for the next one.</returns>
    public static float Play(Bot bot, BattleProcessor battle, IBotScreen screen, List<ActorCluster> ours, List<ActorCluster> theirs)
    {
        var chance = battle.Surroundings.Chance;
        void Use(CardAiPointsData choice, Int2 point, ActorSide side) => screen.UseCard(point.x, point.y, choice.Card.Code, choice.Card.Level, side);
        switch (battle.Context.BotTest)
        {
            case BotTest.EpicBots:
                DeployRandomX(battle, screen, ActorSide.r, chance);
                DeployRandomX(battle, screen, ActorSide.b, chance);
                return -0.7f;
            case BotTest.AiBots:
                foreach (var side in (ActorSide[])[ActorSide.b, ActorSide.r])
                    if (bot.FindCardWithPoint(battle.GetCardManagerBySide(side), ours, theirs) is { } own
                        && Bot.EnergyDiff(own, battle.GetCardManagerBySide(side)) >= Bot.CheapEnough)
                        Use(own, own.Point, side);
                return chance.Next(0, 4);
            default:
                var cards = battle.GetCardManagerBySide(bot.Side);
                if (bot.FindCardWithPoint(cards, ours, theirs) is { } same && Bot.EnergyDiff(same, cards) >= Bot.CheapEnough)
                {
                    Use(same, GetDeployCoordForSide(ActorSide.b), ActorSide.b);
                    Use(same, GetDeployCoordForSide(ActorSide.r), ActorSide.r);
                }
                return 1;
        }
    }

    static Int2 GetDeployCoordForSide(ActorSide side) => side == ActorSide.b ? new(11000, 3000) : new(20000, 14000);

    /// <summary>A card of a side's hand by chance, somewhere in front of it.</summary>
    static void DeployRandomX(BattleProcessor battle, IBotScreen screen, ActorSide side, Random chance)
    {
        var deck = battle.GetCardManagerBySide(side).DeckMgr;
        var card = deck.GetRandom() is { Code: not 0 } drawn ? drawn : deck.Card1;
        wzLog.Info(nameof(BotTests), $"{card} of {deck}");
        if (battle.Context.GetCardItem(card.Code, card.Level) == null)
        {
            wzLog.Warn(nameof(BotTests), $"Can't find config for card {card}");
            return;
        }
        var x = GetDeployCoordForSide(side).x;
        screen.UseCard(chance.Next(x - Spread, x + Spread), chance.Next(MinRow, MaxRow), card.Code, card.Level, side);
    }
}
