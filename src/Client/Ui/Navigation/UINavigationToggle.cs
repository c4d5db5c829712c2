using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets a template flip the toggle on its object. Only consoles need that.</summary>
public sealed class UINavigationToggle : Component
{
    public void OnToggle()
    {
        if (PlatformHelper.IsRunningOnXBox)
            Object.Get<Toggle>()?.OnPointerClick(null);
    }
}
