using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Turns mouse and fingers into drags of the bridge's view. The hint for new players drags it with a finger of its own.</summary>
public sealed class CockpitDragReceiveController : Component
{
    CockpitDragRotation? rotation;
    Vector2 previous;
    bool isWaiting = true, followsMouse, followsTouch;

    /// <summary>A movement of fewer pixels is no drag yet.</summary>
    public float MouseTreshold = 6;

    public bool FlipHorizontal, FlipVertical;

    public bool IsDragLock { get; set; }

    internal bool IsDragging => !isWaiting;

    public void ResetState() => (isWaiting, followsMouse, followsTouch) = (true, false, false);

    protected override void OnEnabled() => ResetState();

    protected override void OnFrame()
    {
        if (IsDragLock || VorrakCamera.isInstantinated && (VorrakCamera.get.DualTouchActive() || !VorrakCamera.get.CameraFlyManager.FlyDone))
            return;
        var isSimulated = UIFormCockpitCameraRotation.CameraRotationSimulationEnabled;
        if (!isSimulated && !followsTouch)
            FollowMouse();
        if (isSimulated)
            FollowTouch(UIFormCockpitCameraRotation.DragSimulationTouch);
        else if (!followsMouse && Input.Touches.Count > 0)
            FollowTouch(Input.Touches[0]);
    }

    CockpitDragRotation Rotation => rotation ??= Object.Get<CockpitDragRotation>()!;

    void FollowMouse()
    {
        if (Input.Pressed(MouseButton.Left))
            (isWaiting, previous, followsMouse) = (true, Input.Mouse, true);
        if (!followsMouse)
            return;
        if (Input.Held(MouseButton.Left))
            MoveTo(Input.Mouse);
        if (Input.Released(MouseButton.Left))
        {
            End();
            followsMouse = false;
        }
    }

    void FollowTouch(Touch touch)
    {
        switch (touch.Phase)
        {
            case TouchPhase.Began:
                (isWaiting, previous, followsTouch) = (true, touch.Position, true);
                break;
            case TouchPhase.Moved:
                MoveTo(touch.Position);
                break;
            case TouchPhase.Ended or TouchPhase.Canceled:
                End();
                followsTouch = false;
                break;
        }
    }

    void MoveTo(Vector2 at)
    {
        var delta = at - previous;
        if (isWaiting)
        {
            if (delta.LengthSquared() <= MouseTreshold * MouseTreshold)
                return;
            isWaiting = false;
            previous = at;
            Rotation.OnBeginDrag();
            return;
        }
        previous = at;
        if (delta != Vector2.Zero)
            Rotation.OnDrag(new(FlipHorizontal ? -delta.X : delta.X, FlipVertical ? -delta.Y : delta.Y));
    }

    void End()
    {
        if (!isWaiting)
            Rotation.OnEndDrag();
        isWaiting = true;
    }
}
