using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Nozzles that pump puffs into the air, faster as the battle becomes hot, tubes that stir now and then, and eyes that open wide for its
/// last seconds.
/// </summary>
public sealed class ArenaSceneViewControllerBioStation : ArenaSceneViewControllerBase
{
    const int EyesOpenIndex = 1;

    readonly Moods tubes = new();
    Moods[] eyes = [];
    float speed = 1;

    /// <summary>All tubes do the same, and each eye what it likes: special animations by chance, with so many seconds from one to the next.</summary>
    public AnimatorViewController[] Tubes = [], Eyes = [];
    public Vector2 TubesWaitTime = Vector2.One, EyesWaitTime = Vector2.One;
    public int[] TubesIndex = [], EyesIndex = [];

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
        base.OnChangeBattlePhase(in_battlePhase, in_instantly);
        speed = in_battlePhase switch
        {
            BattlePhaseEnum.EnergySpeedUp => 2,
            BattlePhaseEnum.Countdown => 4,
            BattlePhaseEnum.Normal or BattlePhaseEnum.End => 1,
            _ => speed,
        };
        if (in_battlePhase != BattlePhaseEnum.Countdown)
            return;
        for (var i = 0; i < Eyes.Length; i++)
        {
            eyes[i].Wait(EyesWaitTime);
            Eyes[i].SetSpecialState(EyesOpenIndex, false);
        }
    }

    protected override void OnCreated() => eyes = Array.ConvertAll(Eyes, _ => new Moods());

    protected override void OnFrame()
    {
        if (tubes.Next(TubesWaitTime, TubesIndex) is { } mood)
            foreach (var tube in Tubes)
                tube.SetSpecialState(mood, false);
        for (var i = 0; i < Eyes.Length; i++)
            if (eyes[i].Next(EyesWaitTime, EyesIndex) is { } look)
                Eyes[i].SetSpecialState(look, false);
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

    /// <summary>Picks one animation after the other, never the same twice.</summary>
    sealed class Moods
    {
        float waited, pause = 1;
        int last = -1;

        public void Wait(Vector2 range) => (waited, pause) = (0, Chance.Range(range.X, range.Y));

        /// <summary>Null while it is too early.</summary>
        public int? Next(Vector2 range, int[] choice)
        {
            waited += Clock.Delta;
            if (waited < pause || choice.Length == 0)
                return null;
            Wait(range);
            return last = ArenaRandomAnimationHelper.GetRandomAnimationIndex(choice, last);
        }
    }
}
