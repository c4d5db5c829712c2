/*
 * Adds each drag step of the pointer, turned into world space, to the object's position.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets the player take its object along.</summary>
public sealed class DragHandler : Component, IDrag
{
    public void OnDrag(PointerEvent e)
    {
        var rect = Object.Get<UIRect>()!;
        // Without a camera, or when either conversion fails, the object stays put.
        if (e.PressCamera != null && rect.ScreenToWorld(e.Position, e.PressCamera, out var now)
            && rect.ScreenToWorld(e.Position - e.Delta, e.PressCamera, out var before))
            Object.Position += now - before;
    }
}
