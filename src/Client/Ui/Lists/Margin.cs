/*
 * Stores four side widths, and a changed one makes the UIScrollLayoutGroup above recalculate.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The room that a row of a list keeps free around itself.</summary>
public sealed class Margin : Component
{
    public float left { get; set => Set(ref field, value); }
    public float right { get; set => Set(ref field, value); }
    public float top { get; set => Set(ref field, value); }
    public float bottom { get; set => Set(ref field, value); }

    public float horizontal => left + right;
    public float vertical => top + bottom;

    void Set(ref float side, float value)
    {
        // Setting the same value again costs no recalculation.
        if (side == value)
            return;
        side = value;
        // Unless this holds, the new width is stored and no group is told.
        if (Works)
            Object.GetAbove<UIScrollLayoutGroup>()?.Recalculate();
    }
}
