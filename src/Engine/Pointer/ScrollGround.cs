namespace Vantorel.Engine;

/// <summary>What a scroll view lies on: it takes the pointer, and with a fit it is as large as the content, up to its limit.</summary>
public sealed class ScrollGround : Graphic
{
    protected internal override float PreferredSize(int axis) =>
        Object.Get<ScrollView>()?.Content is { } content ? Layout.PreferredSize(content, axis) : base.PreferredSize(axis);
}
