using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Lets one particle system send out at several points: each time as if the system stood there, turned as the point is. By itself the
/// system sends out nothing; its time drives the bursts.
/// </summary>
public sealed class EmitPartcleByTransforms : Component
{
    public ParticleSystem PS = null!;
    public SceneObject[] EmitTransforms = [];

    /// <summary>Periods and bursts run. Somebody has to set it where the system does not play by itself.</summary>
    public bool IsEmit;

    public EmitTypeEnum EmitType;

    /// <summary>Seconds from one time to the next; with 0 there are only bursts.</summary>
    public float EmitPeriodInSec;

    /// <summary>The period is drawn anew each time, from <see cref="EmitPeriodMin"/> to <see cref="EmitPeriodMax"/>.</summary>
    public bool randomEmitPeriod;

    public float EmitPeriodMin, EmitPeriodMax;

    public EmitBurstTypeEnum EmitBurstType;
    public List<EmitBurst> bursts = [];

    /// <summary>The size of a point is that of its particles.</summary>
    public bool useTransformScale;

    /// <summary>Points that are switched off are passed over.</summary>
    public bool emitOnlyFromActiveTransforms;

    /// <summary>Each point has particles of its own: the system's emitter with the point's number.</summary>
    public bool overridePsSettigns;

    PointOrder order = null!, burstOrder = null!;
    float waited;
    float seen;

    public enum EmitTypeEnum
    {
        /// <summary>All points at once.</summary>
        EmitInSameTime = 0,
        /// <summary>One after the other.</summary>
        EmitSeparate = 1,
        /// <summary>One after the other, shuffled.</summary>
        EmitSeparateRandom = 2,
    }

    public enum EmitBurstTypeEnum
    {
        /// <summary>A whole burst at each point.</summary>
        EmitBurstInSameTime = 0,
        /// <summary>Each burst at the next point.</summary>
        EmitBurstFromTransformInOrder = 1,
        /// <summary>Each burst at some point.</summary>
        EmitBurstFromRandomTransform = 2,
        /// <summary>Each particle at some point.</summary>
        EmitBurstRandom = 3,
    }

    /// <summary>Sends out once, whatever the time is.</summary>
    public void Emit() => EmitParticles(EmitType == EmitTypeEnum.EmitInSameTime ? EmitTransforms.Length : 1);

    public void EmitFromTransform(SceneObject point) => EmitFromTransform(point, 1);

    protected override void OnCreated()
    {
        (PS.World, PS.Emitting) = (true, false);
        order = new PointOrder(EmitTransforms.Length, EmitType == EmitTypeEnum.EmitSeparateRandom);
        burstOrder = new PointOrder(EmitTransforms.Length,
            EmitBurstType is EmitBurstTypeEnum.EmitBurstFromRandomTransform or EmitBurstTypeEnum.EmitBurstRandom);
        DrawPeriod();
    }

    protected override void OnEnabled()
    {
        if (!PS.PlayWhenEnabled)
            return;
        (waited, IsEmit) = (0, true);
        BeginCycle();
    }

    protected override void OnFrame()
    {
        // The system's own start delay has not passed yet.
        if (!IsEmit || PS.Time == 0)
            return;
        if (PS.Time < seen || PS.Time >= PS.Duration)
        {
            IsEmit = PS.Loop;
            if (!IsEmit)
                return;
            BeginCycle();
        }
        seen = PS.Time;
        foreach (var burst in bursts)
            if (!burst.complete && burst.time < seen)
            {
                burst.complete = true;
                Fire(burst);
            }
        if (EmitPeriodInSec > 0 && waited >= EmitPeriodInSec)
        {
            var count = EmitType == EmitTypeEnum.EmitInSameTime ? EmitTransforms.Length : Math.Min((int)(waited / EmitPeriodInSec), EmitTransforms.Length);
            waited %= EmitPeriodInSec;
            DrawPeriod();
            EmitParticles(count);
        }
        waited += Clock.Delta;
    }

    void BeginCycle()
    {
        seen = 0;
        foreach (var burst in bursts)
            burst.complete = false;
    }

    void DrawPeriod()
    {
        if (randomEmitPeriod)
            EmitPeriodInSec = Chance.Range(EmitPeriodMin, EmitPeriodMax);
    }

    void EmitParticles(int count)
    {
        if (EmitTransforms.Length == 0)
            return;
        for (var i = 0; i < count; i++)
            EmitFromTransform(EmitTransforms[order.Next()]);
    }

    void Fire(EmitBurst burst)
    {
        if (burst.overrideTransform is { } only)
            EmitFromTransform(only, burst.Count());
        else if (EmitBurstType == EmitBurstTypeEnum.EmitBurstInSameTime)
            foreach (var point in EmitTransforms)
                EmitFromTransform(point, burst.Count());
        else if (EmitTransforms.Length > 0 && burst.Count() is > 0 and var count)
            if (EmitBurstType == EmitBurstTypeEnum.EmitBurstRandom)
                for (var i = 0; i < count; i++)
                    EmitFromTransform(EmitTransforms[burstOrder.Next()]);
            else
                EmitFromTransform(EmitTransforms[burstOrder.Next()], count);
    }

    void EmitFromTransform(SceneObject point, int count)
    {
        if (emitOnlyFromActiveTransforms && !point.ActiveInTree)
            return;
        var system = PS.Object;
        var (place, turn, scale) = (system.LocalPosition, system.LocalRotation, system.LocalScale);
        system.SetPose(point.Position, point.Rotation);
        if (useTransformScale)
            system.LocalScale = scale * point.WorldScale.Z;
        PS.Emit(new EmitParams { Emitter = overridePsSettigns ? Math.Max(0, Array.IndexOf(EmitTransforms, point)) : 0 }, count);
        (system.LocalPosition, system.LocalRotation, system.LocalScale) = (place, turn, scale);
    }
}

/// <summary>Some particles at once, at a moment of the system's time.</summary>
public sealed class EmitBurst
{
    public float time;
    public int minCount, maxCount;

    /// <summary>The only point where it happens, instead of the usual ones.</summary>
    public SceneObject? overrideTransform;

    /// <summary>It has happened in this round.</summary>
    internal bool complete;

    internal int Count() => Chance.Range(minCount, maxCount + 1);
}
