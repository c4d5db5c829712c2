/*
 * Passes the turning points of a battle on to the arena's view controller. MainRenderer asks Check
 * in each frame, while countdowns and new or dying actors come in through the other methods, and
 * flags hold back repeats even when the world runs over the same ticks twice. Nothing sets a flag
 * back, so a second battle needs a new object.
 */
using static Vorrak.ArenaSceneViewControllerBase;

namespace Vorrak;

/// <summary>Tells the arena's scenery how the battle stands. Each phase comes once in a battle.</summary>
sealed class BattlePhases
{
    bool firstCardWas, overtimeWas, speedUpWas, countdownWas, lastCountdownWas;

    public void Check(AI ai)
    {
        if (ai.OvertimeWas)
            TellOnce(ref overtimeWas, BattlePhaseEnum.Overtime);
        if (ai.X2SpeedUpWas)
            TellOnce(ref speedUpWas, BattlePhaseEnum.EnergySpeedUp);
    }

    public void CountDown()
    {
        // Relies on Check having seen the overtime first. Both countdowns have their own flag, so
        // a battle with overtime can get both.
        if (overtimeWas)
            TellOnce(ref lastCountdownWas, BattlePhaseEnum.AfterOvertimeCountdown);
        else
            TellOnce(ref countdownWas, BattlePhaseEnum.Countdown);
    }

    /// <summary>An actor is about to be seen for the first time.</summary>
    public void CheckFirstCard(Actor actor)
    {
        // Without an arena the flag stays unset, and a later card tries again.
        if (firstCardWas || actor.IsMainTower() || actor.IsSecondaryTower() || Arena is not { } arena)
            return;
        firstCardWas = true;
        arena.OnBattleEvent(BattleEventEnum.FIRST_CARD_WAS_USED);
    }

    public void TellDeath(Actor actor)
    {
        if (actor.IsSecondaryTower())
            Arena?.OnBattleEvent(BattleEventEnum.SIDE_TOWER_DESTROY);
    }

    public void Tell(BattlePhaseEnum phase, bool instantly) => Arena?.OnChangeBattlePhase(phase, instantly);

    static ArenaSceneViewControllerBase? Arena => SceneRenderMgr.instance.GetArenaSceneViewController();

    void TellOnce(ref bool was, BattlePhaseEnum phase)
    {
        if (was)
            return;
        was = true;
        Tell(phase, instantly: false);
    }
}
