using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a field that works for a while: a ring in the colour of its side, and segments that go out one by one as its time runs down.</summary>
public class ArenaAreaEffectViewController : ArenaViewControllerBase
{
    readonly PropertyBlock ring = new();
    Particle[] segments = [];
    ArenaLoopSoundPlayer? loop;
    float age;
    int left;

    public bool UseSegment = true;
    public int SegmentCount;

    /// <summary>In seconds; that of the actor, where there is one.</summary>
    public float TimeLenght = 6;

    /// <summary>Of the circle that the segments make, in metres.</summary>
    public float SegmentRadius;

    /// <summary>The segments, and what is played where one goes out.</summary>
    public ParticleSystem? SegmentPS, SegmentBlinkPS, SegmentFadeOutPS;

    public bool UseRingColor = true;
    public Vector4 RingColor, RingColorEnemy;
    public float RingOpacity = 1;
    public Renderer? RingRenderer;

    public string LoopSoundName = "";

    /// <summary>How long the sound takes to come and to go, in seconds.</summary>
    public float FadeLoopTimelenght = 1;
    public string EndSoundName = "";

    /// <summary>What grows with the field, and the radius for which it was made, in metres.</summary>
    public SceneObject? Field;
    public float FieldRadius = 1;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        if (in_actorViewData is { ActorObj: var actor })
        {
            TimeLenght = actor.Properties.LifeDuration * actor.AIOwner.TICK_LENGTH * 0.001f;
            Field?.LocalScale = new Vector3(actor.Properties.SplashRadius * MovingState.INVERCE_METERS_TO_INTS_COEFF / FieldRadius);
        }
        (age, left) = (0, 0);
        if (UseSegment)
            ResetSegments();
        if (UseRingColor && RingRenderer != null)
        {
            var color = IsEnemy ? RingColorEnemy : RingColor;
            ring.Set(ShaderPropertyIDHolder.Color, color with { W = color.W * RingOpacity });
            RingRenderer.SetBlock(ring);
        }
        if (LoopSoundName != "")
        {
            loop = new(LoopSoundName, FadeLoopTimelenght, FadeLoopTimelenght, MoveTransform.Position);
            loop.SmoothPlayLoopSound();
        }
        // The countdown begins at the same place on the screen for both sides.
        MoveTransform.Rotation = MainRendererHelper.GetActualMarkerWorldRotation();
    }

    // It lasts as long as the rules say, whatever speeds others up.
    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed) => base.ChangeAnimation(in_state, in_instantly, 1);
    public override void ChangeAnimationSpeed(float in_playSpeed) { }

    public override void OnDeath()
    {
        base.OnDeath();
        if (EndSoundName != "")
            PlaySoundFromController(EndSoundName);
        loop?.SmoothStopLoopSound();
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        loop?.ReleaseLoopSound();
        loop = null;
    }

    protected sealed override void OnFrame()
    {
        loop?.UpdateLoopSound();
        if (left > 0)
            CountDown();
        UpdateImpl();
    }

    /// <summary>At the end of each frame's update.</summary>
    protected virtual void UpdateImpl() { }

    void ResetSegments()
    {
        if (SegmentPS == null || SegmentCount < 1)
            return;
        SegmentPS.Clear();
        // The last one goes out first. They live long enough: only the countdown takes them away.
        for (var i = SegmentCount; i > 0; i--)
            SegmentPS.Emit(Segment(i));
        if (segments.Length != SegmentCount)
            segments = new Particle[SegmentCount];
        SegmentPS.Read(segments);
        left = SegmentCount;
    }

    void CountDown()
    {
        age += Clock.Delta;
        var now = age > TimeLenght ? 0 : SegmentCount - (int)(age * SegmentCount / TimeLenght);
        if (now == left)
            return;
        left = now;
        SegmentPS!.Write(segments.AsSpan(0, left));
        SegmentBlinkPS?.Emit(Segment(SegmentCount - left));
        SegmentFadeOutPS?.Emit(Segment(SegmentCount - left));
    }

    EmitParams Segment(int number)
    {
        var (sin, cos) = MathF.SinCos(number * MathF.Tau / SegmentCount);
        return new() { Position = new Vector3(sin, 0, cos) * SegmentRadius, Turn = new Vector3(0, 0, number * 360f / SegmentCount) };
    }
}
