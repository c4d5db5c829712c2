using Vantorel.Engine;

namespace Vantorel;

/// <summary>Holds what a screen has to fetch or may find empty, and shows the player which it is: there, nothing, on its way, or not to be had.</summary>
public sealed class UIPane : UIBase
{
    // What comes sooner takes the place of the old without a flicker.
    const float WaitingShownAfter = 0.3f;

    /// <summary>Seconds after which nobody believes any more that the server will answer.</summary>
    const float Patience = 10;

    /// <summary>The player wants it fetched once more. Without a subscriber there is no button for it.</summary>
    public readonly UIAction TryAgainEvent = new();

    /// <summary>It lives on while something else is seen, so that a screen can fill it meanwhile.</summary>
    public CanvasGroup Full = null!;
    public SceneObject Empty = null!;
    public SceneObject Waiting = null!;
    public SceneObject Failed = null!;
    public WzText EmptyText = null!;
    public WzText FailedText = null!;
    public UISelectableItem TryAgain = null!;

    /// <summary>There is nothing to see but a sentence.</summary>
    public bool SaysWhy => Empty.Active || Failed.Active;

    double? waitsUntil;
    double failsAt = double.PositiveInfinity;

    public void ShowFull() => Show(null);

    /// <summary>Fills its list, or says that there is nothing.</summary>
    /// <param name="fromTop">For another list than before, as behind another tab; the same one stays where the player reads.</param>
    public void ShowRows(UIScrollList list, IReadOnlyCollection<IScrollItemData> items, bool fromTop = false)
    {
        if (fromTop)
            list.Clear();
        list.Refresh(items);
        if (items.Count > 0)
            ShowFull();
        else
            ShowEmpty();
    }

    /// <param name="text">In place of what the template says.</param>
    public void ShowEmpty(string? text = null)
    {
        if (text != null)
            EmptyText.text = text;
        Show(Empty);
    }

    public void ShowWaiting() => Wait(patience: float.PositiveInfinity);

    /// <summary>The same for what the server is asked for: without an answer the player reads so after a while, and may try again.</summary>
    public void AwaitAnswer() => Wait(Patience);

    /// <param name="what">What happened, if it is more than a missing connection.</param>
    public void ShowFailed(string? what = null)
    {
        FailedText.text = what ?? GlobalConstants.DialogStrings.NoConnection;
        TryAgain.SetActive(TryAgainEvent.ActionReference != null);
        Show(Failed);
    }

    protected override void OnFrame()
    {
        if (Clock.RealNow >= failsAt)
            ShowFailed();
        else if (Clock.RealNow >= waitsUntil)
            Show(Waiting);
    }

    void Wait(float patience)
    {
        waitsUntil ??= Waiting.Active ? null : Clock.RealNow + WaitingShownAfter;
        failsAt = Clock.RealNow + patience;
    }

    void Show(SceneObject? instead)
    {
        waitsUntil = null;
        if (instead != Waiting)
            failsAt = double.PositiveInfinity;
        foreach (var one in (ReadOnlySpan<SceneObject>)[Empty, Waiting, Failed])
            one.Active = one == instead;
        Full.Alpha = instead == null ? 1 : 0;
        Full.BlocksPointer = instead == null;
    }
}
