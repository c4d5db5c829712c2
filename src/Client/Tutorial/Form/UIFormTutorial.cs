using Vantorel.Engine;
using Setup = Vantorel.TutorialTool.Setup;
using TutorialStep = Vantorel.TutorialTool.TutorialStep;

namespace Vorrak;

/// <summary>
/// Lies over a screen and plays the steps of a tutorial one after the other: a backdrop, Marigold's dialogs, arrows, and a hand that points. All of it
/// runs on real time, for a step may stop the game.
/// </summary>
public sealed class UIFormTutorial : UIFormInvariantContent
{
    readonly PaceHold pause = new();
    readonly Subscriptions news = new();
    TutorialShadow? shadow;
    Queue<TutorialStep>? tutorial;
    Action? tutorialCompleted;
    Action<TutorialStep>? stepCompleted;
    Action<Setup>? dialogStarted, dialogCompleted;
    bool stepWaits, isCovered;
    double stepTime;

    /// <summary>The player wants no tutorial.</summary>
    public readonly UIAction SkipTutorialEvent = new();

    // Set by the template

    /// <summary>Takes the order of each step, so that a step can lift things over the backdrop.</summary>
    public Canvas InternalCanvas = null!;

    /// <summary>Lets the backdrop come and go; its clips say when that is done.</summary>
    public Animator ShadowGroupAnimator = null!;
    public SceneObject VignetteShadow = null!, SolidShadow = null!;
    public UISelectableItem SkipTutorialButton = null!;

    /// <summary>The step that was begun last; none between steps.</summary>
    public TutorialStep? LastTutorialStep { get; private set; }

    public UIDialogsWidget DialogsWidget => Contents.Get<UIDialogsWidget>()!;

    public UIMarkersControllerWidget MarkersController => Contents.Get<UIMarkersControllerWidget>()!;

    /// <summary>Shows where to drag a card.</summary>
    public UIHandPointerMarkerWidget HandPointerMarkerWidget
    {
        get
        {
            var hand = Contents.Get<UIHandPointerMarkerWidget>()!;
            // Its way may lead behind Marigold's words, which have to stay readable.
            hand.Object.SiblingIndex = 0;
            return hand;
        }
    }

    // Steps

    /// <summary>Plays the steps, which are taken out of this very queue, in place of whatever was played before.</summary>
    /// <param name="tutorialCompleted">Called once all steps are over and the backdrop has gone; at once when there are none.</param>
    public void StartTutorial(Queue<TutorialStep>? tutorial, Action? tutorialCompleted = null, Action<TutorialStep>? stepCompleted = null,
        Action<Setup>? dialogStarted = null, Action<Setup>? dialogCompleted = null)
    {
        DialogsWidget.ResetDialogs();
        StopTime(false);
        stepWaits = false;
        (this.tutorial, this.tutorialCompleted, this.stepCompleted) = (tutorial, tutorialCompleted, stepCompleted);
        (this.dialogStarted, this.dialogCompleted) = (dialogStarted, dialogCompleted);
        if (tutorial is { Count: > 0 })
            MakeNextTutorialStep();
        else
            tutorialCompleted?.Invoke();
    }

    /// <summary>The same with a single step.</summary>
    public void StartTutorial(TutorialStep step, Action? tutorialCompleted = null, Action<TutorialStep>? stepCompleted = null,
        Action<Setup>? dialogStarted = null, Action<Setup>? dialogCompleted = null) =>
        StartTutorial(new Queue<TutorialStep>([step]), tutorialCompleted, stepCompleted, dialogStarted, dialogCompleted);

    /// <summary>Goes on as if the player had pressed the dialog's button.</summary>
    public void FinishCurrentDialog() => DialogsWidget.InvokeOnDialogFinishedEvent();

    /// <summary>Lets the game stand or run until the present step is over, whatever that step says itself.</summary>
    public void StopTime(bool stop)
    {
        if (stop)
            pause.Begin();
        else
            pause.End();
    }

    /// <summary>Gives up the tutorial that is played, and tells nobody.</summary>
    public void ResetDialogs()
    {
        tutorial?.Clear();
        DialogsWidget.ResetDialogs();
        StopTime(false);
        (stepWaits, stepTime, LastTutorialStep) = (false, 0, null);
        HideDialog();
        HideBackShadow(null, instantly: false);
    }

    /// <param name="hideShadow">The callback then waits until the backdrop has gone, too.</param>
    public void HideTutorialDialog(Action? completedCallback, bool hideShadow)
    {
        HideDialog();
        if (hideShadow)
            HideBackShadow(completedCallback, instantly: false);
        else
            completedCallback?.Invoke();
    }

    public void HideDialog() => DialogsWidget.SetVisibility(false);

    /// <summary>For steps whose dialog does not lead on to the next one by itself.</summary>
    public void ShowNextDialogAutoExecute() => DialogsWidget.ShowNextDialog();

    public void RemoveHighlights(bool instantly) => MarkersController.HideActiveArrows(instantly);

    // The backdrop

    /// <summary>It is there whole, and does not fade just now.</summary>
    public bool ShadowIsVisible => BackShadow.Alpha == 1;

    public void ShowBackShadow(Action? completedCallback) => Shadow.Show(completedCallback);

    public void HideBackShadow(Action? completedCallback, bool instantly) => Shadow.Hide(completedCallback, instantly || !ShadowIsVisible);

    /// <summary>Called by the backdrop's clip at its end.</summary>
    public void ShadowGroupIsShownAnimatorEventHandler() => InvokeShadowShownCallback();

    /// <summary>Called by the backdrop's clips at their end.</summary>
    public void ShadowGroupIsHiddenAnimatorEventHandler() => InvokeShadowHiddenCallback();

    public void InvokeShadowShownCallback() => Shadow.TellShown();

    public void InvokeShadowHiddenCallback() => Shadow.TellHidden();

    // The way out

    public void ShowHideSkipTutorialButton(bool show) => SkipTutorialButton.SetActive(show);

    public void SkipTutorialClicked() => InvokeUIAction(SkipTutorialEvent);

    // While a question lies over the form, nobody reads it.
    public override void OnFormCanvasEnableChanged(bool enable)
    {
        base.OnFormCanvasEnableChanged(enable);
        isCovered = !enable;
        Contents.Get<UIDialogsWidget>(createIfNotFound: false)?.IsResting = isCovered;
    }

    public override void FormClosed()
    {
        base.FormClosed();
        pause.End();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ShowHideBackInstantly(false);
        news.Add(UIDialogsWidget.OnBackTriggerSetActiveEvent, HoldGamepad);
    }

    protected override void OnLateFrame()
    {
        if (!stepWaits || isCovered || CameraIsBusy || Clock.RealNow < stepTime)
            return;
        stepWaits = false;
        MakeStep(LastTutorialStep!);
    }

    protected override void OnDestroyed()
    {
        news.Dispose();
        pause.End();
        base.OnDestroyed();
    }

    /// <summary>The picture moves, so that nothing could be pointed at.</summary>
    internal static bool CameraIsBusy => ArenaTouchControl.isInstantinated && ArenaTouchControl.get.Lock
        || ArenaLobbyMgr.instance.Cockpit?.CockpitCameraCtr is { CameraIsLinkedNow: true };

    TutorialShadow Shadow => shadow ??= new(ShadowGroupAnimator);

    void MakeNextTutorialStep()
    {
        if (tutorial!.Dequeue() is not { } step)
        {
            tutorialCompleted?.Invoke();
        }
        else if (ShadowIsVisible && step.BackShadowType == TutorialStep.ShadowType.None)
            HideBackShadow(() => Prepare(step), instantly: false);
        else
            Prepare(step);
    }

    void Prepare(TutorialStep step)
    {
        LastTutorialStep = step;
        StopTime(step.StopTime);
        InternalCanvas.Order = step.CanvasSortingOrder;
        (stepWaits, stepTime) = (true, Clock.RealNow + step.Delay);
    }

    void MakeStep(TutorialStep step)
    {
        VignetteShadow.Active = step.BackShadowType == TutorialStep.ShadowType.Vignette;
        SolidShadow.Active = step.BackShadowType == TutorialStep.ShadowType.Solid;
        var hasShadow = step.BackShadowType != TutorialStep.ShadowType.None;
        if (hasShadow == ShadowIsVisible)
            AddDialogs(step);
        else if (hasShadow)
            ShowBackShadow(() => AddDialogs(step));
        else
            HideBackShadow(() => AddDialogs(step), instantly: true);
    }

    void AddDialogs(TutorialStep step)
    {
        foreach (var dialog in step.Dialogs)
            DialogsWidget.EnqueueDialog(dialog);
        DialogsWidget.Show(EndStep, EndDialog, dialog => dialogStarted?.Invoke(dialog));
    }

    void EndDialog(Setup dialog)
    {
        if (dialog is { IsItLastQueueDialog: true, HideDialogOnLastQueueDialogCompleted: true })
            HideDialog();
        dialogCompleted?.Invoke(dialog);
        if (!dialog.DontRemoveHighlight)
            RemoveHighlights(instantly: false);
        if (!dialog.DontAutoExecuteShowNextDialog)
            ShowNextDialogAutoExecute();
    }

    void EndStep()
    {
        StopTime(false);
        if (LastTutorialStep is { } step)
            stepCompleted?.Invoke(step);
        LastTutorialStep = null;
        if (tutorial is { Count: > 0 })
            MakeNextTutorialStep();
        else
            HideTutorialDialog(() => tutorialCompleted?.Invoke(), hideShadow: true);
    }

    // While a click anywhere ends the dialog, a gamepad reaches nothing else, either. What lies over the form lies over its own canvas.
    void HoldGamepad(bool hold)
    {
        var bounds = InternalCanvas.Object.Get<UINavigationCullParent>();
        if (hold && bounds == null)
            InternalCanvas.Object.Add<UINavigationCullParent>();
        else if (!hold)
            bounds?.Destroy();
    }
}
