using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A list whose rows have something to claim. It can be held still while that is celebrated, the player can hurry it, and it closes over a row that is
/// done.
/// </summary>
public abstract class UIClaimList : UIWindowContent, ILocalAnimationSpeedChangable
{
    /// <summary>How long the list takes to close over a row, in seconds.</summary>
    public float scrollCollapsingDuration = 1;

    float speed = 1;
    readonly Subscriptions news = new();
    Action? arrived;
    Job? collapsing;

    protected abstract UIScrollList List { get; }

    /// <summary>Lies over the rows and takes all touches while it is there.</summary>
    protected abstract SceneObject? Blocker { get; }

    public void LockScroll() => List.Lock();

    public void UnlockScroll() => List.Unlock();

    public void LockScrollTouches() => Blocker?.Active = true;

    public void UnlockScrollTouches() => Blocker?.Active = false;

    /// <summary>Brings a row into sight whole, and calls back when it is there.</summary>
    public void ScrollTo(int index, Action complete)
    {
        // A hand that holds the list wins.
        if (List.Dragging || List.GetAllScrollWidgets().Find(row => row.index == index) is { } row && List.ChildRectFullVisible(row.rectTransform))
        {
            complete();
            return;
        }
        arrived = complete;
        List.ScrollTo(index, smooth: true);
    }

    /// <summary>Closes the list over a row, and calls back when the row has its height again, to show something else.</summary>
    /// <param name="content">All that can be seen of the row.</param>
    public void AnimateScrollCollapsing(UIScrollItem row, SceneObject content, Action complete)
    {
        ForceScrollCollapse();
        if (!row.Object.ActiveInTree)
        {
            complete();
            return;
        }
        var size = row.rectTransform.Size;
        collapsing = new(Collapse(row.rectTransform, size.Y), shouldStart: false);
        collapsing.jobComplete.Subscribe(_ =>
        {
            if (!row.Alive())
                return;
            row.rectTransform.SizeDelta = size;
            row.rectTransform.Fit = Fit.Height;
            content.Active = true;
            complete();
        });
        row.rectTransform.Fit = Fit.None;
        content.Active = false;
        collapsing.start();
    }

    /// <summary>Ends that at once.</summary>
    public void ForceScrollCollapse() => JobHelper.kill_job(collapsing);

    /// <summary>The player is impatient.</summary>
    public void ChangeAnimationsSpeed() => SetSpeed(GlobalConstants.UI_ANIMATIONS_BOOST_SPEED);

    public void ResoreAnimationSpeed() => SetSpeed(1);

    public void ChangeSpeed(float speed) => this.speed = speed;

    protected override void OnEnabled() => news.Add(List.ScrollToCompleted, TellArrived);

    protected override void OnDisabled()
    {
        news.Dispose();
        ForceScrollCollapse();
        // Nobody sees where it goes any more.
        TellArrived(List);
    }

    IEnumerator<Wait?> Collapse(UIRect row, float height)
    {
        for (var passed = 0f; passed < scrollCollapsingDuration; passed += Clock.UnscaledDelta * speed)
        {
            row.SetSize(1, height * (1 - MathF.Sin(passed / scrollCollapsingDuration * MathF.PI / 2)));
            List.ui_layout.ArrangeChildren();
            List.CheckContentPosition();
            yield return null;
        }
    }

    void SetSpeed(float wanted)
    {
        if (speed != wanted)
            ChangeILocalSpeedChangableItemsSpeed(wanted);
    }

    void TellArrived(UIScrollList list)
    {
        var callback = arrived;
        arrived = null;
        callback?.Invoke();
    }
}
