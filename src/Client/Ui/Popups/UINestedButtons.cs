using Vantorel.Engine;

namespace Vantorel;

/// <summary>A strip of buttons that slides out while the pointer is over it. Each button fills as far as it has come out.</summary>
public sealed class UINestedButtons : UIBase, IPointerEnter, IPointerExit
{
    public UIRect[] nestedButtons = [];

    /// <summary>What slides.</summary>
    public UIRect content = null!;

    /// <summary>How far it has come, by the time.</summary>
    public Curve positionCurveX = Curve.Constant(0);

    float time;
    int direction;

    public void OnPointerEnter(PointerEvent e) => Slide(fadeOut: false);

    public void OnPointerExit(PointerEvent e) => Slide(fadeOut: true);

    /// <summary>Goes on from wherever it is.</summary>
    public void Slide(bool fadeOut) => direction = fadeOut ? -1 : 1;

    [Given]
    public void ResetButtons()
    {
        (time, direction) = (0, 0);
        content.AnchoredPosition = default;
        ControlButtonsFilledArea();
    }

    protected override void OnEnabled() => ControlButtonsFilledArea();

    protected override void OnFrame()
    {
        var next = Math.Clamp(time + Clock.UnscaledDelta * direction, 0, positionCurveX.End);
        if (next == time)
            return;
        time = next;
        content.AnchoredPosition = content.AnchoredPosition with { X = positionCurveX.At(time) };
        ControlButtonsFilledArea();
    }

    void ControlButtonsFilledArea()
    {
        foreach (var button in nestedButtons)
            if (button.Size.X > 0 && button.Object.GetBelow<Image>() is { } image)
            {
                var left = rectTransform.Object.ToLocal(button.Object.ToWorld(new(button.Corner, 0))).X;
                image.FillAmount = Math.Clamp(rectTransform.Corner.X - left, 0, button.Size.X) / button.Size.X;
            }
    }
}
