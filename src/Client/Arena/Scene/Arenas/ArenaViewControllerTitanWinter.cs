using Vantorel.Engine;

namespace Vorrak;

/// <summary>Wheels that turn twice and three times as fast when the battle becomes hot.</summary>
public sealed class ArenaViewControllerTitanWinter : ArenaSceneViewControllerBase
{
    float[] calm = [];

    public Animator? TitanWinterAnimator;
    public Rotator[] RotatorArray = [];

    /// <summary>Sparks that clips ask for, and where they fly.</summary>
    public VfxInstfntiateProperties[] ElectricSparksFX = [];
    public SceneObject[] TransformSparks = [];

    public override void OnChangeBattlePhase(BattlePhaseEnum in_battlePhase, bool in_instantly) => SetSpeed(in_battlePhase switch
    {
        BattlePhaseEnum.EnergySpeedUp or BattlePhaseEnum.Countdown => 2,
        BattlePhaseEnum.Overtime or BattlePhaseEnum.AfterOvertimeCountdown => 3,
        _ => 1,
    });

    /// <summary>A clip wants sparks at one of the places.</summary>
    public void ElectricSparksFX_FromAnimations(int in_index)
    {
        if (ElectricSparksFX.Length == 0)
            return;
        var sparks = ElectricSparksFX[Chance.Range(0, ElectricSparksFX.Length)];
        sparks.ParentTransform = TransformSparks[in_index];
        sparks.CreateVFX();
    }

    protected override void OnCreated() => calm = Array.ConvertAll(RotatorArray, one => one.RatationSpeedDegrees);

    protected override void OnChangeArenaViewModeImpl(ArenaViewModeEnum in_arenaViewMode)
    {
        base.OnChangeArenaViewModeImpl(in_arenaViewMode);
        SetSpeed(1);
    }

    void SetSpeed(float factor)
    {
        TitanWinterAnimator?.Speed = factor;
        for (var i = 0; i < calm.Length; i++)
            RotatorArray[i].RatationSpeedDegrees = calm[i] * factor;
    }
}
