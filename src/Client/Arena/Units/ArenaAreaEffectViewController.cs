using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a field that works for a while: a rim in the colour of its side, whose segments go out one by one as its time runs down.</summary>
public class ArenaAreaEffectViewController : ArenaViewControllerBase
{
    ArenaLoopSoundPlayer? loop;
    float age;
    int left;

    /// <summary>What grows with the field, and the radius for which it was made, in metres.</summary>
    public SceneObject? Field;
    public float FieldRadius = 1;

    /// <summary>Its rim, in the player's own colour or in that of the others; without one nothing counts down.</summary>
    public GroundCircle? RingRenderer;
    public Vector4 RingColor, RingColorEnemy;
    public int SegmentCount = 1;

    /// <summary>What is played where a segment goes out.</summary>
    public ParticleSystem? SegmentFadeOutPS;

    /// <summary>In seconds; that of the actor, where there is one.</summary>
    public float TimeLenght = 6;

    public string LoopSoundName = "";

    /// <summary>How long the sound takes to come and to go, in seconds.</summary>
    public float FadeLoopTimelenght = 1;
    public string EndSoundName = "";

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        var radius = FieldRadius;
        if (in_actorViewData is { ActorObj: var actor })
        {
            TimeLenght = actor.Properties.LifeDuration * actor.AIOwner.TICK_LENGTH * 0.001f;
            radius = actor.Properties.SplashRadius * MovingState.INVERCE_METERS_TO_INTS_COEFF;
        }
        Field?.LocalScale = new Vector3(radius / FieldRadius);
        (age, left) = (0, SegmentCount);
        if (RingRenderer != null)
            (RingRenderer.Radius, RingRenderer.Color, RingRenderer.Dashes, RingRenderer.Left) = (radius, IsEnemy ? RingColorEnemy : RingColor, SegmentCount, left);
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
        if (RingRenderer != null && left > 0)
            CountDown(RingRenderer);
        UpdateImpl();
    }

    /// <summary>At the end of each frame's update.</summary>
    protected virtual void UpdateImpl() { }

    void CountDown(GroundCircle ring)
    {
        age += Clock.Delta;
        var now = age > TimeLenght ? 0 : SegmentCount - (int)(age * SegmentCount / TimeLenght);
        if (now == left)
            return;
        left = ring.Left = now;
        SegmentFadeOutPS?.Emit(new EmitParams { Position = ring.MiddleOf(left) });
    }
}
