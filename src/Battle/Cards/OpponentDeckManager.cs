namespace Vorrak;

/// <summary>The deck of a player whose hand we don't see: any card may come, but none sooner than a real deck allows.</summary>
public sealed class OpponentDeckManager(BattleContext context, int deckSize, IReadOnlyList<CardData> deck) : DeckManager(context, deck, 0)
{
    readonly List<(int Code, int Deploy)> played = [], savedPlayed = []; // which deploy was the last of each code
    int deployed, savedDeployed;
    CardData? savedLast;

    public override bool ContainsCard(int cardCode) => true;

    /// <summary>How many other cards come between two uses of one.</summary>
    public int GetMinInterval() => MIN_INDEX_INTERVAL - Math.Max(DECK_SIZE - deckSize, 0);

    public override bool ReplaceCard(int usedCardCode, int level)
    {
        if (context.PrewarmMode)
            return true;
        var known = played.FindIndex(p => p.Code == usedCardCode);
        if (known >= 0 && deployed + 1 - played[known].Deploy <= GetMinInterval())
            return Refuse("Card is not ready!");
        if (known < 0 && played.Count == DECK_SIZE)
            return Refuse("Too many cards!");
        deployed++;
        if (known >= 0)
            played[known] = (usedCardCode, deployed);
        else
            played.Add((usedCardCode, deployed));
        Last = new(usedCardCode, level);
        return true;
    }

    public override void Backup()
    {
        (savedDeployed, savedLast) = (deployed, Last);
        Copy(played, savedPlayed);
    }

    public override void RestoreDeck()
    {
        (deployed, Last) = (savedDeployed, savedLast);
        Copy(savedPlayed, played);
    }

    public override void AddTo(ref StateHash hash)
    {
        foreach (var (code, deploy) in played)
        {
            hash.Add(code);
            hash.Add(deploy);
        }
        hash.Add(Last?.Code ?? 0);
    }

    static void Copy(List<(int, int)> from, List<(int, int)> to)
    {
        to.Clear();
        to.AddRange(from);
    }
}
