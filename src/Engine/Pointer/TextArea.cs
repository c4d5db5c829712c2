using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A text of several lines that the player writes. Enter begins a new one; with Control it confirms the text.</summary>
public sealed class TextArea : TextField, IWheel
{
    const float WheelLines = 2;

    private protected override bool TakesLines => true;

    public void OnWheel(PointerEvent e)
    {
        if (Label != null)
            ScrollTo(new Vector2(0, Math.Clamp(Scrolled - e.Wheel.Y * WheelLines * Label.LineHeight, 0, Math.Max(0, Label.Preferred.Y - Label.Rect.Size.Y))));
    }
}
