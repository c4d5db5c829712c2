namespace Vantorel.Engine;

/// <summary>Lets the player choose a number by drawing a handle along a line.</summary>
public class Slider : Button, IDrag
{
    float value, min;
    float max = 1;

    /// <summary>Raised with the new value, also when code has set it.</summary>
    public BoundEvent<float> Changed { get; } = new();

    public float Min
    {
        get => min;
        set
        {
            min = value;
            Value = Value;
        }
    }

    public float Max
    {
        get => max;
        set
        {
            max = value;
            Value = Value;
        }
    }

    /// <summary>Only whole numbers can be chosen.</summary>
    public bool Whole { get; set; }

    public float Value
    {
        get => value;
        set
        {
            var allowed = Math.Clamp(Whole ? MathF.Round(value) : value, min, Math.Max(min, max));
            var changed = allowed != this.value;
            this.value = allowed;
            Show();
            if (changed)
                Changed.Raise(allowed);
        }
    }

    /// <summary>Where the handle can go.</summary>
    public UIRect? Track { get; set; }

    /// <summary>Stands on the track.</summary>
    public UIRect? Handle { get; set; }

    /// <summary>Lies on the track, from its left end up to the handle.</summary>
    public UIRect? Fill { get; set; }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        Aim(e);
    }

    public void OnDrag(PointerEvent e) => Aim(e);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    void Aim(PointerEvent e)
    {
        if (CanBeUsed && Track is { Size.X: > 0 } && Track.ScreenToLocal(e.Position, e.PressCamera, out var point))
            Value = min + (max - min) * Math.Clamp((point.X - Track.Corner.X) / Track.Size.X, 0, 1);
    }

    void Show()
    {
        var part = max > min ? (value - min) / (max - min) : 0;
        if (Handle != null)
            (Handle.AnchorMin, Handle.AnchorMax) = (Handle.AnchorMin with { X = part }, Handle.AnchorMax with { X = part });
        if (Fill != null)
            Fill.AnchorMax = Fill.AnchorMax with { X = part };
    }
}
