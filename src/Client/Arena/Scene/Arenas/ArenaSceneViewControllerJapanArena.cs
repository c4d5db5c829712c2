/*
 * Plays one animation index on all the figures at once, chosen by battle phase or battle event.
 * The flag areUp gates only the random animations of each frame: the first card sets it, and a
 * change of view mode clears it and lays the figures down again.
 */
namespace Vorrak;

/// <summary>Figures that lie on the stage until the first card is played. They rise, and greet whatever happens.</summary>
public sealed class ArenaSceneViewControllerJapanArena : ArenaSceneViewControllerBase
{
    bool areUp;

    public ArenaRandomAnimationHelper[] Samurai = [];

    // Their special animations.
    public int SamuraiUpIndex, SamuraiSpecialIndex, SamuraiZeroDownIndex;

    public override void OnChangeBattlePhase(BattlePhaseEnum in_battlePhase, bool in_instantly)
    {
        base.OnChangeBattlePhase(in_battlePhase, in_instantly);
        if (in_battlePhase is BattlePhaseEnum.EnergySpeedUp or BattlePhaseEnum.Countdown or BattlePhaseEnum.Overtime or BattlePhaseEnum.End)
            Play(SamuraiSpecialIndex);
    }

    public override void OnBattleEvent(BattleEventEnum in_event)
    {
        // The |= keeps the flag through later events. A plain assignment would clear it at the
        // next one, and the random animations would stop.
        areUp |= in_event == BattleEventEnum.FIRST_CARD_WAS_USED;
        Play(in_event == BattleEventEnum.FIRST_CARD_WAS_USED ? SamuraiUpIndex : SamuraiSpecialIndex);
    }

    protected override void OnChangeArenaViewModeImpl(ArenaViewModeEnum in_arenaViewMode)
    {
        base.OnChangeArenaViewModeImpl(in_arenaViewMode);
        areUp = false;
        Play(SamuraiZeroDownIndex);
    }

    protected override void OnFrame()
    {
        if (!areUp)
            return;
        foreach (var one in Samurai)
            one.UpdateRandomAnimation();
    }

    void Play(int animation)
    {
        foreach (var one in Samurai)
            one.Play(animation);
    }
}
