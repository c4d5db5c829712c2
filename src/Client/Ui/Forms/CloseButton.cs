using Vantorel.Engine;

namespace Vantorel;

/// <summary>Marks the control that closes a form. The back key presses it.</summary>
public sealed class CloseButton : Component
{
    /// <summary>Clicks the first control that the object has, if it can be used. Another one beside it is not tried.</summary>
    public void Click()
    {
        if (!Enabled || GamepadFocus.get is { Active: true, Locked: true })
            return;
        if (Object.Get<UISelectableItem>() is { } item)
            Click(item, item.interactable);
        else if (Object.Get<UITrigger>() is { } trigger)
            Click(trigger, trigger.Interactable);
        else if (Object.Get<Button>() is { } button)
            Click(button, button.Interactable);

        static void Click<T>(T control, bool usable) where T : Component, IPointerClick
        {
            if (control.Works && usable)
                control.OnPointerClick(null);
        }
    }
}
