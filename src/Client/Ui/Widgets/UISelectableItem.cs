using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// What the player clicks on most screens: a button, a tab, a row. Its state shows in a clip, in the tint of its pictures and in the style of its label.
/// Screens keep what the click is about in the Content fields.
/// </summary>
public sealed class UISelectableItem : Component, IPointerDown, IPointerUp, IPointerClick, IPointerExit, IPointerEnter
{
    public Graphic[] TargetGraphic = [];
    public bool ControlTargetGraphicColorByState = true;
    public StateTints TintColors = new();

    /// <summary>Sent up the tree at each click, with the item.</summary>
    public string OnPointerClickEventName = "";

    // Holding the item can click it again and again.
    public bool EnableAutoClicks;
    public string AutoClicksFinishedEventName = "";
    public float AutoClicksStartDelay = 1;
    public float AutoClicksRepeatInterval = 0.3f;

    public ClipPlayer? RootAnimator;
    public string NormalAnimationId = "";
    public string PressedAnimationId = "";
    public string HighlightedAnimationId = "";
    public string DisabledAnimationId = "";

    public WzText? TargetText;
    public WzFontStyle? EnabledTargetTextStyle;
    public WzFontStyle? DisabledTargetTextStyle;

    public SoundTags Sound = SoundTags.Button;

    public Component? ContentComponent;
    public bool ContentBoolean;
    public string? ContentString;
    public int ContentInteger;
    public SceneObject? ContentObject;

    /// <summary>A sign in the corner, for screens that need one.</summary>
    public Image? LeftTopSmallImage;

    /// <summary>What <see cref="SetActive"/> switches, if that is more than the item itself.</summary>
    public SceneObject? HolderToControlActivity;

    public readonly ClickEvent OnClickEvent = new();
    public readonly ClickEvent NotInteractableOnClickEvent = new();

    /// <summary>Raised for every item.</summary>
    public static readonly ClickEvent OnSelectableItemClickedEvent = new();

    readonly HeldClicks autoClicks = new();
    Job? playJob;
    bool inside;
    bool usable = true;
    bool isGray;
    bool animatorEnabled = true;
    bool animatorWasOn;

    public enum SelectionState
    {
        Normal,
        Pressed,
        Highlighted,
        Disabled,
    }

    /// <summary>The state that was entered last.</summary>
    public SelectionState CurrentSelectionState { get; private set; }

    public bool interactable
    {
        get => usable;
        set
        {
            usable = value;
            DoStateTransition(!value ? SelectionState.Disabled
                : CurrentSelectionState == SelectionState.Disabled ? SelectionState.Normal
                : CurrentSelectionState);
        }
    }

    public string Text
    {
        get => TargetText?.text ?? "";
        set => TargetText?.text = value;
    }

    public bool AutoClickIsRunning => autoClicks.Running;

    public bool RootAnimatorIsEnabled
    {
        get => animatorEnabled;
        set
        {
            animatorEnabled = value;
            RootAnimator?.Enabled = value;
        }
    }

    public UIRect rectTransform => Object.Get<UIRect>()!;

    public void SetActive(bool active) => (HolderToControlActivity.OrNull() ?? Object).Active = active;

    /// <summary>Puts the label into the style of the state, for whoever has changed the styles.</summary>
    public void UpdateTextStyle() => ControlTargetTextStyle(CurrentSelectionState);

    /// <summary>Forgets what a screen has kept here, all but the number.</summary>
    [Given]
    public void ResetContextData()
    {
        (ContentObject, ContentComponent, ContentBoolean, ContentString) = (null, null, false, null);
        if (LeftTopSmallImage == null)
            return;
        LeftTopSmallImage.Sprite = null;
        LeftTopSmallImage.Object.Active = false;
    }

    /// <summary>Shows the icon on all of its pictures; true when each of them took it.</summary>
    public bool SetSpriteToTargetGraphics(string spriteId)
    {
        var all = TargetGraphic.Length > 0;
        foreach (var graphic in TargetGraphic)
            all &= FormUtility.SetImageFromAtlas(graphic as Image, spriteId);
        return all;
    }

    public void SetRaycastTargetValueToTargetGraphic(bool value)
    {
        foreach (var graphic in TargetGraphic)
            graphic.PointerTarget = value;
    }

    /// <summary>Lets it be pressed, or shows by its grey that it can't be.</summary>
    public void SetUsable(bool usable)
    {
        interactable = usable;
        SetGrayScale(!usable);
    }

    public void SetGrayScale(bool gray)
    {
        var graphics = new List<Graphic>();
        Object.GetAllBelow(graphics, inactiveToo: true);
        foreach (var graphic in graphics)
            UIExtentions.SetGrayScale(graphic, gray);
        UIExtentions.SetGrayScale(TargetText, gray);
        isGray = gray;
        UpdateTextStyle();
    }

    public Vector4 GetColorByState(SelectionState state) => Of(state, TintColors.Normal, TintColors.Pressed, TintColors.Highlighted, TintColors.Disabled);

    public string GetRootAnimatonId(SelectionState state) => Of(state, NormalAnimationId, PressedAnimationId, HighlightedAnimationId, DisabledAnimationId);

    /// <summary>The one way into a state.</summary>
    public void DoStateTransition(SelectionState state)
    {
        CurrentSelectionState = state;
        if (state != SelectionState.Pressed || !usable)
            EndAutoClicks();
        // What cannot be seen is put into its state when it is switched on.
        if (!Works || state != SelectionState.Disabled && !usable)
            return;
        if (RootAnimatorIsEnabled)
            GoToState(GetRootAnimatonId(state));
        ControlTargetTextStyle(state);
        ControlTargetGraphicsColorByState(state);
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (!usable)
            return;
        if (EnableAutoClicks && !AutoClickIsRunning)
            autoClicks.Start(this, AutoClicksStartDelay, () => AutoClicksRepeatInterval, () => OnPointerClick(e));
        DoStateTransition(SelectionState.Pressed);
    }

    public void OnPointerUp(PointerEvent e)
    {
        EndAutoClicks();
        if (usable && inside && CurrentSelectionState != SelectionState.Highlighted)
            DoStateTransition(SelectionState.Highlighted);
    }

    public void OnPointerEnter(PointerEvent e)
    {
        inside = true;
        EndAutoClicks();
        if (usable)
            DoStateTransition(SelectionState.Highlighted);
    }

    public void OnPointerExit(PointerEvent e)
    {
        inside = false;
        EndAutoClicks();
        if (usable)
            DoStateTransition(SelectionState.Normal);
    }

    public void OnPointerClick(PointerEvent? e)
    {
        if (!usable)
        {
            NotInteractableOnClickEvent.Raise(this);
            return;
        }
        if (OnPointerClickEventName != "")
            Object.SendUp(OnPointerClickEventName, this);
        OnClickEvent.Raise(this);
        OnSelectableItemClickedEvent.Raise(this);
        GuiSoundController.PlaySound(Sound);
    }

    protected override void OnCreated() => UISelectableTriggerOffset.SwitchBelow(Object);

    protected override void OnEnabled()
    {
        if (RootAnimator != null && animatorWasOn)
        {
            animatorWasOn = false;
            RootAnimatorIsEnabled = true;
        }
        DoStateTransition(usable ? CurrentSelectionState : SelectionState.Disabled);
    }

    protected override void OnDisabled()
    {
        if (RootAnimator != null)
        {
            // One that a screen has switched off stays off when the item comes back.
            animatorWasOn = RootAnimatorIsEnabled;
            RootAnimator.Stop();
            RootAnimatorIsEnabled = false;
        }
        EndAutoClicks();
    }

    void GoToState(string clip)
    {
        JobHelper.kill_job(playJob);
        if (RootAnimator != null)
            playJob = Job.make(Play());

        IEnumerator<Wait?> Play()
        {
            RootAnimator.Stop();
            yield return null;
            if (clip != "" && RootAnimator.Alive())
                RootAnimator.Play(clip);
        }
    }

    void ControlTargetTextStyle(SelectionState state)
    {
        if (TargetText != null && (isGray || state == SelectionState.Disabled ? DisabledTargetTextStyle : EnabledTargetTextStyle) is { } style)
            TargetText.WzFontStyle = style;
    }

    void ControlTargetGraphicsColorByState(SelectionState state)
    {
        if (!ControlTargetGraphicColorByState)
            return;
        foreach (var graphic in TargetGraphic)
            graphic.FadeColor(GetColorByState(state), TintColors.FadeDuration, alphaToo: false);
    }

    void EndAutoClicks()
    {
        if (autoClicks.End() && AutoClicksFinishedEventName != "")
            Object.SendUp(AutoClicksFinishedEventName, this);
    }

    static T Of<T>(SelectionState state, T normal, T pressed, T highlighted, T disabled) => state switch
    {
        SelectionState.Pressed => pressed,
        SelectionState.Highlighted => highlighted,
        SelectionState.Disabled => disabled,
        _ => normal,
    };
}
