/*
 * Turns clicks on an area, and repeated clicks while it is held, into a message up the tree,
 * OnClickEvent and a sound. Both kinds go through OnPointerClick, so its one check of usable
 * covers them. Releasing, leaving, disabling the component or clearing Interactable ends the
 * repeats.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>An invisible area that can be clicked.</summary>
public sealed class UITrigger : Graphic, IPointerClick, IPointerDown, IPointerUp, IPointerExit
{
    public SoundTags SoundTag = SoundTags.Button;

    /// <summary>Sent up the tree at each click, with the trigger.</summary>
    public string OnPointerClickHandlerName = "";

    // Holding the trigger can click it again and again.
    public bool AllowAutoClick;
    public float AutoClickDelay = 0.5f;
    public float AutoClickInterval = 0.2f;

    public readonly ClickEvent OnClickEvent = new();

    readonly HeldClicks autoClicks = new();
    bool usable = true;

    public bool Interactable
    {
        get => usable;
        set
        {
            usable = value;
            if (!value)
                autoClicks.End();
        }
    }

    public void OnPointerClick(PointerEvent? e)
    {
        if (!usable)
            return;
        if (OnPointerClickHandlerName != "")
            Object.SendUp(OnPointerClickHandlerName, this);
        OnClickEvent.Raise(e);
        GuiSoundController.PlaySound(SoundTag);
    }

    public void OnPointerDown(PointerEvent e)
    {
        // The interval is a function, so it is worked out whenever HeldClicks asks for it, not
        // once at the press. Each repeat passes on the event of that press.
        if (usable && AllowAutoClick)
            autoClicks.Start(this, AutoClickDelay, () => HeldClicks.ByPressure(AutoClickInterval), () => OnPointerClick(e));
    }

    public void OnPointerUp(PointerEvent e) => autoClicks.End();

    public void OnPointerExit(PointerEvent e) => autoClicks.End();

    protected override void OnDisabled() => autoClicks.End();
}
