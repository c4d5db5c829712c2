using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Where the player looks on his bridge: (0, 0) is straight ahead, 1 the edge of what is easy to reach. Beyond it the view resists, and it springs
/// back when it is let go.
/// </summary>
public class CockpitDragRotation : Component
{
    Vector2 position, snapStart, snapTarget;
    bool isSnapping;
    float snapped;
    CockpitDragReceiveController? receiver;

    /// <summary>How far a drag over the whole screen leads.</summary>
    public Vector2 DragSpeed = Vector2.One;

    /// <summary>How far beyond 1 it can be pushed. Never 0.</summary>
    public Vector2 EdgeWide = Vector2.One;

    /// <summary>How long the way back takes, in seconds, at a speed of 1.</summary>
    public float SnapTime = 1;

    /// <summary>How fast it goes at each part of that way.</summary>
    public Curve SnapSpeed = Curve.Constant(1);

    public News OnStartMoveCallback { get; } = new();
    public News OnStopMoveCallback { get; } = new();
    public News<Vector2> OnMoveCallback { get; } = new();

    /// <summary>A drag that the lock has caught ends when it is undone.</summary>
    public bool IsDragLock
    {
        set
        {
            Receiver.IsDragLock = value;
            if (value)
                return;
            if (Receiver.IsDragging)
                OnEndDrag();
            Receiver.ResetState();
        }
    }

    public void SetLogicPosition(Vector2 to)
    {
        position = to;
        SetVisualPositionImpl(to);
    }

    public void OnBeginDrag()
    {
        isSnapping = false;
        OnStartMoveCallback.Tell();
    }

    /// <param name="delta">In pixels.</param>
    public void OnDrag(Vector2 delta)
    {
        var part = delta / new Vector2(Window.Width, Window.Height);
        position += DragSpeed * part * new Vector2(Ease(part.X, position.X, EdgeWide.X), Ease(part.Y, position.Y, EdgeWide.Y));
        SetVisualPositionImpl(position);
    }

    public void OnEndDrag() => StartSnapMove(Vector2.Zero);

    public void StartSnapMove(Vector2 to)
    {
        if (position == to)
            OnStopMoveCallback.Tell();
        else
            (snapStart, snapTarget, snapped, isSnapping) = (position, to, 0, true);
    }

    protected virtual void SetVisualPositionImpl(Vector2 to) => OnMoveCallback.Tell(to);

    protected override void OnFrame()
    {
        if (!isSnapping)
            return;
        snapped += Clock.Delta / SnapTime * SnapSpeed.At(snapped);
        if (snapped < 1)
        {
            SetLogicPosition(snapStart + (snapTarget - snapStart) * snapped);
            return;
        }
        (isSnapping, position) = (false, Vector2.Zero);
        OnStopMoveCallback.Tell();
        SetVisualPositionImpl(position);
    }

    CockpitDragReceiveController Receiver => receiver ??= Object.Get<CockpitDragReceiveController>()!;

    // Only the way out is hard.
    static float Ease(float delta, float at, float edge)
    {
        if (delta == 0 || !(delta < 0 ? at < -1 : at > 1))
            return 1;
        var left = Math.Clamp(1 - (MathF.Abs(at) - 1) / edge, 0, 1);
        return left * left;
    }
}
