using Vantorel.Engine;

namespace Vantorel;

/// <summary>A message that comes over the screen by itself and goes again. Whoever shows it hears once when it is gone.</summary>
public abstract class UIMessage : Component
{
    public abstract void Show(Action? showed, Action? hided);
    public abstract void Hide(Action? hided);

    /// <summary>Asks it to leave at once. It may finish its own motion first.</summary>
    public abstract void HideImmediate(Action? hided);

    /// <summary>Gives it the look that it has without a message.</summary>
    public abstract void Reset();

    /// <summary>Whether it tells the player the same as another one.</summary>
    public virtual bool SaysTheSameAs(UIMessage other) => false;
}
