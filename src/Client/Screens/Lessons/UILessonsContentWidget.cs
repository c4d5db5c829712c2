/*
 * Fills a scroll list with lessons and passes on what happens in it. The rows raise static events
 * of UILessonWidget; OnCreated ties these, and the list's own two signals, to the instance events
 * here, so a screen subscribes to this widget and needs no row. Refresh brings in the data, and
 * Hold blocks the list for a while.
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
        // The flag drives the locker and the list together; after Hold(true) both stay shut until
        // Hold(false).
        ScrollLocker.Active = hold;
        if (hold)
            Scroll.Lock();
        else
            Scroll.Unlock();
    }

    protected override void OnCreated()
    {
        Scroll.ScrollPopulated.Subscribe(_ => InvokeUIAction(LessonsLoadedEvent));
        Scroll.ScrollToCompleted.Subscribe(_ => InvokeUIAction(ScrollToCompletedEvent));
        PassOn(UILessonWidget.StartEvent, StartLessonEvent);
        PassOn(UILessonWidget.ClaimEvent, ClaimEvent);
        PassOn(UILessonWidget.RestartEvent, RestartEvent);
        PassOn(UILessonWidget.CardClickEvent, CardClickEvent);
    }
}
