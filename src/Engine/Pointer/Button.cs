/*
 * Keeps two facts about the pointer, whether it is inside and whether it is held down, and derives
 * from them and from CanBeUsed the one state to show. The pointer callbacks, Interactable and
 * enabling all end in Refresh, which works out the state and calls OnState when it has changed.
 * OnState then swaps the sprite, fades the tint and fires the animator's trigger. Clicks take a
 * path of their own and don't depend on the state shown.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Can be clicked, and shows its state in every way that it is given: by sprites, by tints, by an animator.</summary>
public class Button : Component, IPointerDown, IPointerUp, IPointerClick, IPointerEnter, IPointerExit
{
    /// <summary>
    /// Indexed by the number of the state, so the values of ButtonState must run from 0 without
    /// gaps.
    /// </summary>
    static readonly int[] Triggers = [.. Enum.GetNames<ButtonState>().Select(Engine.Animator.Id)];

    bool interactable = true;
    bool inside;
    bool held;
    /// <summary>
    /// What the image showed before the first swap, kept so that the button can return to it.
    /// </summary>
    Sprite? normalSprite;

    /// <summary>Raised by every click of a button that can be used.</summary>
    public BoundEvent<Button> Clicked { get; } = new();

    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            Refresh(instantly: false);
        }
    }

    /// <summary>What shows the state; by default what the object itself draws.</summary>
    public Graphic? Target { get; set; }

    public Sprite? HighlightedSprite { get; set; }
    public Sprite? PressedSprite { get; set; }
    public Sprite? DisabledSprite { get; set; }

    public Vector4 NormalColor { get; set; } = Vector4.One;
    public Vector4 HighlightedColor { get; set; } = Vector4.One;
    public Vector4 PressedColor { get; set; } = Vector4.One;
    public Vector4 DisabledColor { get; set; } = Vector4.One;
    public float FadeSeconds { get; set; } = 0.1f;

    public Animator? Animator { get; set; }

    public ButtonState Showing { get; private set; }

    /// <summary>Neither the button nor a group above it forbids its use.</summary>
    protected bool CanBeUsed => interactable && CanvasGroup.AllowsUse(Object);

    public virtual void OnPointerDown(PointerEvent e)
    {
        // Noted even while the button can't be used, so that the right state appears if that
        // changes in mid-press.
        held = true;
        Refresh(instantly: false);
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        held = false;
        Refresh(instantly: false);
    }

    public virtual void OnPointerEnter(PointerEvent e)
    {
        inside = true;
        Refresh(instantly: false);
    }

    public virtual void OnPointerExit(PointerEvent e)
    {
        inside = false;
        Refresh(instantly: false);
    }

    /// <summary>
    /// The event isn't read and may be null, so a click needs no pointer behind it.
    /// </summary>
    public virtual void OnPointerClick(PointerEvent? e)
    {
        if (Works && CanBeUsed)
            Clicked.Raise(this);
    }

    /// <summary>Shows a state that has just begun.</summary>
    protected virtual void OnState(ButtonState state, bool instantly)
    {
        // Without any graphic the sprite and tint are skipped, but the animator still hears of the
        // state.
        var target = Target ?? Object.Rect?.Graphic;
        // With no sprite for any state the image is left alone, and others may change it freely.
        if (target is Image image && (HighlightedSprite ?? PressedSprite ?? DisabledSprite) != null)
        {
            normalSprite ??= image.Sprite;
            // A state without its own sprite shows the normal one: if only PressedSprite is set,
            // highlighting looks normal.
            image.Sprite = Of(state, normalSprite, HighlightedSprite, PressedSprite, DisabledSprite) ?? normalSprite;
        }
        target?.FadeColor(Of(state, NormalColor, HighlightedColor, PressedColor, DisabledColor), instantly ? 0 : FadeSeconds, alphaToo: true);
        if (Animator is { Works: true })
        {
            // Clears what earlier states may have left set, so that only the new state's trigger
            // remains.
            foreach (var trigger in Triggers)
                Animator.ClearTrigger(trigger);
            Animator.Fire(Triggers[(int)state]);
        }
    }

    /// <summary>
    /// Instantly also gets past the comparison in Refresh, so the look is applied even if the state
    /// is the same as before.
    /// </summary>
    protected override void OnEnabled() => Refresh(instantly: true);

    /// <summary>
    /// Forgets the pointer without refreshing; the next enabling then starts from normal or
    /// disabled.
    /// </summary>
    protected override void OnDisabled() => (inside, held) = (false, false);

    void Refresh(bool instantly)
    {
        // The order decides: disabled beats everything, and pressed needs both facts. Pressing and
        // dragging off goes from Pressed to Highlighted, and letting go out there leads to Normal.
        var state = !CanBeUsed ? ButtonState.Disabled
            : held && inside ? ButtonState.Pressed
            : held || inside ? ButtonState.Highlighted
            : ButtonState.Normal;
        if (state == Showing && !instantly)
            return;
        // Recorded even when the component isn't working; only the showing is left out, and
        // enabling makes up for it.
        Showing = state;
        if (Works)
            OnState(state, instantly);
    }

    static T Of<T>(ButtonState state, T normal, T highlighted, T pressed, T disabled) => state switch
    {
        ButtonState.Highlighted => highlighted,
        ButtonState.Pressed => pressed,
        ButtonState.Disabled => disabled,
        _ => normal,
    };
}
