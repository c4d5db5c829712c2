/*
 * Plays the clips that bring a battle's result onto the screen, one method for each step. Each
 * step pairs a ClipPlayer with a clip id and hands both to CreateJob with the caller's delay and
 * completed callback. No step starts the next, so the order lies with whoever calls them. The
 * steps for a winner first go through OfWinner, which picks the side, while ChangeSpeed reaches
 * the clips of each player here.
 */
using Vantorel.Engine;
using Outcome = Vorrak.UIFormVorrakBattleResult.BattleResult;

namespace Vorrak;

/// <summary>The steps in which the result of a battle comes onto the screen.</summary>
public sealed class UIBattleEndAnimationController : UIJobAnimationController
{
    /// <summary>
    /// A plate's player serves two steps: PlateShownStateId brings the plate in, and
    /// WinStatusStateId later marks it as the winner's.
    /// </summary>
    public ClipPlayer OurPlateController = null!, EnemyPlateController = null!, OurRaysController = null!, EnemyRaysController = null!,
        MatchOverController = null!,
        ShadowController = null!, BottomButtonsGroupController = null!, RewardPlateAppearanceController = null!, BattleResultTextController = null!;

    /// <summary>Clips that more than one of them plays, or that are its only one.</summary>
    public string PlateShownStateId = "", WinStatusStateId = "", RaysShowStateId = "", MatchOverShowStateId = "", ShadowShowStateId = "",
        BottomButtonsShowStateId = "",
        RewardPlateAppearanceStateId = "", BattleResultTextStateId = "";

    /// <summary>
    /// ChangeSpeed goes through this list, so a player that is added above but not here keeps its
    /// old speed.
    /// </summary>
    IEnumerable<ClipPlayer> All =>
    [
        OurPlateController, EnemyPlateController, OurRaysController, EnemyRaysController, MatchOverController, ShadowController, BottomButtonsGroupController,
        RewardPlateAppearanceController, BattleResultTextController,
    ];

    public void ShowMatchOver(Action? completed, float delay) => CreateJob(MatchOverController, MatchOverShowStateId, delay, completed);

    public void ShowShadow(Action? completed, float delay) => CreateJob(ShadowController, ShadowShowStateId, delay, completed);

    public void ShowOurPlate(Action? completed, float delay) => CreateJob(OurPlateController, PlateShownStateId, delay, completed);

    public void ShowEnemyPlate(Action? completed, float delay) => CreateJob(EnemyPlateController, PlateShownStateId, delay, completed);

    public void ShowBattleResultText(Action? completed, float delay) => CreateJob(BattleResultTextController, BattleResultTextStateId, delay, completed);

    public void ShowBottomButtons(Action? completed, float delay) => CreateJob(BottomButtonsGroupController, BottomButtonsShowStateId, delay, completed);

    public void ShowRewardPlate(Action? completed, float delay) => CreateJob(RewardPlateAppearanceController, RewardPlateAppearanceStateId, delay, completed);

    /// <summary>Marks the plate of the winner.</summary>
    public void ShowWinStatus(Outcome ourResult, Action? completed, float delay) =>
        OfWinner(ourResult, OurPlateController, EnemyPlateController, WinStatusStateId, completed, delay);

    /// <summary>Light turns behind the winner.</summary>
    public void ShowRays(Outcome ourResult, Action? completed, float delay) =>
        OfWinner(ourResult, OurRaysController, EnemyRaysController, RaysShowStateId, completed, delay);

    public override void ChangeSpeed(float speed)
    {
        base.ChangeSpeed(speed);
        // The speed is set on each clip a player holds, whether it runs now or not, so steps that
        // start later have it too.
        foreach (var player in All)
            foreach (var clip in player.States)
                clip.Speed = speed;
    }

    /// <summary>
    /// A draw has no winner: nothing plays, and completed is called at once without waiting for
    /// delay, so that a chain of steps goes on. Won takes our player; any other result, None as
    /// well as Lost, takes the opponent's.
    /// </summary>
    void OfWinner(Outcome ourResult, ClipPlayer ours, ClipPlayer theirs, string clip, Action? completed, float delay)
    {
        if (ourResult == Outcome.Draw)
            completed?.Invoke();
        else
            CreateJob(ourResult == Outcome.Won ? ours : theirs, clip, delay, completed);
    }
}
