/*
 * Shows a short text on a badge and lets it pulse or rest. The public methods that set a text all
 * end in Show, which switches the object on, writes the label and fires one of two triggers; a
 * null text switches the badge off.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The figure on a button that something new waits behind.</summary>
public sealed class UIEventCounter : Component
{
    const int MAX_VALUE = 99;

    static readonly int PulseTrigger = Animator.Id("pulse");
    static readonly int StopTrigger = Animator.Id("stop");

    Animator? animator;
    WzText? counter;

    // The label may come later than the badge.
    WzText? Counter => counter ??= Object.GetBelow<WzText>(inactiveToo: true);

    /// <param name="important">The badge wants to be seen.</param>
    public void SetValue(int value, bool important = false, bool with_plus = false)
    {
        // 150 is shown as 99, or +99 with the plus; zero and anything below it hide the badge.
        value = Math.Clamp(value, 0, MAX_VALUE);
        Show(value == 0 ? null : with_plus ? $"+{value}" : StringUtils.TextForm(value), important);
    }

    [Given] public void ShowValue(string value, bool important = false) => Show(value, important);

    public void ShowImportantCounter() => Show("!", important: true);

    public void HideCounter() => Object.Active = false;

    void Show(string? text, bool important)
    {
        Object.Active = text != null;
        if (text == null)
            return;
        Counter?.text = text;
        animator ??= Object.GetBelow<Animator>(inactiveToo: true);
        if (animator is not { Works: true })
            return;
        // The opposite trigger may still be waiting from an earlier call, and would otherwise undo
        // the state asked for now.
        animator.ClearTrigger(important ? StopTrigger : PulseTrigger);
        animator.Fire(important ? PulseTrigger : StopTrigger);
    }
}
