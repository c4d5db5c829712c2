namespace Vantorel.Engine;

/// <summary>Changes what the graphic on its object draws, each time when that is written anew.</summary>
public abstract class QuadsEffect : Component
{
    protected Graphic? Graphic => Object.Rect?.Graphic;

    protected internal abstract void Change(Quads quads);

    /// <summary>Has the graphic written anew in this frame.</summary>
    protected void Refresh() => Graphic?.MarkChanged();

    protected override void OnEnabled() => Refresh();

    protected override void OnDisabled() => Refresh();
}
