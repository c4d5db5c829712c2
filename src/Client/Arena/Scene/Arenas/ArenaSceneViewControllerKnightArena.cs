/*
 * Counts fallen side towers and picks from that count, or from the battle phase, which set of
 * animations the figures draw from. Wake starts them and lets the random animations run each
 * frame. A change of view mode turns them back to stone and resets the count.
 */
namespace Vorrak;

/// <summary>Stone figures that wake when a Watchlight goes out, or when the oil flows faster.</summary>
public sealed class ArenaSceneViewControllerKnightArena : ArenaSceneViewControllerBase
{
    /// <summary>
    /// The index each figure played last, parallel to Gargulia. The change of view mode sizes it,
    /// so that must come before the first Wake.
    /// </summary>
    int[] last = [];
    bool areAwake;
    int towersFallen;

    public ArenaRandomAnimationHelper[] Gargulia = [];

    // Their special animations: as stones, stirring, and cheering.
    public int GarguliaTPoseIndex;
    public int[] GarguliaBlendIndex = [], GarguliaJoyIndex = [];

    public override void OnChangeBattlePhase(BattlePhaseEnum in_battlePhase, bool in_instantly)
    {
        base.OnChangeBattlePhase(in_battlePhase, in_instantly);
        if (in_battlePhase == BattlePhaseEnum.End)
            Wake(GarguliaJoyIndex);
        else if (in_battlePhase == BattlePhaseEnum.EnergySpeedUp)
            Wake(towersFallen == 0 ? GarguliaBlendIndex : GarguliaJoyIndex);
    }

    public override void OnBattleEvent(BattleEventEnum in_event)
    {
        // The count rises before it is compared: the first tower gives 1 and the blend set, the
        // second gives 2 and the joy set.
        if (in_event == BattleEventEnum.SIDE_TOWER_DESTROY)
            Wake(++towersFallen == 1 ? GarguliaBlendIndex : GarguliaJoyIndex);
    }

    protected override void OnChangeArenaViewModeImpl(ArenaViewModeEnum in_arenaViewMode)
    {
        base.OnChangeArenaViewModeImpl(in_arenaViewMode);
        (areAwake, towersFallen, last) = (false, 0, new int[Gargulia.Length]);
        foreach (var one in Gargulia)
            one.Play(GarguliaTPoseIndex);
    }

    protected override void OnFrame()
    {
        if (!areAwake)
            return;
        foreach (var one in Gargulia)
            one.UpdateRandomAnimation();
    }

    void Wake(int[] animations)
    {
        areAwake = true;
        for (var i = 0; i < Gargulia.Length; i++)
        {
            last[i] = ArenaRandomAnimationHelper.GetRandomAnimationIndex(animations, last[i]);
            Gargulia[i].Play(last[i]);
        }
    }
}
