/*
 * Turns each step of the introduction into a job of the base class, made from a clip player and
 * the id of a state to play on it. The start form calls the steps and chains them through the
 * completed callbacks, as no order is enforced here. ShowShadow and ShowBlink take no callback, so
 * their caller is not told when they are over.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The steps in which both players are introduced before a battle.</summary>
public sealed class UIBattleStartAnimationController : UIJobAnimationController
{
    public ClipPlayer EnemyShownFormHiddenController = null!, ShadowController = null!, BlinkController = null!, OurPlateController = null!,
        ReturnHomeWaitingLabelController = null!, LeagueInfoController = null!;

    public string GoToEnemyShownStateId = "", GoToHiddenStateId = "", ShowShadowStateId = "", ShowBlinkStateId = "", OurPlateShowStateId = "",
        ReturnHomeWaitingLabelStateId = "", ShowLeagueInfoStateId = "";

    public void GoToEnemyShownState(Action? completed) => CreateJob(EnemyShownFormHiddenController, GoToEnemyShownStateId, 0, completed);

    /// <summary>
    /// Shares its clip player with GoToEnemyShownState; only the state id differs, and the delay
    /// comes from the caller.
    /// </summary>
    public void GoToHiddenState(Action? completed, float delay) => CreateJob(EnemyShownFormHiddenController, GoToHiddenStateId, delay, completed);

    public void ShowShadow() => CreateJob(ShadowController, ShowShadowStateId);

    public void ShowBlink() => CreateJob(BlinkController, ShowBlinkStateId);

    public void ShowOurPlate(Action? completed) => CreateJob(OurPlateController, OurPlateShowStateId, 0, completed);

    public void ShowReturnHomeWaitingLabelGroup(Action? completed) => CreateJob(ReturnHomeWaitingLabelController, ReturnHomeWaitingLabelStateId, 0, completed);

    /// <summary>
    /// Must name the same player and state as the method that starts this step, since the pair
    /// identifies the job to finish.
    /// </summary>
    public void StopShowReturnHomeWaitingLabelGroup() => FinishJob(ReturnHomeWaitingLabelController, ReturnHomeWaitingLabelStateId);

    public void ShowLeagueInfo(Action? completed) => CreateJob(LeagueInfoController, ShowLeagueInfoStateId, 0, completed);

    public override void ChangeSpeed(float speed)
    {
        base.ChangeSpeed(speed);
        // Sets the speed on all states of these players, not just on the one being played.
        foreach (var player in (ReadOnlySpan<ClipPlayer>)[EnemyShownFormHiddenController, ShadowController, BlinkController, OurPlateController,
            ReturnHomeWaitingLabelController])
            foreach (var clip in player.States)
                clip.Speed = speed;
    }
}
