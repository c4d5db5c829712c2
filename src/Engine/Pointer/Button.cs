using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Can be clicked, and shows its state in every way that it is given: by sprites, by tints, by an animator.</summary>
public class Button : Component, IPointerDown, IPointerUp, IPointerClick, IPointerEnter, IPointerExit
{
    static readonly int[] Triggers = [.. Enum.GetNames<ButtonState>().Select(Engine.Animator.Id)];

    bool interactable = true;
    bool inside;
    bool held;
    float sunk;
    Sprite? normalSprite;
    (TextLabel Label, Vector4 Color, Material? Look)[]? texts;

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

    /// <summary>What lies on the face of the button and sinks with it.</summary>
    public UIRect? Face { get; set; }

    /// <summary>How far the face sinks when it is pressed.</summary>
    public float Travel { get; set; }

    /// <summary>The colour and the look that texts on the face have while the button is disabled.</summary>
    public Vector4? DisabledInk { get; set; }
    public Material? DisabledLook { get; set; }

    public ButtonState Showing { get; private set; }

    /// <summary>Neither the button nor a group above it forbids its use.</summary>
    protected bool CanBeUsed => interactable && CanvasGroup.AllowsUse(Object);

    public virtual void OnPointerDown(PointerEvent e)
    {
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

    public virtual void OnPointerClick(PointerEvent? e)
    {
        if (Works && CanBeUsed)
            Clicked.Raise(this);
    }

    /// <summary>Shows a state that has just begun.</summary>
    protected virtual void OnState(ButtonState state, bool instantly)
    {
        var target = Target ?? Object.Rect?.Graphic;
        if (target is Image image && (HighlightedSprite ?? PressedSprite ?? DisabledSprite) != null)
        {
            normalSprite ??= image.Sprite;
            image.Sprite = Of(state, normalSprite, HighlightedSprite, PressedSprite, DisabledSprite) ?? normalSprite;
        }
        target?.FadeColor(Of(state, NormalColor, HighlightedColor, PressedColor, DisabledColor), instantly ? 0 : FadeSeconds, alphaToo: true);
        if (Animator is { Works: true })
        {
            foreach (var trigger in Triggers)
                Animator.ClearTrigger(trigger);
            Animator.Fire(Triggers[(int)state]);
        }
        if (Face != null)
            ShowOnFace(Face, state);
    }

    protected override void OnEnabled() => Refresh(instantly: true);

    protected override void OnDisabled() => (inside, held) = (false, false);

    void Refresh(bool instantly)
    {
        var state = !CanBeUsed ? ButtonState.Disabled
            : held && inside ? ButtonState.Pressed
            : held || inside ? ButtonState.Highlighted
            : ButtonState.Normal;
        if (state == Showing && !instantly)
            return;
        Showing = state;
        if (Works)
            OnState(state, instantly);
    }

    void ShowOnFace(UIRect face, ButtonState state)
    {
        var depth = state == ButtonState.Pressed ? Travel : 0;
        face.AnchoredPosition += new Vector2(0, sunk - depth);
        sunk = depth;
        if (DisabledInk is not { } ink || texts == null && state != ButtonState.Disabled)
            return;
        if (texts == null)
        {
            var labels = new List<TextLabel>();
            face.Object.GetAllBelow(labels, inactiveToo: true);
            texts = [.. labels.Select(label => (label, label.Color, label.Material))];
        }
        foreach (var (label, color, look) in texts)
            (label.Color, label.Material) = state == ButtonState.Disabled ? (ink, DisabledLook) : (color, look);
    }

    static T Of<T>(ButtonState state, T normal, T highlighted, T pressed, T disabled) => state switch
    {
        ButtonState.Highlighted => highlighted,
        ButtonState.Pressed => pressed,
        ButtonState.Disabled => disabled,
        _ => normal,
    };
}
