/*
 * Stages two moments of a tutorial over a battle, one with a dialog and arrows, the other with
 * only the pointing hand. Both reach the tutorial form through the battle view's active tool, so
 * all three must exist before Begin runs. Each turns autoplay off and stops the game in its own
 * way.
 */
using System.Numerics;
using Vantorel.Engine;
using Setup = Vantorel.TutorialTool.Setup;
using TutorialStep = Vantorel.TutorialTool.TutorialStep;

namespace Vantorel;

/// <summary>Marigold explains something in the middle of a battle.</summary>
class TutorialDialogShot(string moment) : TrainingShot(moment)
{
    public TutorialDialogShot() : this("dialog") { }

    protected UIFormTutorial Form => App.get.VorrakMapView!.ActiveTool!.GetForm<UIFormTutorial>()!;

    protected override void Begin()
    {
        DebugTool.AUTOPLAY = false;
        var battle = App.get.VorrakMapView!;
        Form.ShowHideSkipTutorialButton(true);
        // This only prepares the step: its backdrop and dialog come in later frames, on real time,
        // so StopTime doesn't hold them up.
        Form.StartTutorial(new TutorialStep
        {
            BackShadowType = TutorialStep.ShadowType.Vignette,
            StopTime = true,
            Dialogs =
            [
                new Setup
                {
                    AvatarId = GlobalConstants.DefaultRenderer3DAvatarId,
                    Message = "tutorial_msg_3",
                    ContinueButtonText = GlobalConstants.DialogStrings.Continue,
                    DialogAnchoredPosition = new(0, 30),
                    ShowBack = true,
                    CustomOnStartDialogHandler = () =>
                    {
                        // Runs once the dialog begins. The targets are arena positions, so each
                        // arrow is placed anew every frame and stays 40 above its tower.
                        foreach (var tower in battle.AIInst.SecondaryTowers)
                            if (tower.Side == battle.GetOpponentSide())
                                Form.MarkersController.ShowMarker(new(MovingState.GetConvertedVectorFromInt2(tower.Position), CursorMarkerDirection.South,
                                    DirectUi: false, new(0, 40)));
                    },
                },
            ],
        });
    }
}

/// <summary>The hand carries a card to the field.</summary>
sealed class TutorialHandShot() : TutorialDialogShot("hand")
{
    protected override void Begin()
    {
        DebugTool.AUTOPLAY = false;
        // No step is played here whose StopTime could halt the battle.
        Clock.Scale = 0;
        var hand = Scene.First<UIFormDeployVorrak>()!;
        Form.HandPointerMarkerWidget.SetTargets(hand.Cards);
        Form.HandPointerMarkerWidget.Play(hand.Card2, null, loop: true, inputParamsRemainsOnLoop: true);
    }
}
