using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A model that the player turns by dragging. Let go, it turns on by itself.</summary>
public sealed class UIDraggableRenderer3D : UIRenderer3D, IDragBegin, IDrag, IDragEnd, IChoosesDirection
{
    /// <summary>It turns sideways only, and leaves the rest to the page on which it stands.</summary>
    public bool Wants(Vector2 way) => Math.Abs(way.X) >= Math.Abs(way.Y);

    public void OnDragBegin(PointerEvent e) => Turnable?.Enabled = false;

    public void OnDrag(PointerEvent e) => Turnable?.RotateY(-e.Delta.X);

    public void OnDragEnd(PointerEvent e) => Turnable?.Enabled = true;

    protected override void OnDisabled()
    {
        // Nobody tells of the end of a drag then.
        Turnable?.Enabled = true;
        base.OnDisabled();
    }
}
