using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Turns mouse, fingers and a gamepad's right stick into drags of the bridge's view. The hint for new players drags it with a finger of its own.
/// </summary>
public sealed class CockpitDragReceiveController : Component, IDrag
{
    /// <summary>A stick that leans fully drags over this part of the screen.</summary>
    const float StickReach = 0.5f;

    const float StickFollows = 9;

    CockpitDragRotation? rotation;
    Vector2 previous, stickAt;
    bool isWaiting = true, followsMouse, followsTouch, followsStick;

    /// <summary>A movement of fewer pixels is no drag yet.</summary>
    public float MouseTreshold = 6;

    /// <summary>The hand takes the bridge along, in place of the eyes.</summary>
    public bool FlipHorizontal, FlipVertical;

    public bool IsDragLock { get; set; }

    internal bool IsDragging => !isWaiting;

    public void ResetState() => (isWaiting, followsMouse, followsTouch, followsStick) = (true, false, false, false);

    // It reads the mouse itself. This only says that a drag belongs to it: whoever takes hold of a monitor to look around does not press it.
    void IDrag.OnDrag(PointerEvent drag) { }

    protected override void OnEnabled() => ResetState();

    protected override void OnFrame()
    {
        if (IsDragLock || VorrakCamera.isInstantinated && (VorrakCamera.get.DualTouchActive() || !VorrakCamera.get.CameraFlyManager.FlyDone))
            return;
        if (!Front.IsScene)
        {
            // He may let go behind what has come.
            End();
            ResetState();
            return;
        }
        var isSimulated = UIFormCockpitCameraRotation.CameraRotationSimulationEnabled;
        if (!isSimulated && GamepadFocus.get.Active)
            FollowStick(Input.Stick(PadStick.Right));
        else if (!isSimulated && !followsTouch)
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

    void FollowStick(Vector2 lean)
    {
        if (!followsStick && lean != Vector2.Zero)
            (isWaiting, previous, stickAt, followsStick) = (true, Vector2.Zero, Vector2.Zero, true);
        if (!followsStick)
            return;
        // A stick always says where to look.
        var reach = StickReach * new Vector2(FlipHorizontal ? -Window.Width : Window.Width, FlipVertical ? -Window.Height : Window.Height);
        stickAt = Vector2.Lerp(stickAt, lean * reach, Math.Min(1, StickFollows * Clock.UnscaledDelta));
        if (lean != Vector2.Zero)
            MoveTo(stickAt);
        else
        {
            End();
            followsStick = false;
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
