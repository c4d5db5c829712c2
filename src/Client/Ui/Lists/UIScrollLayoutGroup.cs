using Vantorel.Engine;

namespace Vantorel;

/// <summary>Arranges the rows of a list whose rows all exist, each with its <see cref="Margin"/>.</summary>
public abstract class UIScrollLayoutGroup : LayoutGroup
{
    /// <summary>Arranges the rows at once.</summary>
    public void Recalculate() => Layout.RebuildNow(Rect);
}
