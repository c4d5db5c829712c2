using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a field that works for a while: a rim in the colour of its side, whose segments go out one by one as its time runs down.</summary>
public class ArenaAreaEffectViewController : ArenaViewControllerBase
{
    ArenaLoopSoundPlayer? loop;
    float age;
    int left, struck;

    /// <summary>Seconds since its end; below 0 while it works.</summary>
    float over = -1;

    /// <summary>What grows with the field, and the radius for which it was made, in metres.</summary>
    public SceneObject? Field;
    public float FieldRadius = 1;

    /// <summary>Its rim, in the player's own colour or in that of the others; without one nothing counts down.</summary>
    public GroundCircle? RingRenderer;
    public Vector4 RingColor, RingColorEnemy;
    public int SegmentCount = 1;

    /// <summary>What is played where a segment goes out: it flashes up, and drifts away.</summary>
    public ParticleSystem? SegmentBlinkPS, SegmentFadeOutPS;

    /// <summary>In seconds; that of the actor, where there is one.</summary>
    public float TimeLenght = 6;

    /// <summary>The code of the effect on each whom it picks out, for fields that strike a few.</summary>
    public string StrikeEffectName = "";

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
        (age, left, struck, over) = (0, SegmentCount, 0, -1);
        RingRenderer?.Object.Active = true;
        if (RingRenderer != null)
            (RingRenderer.Radius, RingRenderer.Color, RingRenderer.Dashes, RingRenderer.Left) =
                (radius, IsEnemy ? RingColorEnemy : RingColor, SegmentCount, left);
        if (LoopSoundName != "")
        {
            loop = new(LoopSoundName, FadeLoopTimelenght, FadeLoopTimelenght, MoveTransform.Position);
            loop.SmoothPlayLoopSound();
        }
        // The countdown begins at the same place on the screen for both sides.
        MoveTransform.Rotation = MainRendererHelper.GetActualMarkerWorldRotation();
    }

    public override void OnEveryTickUpdateStart()
    {
        base.OnEveryTickUpdateStart();
        if (StrikeEffectName == "" || Record is not { ActorObj.AlreadyStruck: var all })
            return;
        for (; struck < all.Count; struck++)
        {
            var place = MovingState.GetConvertedVectorFromInt2(all[struck].Position);
            Effect.Play(StrikeEffectName, place)?.Get<ArenaBulletViewController>()?.InitWithStartPosition(Renderer, null, place);
        }
    }

    // It lasts as long as the rules say, whatever speeds others up.
    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed) => base.ChangeAnimation(in_state, in_instantly, 1);
    public override void ChangeAnimationSpeed(float in_playSpeed) { }

    public override void OnDeath()
    {
        base.OnDeath();
        over = 0;
        if (EndSoundName != "")
            PlaySoundFromController(EndSoundName);
        loop?.SmoothStopLoopSound();
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        over = -1;
        Object.LocalScale = Vector3.One;
        loop?.ReleaseLoopSound();
        loop = null;
    }

    protected sealed override void OnFrame()
    {
        loop?.UpdateLoopSound();
        if (RingRenderer != null && left > 0)
            CountDown(RingRenderer);
        if (over >= 0 && DefaultAfterDeathTimelenght > 0)
            DrawIn();
        UpdateImpl();
    }

    /// <summary>At the end of each frame's update.</summary>
    protected virtual void UpdateImpl() { }

    // What is left of it runs into its middle.
    void DrawIn()
    {
        const float Smallest = 0.01f;
        over += Clock.Delta;
        var part = over / DefaultAfterDeathTimelenght;
        Object.LocalScale = new Vector3(Math.Max(Smallest, 1 - part * part));
        RingRenderer?.Object.Active = false;
    }

    void CountDown(GroundCircle ring)
    {
        age += Clock.Delta;
        var now = age > TimeLenght ? 0 : SegmentCount - (int)(age * SegmentCount / TimeLenght);
        if (now == left)
            return;
        left = ring.Left = now;
        var lost = new EmitParams { Position = ring.MiddleOf(left) };
        SegmentBlinkPS?.Emit(lost);
        SegmentFadeOutPS?.Emit(lost);
    }
}
