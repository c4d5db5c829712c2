using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>An area in which the player turns something by dragging, and picks something by a click. All points are pixels of the screen.</summary>
public sealed class UIDragController : UIBase, IDragBegin, IDrag, IDragEnd, IPointerClick
{
    bool isDragging;

    public readonly UIAction<Vector2> OnBeginDragEvent = new(), OnEndDragEvent = new(), OnClickedEvent = new();

    /// <summary>With the way since the last step.</summary>
    public readonly UIAction<Vector2> OnDragEvent = new();

    public void OnDragBegin(PointerEvent e)
    {
        InvokeUIAction(OnBeginDragEvent, e.Position);
        isDragging = true;
    }

    public void OnDrag(PointerEvent e) => InvokeUIAction(OnDragEvent, e.Delta);

    public void OnDragEnd(PointerEvent e)
    {
        InvokeUIAction(OnEndDragEvent, e.Position);
        isDragging = false;
    }

    public void OnPointerClick(PointerEvent? e)
    {
        // A gamepad clicks what is under its marker, and that is never this.
        if (e != null && !isDragging && !GamepadFocus.get.Active)
            InvokeUIAction(OnClickedEvent, e.Position);
    }

    protected override void OnDisabled() => isDragging = false;
}
