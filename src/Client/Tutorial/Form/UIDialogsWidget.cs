using System.Numerics;
using System.Text.RegularExpressions;
using Vantorel.Engine;
using Setup = Vantorel.TutorialTool.Setup;

namespace Vorrak;

/// <summary>
/// Shows what Marigold has to say, one dialog at a time. It decides when a dialog begins and when it is over, and tells both; what happens between
/// two of them is up to whoever has it: the next one comes by <see cref="ShowNextDialog"/>. All its times are real ones.
/// </summary>
public sealed partial class UIDialogsWidget : UIBase
{
    const double Never = double.MaxValue;

    readonly Queue<Setup> dialogs = [];
    readonly DialogText text;
    readonly DialogNarrator narrator;
    readonly DialogPlace place;
    Setup current;
    bool isShown, nextIsDue, hasBegun;
    double startTime, finishTime = Never, restsSince;
    AvatarPositions side = AvatarPositions.Left;
    Action? allOver;
    Action<Setup>? started, finished;

    public UIDialogsWidget() => (text, narrator, place) = (new(this), new(this), new(this));

    /// <summary>Where on the screen the panel hangs.</summary>
    public enum Alignment { Center = 0, Left = 1, Right = 2, Top = 3, Bottom = 4, LeftTop = 5, LeftBottom = 6, RightTop = 7, RightBottom = 8, None = 9 }

    /// <summary>On which side of the words the speaker stands.</summary>
    public enum AvatarPositions { Left = 0, Right = 1, None = 2 }

    /// <summary>Told with a copy of the dialog.</summary>
    public readonly UIAction OnDialogStartedEvent = new(), OnDialogFinishedEvent = new();
    public readonly UIAction OnAllDialoguesAreOverEvent = new(), OnSecondButtonEvent = new();

    /// <summary>Told whenever a dialog begins or ends: whether a click anywhere on the screen now belongs to it.</summary>
    public static News<bool> OnBackTriggerSetActiveEvent { get; } = new();

    public static bool BackTriggerIsActive
    {
        get;
        private set
        {
            field = value;
            OnBackTriggerSetActiveEvent.Tell(value);
        }
    }

    // Set by the template

    public CanvasGroup AlphaGroup = null!;

    /// <summary>The whole screen, which ends the dialog on a click.</summary>
    public UITrigger Trigger = null!;

    /// <summary>The way and the opacity of a new text. The old one leaves the same way.</summary>
    public Curve PositionCurve = null!, AlphaCurve = null!;

    /// <summary>All that is there only when there is something to say.</summary>
    public SceneObject Panel = null!;
    public SceneObject Back = null!;
    public SceneObject BottomButtonsLayout = null!;
    public UISelectableItem ContinueButton = null!, SecondButton = null!;
    public WzText MessageIn = null!, MessageOut = null!;

    /// <summary>The sheet with the words, and within it the place that they take.</summary>
    public UIRect MessageGroup = null!, MessageContainer = null!;

    /// <summary>Point from the sheet at the speaker.</summary>
    public SceneObject TipLeft = null!, TipRight = null!;

    /// <summary>The speaker's place, with a living model or else a picture.</summary>
    public UIRect Npc = null!;
    public UIResourceSprite Icon = null!;
    public UIRenderer3D Npc3DRenderer = null!;
    public CanvasGroup SwitchDialogCanvasGroup = null!;

    /// <summary>The dialog that waits to begin or is shown; an empty one between two.</summary>
    public Setup Current => current;

    /// <summary>It is answered by doing what it says, and not by a button. What lies in front of it comes first.</summary>
    public bool Asks => isShown && Panel.Active && !BottomButtonsLayout.Active && rectTransform.IsInFront();

    /// <summary>Nobody sees the dialog just now: it neither begins nor ends.</summary>
    public bool IsResting
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value)
                restsSince = Clock.RealNow;
            else
                (startTime, finishTime) = (startTime + Clock.RealNow - restsSince, finishTime + Clock.RealNow - restsSince);
        }
    }

    public void EnqueueDialog(Setup dialog) => dialogs.Enqueue(dialog);

    /// <summary>Begins with the first dialog, or only takes other callbacks when it has begun already.</summary>
    public void Show(Action? onAllDialoguesAreOver, Action<Setup>? onDialogFinished, Action<Setup>? onDialogStarted)
    {
        (allOver, finished, started) = (onAllDialoguesAreOver, onDialogFinished, onDialogStarted);
        nextIsDue |= !hasBegun;
        hasBegun = true;
    }

    public void ShowNextDialog() => nextIsDue = true;

    /// <summary>The player has read the dialog.</summary>
    public void OnContinue()
    {
        if (isShown)
            InvokeOnDialogFinishedEvent();
    }

    /// <summary>The dialog stays.</summary>
    public void OnSecondButton() => InvokeUIAction(OnSecondButtonEvent);

    /// <summary>Ends the dialog, also one that is still to begin.</summary>
    public void InvokeOnDialogFinishedEvent()
    {
        if (!current.Initialized)
            return;
        var ended = current;
        Forget();
        ended.CustomOnCompletedDialogHandler?.Invoke();
        finished?.Invoke(ended);
        InvokeUIAction(OnDialogFinishedEvent, new UIEventArgsWithObj(this, ended));
    }

    public void SetVisibility(bool visible)
    {
        AlphaGroup.Alpha = visible ? 1 : 0;
        AlphaGroup.BlocksPointer = AlphaGroup.Interactable = visible;
        Npc3DRenderer.RenderEnable = visible;
    }

    /// <summary>Gives up all dialogs, and tells nobody.</summary>
    public void ResetDialogs()
    {
        (allOver, finished, started) = (null, null, null);
        SetVisibility(false);
        narrator.Leave();
        Clear();
    }

    protected override void OnCreated()
    {
        Back.Active = false;
        SetVisibility(false);
    }

    protected override void OnLateFrame()
    {
        if (!IsResting)
            Control();
        if (isShown)
            place.Follow(current);
        narrator.Step();
    }

    protected override void OnDestroyed()
    {
        BackTriggerIsActive = false;
        narrator.Stop(current.Message);
        text.Stop();
    }

    static bool CameraIsLocked => ArenaTouchControl.isInstantinated && ArenaTouchControl.get.Lock;

    // Words are written without these; whoever speaks them gets them.
    [GeneratedRegex("['´]")]
    private static partial Regex Apostrophes();

    void Control()
    {
        if (nextIsDue)
        {
            nextIsDue = false;
            TakeNext();
        }
        else if (current is { Initialized: true, Started: false })
        {
            if (!CameraIsLocked && Clock.RealNow >= startTime)
                Begin();
        }
        else if (current.Started && Clock.RealNow >= finishTime)
            InvokeOnDialogFinishedEvent();
    }

    void TakeNext()
    {
        if (!dialogs.TryDequeue(out current))
        {
            Clear();
            InvokeUIAction(OnAllDialoguesAreOverEvent);
            allOver?.Invoke();
            return;
        }
        (current.IsItLastQueueDialog, current.Initialized) = (dialogs.Count == 0, true);
        startTime = Clock.RealNow + current.StartDelay;
        finishTime = current.ShowTime > 0 ? startTime + current.ShowTime : Never;
    }

    void Begin()
    {
        current.Started = isShown = true;
        if (GamepadFocus.get.Active)
            current.Message = (Input.PadInUse ? current.MessageForPad : current.MessageForKeys) ?? current.Message;
        var message = Localized(current.Message);
        var wasOpen = AlphaGroup.Alpha > 0;
        Panel.Active = message != "";
        Back.Active = current.ShowBack;
        Trigger.Object.Active = BackTriggerIsActive = !current.DisableBackTrigger;
        ShowButtons();
        var keepsSide = StandOn(current.AvatarPosition);
        narrator.Show(current, message);
        var tellsLater = current.InvokeDialogStartedCalllbakAfterTextAppearanceCompleted;
        text.Show(Apostrophes().Replace(message, ""), slides: wasOpen, oldOneLeaves: keepsSide, arrived: tellsLater ? TellStart : null);
        place.Hang(current);
        SetVisibility(true);
        if (!tellsLater)
            TellStart();
    }

    void TellStart()
    {
        // The words may arrive when their dialog has gone already, and the next one waits.
        if (!current.Started)
            return;
        // A step that finds nothing to point at may end it at once.
        var begun = current;
        begun.CustomOnStartDialogHandler?.Invoke();
        started?.Invoke(begun);
        InvokeUIAction(OnDialogStartedEvent, new UIEventArgsWithObj(this, begun));
    }

    void ShowButtons()
    {
        Caption(ContinueButton, current.ContinueButtonText);
        Caption(SecondButton, current.SecondButtonText);
        BottomButtonsLayout.Active = ContinueButton.Text + SecondButton.Text != "";

        static void Caption(UISelectableItem button, string? caption)
        {
            button.Text = Localized(caption);
            button.SetActive(button.Text != "");
        }
    }

    // False when the speaker has changed sides.
    bool StandOn(AvatarPositions wanted)
    {
        TipLeft.Active = wanted == AvatarPositions.Left && !string.IsNullOrEmpty(current.AvatarId);
        TipRight.Active = wanted == AvatarPositions.Right && !string.IsNullOrEmpty(current.AvatarId);
        if (side == wanted)
            return true;
        side = wanted;
        Npc.Object.SiblingIndex = wanted == AvatarPositions.Left ? 0 : int.MaxValue;
        MessageIn.alignment = wanted == AvatarPositions.Left ? TextAnchor.MiddleLeft : TextAnchor.MiddleRight;
        return false;
    }

    static string Localized(string? text) => string.IsNullOrEmpty(text) ? "" : L10N.GetLocalizedOrInputValue(text);

    void Clear()
    {
        nextIsDue = hasBegun = false;
        dialogs.Clear();
        Forget();
        text.Stop();
    }

    void Forget()
    {
        (current, isShown, finishTime) = (default, false, Never);
        BackTriggerIsActive = false;
        narrator.BeSilent();
    }
}
