using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows whatever turns a gun towards its target: the lights of both sides, and buildings that defend.</summary>
public class ArenaTowerViewController : ArenaBuildingViewController
{
    const string Lit = "standard", Out = "out";

    readonly GunAim aim;

    public ArenaTowerViewController() => aim = new(this);

    /// <summary>What turns towards the target.</summary>
    [Posed(PoseValues.Turn)] public SceneObject HorizontalRotation = null!;

    /// <summary>What tilts towards it; nothing, or the same again, for a gun in one piece.</summary>
    [Posed(PoseValues.Turn)] public SceneObject? VerticalRotation;
    public bool HorizontalRotationOnly;

    /// <summary>How long it takes to swing to a new target, in seconds.</summary>
    public float TargetingTime = 0.5f;

    /// <summary>It aims at feet.</summary>
    public bool ShootOnGround;

    /// <summary>How long it stays as it is when its target is gone, and how long it then swings back.</summary>
    public float BackToDefaultAfterTime = 1, BackToDefaultTimeLenght = 1;

    /// <summary>Where it looks at rest; straight ahead without one.</summary>
    public SceneObject? DefaultTarget;
    public string OnAttackCulminationSound = "";

    /// <summary>The model of a light: its glass is dark from the moment in which it falls.</summary>
    public ModelRenderer? Light;

    /// <summary>How long and how strongly the camera shakes when it falls.</summary>
    public float JoltingTime, JoltingAmplitude;

    public override float AnimationSpeedOnMoveState => Record is not { ActorObj: var actor } ? 1
        : actor.Properties.SpawnNumber > 0 ? actor.BuffsManager.SpawnSpeedRatio
        : actor.Properties.ManaCollectAmount < 1 ? actor.BuffsManager.AttackSpeedRatio
        : 1;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        Light?.Palette = Lit;
        aim.Rest();
    }

    /// <summary>Stands there as it does after its fall, without an actor: whoever comes late sees what has happened.</summary>
    public void ShowRuin()
    {
        Light?.Palette = Out;
        if (AnimatorController is { Desc.DeadStateBind: [var fallen, ..] } animator)
            animator.ChangeStateAnimator.Play(fallen.StartStateName, at: 1);
    }

    public override void OnTargetChange(Actor? in_targetActor) => OnTargetChangeViewImpl(in_targetActor != null);

    /// <summary>For kinds that choose by themselves what they aim at.</summary>
    public void OnTargetChangeViewImpl(bool in_isTargetExist) => aim.ChangeTarget(in_isTargetExist);

    public override void OnFreezedStateChange(bool in_isFrozen)
    {
        base.OnFreezedStateChange(in_isFrozen);
        aim.Freeze(in_isFrozen);
    }

    public override void UpdateMove(float tickProgress)
    {
        base.UpdateMove(tickProgress);
        aim.Update();
    }

    /// <summary>The gun's recoil begins with the shot, so attacks have no animation of their own.</summary>
    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        if (in_state is not (StateType.Attack or StateType.Moving))
            base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
    }

    public override void OnAttackCulmination(bool in_dealDamage)
    {
        base.OnAttackCulmination(in_dealDamage);
        if (!in_dealDamage)
            return;
        Strike();
        if (OnAttackCulminationSound != "")
            PlaySoundFromController(OnAttackCulminationSound);
    }

    /// <summary>A beam goes on from hit to hit.</summary>
    public override void RepeatStateAnimation(StateType in_state)
    {
        if (in_state == StateType.Attack)
            Strike();
    }

    public override void OnDeath()
    {
        base.OnDeath();
        Light?.Palette = Out;
        if (JoltingTime > 0 && VorrakCamera.isInstantinated)
            VorrakCamera.get.AddJolt(JoltingTime, JoltingAmplitude, vibrate: false);
    }
}
