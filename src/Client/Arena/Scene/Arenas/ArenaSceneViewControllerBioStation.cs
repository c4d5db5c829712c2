using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Nozzles that pump puffs into the air, faster as the battle becomes hot, and eyes that open wide for its last seconds.</summary>
public sealed class ArenaSceneViewControllerBioStation : ArenaSceneViewControllerBase
{
    const int EyesOpenIndex = 1;

    float speed = 1;

    public AnimatorViewController[] Eyes = [];
    public Nozzle[] Forsunki = [];

    /// <summary>How far a nozzle has moved in its stroke, which lasts from 0 to 1, and how much smaller it is then.</summary>
    public Curve MoveCurve = Curve.Constant(0);
    public float AnimatioinScaleCoef;

    /// <summary>In seconds: the shortest and the longest pause between two strokes, and the stroke itself.</summary>
    public Vector2 IncidentTime = Vector2.One;
    public float MoveTime = 1;

    /// <summary>The part of the stroke after which it puffs.</summary>
    public float IncidentPS_normalizeTime = 0.5f;
    public int CountEmitPS = 1;

    public sealed class Nozzle
    {
        /// <summary>What moves, towards where, and what comes out of it there.</summary>
        public SceneObject Dummy = null!, TargetDummy = null!;
        public ParticleSystem Puff = null!;

        internal Vector3? Rest;
        internal float Waited, Pause;

        /// <summary>Seconds since the stroke began; below 0 there is none.</summary>
        internal float Stroke = -1;
        internal bool IsLoaded;
    }

    public override void OnChangeBattlePhase(BattlePhaseEnum in_battlePhase, bool in_instantly)
    {
        speed = in_battlePhase switch
        {
            BattlePhaseEnum.EnergySpeedUp => 2,
            BattlePhaseEnum.Countdown => 4,
            BattlePhaseEnum.Normal or BattlePhaseEnum.End => 1,
            _ => speed,
        };
        if (in_battlePhase == BattlePhaseEnum.Countdown)
            foreach (var eye in Eyes)
                eye.SetSpecialState(EyesOpenIndex, false);
    }

    protected override void OnFrame()
    {
        foreach (var nozzle in Forsunki)
            Pump(nozzle, Clock.Delta * speed);
    }

    void Pump(Nozzle nozzle, float seconds)
    {
        var rest = nozzle.Rest ??= nozzle.Dummy.LocalPosition;
        nozzle.Waited += seconds;
        if (nozzle.Waited >= nozzle.Pause)
            (nozzle.Waited, nozzle.Pause, nozzle.Stroke, nozzle.IsLoaded) = (0, Chance.Range(IncidentTime.X, IncidentTime.Y), 0, true);
        if (nozzle.Stroke < 0)
            return;
        nozzle.Stroke += seconds;
        var part = Math.Min(1, nozzle.Stroke / MoveTime);
        if (nozzle.IsLoaded && part >= IncidentPS_normalizeTime)
        {
            nozzle.IsLoaded = false;
            nozzle.Puff.Emit(CountEmitPS);
        }
        var moved = MoveCurve.At(part);
        nozzle.Dummy.LocalPosition = rest + Vector3.Normalize(nozzle.TargetDummy.LocalPosition - rest) * moved;
        nozzle.Dummy.LocalScale = new Vector3(1 - AnimatioinScaleCoef * moved);
        if (part == 1)
            nozzle.Stroke = -1;
    }
}
