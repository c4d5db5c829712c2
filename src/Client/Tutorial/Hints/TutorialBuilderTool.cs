using System.Numerics;
using Vantorel.Engine;
using Setup = Vantorel.TutorialTool.Setup;
using TutorialStep = Vantorel.TutorialTool.TutorialStep;

namespace Vantorel;

/// <summary>
/// Points at the next useful thing in the lobby: with a word from Marigold, or with an arrow alone. Each time that a screen asks, the first of all hints
/// that fits is shown; it goes when the player has done what it says, or touches anything else. It blocks nothing.
/// </summary>
public sealed class TutorialBuilderTool : ToolBase
{
    // Hints of the Hangar, which have an end
    public const int ShowHeroPartItemStepId = 11, ShowFormHangarChangeButtonStepId = 12, UpgradeHeroPartItemStepId = 13, ShowHeroPartsToChangeByStepId = 14;

    /// <summary>Whoever has so many Stars knows what they are for.</summary>
    const int StarsForPack = 9;

    readonly BridgeHints bridge;
    readonly CardHints cards;
    readonly CrateHints crates;
    readonly HangarHints hangar;
    ToolBase? subject;
    TutorialStep? activeStep;
    bool lastDialogIsShown;

    public TutorialBuilderTool(MapView? view) : base(view)
    {
        (bridge, cards, crates, hangar) = (new(this), new(this), new(this), new(this));
        HasForm<UIFormTutorial>(SetupFormTutorial, canvasName: UIFormManager.TOP_CANVAS);
    }

    /// <summary>The next hint of the Bridge that can do without words has none.</summary>
    public static bool ONLY_ARROW { get => HintMemory.get.OnlyArrow; set => HintMemory.get.OnlyArrow = value; }

    /// <summary>Seconds before the hint that is chosen next.</summary>
    public static float StepDelay
    {
        get => HintMemory.get.Delay ?? RulesContext.Client.Config.Constants.tutorial_dialogs_delay;
        set => HintMemory.get.Delay = value;
    }

    /// <summary>The player has hardly begun.</summary>
    public static bool NotEnoughExperience() =>
        UserInfo.Instance.level <= 1 && UserInfo.Instance.experience <= RulesContext.Client.Config.Constants.help_experience;

    /// <summary>Whether there may be anything to point at.</summary>
    public static bool IsNeeded() => NotEnoughExperience() || !PresetManager.Instance.HasActiveDeck()
        || LibModel.Instance.StarsPacksOpened() == 0 || VorrakBuilderMapView.HasNewSpecialOffers || BridgeHints.CogsSuffice;

    public static bool TutorialStepAvailable(int stepId, bool checkSession) => HintMemory.get.MayShow(stepId, checkSession);

    /// <summary>Offers hints again that were offered before.</summary>
    public static void ResetStepsAvailable() => HintMemory.get.Forget();

    public static bool StarPackWasOrCanBeOpen() => LibModel.Instance.StarsPacksOpened() > 0 || LibModel.Instance.GetCurrentStars() > StarsForPack;

    /// <summary>The player sees the Bridge, and no other screen in front of it.</summary>
    public bool MainBuilderToolNotActive() => View?.ActiveTool is not MainVorrakBuilderTool { ChildTool: null };

    // Its life

    public override void SetupTool()
    {
        (activeStep, subject) = (SavedTools.IsRestoring ? null : Choose(), Front);
        HintMemory.get.Delay = null;
        if (activeStep == null)
        {
            Destroy();
            return;
        }
        for (var i = 0; i < activeStep.Dialogs.Count; i++)
            activeStep.Dialogs[i] = activeStep.Dialogs[i] with { RandomNoAttention = true };
        base.SetupTool();
    }

    public override void Initialize()
    {
        Subscribe(VorrakCamera.get.OnTouchDown, TouchDownHandler);
        var watch = Job.make(GoWithSubject(), shouldStart: false);
        Subscribe(watch.start, watch.kill);
    }

    protected override void End() => hangar.StopHighlightHeroPartCards();

    // What screens do with the hint that is shown

    /// <summary>The player has done what it asks for.</summary>
    public void CompleteCurrentDialog() => GetUIForm<UIFormTutorial>(static form => form.FinishCurrentDialog());

    public void RemoveHightlight(bool instantly) => GetUIForm<UIFormTutorial>(form => form.RemoveHighlights(instantly));

    // What hints are made of

    /// <summary>An arrow that stays with its target, whichever camera shows that.</summary>
    internal void ShowArrow(SceneObject? target, CursorMarkerDirection direction, Vector2 offset, float? size = null)
    {
        if (target == null)
            wzLog.Warn(this, "Nothing is there for an arrow to point at");
        else
            GetUIForm<UIFormTutorial>(form => form.MarkersController.ShowMarker(target, direction, offset, size));
    }

    internal void GetMarkerController(Action<UIMarkersControllerWidget> callback) => GetUIForm<UIFormTutorial>(form => callback(form.MarkersController));

    // The first that fits; the order is not that of their numbers.
    TutorialStep? Choose() => bridge.SetupShowShopButtonAfterBattleSpecialOffer()
        ?? bridge.SetupShowCaptainsCrate()
        ?? bridge.SetupShowHarvester()
        ?? bridge.SetupShowFreePack()
        ?? bridge.SetupShowFillDeck()
        ?? cards.SetupShowEmptyCard()
        ?? bridge.SetupShowUpgradeCard()
        ?? hangar.SetupUpgradeHeroPartItem()
        ?? bridge.SetupToAcademy()
        ?? bridge.SetupToBattle()
        ?? cards.SetupShowUpgradeCardDetailed()
        ?? crates.SetupShowPackInfoTargets()
        ?? hangar.SetupShowHeroPartItem()
        ?? hangar.ShowFormHangarChangeButton()
        ?? hangar.ShowHeroPartsToChangeBy();

    void SetupFormTutorial(UIFormTutorial form)
    {
        Subscribe(form.DialogsWidget.OnDialogStartedEvent, SendStatsOnStarted);
        form.StartTutorial(activeStep!, tutorialCompleted: () => Destroy(), dialogStarted: dialog =>
        {
            lastDialogIsShown = dialog.IsItLastQueueDialog;
            HintMemory.get.Remember(dialog.Id);
        });
    }

    // One that goes may have called the hint for the screen behind it.
    ToolBase? Front
    {
        get
        {
            var front = View?.ActiveTool?.GetLatestChildOrOurself();
            while (front is { IsDestroying: true })
                front = front.ParentTool;
            return front;
        }
    }

    // No hint stands over a screen that it doesn't speak of, however that has come, nor over the flight into a battle.
    IEnumerator<Wait?> GoWithSubject()
    {
        var (isNodded, wasInFront) = (false, true);
        while (!isNodded && subject is not { IsDestroying: true } && !IsCovered() && !App.get.IsOnWayIntoBattle)
        {
            yield return null;
            // Whoever plays with keys alone has read it, too; what stood in front had that key for itself.
            isNodded = lastDialogIsShown && wasInFront && KeyMark.IsEnterReleased;
            wasInFront = IsInFront;
        }
        Destroy();
    }

    bool IsInFront => GetForm<UIFormTutorial>()?.InternalCanvas.Rect.IsInFront() == true;

    bool IsCovered()
    {
        for (var screen = Front; screen != null && screen != subject; screen = screen.ParentTool)
            if (screen.StandsThere)
                return true;
        return false;
    }

    // Whoever looks around has read it.
    void TouchDownHandler(Vector3 position)
    {
        if (lastDialogIsShown && IsInFront)
            Destroy();
    }

    static void SendStatsOnStarted(UIEventArgs args)
    {
        if (UIEventArgsWithObj.GetParamStruct<Setup>(args, out var dialog))
            TutorialTool.SendStat(dialog, battle: true, started: true);
    }
}
