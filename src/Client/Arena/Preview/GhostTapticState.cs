namespace Vorrak;

/// <summary>Lets the finger feel a dragged card: when its preview comes, changes lanes or first reaches somebody, and when it becomes real.</summary>
sealed class GhostTapticState
{
    bool wasLeft, wasEnemyAround, wasActive;

    public bool isLeft, isEnemyAround, isActive;

    /// <summary>Tells what has changed since the last time, by one knock at most.</summary>
    public void Feedback()
    {
        if (wasActive && !isActive)
            TapticManager.OnCardActived();
        else if (isLeft != wasLeft || isEnemyAround && !wasEnemyAround || isActive && !wasActive)
            TapticManager.OnCardDrag();
        (wasLeft, wasEnemyAround, wasActive) = (isLeft, isEnemyAround, isActive);
    }
}
