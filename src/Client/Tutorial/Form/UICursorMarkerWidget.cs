using System.Numerics;
using Vantorel.Engine;
using ShowMarkerData = Vorrak.UIMarkersControllerWidget.ShowMarkerData;

namespace Vorrak;

/// <summary>An arrow that points at something of the interface or of the arena.</summary>
[Awaits(nameof(ArrowIsHidden))]
public sealed class UICursorMarkerWidget : UIBase
{
    static readonly int ShowTrigger = Animator.Id("Show"), HideTrigger = Animator.Id("Hide");

    Vector2? _defaultSize;
    bool? _directUi;
    Action<UICursorMarkerWidget>? _onHideArrowCallback, UpdateAction;

    public static readonly UIAction<UICursorMarkerWidget> ArrowClickedEvent = new();

    public Animator ArrowAnimator = null!;
    public CanvasGroup RootCanvasGroup = null!;
    public Image Arrow = null!;

    /// <summary>What it was told last.</summary>
    public ShowMarkerData SavedData { get; private set; }

    public void SetTargetWorldPosition(ShowMarkerData data)
    {
        SavedData = data;
        if (_directUi != data.DirectUi)
            ResetTarget();
        _directUi = data.DirectUi;
        Arrow.Rect.SizeDelta = (data.CustomSize ?? (_defaultSize ??= Arrow.Rect.SizeDelta)) * (data.SizeMultiplier ?? 1);
        Place();
    }

    /// <summary>It points at nothing, and fills its controller.</summary>
    public void ResetTarget()
    {
        _directUi = null;
        rectTransform.AnchoredPosition = Vector2.Zero;
        (rectTransform.AnchorMin, rectTransform.AnchorMax) = (Vector2.Zero, Vector2.One);
    }

    /// <param name="updateAction">Called in each frame for as long as the arrow is there.</param>
    public void Follow(Action<UICursorMarkerWidget>? updateAction) => UpdateAction = updateAction;

    public void ShowArrow()
    {
        if (!ArrowAnimator.Works)
            return;
        ArrowAnimator.ClearTrigger(HideTrigger);
        ArrowAnimator.Fire(ShowTrigger);
    }

    public void HideArrow(Action<UICursorMarkerWidget>? onHideArrowCallback)
    {
        _onHideArrowCallback = onHideArrowCallback;
        if (!ArrowAnimator.Works)
        {
            ArrowIsHidden();
            return;
        }
        ArrowAnimator.ClearTrigger(ShowTrigger);
        ArrowAnimator.Fire(HideTrigger);
    }

    /// <summary>Called by the clip that lets the arrow go, at its end.</summary>
    public void ArrowIsHidden() => _onHideArrowCallback?.Invoke(this);

    public void ArrowClicked() => InvokeUIAction(ArrowClickedEvent, this);

    public void SetArrowActive(bool active) => Arrow.Object.Active = active;

    public void SetArrowInteractable(bool interactable) => RootCanvasGroup.Interactable = RootCanvasGroup.BlocksPointer = interactable;

    protected override void OnEnabled() => ShowArrow();

    // The window may change, and the camera move; the target stays what it is.
    protected override void OnLateFrame()
    {
        UpdateAction?.Invoke(this);
        if (_directUi == false)
            Place();
    }

    protected override void OnDisabled() => UpdateAction = null;

    void Place()
    {
        if (SavedData.DirectUi)
            Object.Position = SavedData.Position;
        else if (ArenaPoints.ToViewport(SavedData.Position) is { } seen)
            (rectTransform.AnchorMin, rectTransform.AnchorMax, rectTransform.AnchoredPosition) = (seen, seen, Vector2.Zero);
        else
            return;
        Object.LocalRotation = Turn.FromEuler(0, 0, SavedData.Direction.Angle());
        rectTransform.AnchoredPosition += SavedData.AnchoredPositionOffset;
    }
}
