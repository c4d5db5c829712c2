using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets the rows of a screen appear one after the other. Screens clear it when they close, since it holds on to their rows.</summary>
public sealed class UIItemsAnimationsManager : MonoSingleton<UIItemsAnimationsManager>
{
    /// <summary>Whether the first three events are raised.</summary>
    public bool CheckAnimationsEvents;

    Job? animationJob;
    bool allStarted;

    public News<IItemAnimationable> AnimationStarted { get; } = new();

    /// <summary>Without an item it tells that the last one has been started.</summary>
    public News<IItemAnimationable?> AnimationCompleted { get; } = new();

    public News AllAnimationsCompleted { get; } = new();
    [Given] public News AllAnimationStarted { get; } = new();

    /// <summary>In the order in which they appear.</summary>
    public List<IItemAnimationable> Items { get; set; } = [];

    public void Register(IItemAnimationable? item)
    {
        if (item == null)
            return;
        Deregister(item);
        Items.Add(item);
    }

    public void Deregister(IItemAnimationable? item)
    {
        if (item != null && Items.Remove(item))
            item.StopAnimation();
    }

    public void Clear()
    {
        while (Items.Count > 0)
            Deregister(Items[0]);
    }

    public void HideAll() => Items.ForEach(item => item.Hide());

    /// <param name="allStartedCallback">Called when the last one has begun; never for a sequence that another one replaces.</param>
    public void PlayAnimations(float startDelaySec, float intervalSec, Action? allStartedCallback = null)
    {
        JobHelper.kill_job(animationJob);
        animationJob = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            var next = Clock.RealNow + startDelaySec;
            while (Clock.RealNow < next)
                yield return null;
            allStarted = false;
            // Rows may still be added meanwhile.
            for (var i = 0; i < Items.Count; i++)
            {
                if (!Items[i].ShouldPlayAnimation())
                    continue;
                var item = Items[i];
                item.PlayAnimation(TellCompleted);
                if (CheckAnimationsEvents)
                    AnimationStarted.Tell(item);
                next = Clock.RealNow + intervalSec;
                while (i < Items.Count && Clock.RealNow < next)
                    yield return null;
            }
            allStarted = true;
            CheckCompleted(null);
            allStartedCallback?.Invoke();
            AllAnimationStarted.Tell();
        }
    }

    void TellCompleted(IItemAnimationable item)
    {
        if (allStarted)
            CheckCompleted(item);
    }

    void CheckCompleted(IItemAnimationable? sender)
    {
        if (!CheckAnimationsEvents)
            return;
        AnimationCompleted.Tell(sender);
        if (!Items.Exists(item => item != sender && item.IsPlaying()))
            AllAnimationsCompleted.Tell();
    }
}
