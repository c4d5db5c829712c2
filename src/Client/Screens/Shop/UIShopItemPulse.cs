using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets something on a shelf draw the player's eye, once.</summary>
public sealed class UIShopItemPulse : Component
{
    public ClipPlayer animation = null!;
    public string resourcePulseClipName = "";

    Action? completed;

    public void StartPulse(Action cb)
    {
        completed = cb;
        animation.Play(resourcePulseClipName);
    }

    /// <summary>Called by the clip at its end.</summary>
    public void PulseComplete()
    {
        (var tell, completed) = (completed, null);
        tell?.Invoke();
    }
}
