namespace Vantorel;

/// <summary>A row or a plate that appears with a motion of its own.</summary>
public interface IItemAnimationable
{
    void PlayAnimation(Action<IItemAnimationable> completedCallback);
    void StopAnimation();

    /// <summary>Hides it until its turn comes.</summary>
    void Hide();

    bool IsPlaying();
    bool ShouldPlayAnimation();
}
