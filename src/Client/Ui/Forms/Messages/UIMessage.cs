using Vantorel.Engine;

namespace Vantorel;

/// <summary>A message that comes over the screen by itself and goes again. Whoever shows it hears once when it has come, and once when it is gone.</summary>
[Awaits(nameof(Hided))]
public abstract class UIMessage : Component
{
    protected static readonly int ShowTrigger = Animator.Id("show");

    public Animator animator = null!;

    Action? showed, hided;

    /// <summary>The field behind it is being fought over.</summary>
    public bool IsInBattle { get; internal set; }

    public void Show(Action? showed, Action? hided)
    {
        (this.showed, this.hided) = (showed, hided);
        Begin();
    }

    /// <summary>Another message comes. By default this one still finishes.</summary>
    public virtual void HideImmediate() { }

    /// <summary>Gives it the look that it has without a message.</summary>
    public virtual void Reset() { }

    /// <summary>Whether it tells the player the same as another one.</summary>
    public virtual bool SaysTheSameAs(UIMessage other) => false;

    /// <summary>Called by the clip once the message has come.</summary>
    public virtual void Showed() => Tell(ref showed);

    /// <summary>Called by the clip once it has gone.</summary>
    public void Hided() => Tell(ref hided);

    /// <summary>Sets the clip going.</summary>
    protected virtual void Begin() => animator.Fire(ShowTrigger);

    static void Tell(ref Action? once)
    {
        var callback = once;
        once = null;
        callback?.Invoke();
    }
}
