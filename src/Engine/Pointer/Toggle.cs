using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A switch that stays on or off until it is clicked again. Its knob slides from the left end to the right one.</summary>
public class Toggle : Button
{
    const float SlideSeconds = 0.12f;

    bool isOn;
    float shown;

    /// <summary>Raised with the new state, also when code has set it.</summary>
    public BoundEvent<bool> Changed { get; } = new();

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            isOn = value;
            Changed.Raise(value);
        }
    }

    public UIRect? Knob { get; set; }

    /// <summary>What is seen only as far as it is on.</summary>
    public Graphic[] Lit { get; set; } = [];

    public override void OnPointerClick(PointerEvent? e)
    {
        base.OnPointerClick(e);
        if (Works && CanBeUsed)
            IsOn = !IsOn;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show(isOn ? 1 : 0);
    }

    protected override void OnLateFrame()
    {
        var wanted = isOn ? 1 : 0;
        if (shown != wanted)
            Show(shown + Math.Clamp(wanted - shown, -Clock.UnscaledDelta / SlideSeconds, Clock.UnscaledDelta / SlideSeconds));
    }

    void Show(float part)
    {
        shown = part;
        foreach (var graphic in Lit)
            graphic.Color = graphic.Color with { W = part };
        if (Knob == null)
            return;
        Knob.AnchorMin = Knob.AnchorMin with { X = part };
        Knob.AnchorMax = Knob.AnchorMax with { X = part };
        Knob.Pivot = new Vector2(part, Knob.Pivot.Y);
    }
}
