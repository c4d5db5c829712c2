using Vantorel.Engine;

namespace Vantorel;

/// <summary>The base of every screen, dialog and panel: how it appears and how it goes.</summary>
public abstract class UIForm : UIBase
{
    /// <summary>The state of a form that is shown whole.</summary>
    public const string ANIMATOR_IDLE_STATE_NAME = "Idle";

    /// <summary>The state in which a form rests after it has gone.</summary>
    public const string ANIMATOR_HIDE_STATE_NAME = "Hide";

    public const string SHOW_TRIGGER_NAME = "Show";
    public const string HIDE_TRIGGER_NAME = "Hide";

    static readonly int ShowTrigger = Animator.Id(SHOW_TRIGGER_NAME);
    static readonly int HideTrigger = Animator.Id(HIDE_TRIGGER_NAME);

    /// <summary>A form without one comes and goes at once.</summary>
    public Animator? FormAnimator;

    string? savedState;

    /// <summary>Raised for each form that begins to show.</summary>
    public static News<UIForm> OnFormOpened { get; } = new();

    /// <summary>Raised for each form that begins to go.</summary>
    public static News<UIForm> OnFormClosed { get; } = new();

    public virtual void FormOpened() => OnFormOpened.Tell(this);

    public virtual void FormClosed() => OnFormClosed.Tell(this);

    /// <summary>The canvas that it lies on was covered by a form above, or is free again.</summary>
    public virtual void OnFormCanvasEnableChanged(bool enable)
    {
        var canvases = new List<Canvas>();
        Object.GetAllBelow(canvases, inactiveToo: true);
        foreach (var canvas in canvases)
            canvas.Enabled = enable;
    }

    /// <summary>The form has arrived.</summary>
    public virtual void AfterFormOpened()
    {
        if (!DebugTool.disableAnimators)
            return;
        var animators = new List<Animator>();
        Object.GetAllBelow(animators, inactiveToo: true);
        foreach (var animator in animators)
            animator.Enabled = false;
    }

    /// <summary>The form has gone.</summary>
    public virtual void AfterFormClosed() { }

    /// <summary>Gets ready to be built off the screen, ahead of its first use.</summary>
    [Given] public virtual void SetupForPrewarm() { }

    /// <summary>Begins to show. A modal form lets the picture behind it appear with it.</summary>
    public void BeginShow(bool startScreenshotAnimation)
    {
        // A form that is to go and to come in one frame has not left yet.
        FormAnimator?.ClearTrigger(HideTrigger);
        if (AnimatorIsOk() && Object.ActiveInTree && !IsIdleState())
            FormAnimator!.Fire(ShowTrigger);
        else
            AfterFormOpened();
        FormOpened();
        if (startScreenshotAnimation)
            Object.GetAbove<UIScreenshoter>()?.StartAlphaAndColorJobs(opening: true);
    }

    public void BeginHide(bool startScreenshotAnimation)
    {
        SetAnimatorEnabled(true);
        FormAnimator?.ClearTrigger(ShowTrigger);
        if (AnimatorIsOk() && Object.ActiveInTree)
            FormAnimator!.Fire(HideTrigger);
        else
            AfterFormClosed();
        FormClosed();
        if (startScreenshotAnimation)
            Object.GetAbove<UIScreenshoter>()?.StartAlphaAndColorJobs(opening: false);
    }

    /// <summary>Gone, or without any way to move: then it is gone at once.</summary>
    public bool IsHideState() => IsInState(ANIMATOR_HIDE_STATE_NAME);

    public bool IsIdleState() => IsInState(ANIMATOR_IDLE_STATE_NAME);

    public bool IsInState(string stateName) => !this.Alive() || !Object.ActiveInTree || !AnimatorIsOk() || FormAnimator!.StateName() == stateName;

    public bool AnimatorIsOk() => FormAnimator is { Enabled: true };

    public void SetAnimatorEnabled(bool enabled)
    {
        if (FormAnimator != null)
            FormAnimator.Enabled = enabled;
    }

    /// <summary>Whether the form's panes of glass follow what they lie over all the time, or only when something changes.</summary>
    [Given]
    public void SetOverlayPartsUpdate(bool update)
    {
        var parts = new List<OverlayPart>();
        Object.GetAllBelow(parts, inactiveToo: true);
        foreach (var part in parts)
            part.UpdateEveryFrame = update;
    }

    /// <summary>From now on it shows and goes without motion.</summary>
    [Given]
    public void RemoveAnimator()
    {
        SetAnimatorEnabled(false);
        FormAnimator = null;
    }

    /// <summary>Called by the clip that lets the form appear, at its end.</summary>
    public void EnableForm()
    {
        AfterFormOpened();
        SetAnimatorEnabled(false);
    }

    /// <summary>Called by the clip that lets the form go, at its end.</summary>
    public void DisableForm() => AfterFormClosed();

    // A fresh form stays out of sight until its proxy has placed it.
    protected override void OnCreated()
    {
        Object.Active = false;
        if (FormAnimator != null)
            FormAnimator.Unscaled = true;
    }

    protected override void OnEnabled() => RestoreAnimatorState();

    protected override void OnDisabled()
    {
        SetAnimatorEnabled(true);
        if (IsIdleState())
            SaveAnimatorState();
    }

    /// <summary>Switching an object off resets its animator, so the form remembers how it looked.</summary>
    protected void SaveAnimatorState()
    {
        if (AnimatorIsOk())
            savedState = FormAnimator!.StateName();
    }

    protected void RestoreAnimatorState()
    {
        if (savedState != null)
            FormAnimator?.Play(savedState, at: 1);
    }
}
