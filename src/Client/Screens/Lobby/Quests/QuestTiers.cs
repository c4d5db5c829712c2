namespace Vorrak;

/// <summary>The quests of one name: the stars of a Medal, or a daily quest alone. The list shows one of them at a time.</summary>
sealed class QuestTiers
{
    readonly List<QuestDetails> tiers = [];

    public void Add(QuestDetails tier) => tiers.Add(tier);

    /// <summary>The one to show: what is earned and not claimed comes first, then what the player is at; null when none has begun.</summary>
    public QuestDetails? FindActive()
    {
        Order();
        QuestDetails? pick = null;
        var isSettled = false;
        foreach (var tier in tiers)
        {
            if (tier is { Status: QuestStatus.NotAvailable, Repeatable: false })
                continue;
            if (pick == null)
                (pick, isSettled) = (tier, tier.IsUnclaimed);
            else if (tier.IsUnclaimed)
                (pick, isSettled) = (tier, true);
            else if (isSettled)
                continue;
            else if (tier.Status == QuestStatus.Started)
                (pick, isSettled) = (tier, true);
            else if (tier.Status == QuestStatus.Finished && tier.Stars > pick.Stars)
                pick = tier;
        }
        return pick;
    }

    /// <summary>The tier that begins when that one is done.</summary>
    public QuestDetails? After(QuestDetails tier) => tiers.Find(next => next.StartAfter == tier.Id);

    void Order()
    {
        tiers.Sort(static (one, other) => (one.Stars, one.SortId).CompareTo((other.Stars, other.SortId)));
        var stars = 0;
        foreach (var tier in tiers)
        {
            (tier.PreviousStars, tier.MaxStars) = (stars, tiers[^1].Stars);
            stars = tier.Stars;
        }
    }
}
