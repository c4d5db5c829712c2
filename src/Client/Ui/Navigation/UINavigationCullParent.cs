using Vantorel.Engine;

namespace Vantorel;

/// <summary>While it is switched on, the marker reaches nothing outside of its object. The last one counts.</summary>
public sealed class UINavigationCullParent : Component
{
    [Given] public static News OnUINavigationCullParentChangedEvent { get; } = new();

    /// <summary>Says so without telling anybody.</summary>
    public static void ForceSet(UIRect? target) => UINavigation.CullParent = target;

    protected override void OnEnabled() => Set(Object.Get<UIRect>());

    protected override void OnDisabled()
    {
        if (UINavigation.CullParent == null || UINavigation.CullParent.Object == Object)
            Set(null);
    }

    static void Set(UIRect? target)
    {
        UINavigation.CullParent = target;
        OnUINavigationCullParentChangedEvent.Tell();
    }
}
