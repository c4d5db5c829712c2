using Vantorel.Engine;

namespace Vantorel;

/// <summary>A row of a <see cref="UIClaimList"/>. One that is done with leaves before the player's eyes.</summary>
[Awaits(nameof(HideAnimationComplete))]
public abstract class UIClaimRow<TData> : UIScrollItem<TData> where TData : class, IScrollItemData
{
    static readonly int DefaultTrigger = Animator.Id("Default"), HideTrigger = Animator.Id("Hide");

    Action? hidden;

    /// <summary>Plays the graph "claimed_row".</summary>
    protected abstract Animator Mover { get; }

    /// <summary>Takes the row away, and calls back when it is gone.</summary>
    public void Hide(Action complete)
    {
        if (!Works)
        {
            complete();
            return;
        }
        hidden = complete;
        Mover.ClearTrigger(DefaultTrigger);
        Mover.Fire(HideTrigger);
    }

    /// <summary>Called by the clip when the row is gone.</summary>
    public void HideAnimationComplete()
    {
        var callback = hidden;
        hidden = null;
        callback?.Invoke();
    }

    protected void ShowAtRest()
    {
        Mover.ClearTrigger(HideTrigger);
        Mover.Fire(DefaultTrigger);
    }

    protected override void OnEnabled() => ShowAtRest();

    // Nobody may wait for a row that is hidden with its list.
    protected override void OnDisabled() => HideAnimationComplete();
}
