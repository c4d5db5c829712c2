using System.Numerics;

namespace Vantorel;

/// <summary>Guides a new player through his first battle. It has no steps yet, so that battle is fought without a word.</summary>
public sealed class TutorialTool(MapView view) : ToolBase(view)
{
    static TutorialTool? running;

    /// <summary>The explanations are over, and the bot may play as it likes.</summary>
    public static bool TutorialBattleStarted { get; private set; }

    /// <summary>The player wants no first battle.</summary>
    public static Action? SkipTutorialEvent;

    public static void RunTutorial(MapView view)
    {
        wzLog.InfoOnce(nameof(TutorialTool), "Nobody explains the first battle yet.");
        FinishTutorial();
        running = new TutorialTool(view);
        running.SetupTool();
        TutorialBattleStarted = true;
    }

    /// <summary>Ends it, if it runs.</summary>
    public static void FinishTutorial()
    {
        running?.Destroy();
        running = null;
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

        /// <summary>In real seconds. With a <see cref="ShowTime"/> above 0 the dialog ends by itself.</summary>
        public float StartDelay, ShowTime;

        public Vector2 DialogAnchoredPosition;
        public Action? CustomOnStartDialogHandler, CustomOnCompletedDialogHandler;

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
