using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>An arrow that points at a place of the arena, or at something on a screen. Whoever shows it tells it in each frame where that is.</summary>
public sealed class UIFormCursorMarker : UIForm
{
    // Parts of the way and of the turn that are made in a second
    const float PositionSpeed = 10, RotationSpeed = 10;

    Vector3? target;
    bool isOnScreen;
    CursorMarkerDirection direction = CursorMarkerDirection.South;

    public readonly UIAction ArrowClickedEvent = new();

    public Image? Arrow;

    /// <param name="directUI">The position is one of the interface, not of the arena.</param>
    public void SetTargetWorldPosition(Vector3 position, CursorMarkerDirection direction, bool directUI)
    {
        var begins = target == null || isOnScreen != directUI;
        if (begins)
            ResetTarget();
        (target, this.direction, isOnScreen) = (position, direction, directUI);
        UpdatePositionAndDirection(begins);
    }

    public void UpdatePositionAndDirection(bool immediate)
    {
        if (target is not { } to)
            return;
        if (isOnScreen)
            Object.Position = Vector3.Lerp(Object.Position, to, Part(PositionSpeed));
        else if (VorrakCamera.isInstantinated && VorrakCamera.get.GetActiveCamera() is { Works: true } camera)
        {
            var seen = camera.ToViewport(to);
            rectTransform.AnchorMin = rectTransform.AnchorMax = new(seen.X, seen.Y);
        }
        else
            return;
        Object.LocalRotation = Quaternion.Slerp(Object.LocalRotation, Turn.FromEuler(0, 0, direction.Angle()), Part(RotationSpeed));

        float Part(float speed) => immediate ? 1 : Math.Min(1, Clock.UnscaledDelta * speed);
    }

    /// <summary>It points at nothing, and fills its canvas.</summary>
    public void ResetTarget()
    {
        target = null;
        rectTransform.AnchoredPosition = Vector2.Zero;
        (rectTransform.AnchorMin, rectTransform.AnchorMax) = (Vector2.Zero, Vector2.One);
    }

    public void ArrowClicked() => InvokeUIAction(ArrowClickedEvent);

    [Given] public void SetArrowActive(bool arrowActive) => Arrow?.Object.Active = arrowActive;
}
