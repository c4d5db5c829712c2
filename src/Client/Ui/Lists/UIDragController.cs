using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>An area in which the player turns something by dragging, and picks something by a click. All points are pixels of the screen.</summary>
public sealed class UIDragController : UIBase, IDragBegin, IDrag, IDragEnd, IPointerClick
{
    bool isDragging;

    public static event Action<Vector2>? OnBeginDragEvent;

    /// <summary>With the way since the last step.</summary>
    public static event Action<Vector2>? OnDragEvent;

    public static event Action<Vector2>? OnEndDragEvent;
    public static event Action<Vector2>? OnClickedEvent;

    public void OnDragBegin(PointerEvent e)
    {
        OnBeginDragEvent?.Invoke(e.Position);
        isDragging = true;
    }

    public void OnDrag(PointerEvent e) => OnDragEvent?.Invoke(e.Delta);

    public void OnDragEnd(PointerEvent e)
    {
        OnEndDragEvent?.Invoke(e.Position);
        isDragging = false;
    }

    public void OnPointerClick(PointerEvent? e)
    {
        // A gamepad clicks what is under its marker, and that is never this.
        if (e != null && !isDragging && !GamepadFocus.get.Active)
            OnClickedEvent?.Invoke(e.Position);
    }

    protected override void OnDisabled() => isDragging = false;
}
