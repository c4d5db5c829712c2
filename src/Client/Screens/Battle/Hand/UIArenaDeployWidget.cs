using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A card in the hand: it can be dragged to the field, or chosen by a click. This first form has no motion of its own.</summary>
public sealed class UIArenaDeployWidget : UIBase, IPointerDown, IPointerUp, IPointerClick, IDragBegin, IDrag, IDragEnd
{
    const float Raised = 12;
    const float AllScreen = 4000;

    public CanvasGroup MainCanvasGroup = null!;
    public Image Icon = null!;
    public WzText EnergyCost = null!;
    public UIRect Trigger = null!;
    public UIRect Body = null!;

    bool ignoresPointer;
    UIEventArgsWithObj? args;
    UIFormDeployVorrak? form;

    UIFormDeployVorrak Form => form ??= Object.GetAbove<UIFormDeployVorrak>()!;

    public enum VisualState { Normal = 0, Selected = 1 }

    public int Code
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Icon.Sprite = Sprite.Named($"{value}");
        }
    }

    public UIEventArgsWithObj CachedEventArgs => args ??= new(null, this);
    public Vector2 PointerPosition { get; private set; }
    public bool IsDragging { get; private set; }
    public bool AllowedPreviewOnDrag => !Form.PointIsInsideDeadZone(PointerPosition);
    public bool LockVisibleChanging { get; set; }

    public bool Visible
    {
        get;
        set
        {
            ignoresPointer &= !value;
            MainCanvasGroup.Alpha = value ? 1 : 0;
            field = value;
        }
    }

    public void IgnorePointerEventsTillVisible() => ignoresPointer = true;

    public void ExpandTriggerColliderFullScreen() => Trigger.SizeDelta = new(AllScreen);

    public void ResetTrigger() => Trigger.SizeDelta = Body.Size;

    public void GoToNormalStateImmediately() => PlayTapReactionAnimation(VisualState.Selected, VisualState.Normal);

    public void PlayTapReactionAnimation(VisualState fromState, VisualState toState) => Body.AnchoredPosition = new(0, toState == VisualState.Selected ? Raised : 0);

    public void OnPointerDown(PointerEvent e) => Tell(e, Form.OnBeginClickedEvent);

    public void OnPointerUp(PointerEvent e) => Tell(e, Form.WidgetPonterUpEvent);

    public void OnPointerClick(PointerEvent? e)
    {
        if (e == null || ignoresPointer || IsDragging)
            return;
        PointerPosition = e.Position;
        if (Form.Selected(this) && !Form.PointIsInsideDeadZone(e.Position))
            InvokeUIAction(Form.TappedTheSameCardEvent, CachedEventArgs);
        else if (!Form.Selected(this))
        {
            Form.DeselectCurrent(false, false, true, null, false, false);
            Form.Select(this, false, true, false);
        }
    }

    public void OnDragBegin(PointerEvent e)
    {
        if (ignoresPointer)
            return;
        IsDragging = true;
        ResetTrigger();
        Form.DeselectCurrent(false, false, true, null, false, false);
        Form.Select(this, true, false, false);
        Tell(e, Form.OnBeginDragEvent);
    }

    public void OnDrag(PointerEvent e)
    {
        if (IsDragging)
            Tell(e, Form.OnDragEvent);
    }

    public void OnDragEnd(PointerEvent e)
    {
        if (!IsDragging)
            return;
        IsDragging = false;
        Tell(e, Form.OnEndDragEvent);
    }

    void Tell(PointerEvent e, UIAction action)
    {
        PointerPosition = e.Position;
        if (!ignoresPointer)
            InvokeUIAction(action, CachedEventArgs);
    }
}
