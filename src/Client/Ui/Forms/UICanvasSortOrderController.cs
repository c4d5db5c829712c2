using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lifts a widget over everything beside it, so that the tutorial can point at it, and puts it back as it was.</summary>
public sealed class UICanvasSortOrderController : Component
{
    (bool Exists, int Order, bool OwnOrder)? before;

    public void ChangeCanvasSortingOrder(int sortingOrder)
    {
        var canvas = Object.Get<Canvas>();
        before ??= canvas == null ? default : (true, canvas.Order, canvas.OwnOrder);
        canvas ??= Object.Add<Canvas>();
        (canvas.OwnOrder, canvas.Order) = (true, sortingOrder);
    }

    public void Restore()
    {
        if (before is not var (existed, order, ownOrder) || Object.Get<Canvas>() is not { } canvas)
            return;
        if (existed)
            (canvas.Order, canvas.OwnOrder) = (order, ownOrder);
        else
            canvas.Destroy();
    }
}
