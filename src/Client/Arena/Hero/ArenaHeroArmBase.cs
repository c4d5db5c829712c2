using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>One hand of a Captain. It hangs on his body, moves with him, aims by itself, and shows what its own actor does.</summary>
public class ArenaHeroArmBase : Component, IVfxInstantiateUser, IArenaHeroPartViewController
{
    const string OVERRIDE_LAYER_NAME = "Override", EMPTY_STATE_NAME = "Empty";

    ArenaRotationPart? rotator_H, rotator_V;
    bool isInit, hitsArea;

    public BoxCollider? UpgradeFxBoundCollider;
    public SceneObject? HeroPartPointerTr;
    public AnimatorViewController AnimationVC = null!;
    public HeroStandartAnimationSet StandartAnimationSet = new();

    /// <summary>What all parts do while this hand is at work.</summary>
    public HeroSpecialAnimationSet? SpecialAnimationSet;

    /// <summary>How far a shot turns the body, in degrees, while a clip says 1.</summary>
    public float TorsoKickbackAmplitudeInGradus;

    /// <summary>Clips move it.</summary>
    public float TorsoKickback;

    // How it aims, to the sides and up and down: what turns, where that points at rest, in how many seconds, and how far in degrees.
    public SceneObject? Transform_H, Transform_V;
    public Vector3 Direction_H = Vector3.UnitZ, Direction_V = Vector3.UnitZ;
    public ArenaRotationPart.SINGLE_AXIS_ROTATION SingleAxisRotationType_H = ArenaRotationPart.SINGLE_AXIS_ROTATION.Y,
        SingleAxisRotationType_V = ArenaRotationPart.SINGLE_AXIS_ROTATION.X;
    public float AimingTimelenght_H = 1, WaitingTimelenght_H = 1, ReturningTimelenght_H = 1, LockRotationDegrees_H = 20;
    public float AimingTimelenght_V = 1, WaitingTimelenght_V = 1, ReturningTimelenght_V = 1, LockRotationDegrees_V = 20;

    /// <summary>Where its shots start.</summary>
    public SceneObject ShotPoint = null!;

    public bool MakeMuzzleFxOnDealDamage;
    public VfxInstfntiateProperties? MuzzleFX;

    /// <summary>Null on screens.</summary>
    protected Actor? HandActor { get; private set; }

    public BoxCollider? GetUpgradeFxBoundCollider => UpgradeFxBoundCollider;
    public SceneObject? GetHeroPartUiPointerTransform => HeroPartPointerTr;

    public float GetTorsoKickbackValueInGradus => TorsoKickback * TorsoKickbackAmplitudeInGradus;

    /// <summary>It begins to serve in a battle.</summary>
    public virtual void OnInstantiate(Actor? in_logicActor)
    {
        HandActor = in_logicActor;
        hitsArea = in_logicActor is { Properties.AreaDamageRadius: > 0 };
        SetOverrideLayerWeight(0);
    }

    /// <summary>It is shown on a screen.</summary>
    public virtual void OnInstantiate()
    {
        AnimationOverrideControllerMaker.FillWithAnimation(AnimationVC, StandartAnimationSet, null, null);
        HeroHelperFunc.ResetAnimationToZeroPose(AnimationVC);
    }

    /// <summary>It goes back to the pool.</summary>
    public void OnRelease()
    {
        rotator_H?.Reset();
        rotator_V?.Reset();
        HeroHelperFunc.ResetAnimationToZeroPose(AnimationVC);
        HandActor = null;
        ClearAllLinkedVfxImpl();
    }

    public void SetMainAnimationState(StateType in_state, bool in_instantly)
    {
        TryInit();
        AnimationVC.SetStateInOrder(in_state, in_instantly);
    }

    public virtual void SetSpecialState(int in_index, bool in_instantly)
    {
        TryInit();
        AnimationVC.SetSpecialStateInOrder(in_index, in_instantly);
    }

    public virtual void SetAnimationSpeed(float in_speed) { }

    public void StartRotation()
    {
        TryInit();
        rotator_H?.StartRotation();
        rotator_V?.StartRotation();
    }

    public void StopRotation()
    {
        TryInit();
        rotator_H?.StopRotation();
        rotator_V?.StopRotation();
    }

    public void UpdateRotation(float in_dt, Vector3 in_aimWorldPosition)
    {
        TryInit();
        rotator_H?.UpdateRotation(in_dt, in_aimWorldPosition);
        rotator_V?.UpdateRotation(in_dt, in_aimWorldPosition);
    }

    /// <summary>Its actor has hit somebody in this tick, or fired.</summary>
    public virtual void OnDealDamage()
    {
        if (hitsArea && HandActor is { } actor)
            SplashDamageRenderMgr.instance.AddSplashDamage(MovingState.GetConvertedVectorFromInt2(actor.GetDamagePoint(true)),
                actor.Properties.AreaDamageRadius, actor.IsEnemy);
        if (MakeMuzzleFxOnDealDamage)
            MuzzleFX?.CreateVFX();
    }

    // Called by clips.

    /// <summary>His body lets be seen and heard what all of him does.</summary>
    public void OnCue(string name) { }

    public void OnBlow() { }

    [Given]
    public virtual void MakeMuzzleVfx_FromAnimation()
    {
        if (HandActor?.ActorData.NextState.LogicalState.Type() is StateType.Attack or StateType.Delay)
            MuzzleFX?.CreateVFX();
    }

    public void PlaySoundFromController(string in_soundName)
    {
        if (WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySoundAtPoint(in_soundName, Object.Position);
    }

    /// <summary>What it does as a hand covers what it does as a part of the body, as long as there is something to do.</summary>
    public void OnOverrideAnimationStateChange_FromSMB(bool in_isEnter)
    {
        var isAtWork = AnimationVC.ChangeStateAnimator.StateName(OVERRIDE_LAYER_NAME) != EMPTY_STATE_NAME;
        if (isAtWork == in_isEnter)
            SetOverrideLayerWeight(in_isEnter ? 1 : 0);
    }

    public void SetOverrideLayerWeight(float in_weight) => AnimationVC.ChangeStateAnimator.SetWeight(OVERRIDE_LAYER_NAME, in_weight);

    // Effects that end with it.

    public List<Pooled<SceneObject>> LinkedVfxWptrList { get; } = [];
    public virtual void ClearAllLinkedVfxImpl() => VfxInstantiateHelper.ClearAllLinkedVfx(this);

    protected virtual void InitImpl() { }

    protected override void OnFirstFrame() => TryInit();

    void TryInit()
    {
        if (isInit)
            return;
        isInit = true;
        if (Transform_H != null)
            rotator_H = new(Transform_H, Direction_H, SingleAxisRotationType_H, LockRotationDegrees_H,
                AimingTimelenght_H, WaitingTimelenght_H, ReturningTimelenght_H);
        if (Transform_V != null)
            rotator_V = new(Transform_V, Direction_V, SingleAxisRotationType_V, LockRotationDegrees_V,
                AimingTimelenght_V, WaitingTimelenght_V, ReturningTimelenght_V);
        InitImpl();
    }
}
