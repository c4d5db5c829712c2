namespace Vorrak;

/// <summary>What a card can prove itself with: kills in a row, in up to three steps.</summary>
public record struct BattleAchievement
{
    /// <summary>The card's actor.</summary>
    public int ActorCode;

    /// <summary>Whom it must destroy; 0 for anybody.</summary>
    public int TargetCode;

    /// <summary>Ticks that may pass between two kills of one row.</summary>
    public int Cooldown;

    /// <summary>The card's page says buildings instead of units.</summary>
    public bool TargetOnlyBuildings;

    public Goal Goal1, Goal2, Goal3;

    /// <summary>Above 0 this is no feat but an offer: the card of the unit that fell, and where it fell.</summary>
    public int GetEpicCode;
    public Int2 DestroyedPosition;

    /// <summary>Every step is done.</summary>
    public readonly bool Completed => Goal1.IsCompleted() && Goal2.IsCompleted() && Goal3.IsCompleted();
    public readonly bool Rewarded => Goal1.IsRewarded() && Goal2.IsRewarded() && Goal3.IsRewarded();

    /// <summary>The reward of the first step that is done and not yet paid.</summary>
    public readonly CostValueType? GetReward() =>
        Goal1.IsUnclaimed() ? Goal1.Reward : Goal2.IsUnclaimed() ? Goal2.Reward : Goal3.IsUnclaimed() ? Goal3.Reward : null;

    [System.Diagnostics.CodeAnalysis.UnscopedRef]
    internal ref Goal this[GoalPaths path]
    {
        get
        {
            switch (path)
            {
                case GoalPaths.g1: return ref Goal1;
                case GoalPaths.g2: return ref Goal2;
                default: return ref Goal3;
            }
        }
    }
}
