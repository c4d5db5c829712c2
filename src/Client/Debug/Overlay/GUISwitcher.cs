using Vantorel.Engine;

namespace Vantorel;

/// <summary>Hides the interface, for a clean view of the arena. Two quick clicks anywhere bring it back.</summary>
public sealed class GUISwitcher : MonoSingleton<GUISwitcher>
{
    const float DoubleTapInterval = 0.4f;

    double lastTap = double.MinValue;

    public void GUISwitch() => UICamera.get.ShowHideGUI();

    public void Tap()
    {
        var isSecond = Clock.RealNow - lastTap < DoubleTapInterval;
        // A third click begins a new pair.
        lastTap = isSecond ? double.MinValue : Clock.RealNow;
        if (isSecond)
            GUISwitch();
    }

    // While it is hidden nothing of the interface hears a click.
    protected override void OnFrame()
    {
        if (!UICamera.UICameraIsEnabled() && Input.Pressed(MouseButton.Left))
            Tap();
    }
}
