using Vantorel.Engine;

namespace Vorrak;

/// <summary>Tells the player about feats that a card has just done, one after the other.</summary>
public sealed class UIFormBattleAcheivements : UIForm
{
    readonly Queue<(BattleAchievement Feat, Goal Goal)> waiting = [];
    Job? job;

    public UIBattleAcheivementMessageWidget messageWidget = null!;
    public UIBattleEpicCardWidget EpicCard = null!;

    /// <summary>Real seconds between two messages.</summary>
    public float MessagesAnimatingInterval = 0.5f;

    public void ShowBattleAcheivementMessage(BattleAchievement ach, Goal goal)
    {
        waiting.Enqueue((ach, goal));
        if (!JobHelper.is_running(job))
            job = Job.make(Show());
        // The card of an offer is on its way at once, even if its message has to wait.
        if (ach.GetEpicCode > 0)
            EpicCard.Animate(ach, messageWidget.GetCardTransform());
    }

    /// <summary>Drops what still waits; the message on the screen finishes.</summary>
    public void ClearMessagesQueue() => waiting.Clear();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        JobHelper.kill_job(job);
    }

    IEnumerator<Wait?> Show()
    {
        while (waiting.TryDequeue(out var next))
        {
            var isShown = true;
            messageWidget.Animate(next.Feat, next.Goal, () => isShown = false);
            while (isShown)
                yield return null;
            yield return Wait.Real(MessagesAnimatingInterval);
        }
    }
}
