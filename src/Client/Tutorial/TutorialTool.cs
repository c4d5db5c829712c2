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

    /// <summary>Some dialogs that follow each other.</summary>
    public sealed class TutorialStep
    {
        public List<Setup> Dialogs = [];
    }

    /// <summary>One dialog.</summary>
    public struct Setup
    {
        /// <summary>It goes when a card is played: any card, unless <see cref="CloseOnDeployCode"/> names one.</summary>
        public bool CloseOnDeploy;

        public int CloseOnDeployCode;

        public readonly bool IsClosedBy(int cardCode) => CloseOnDeploy && CloseOnDeployCode == 0 || CloseOnDeployCode == cardCode;
    }
}
