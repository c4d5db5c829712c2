namespace Vorrak;

/// <summary>The steps of a card's feat; the names are those of the world's values.</summary>
public enum GoalPaths
{
    g1 = 0,
    g2 = 1,
    g3 = 2,
}

public enum GoalStatus
{
    NotCompleted = 0,
    Completed = 1,
    RewardReceived = 2,
}

/// <summary>One step of a feat: so many kills in a row, and what they earn.</summary>
public record struct Goal
{
    /// <summary>Kills needed; 0 where the feat has no such step.</summary>
    public int GoalCount;
    public GoalStatus Status;
    public CostValueType Reward;

    /// <summary>The player has watched its star light up.</summary>
    public bool seen;
    public GoalPaths path;

    public readonly bool Empty() => GoalCount == 0;
    public readonly bool IsCompleted() => Empty() || Status > GoalStatus.NotCompleted;
    public readonly bool IsUnclaimed() => !Empty() && Status == GoalStatus.Completed;
    public readonly bool IsRewarded() => Empty() || Status == GoalStatus.RewardReceived;
}
