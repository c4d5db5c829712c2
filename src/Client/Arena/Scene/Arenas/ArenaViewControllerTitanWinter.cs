/*
 * Scales the speed of an animator and of the rotators by one factor that follows the battle phase
 * and returns to 1 when the view mode changes. Apart from that, clips call in to create a randomly
 * chosen spark effect at a numbered place.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Wheels that turn twice and three times as fast when the battle becomes hot. Outside of battles sparks fly off them.</summary>
[Awaits(nameof(ElectricSparksFX_FromAnimations))]
public sealed class ArenaViewControllerTitanWinter : ArenaSceneViewControllerBase
{
    const string ARENA_INFO_LAYER_NAME = "ArenasSelector", DEFAULT_LAYER = "Default";

    /// <summary>
    /// The rotators' speeds as they were at creation. Each factor multiplies these and not the
    /// current speed, so factors do not pile up: 40 becomes 80 at factor 2, then 120 at factor 3,
    /// not 240.
    /// </summary>
    float[] calm = [];

    public Animator? TitanWinterAnimator;
    public Rotator[] RotatorArray = [];

    /// <summary>Sparks that clips ask for, and where they fly.</summary>
    public VfxInstfntiateProperties[] ElectricSparksFX = [];
    public SceneObject[] TransformSparks = [];

    public override void OnChangeBattlePhase(BattlePhaseEnum in_battlePhase, bool in_instantly)
    {
        base.OnChangeBattlePhase(in_battlePhase, in_instantly);
        SetSpeed(in_battlePhase switch
        {
            BattlePhaseEnum.EnergySpeedUp or BattlePhaseEnum.Countdown => 2,
            BattlePhaseEnum.Overtime or BattlePhaseEnum.AfterOvertimeCountdown => 3,
            _ => 1,
        });
    }

    /// <summary>A clip wants sparks at one of the places.</summary>
    public void ElectricSparksFX_FromAnimations(int in_index)
    {
        // The check for an empty list must come before the random pick, which would have nothing
        // to index.
        if (ViewMode == ArenaViewModeEnum.BATTLE || ElectricSparksFX.Length == 0 || in_index >= TransformSparks.Length)
            return;
        var sparks = ElectricSparksFX[Chance.Range(0, ElectricSparksFX.Length)];
        sparks.ParentTransform = TransformSparks[in_index];
        sparks.CreateVFX(out var effect);
        // The effect takes the layer that fits the view mode, with its children, or parts of it
        // would stay on the layer they came with.
        if (effect != null)
            ObjectLayer.SetLayerForObject(effect,
                Scene.Layer(ViewMode == ArenaViewModeEnum.FORM_ARENA_INFO ? ARENA_INFO_LAYER_NAME : DEFAULT_LAYER), includeChildren: true);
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
