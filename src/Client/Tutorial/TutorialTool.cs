using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Guides a new player through his first battle. It lies over the battle's screen, lets Marigold speak her lines one after the other, and offers a way
/// out of them. It remembers nothing: until a battle has been reported, each one begins with her first line.
/// </summary>
public sealed class TutorialTool : ToolBase
{
    /// <summary>How many cards the rival plays at once when the player has played his first.</summary>
    public const int TUTORIAL_BOT_UNITS = 2;

    /// <summary>Marigold's model and picture.</summary>
    public const string DefaultAvatarId = "jane";

    /// <summary>In seconds. The Captain is seen standing up before he is sent away.</summary>
    public const float WaitAfterHeroActivationHandPointInterval = 1;

    static TutorialTool? running;

    readonly Queue<TutorialStep> tutorial;
    readonly PaceHold question = new();
    readonly Subscriptions ticks = new();
    int ourActorsAtStart = int.MaxValue;

    TutorialTool(VorrakMapView view) : base(view)
    {
        Battle = view;
        tutorial = FirstBattleScript.Write(this, PresetManager.Instance.HasHeroCards());
        HasForm<UIFormTutorial>(SetupFormTutorial);
    }

    /// <summary>Which lights to point at.</summary>
    public enum HighlightTowersType { All = 0, Main = 1, Secondary = 2 }

    /// <summary>Marigold's gestures.</summary>
    public enum JaneNimations
    {
        Jane_Idle = 0, Jane_Win = 1, Jane_IdleHeadRotation = 2, Jane_EyeBlink = 3, Jane_Talk = 4, Jane_Nodding = 5, Jane_Attention = 6,
    }

    /// <summary>The player has played his first card, and the bot may play, too.</summary>
    public static bool TutorialBattleStarted { get; private set; }

    /// <summary>The player wants no first battle.</summary>
    public static News SkipTutorialEvent { get; } = new();

    public static void RunTutorial(VorrakMapView view)
    {
        FinishTutorial();
        StatUtils.get.statTutorialBegin();
        TutorialBattleStarted = false;
        running = new TutorialTool(view);
        running.SetupTool();
        UIFormCockpitCameraRotation.NeedToShowRotations = true;
    }

    /// <summary>Ends it, if it runs.</summary>
    public static void FinishTutorial()
    {
        running?.Destroy();
        running = null;
    }

    public static void SendStat(Setup dialog, bool battle, bool started) => StatUtils.get.SendTutorialStep(
        dialog.Id, dialog.CustomDescription2 is { Length: > 0 } subType ? subType : $"{dialog.SubId}", dialog.CustomDescription ?? "", battle, started);

    // Its life

    public VorrakMapView Battle { get; }

    /// <summary>The battle's screen, over which it lies.</summary>
    public MainVorrakTool? Screen => Battle.ActiveTool as MainVorrakTool;

    /// <summary>Whoever still waits for something lets go of it.</summary>
    internal News Ending { get; } = new();

    /// <summary>What is left to be told.</summary>
    public IReadOnlyCollection<TutorialStep> Tutorial => tutorial;

    public override void Initialize()
    {
        Subscribe(Battle.BattleInited, CountActors);
        Subscribe(Battle.BattleEnded, EndLesson);
    }

    public override void UnsubscribeToEvents()
    {
        Ending.Tell();
        UnsubscribeFromTicksChanged();
    }

    protected override void End()
    {
        // Its form takes a moment to go, and the battle does not wait for that.
        GetForm<UIFormTutorial>()?.StopTime(false);
        question.End();
    }

    // The question stops the battle, and Marigold with it. Whichever way it goes, both go on where they were.
    public override void OnChildRemoved()
    {
        base.OnChildRemoved();
        question.End();
    }

    void SetupFormTutorial(UIFormTutorial form)
    {
        Subscribe(form.DialogsWidget.OnDialogStartedEvent, SendStatsOnStarted);
        Subscribe(form.DialogsWidget.OnDialogFinishedEvent, SendStatsOnCompleted);
        Subscribe(form.SkipTutorialEvent, AskToSkip);
        SetupFormDeployDragSelect(allowDrag: false, allowSelect: false);
        form.StartTutorial(tutorial);
    }

    void SendStatsOnStarted(UIEventArgs args)
    {
        if (!UIEventArgsWithObj.GetParamStruct<Setup>(args, out var dialog))
            return;
        SendStat(dialog, battle: true, started: true);
        WithForm(form => form.ShowHideSkipTutorialButton(true));
    }

    static void SendStatsOnCompleted(UIEventArgs args)
    {
        if (UIEventArgsWithObj.GetParamStruct<Setup>(args, out var dialog))
            SendStat(dialog, battle: true, started: false);
    }

    void AskToSkip()
    {
        if (ChildTool != null)
            return;
        question.Begin();
        AddMessageBoxTool(
            box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo,
                GlobalConstants.DialogStrings.SkipTrainingBattleTitle, GlobalConstants.DialogStrings.SkipTrainingBattle),
            yes: _ =>
            {
                Destroy();
                SkipTutorialEvent.Tell();
            });
    }

    // The last light may go out in the middle of a line.
    void EndLesson() => Destroy();

    // The rival waits for the player

    void CountActors() => ourActorsAtStart = CountOurs();

    int CountOurs() => Battle.AIInst.Actors.Count(actor => actor.Side == Battle.GetOurSide());

    public void SubscribeToTicksChanged() => ticks.Add(Battle.TicksChanged, TicksChangedHandler);

    public void UnsubscribeFromTicksChanged() => ticks.Dispose();

    void TicksChangedHandler()
    {
        if (CountOurs() <= ourActorsAtStart)
            return;
        FinishCurrentDialog();
        if (Battle.Bot is not { } bot)
            return;
        TutorialBattleStarted = true;
        bot.SetCanDeploy(TUTORIAL_BOT_UNITS);
    }

    // What its lines do

    public void FinishCurrentDialog() => WithForm(form => form.FinishCurrentDialog());

    /// <summary>Lets the battle stand or run until the present step is over.</summary>
    internal void StopTime(bool stop) => WithForm(form => form.StopTime(stop));

    /// <summary>Does something with Marigold's form, as soon as it is there.</summary>
    internal void WithForm(Action<UIFormTutorial> act) => GetUIForm(act);

    /// <param name="otherwise">In a battle without a hand of cards.</param>
    internal void WithHand(Action<UIFormDeployVorrak> act, Action? otherwise = null)
    {
        if (Screen?.GetForm<UIFormDeployVorrak>() is { } hand)
            act(hand);
        else
            otherwise?.Invoke();
    }

    public void SetupFormDeployDragSelect(bool allowDrag, bool allowSelect, bool? controlCardsGroupInteractableByRaycaster = null) =>
        Screen?.GetUIForm<UIFormDeployVorrak>(hand =>
        {
            hand.AllowCardsDrag(allowDrag);
            hand.AllowSelect(allowSelect);
            if (allowDrag && allowSelect)
                hand.HeroControlAbilityWidget.Interactable = true;
            if (controlCardsGroupInteractableByRaycaster is { } interactable)
                hand.SetInteractableCardsToDeployGroup(interactable);
        });

    /// <summary>Puts everything back that a line has lifted, shown or forbidden.</summary>
    public void RestoreFormDeployToInitialState(bool deselectCurrentCardWidget) => WithHand(hand =>
    {
        RestoreCanvasSortingOrders(hand);
        RestoreCanvasSortingOrder(hand.TutorialHighlightGroup.Object);
        foreach (var widget in (ReadOnlySpan<UIBase>)[hand.HeroActivateWidget, hand.HeroControlAbilityWidget, hand.CardHeroMove])
            widget.Object.SetParent(hand.CardsToDeployGroup.Object, keepWorld: true);
        hand.CardHeroMove.Restore(false);
        hand.HeroControlAbilityWidget.Interactable = true;
        hand.TutorialHighlightGroup.Object.Active = false;
        if (deselectCurrentCardWidget)
            hand.DeselectCurrent();
        SetupFormDeployDragSelect(allowDrag: true, allowSelect: true, controlCardsGroupInteractableByRaycaster: true);
    });

    internal static void RestoreCanvasSortingOrders(UIFormDeployVorrak hand)
    {
        RestoreCanvasSortingOrder(hand.EnergyProgressController.Object);
        RestoreCanvasSortingOrder(hand.EnergyProgressController.EnergyCounterAnimation?.Object);
        RestoreCanvasSortingOrder(hand.BackGroup.Object);
        RestoreCanvasSortingOrder(hand.CardsToDeployGroup.Object);
        RestoreCanvasSortingOrder(hand.NextCardGroup.Object);
    }

    /// <summary>Lifts a part of the screen over Marigold's backdrop, or lays it under that.</summary>
    public static void ChangeCanvasSortingOrder(SceneObject? part, int sortingOrder)
    {
        if (part.OrNull() is { } there)
            (there.Get<UICanvasSortOrderController>() ?? there.Add<UICanvasSortOrderController>()).ChangeCanvasSortingOrder(sortingOrder);
    }

    public static void RestoreCanvasSortingOrder(SceneObject? part)
    {
        if (part.OrNull()?.Get<UICanvasSortOrderController>() is not { } order)
            return;
        order.Restore();
        order.Destroy();
    }

    // Whoever has the mouse at that moment may take the keys later.
    public void LockUnlockMarkerForGhostNavigation(bool locked) => Screen?.LockUnlockMarkerForGhostNavigation(locked);

    internal void LockGamepadCards() => LockUnlockMarkerForGhostNavigation(true);

    public void NavigationSelectFirstCard()
    {
        if (Navigation.NavigationIsOn())
            Screen?.JoystickSelectCardHandler(0, false);
    }

    /// <summary>Some dialogs that follow each other, with the backdrop and the pace of the game that they share.</summary>
    public sealed class TutorialStep
    {
        public const int DefaultCanvasSortingOrder = 900;

        /// <summary>What is lifted above this order shows over the backdrop, so that a step can point at it.</summary>
        public int CanvasSortingOrder = DefaultCanvasSortingOrder;

        /// <summary>Real seconds from the end of the step before.</summary>
        public float Delay;

        public ShadowType BackShadowType;
        public List<Setup> Dialogs = [];

        /// <summary>The game stands still as long as the step lasts.</summary>
        public bool StopTime;

        public enum ShadowType { None = 0, Solid = 1, Vignette = 2 }
    }

    /// <summary>One dialog: what Marigold says, where, and how it ends. It is a value: whoever gets one has a copy.</summary>
    public struct Setup
    {
        /// <summary>The step's number in statistics, with what tells its dialogs apart there.</summary>
        public int Id;
        public string? CustomDescription, CustomDescription2;
        public int SubId;

        /// <summary>Who speaks: the code of a model. Without one nobody is shown.</summary>
        public string? AvatarId;
        public UIDialogsWidget.Alignment DialogAlignment;
        public UIDialogsWidget.AvatarPositions AvatarPosition;

        /// <summary>Texts or their keys. A button without a text is not there.</summary>
        public string? ContinueButtonText, SecondButtonText, Message;

        /// <summary>What is said in place of the message to somebody who plays with a gamepad or with the keys.</summary>
        public string? MessageForPad, MessageForKeys;

        /// <summary>In real seconds. With a <see cref="ShowTime"/> above 0 the dialog ends by itself.</summary>
        public float StartDelay, ShowTime;

        public Vector2 DialogAnchoredPosition;

        /// <summary>It speaks of a battle. In a wide window it stands beside the field, whatever place it has otherwise.</summary>
        public bool OverField;

        /// <summary>The row of the arena on which it stands then, in metres from our end; 0 for the place above.</summary>
        public float Row;

        /// <summary>Where in the arena the hand will show something, in metres, if it only comes later.</summary>
        public Func<Vector3?>? Shows;

        public Action? CustomOnStartDialogHandler { get; init; }
        public Action? CustomOnCompletedDialogHandler { get; init; }

        public bool HideDialogOnLastQueueDialogCompleted;

        /// <summary>The arrows stay when the dialog ends.</summary>
        public bool DontRemoveHighlight;

        /// <summary>It counts as started once its text has come to rest.</summary>
        public bool InvokeDialogStartedCalllbakAfterTextAppearanceCompleted;

        public bool ShowBack;

        /// <summary>A click beside the panel reaches what lies there, and does not end the dialog.</summary>
        public bool DisableBackTrigger;

        /// <summary>Whoever made the dialog asks for the next one.</summary>
        public bool DontAutoExecuteShowNextDialog;

        // Set while it is shown
        public bool Initialized, Started, IsItLastQueueDialog;

        /// <summary>It goes when a card is played: any card, unless <see cref="CloseOnDeployCode"/> names one.</summary>
        public bool CloseOnDeploy;
        public int CloseOnDeployCode;

        /// <summary>The number of the speaker's gesture, or any quiet one.</summary>
        public int MainAnimationIndex;
        public bool RandomNoAttention;

        public readonly bool IsClosedBy(int cardCode) => CloseOnDeploy && CloseOnDeployCode == 0 || CloseOnDeployCode == cardCode;
    }
}
