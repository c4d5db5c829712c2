namespace Vantorel.Engine;

/// <summary>
/// Marks what leads on through a screen and out of it, however often it is pressed: all that lies beside its buttons, or the button that ends it. Whoever
/// presses once more before he sees that the screen is gone presses nothing of what lay below: see <see cref="PressRun"/>.
/// </summary>
public sealed class LeadsOn : Component
{
    internal const float DoubleClick = 0.4f;
    const float ClickingThrough = 2;

    /// <summary>What lies below can't be seen meanwhile, so nobody has aimed at it.</summary>
    public bool Hides;

    /// <summary>After so many seconds without a press the next one is meant. Whoever clicks through something presses about once a second.</summary>
    internal float Pause => Hides ? ClickingThrough : DoubleClick;
}
