using Vantorel.Engine;

namespace Vantorel;

/// <summary>Keeps whether something can be seen, and tells when that changes. Whoever finds it out says so here.</summary>
public sealed class RendererVisibilityObserver : Component
{
    bool visible;

    public News<bool> VisibleChanged { get; } = new();

    public void SetVisible(bool in_visible)
    {
        if (visible == in_visible)
            return;
        visible = in_visible;
        OnVisibleChanged();
    }

    public void OnVisibleChanged() => VisibleChanged.Tell(visible);
}
