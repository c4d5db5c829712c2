/*
 * Shows the rows of lessons and turns what happens in them into events of the list as a whole.
 * Rows report through static events of UILessonWidget, which are heard only between OnEnabled and
 * OnDisabled, and each handler passes the row or the card's code on through InvokeUIAction. The
 * scroll list's own news, that it is populated or has finished a scroll, takes the same way.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The list of lessons.</summary>
public sealed class UILessonsContentWidget : UIBase
{
    public readonly UIAction<UILessonWidget> StartLessonEvent = new(), ClaimEvent = new(), RestartEvent = new();
    public readonly UIAction<int> CardClickEvent = new();
    public readonly UIAction LessonsLoadedEvent = new(), ScrollToCompletedEvent = new();

    public UIPane Pane = null!;
    public UIScrollList Scroll = null!;

    /// <summary>Keeps every touch away from the list.</summary>
    public SceneObject ScrollLocker = null!;

    public void Refresh(List<LessonData> lessons) => Pane.ShowRows(Scroll, lessons);

    /// <summary>Holds the list still, and deaf, while something flies out of it.</summary>
    public void Hold(bool hold)
    {
        // Each Hold(true) needs a later Hold(false), or the list stays locked beneath the active
        // locker.
        ScrollLocker.Active = hold;
        if (hold)
            Scroll.Lock();
        else
            Scroll.Unlock();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // These events are static and outlive the widget, so each subscription needs its
        // counterpart in OnDisabled; one left over would have a disabled list still answering
        // clicks.
        UILessonWidget.StartEvent += TellStart;
        UILessonWidget.ClaimEvent += TellClaim;
        UILessonWidget.RestartEvent += TellRestart;
        UILessonWidget.CardClickEvent += TellCard;
        Scroll.ScrollPopulated += TellLoaded;
        Scroll.ScrollToCompleted += TellScrolled;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        UILessonWidget.StartEvent -= TellStart;
        UILessonWidget.ClaimEvent -= TellClaim;
        UILessonWidget.RestartEvent -= TellRestart;
        UILessonWidget.CardClickEvent -= TellCard;
        Scroll.ScrollPopulated -= TellLoaded;
        Scroll.ScrollToCompleted -= TellScrolled;
    }

    void TellStart(UILessonWidget row) => InvokeUIAction(StartLessonEvent, row);

    void TellClaim(UILessonWidget row) => InvokeUIAction(ClaimEvent, row);

    void TellRestart(UILessonWidget row) => InvokeUIAction(RestartEvent, row);

    void TellCard(int code) => InvokeUIAction(CardClickEvent, code);

    void TellLoaded(UIScrollList list) => InvokeUIAction(LessonsLoadedEvent);

    void TellScrolled(UIScrollList list) => InvokeUIAction(ScrollToCompletedEvent);
}
