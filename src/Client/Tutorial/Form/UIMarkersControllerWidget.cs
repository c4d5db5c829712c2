using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows arrows over the interface and over the arena, and keeps them on their targets.</summary>
public sealed class UIMarkersControllerWidget : UIBase
{
    readonly List<UICursorMarkerWidget> _activeArrows = [];

    /// <summary>Told with the arrow.</summary>
    public readonly UIAction OnArrowClickedEvent = new();

    /// <summary>What an arrow points at, and how.</summary>
    /// <param name="Position">A place of the interface, or else of the arena.</param>
    /// <param name="AnchoredPositionOffset">From the target to the arrow's tip.</param>
    public readonly record struct ShowMarkerData(Vector3 Position, CursorMarkerDirection Direction, bool DirectUi, Vector2 AnchoredPositionOffset = default,
        float? SizeMultiplier = null, Vector2? CustomSize = null);

    /// <summary>Shows one more arrow.</summary>
    /// <param name="updateArrowAction">Called in each frame, to move the arrow after its target. One on the arena is kept there anyway.</param>
    public void ShowMarker(ShowMarkerData data, bool enableArrowTrigger = false, Action<UICursorMarkerWidget>? updateArrowAction = null)
    {
        if (ArenaObjectsPool.get.request_object(nameof(UICursorMarkerWidget))?.Get<UICursorMarkerWidget>() is not { } arrow)
            return;
        FitScreen();
        arrow.Object.SetParent(Object, keepWorld: false);
        arrow.Follow(updateArrowAction);
        arrow.SetArrowInteractable(enableArrowTrigger);
        _activeArrows.Add(arrow);
        arrow.SetTargetWorldPosition(data);
        arrow.SetArrowActive(true);
    }

    /// <summary>Shows an arrow that stays with a piece of the interface, wherever that goes and whichever camera shows it.</summary>
    /// <param name="offset">From the middle of the target.</param>
    public void ShowMarker(SceneObject target, CursorMarkerDirection direction, Vector2 offset, float? sizeMultiplier = null)
    {
        if (!IsOnScreen(target))
            return;
        ShowMarker(new(PlaceOf(target), direction, DirectUi: true, offset, sizeMultiplier), updateArrowAction: arrow =>
        {
            if (IsOnScreen(target))
                arrow.SetTargetWorldPosition(arrow.SavedData with { Position = PlaceOf(target) });
        });
    }

    public void HideActiveArrows(bool instantly)
    {
        // Those that still fade are nobody's any more.
        for (var i = _activeArrows.Count - 1; i >= 0; i--)
        {
            var arrow = _activeArrows[i];
            _activeArrows.RemoveAt(i);
            arrow.SetArrowInteractable(false);
            if (instantly)
                Remove(arrow);
            else
                arrow.HideArrow(Remove);
        }
    }

    [Given] public void HideActiveArrowsInstantly() => HideActiveArrows(instantly: true);

    protected override void OnCreated() =>
        Subscribe(UICursorMarkerWidget.ArrowClickedEvent, arrow => InvokeUIAction(OnArrowClickedEvent, new UIEventArgsWithObj(this, arrow)));

    protected override void OnFrame() => FitScreen();

    // A screen that closes takes its rows off before it goes.
    static bool IsOnScreen(SceneObject target) => target.Alive() && target.GetAbove<Canvas>()?.EventCamera != null;

    Vector3 PlaceOf(SceneObject target) => ArenaPoints.OnInterface(target.Get<UIRect>()!.MiddleOnScreen()) with { Z = Object.Position.Z };

    static void Remove(UICursorMarkerWidget arrow)
    {
        arrow.SetArrowActive(false);
        arrow.Object.Destroy();
    }

    void FitScreen()
    {
        rectTransform.AnchorMin = rectTransform.AnchorMax = rectTransform.Pivot = new(0.5f);
        rectTransform.SizeDelta = Canvas.LayoutSize(Window.Width, Window.Height);
    }
}
