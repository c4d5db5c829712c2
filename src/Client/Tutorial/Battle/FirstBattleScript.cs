using System.Numerics;
using static Vantorel.TutorialTool.JaneNimations;
using Setup = Vantorel.TutorialTool.Setup;
using Shadow = Vantorel.TutorialTool.TutorialStep.ShadowType;
using Step = Vantorel.TutorialTool.TutorialStep;

namespace Vantorel;

/// <summary>
/// The first battle as Marigold tells it. A line without a button ends with what the player does; what that is, and what each line points at, is
/// the business of the three classes that follow the player's eye: to the lights, to the cards, to the Captain.
/// </summary>
static class FirstBattleScript
{
    /// <summary>The battle is seen before anybody speaks.</summary>
    const float FirstLook = 1.5f;

    /// <summary>The first crew lands before the battle stands still. In the air, it would seem to be with the others.</summary>
    const float Landing = 1.2f;

    const float Farewell = 3;

    public const int LastLine = 13;

    // From the middle of the screen. Once crews are on their way, her words lie where the fewest of them come by.
    static readonly Vector2 usual = new(0, 30), overTheField = new(0, 160), overTheirLights = new(0, 305), overOurLights = new(0, -170);

    public static Queue<Step> Write(TutorialTool tool, bool hasCaptain)
    {
        var (lights, cards, captain) = (new LightLessons(tool), new CardLessons(tool), new CaptainLessons(tool));
        var (next, fight) = (GlobalConstants.DialogStrings.Continue, GlobalConstants.FormUniversalConstants.FightButtonText);
        List<Step> steps =
        [
            Tell(Shadow.Solid, Line(1, "Welcome Dialog", 1, next, Jane_Win, tool.LockGamepadCards)),
            Tell(Shadow.Solid, Line(2, "Show stars In GUI", 2, next, Jane_Attention, lights.HighlightStars, lights.HighlightStarsCompleted) with
            {
                HideDialogOnLastQueueDialogCompleted = true,
                InvokeDialogStartedCalllbakAfterTextAppearanceCompleted = true,
                DontAutoExecuteShowNextDialog = true,
            }),
            Tell(Shadow.Vignette, Line(3, "Show main towers", 3, next, Jane_Idle, lights.HighlightWatchlights) with
            {
                InvokeDialogStartedCalllbakAfterTextAppearanceCompleted = true,
                ShowBack = true,
            }),
            Tell(Shadow.Vignette, Line(4, "Show Central Tower", 4, next, Jane_IdleHeadRotation, lights.HighlightBeacon) with
            {
                // Whoever stands there, and carries its light.
                Message = hasCaptain ? "tutorial_msg_4_captain" : "tutorial_msg_4",
                HideDialogOnLastQueueDialogCompleted = true,
                InvokeDialogStartedCalllbakAfterTextAppearanceCompleted = true,
                ShowBack = true,
            }),
            Tell(Shadow.Solid, Line(5, "Show energy", 5, next, Jane_Attention, cards.HighlightEnergy)),
            // A gamepad's marker waits in the middle of the field.
            Tell(Shadow.Solid, Ask(6, "Show cards and force to select", 6, Jane_EyeBlink, cards.AskToSelect, cards.AskToSelectCompleted) with
            {
                DialogAnchoredPosition = overTheField,
                InvokeDialogStartedCalllbakAfterTextAppearanceCompleted = true,
            }),
            // The cards lie at the edge, which a vignette would darken.
            Tell(Shadow.None, Ask(7, "Show how to drag cards", 7, Jane_Attention, cards.AskToDrag, cards.AskToDragCompleted) with
            {
                MessageForPad = "tutorial_msg_7_pad",
                MessageForKeys = "tutorial_msg_7_keys",
                DialogAnchoredPosition = overTheField,
                ShowBack = true,
            }),
            new() { Delay = Landing },
            Stop(Shadow.Vignette, Line(8, "Show main towers when battle started", 8, hasCaptain ? next : fight, Jane_Nodding, lights.HighlightWatchlights) with
            {
                DialogAnchoredPosition = overOurLights,
                Shows = lights.PlaceOfTheirs,
                ShowBack = true,
            }),
        ];
        steps[0].Delay = FirstLook;
        if (hasCaptain)
            steps.AddRange(
            [
                Stop(Shadow.Vignette, Line(9, "Activate Hero: only message", 21, next, Jane_Attention, lights.HighlightOurBeacon) with
                {
                    DialogAnchoredPosition = overTheirLights,
                    ShowBack = true,
                }),
                Stop(Shadow.Solid, Ask(10, "Activate Hero: highlight card 'ActivateHero'", 22, Jane_EyeBlink,
                    captain.AskToWake, captain.AskToWakeCompleted) with
                {
                    DialogAnchoredPosition = overTheirLights,
                    InvokeDialogStartedCalllbakAfterTextAppearanceCompleted = true,
                }),
                // So does the Pennant.
                Tell(Shadow.None, Ask(11, "Show how to drag hero", 23, Jane_Attention, captain.AskToMove, captain.AskToMoveCompleted) with
                {
                    DialogAnchoredPosition = overTheirLights,
                    Shows = captain.GroundToGo,
                }),
                Stop(Shadow.Solid, Ask(12, "Use hero ability", 24, Jane_EyeBlink, captain.AskForTrick, captain.AskForTrickCompleted) with
                {
                    DialogAnchoredPosition = overTheirLights,
                    InvokeDialogStartedCalllbakAfterTextAppearanceCompleted = true,
                }),
            ]);
        steps.Add(Tell(Shadow.Vignette, Line(LastLine, "Good luck wish", 9, null, Jane_Win, cards.LetPlay) with { ShowBack = true, ShowTime = Farewell }));
        return new(steps);
    }

    static Step Tell(Shadow shadow, params List<Setup> dialogs) => new() { BackShadowType = shadow, Dialogs = dialogs };

    /// <summary>The battle stands still meanwhile.</summary>
    static Step Stop(Shadow shadow, params List<Setup> dialogs) => new() { BackShadowType = shadow, Dialogs = dialogs, StopTime = true };

    static Setup Line(int id, string description, int message, string? button, TutorialTool.JaneNimations gesture,
        Action? start = null, Action? end = null) => new()
        {
            Id = id,
            CustomDescription = description,
            AvatarId = TutorialTool.DefaultAvatarId,
            Message = $"tutorial_msg_{message}",
            ContinueButtonText = button,
            DialogAnchoredPosition = usual,
            OverField = true,
            MainAnimationIndex = (int)gesture,
            CustomOnStartDialogHandler = start,
            CustomOnCompletedDialogHandler = end,
        };

    /// <summary>A line that the player answers by doing it. Clicks beside the panel reach the hand and the field.</summary>
    static Setup Ask(int id, string description, int message, TutorialTool.JaneNimations gesture, Action start, Action end) =>
        Line(id, description, message, null, gesture, start, end) with { DisableBackTrigger = true };
}
