/*
 * Brings a Captain onto the field from his view data: takes his hands from the object pool, hangs
 * them on the body and shares the clips out among all three. Each tick then reads the state of the
 * actors, chooses what he faces and which hand is shown at work, and each frame turns the body
 * first and the hands after it. The tick leaves its choice in focus, the frame reads the point
 * from there. OnInstantiate with view data has to come before both, and OnReleaseGameObj gives the
 * hands back and forgets the actors, so that the same object can serve again.
 */
using System.Numerics;
using Vantorel.Engine;
using static Vorrak.ArenaHeroAbilityArm;
using static Vorrak.HeroStandartAnimationSet;
using static Vorrak.ShieldUserFXControllerHelper;

namespace Vorrak;

/// <summary>
/// Shows the Captain of one side: a body that walks, and two hands that hang on it and fight. All three are chosen by cards. He turns towards whom
/// his weapon hand can reach, otherwise towards the card that his player holds over the field, otherwise towards the other Captain.
/// </summary>
public sealed class ArenaHeroViewControllerBase : ArenaUnitViewController, IArenaHeroPartViewController, IArenaShieldUser
{
    const string ACTIVATION_SOUND_NAME = "Hero_Activation", DEATH_SOUND_NAME = "Hero_Death";

    /// <summary>Less than that, in degrees, nobody sees.</summary>
    const float LeastKickback = 0.01f;

    /// <summary>In seconds: whoever sees him for the first time after that finds him in his place.</summary>
    const float LongestArrival = 3;

    static readonly int moveStateSpeedMul = Animator.Id("MoveStateSpeedMul");
    static readonly Dictionary<SHIELD_SOUND_TYPE, string> SHIELD_SOUND_MAP = new()
    {
        [SHIELD_SOUND_TYPE.TORN_ON] = "RHand_Shield_TurnOn",
        [SHIELD_SOUND_TYPE.DAMAGE_RECEIVE] = "RHand_Shield_DamageReceive",
        [SHIELD_SOUND_TYPE.TORN_OFF] = "RHand_Shield_TurnOff",
    };

    readonly HeroShield dome = new();
    /// <summary>
    /// Made once and kept through releases, so later changes to the torso times and the lock angle
    /// don't reach it. It stays null as long as he has only been shown on a screen, hence the null
    /// checks.
    /// </summary>
    ArenaRotationPart? torso;
    ArenaHeroFocusTarget? focus;
    /// <summary>
    /// Kept between frames, because in ice the last point goes on being used.
    /// </summary>
    Vector3 aim;
    /// <summary>
    /// The actors behind the hands. Either can be null, and an actor can be there without a hand,
    /// when the pool had no fitting object for it.
    /// </summary>
    Actor? leftActor, rightActor;
    StateType leftStateBefore;
    /// <summary>
    /// Null means that nothing has been set since the last release, so the next state gets through
    /// even without force.
    /// </summary>
    StateType? mainState;
    ARM_ABILITY_STATE abilityBefore;
    /// <summary>
    /// While the first is set, Stay is shown as sleep. The second keeps the walking pace pending
    /// until the animator can take it.
    /// </summary>
    bool waitsForActivation, needsSpeed;

    public BoxCollider? UpgradeFxBoundCollider;
    public SceneObject? HeroPartPointerTr;
    public HeroStandartAnimationSet StandartAnimationSet = new();

    /// <summary>What turns, in how many seconds, and how far in degrees.</summary>
    public SceneObject TorsoTransform = null!;
    public float TorsoAimTimelenght = 0.5f, TorsoWaitTimelenght = 1, TorsoReturnTimelenght = 1, TorsoLockRotationDegrees = 130;

    /// <summary>Where the hands hang, and how they are turned there in degrees.</summary>
    public SceneObject LeftHandLink = null!, RightHandLink = null!;
    public Vector3 LeftHandLinkRotation, RightHandLinkRotation;

    public VfxInstfntiateProperties[] JetFlamesFX = [];
    public VfxInstfntiateProperties? HeroLandingDustFX;

    /// <summary>Of the large dome around him, in metres.</summary>
    public float ShieldScale = 1, ShieldHeightOffset;

    public ArenaHeroArmBase? LeftHand { get; private set; }
    public ArenaHeroAbilityArm? RightHand { get; private set; }

    public BoxCollider? GetUpgradeFxBoundCollider => UpgradeFxBoundCollider;
    public SceneObject? GetHeroPartUiPointerTransform => HeroPartPointerTr;

    /// <summary>The pace of his parts follows the size of actors by itself.</summary>
    public override float AnimationSpeedOnMoveState => base.AnimationSpeedOnMoveState * VorrakCamera.ActorDpiSizeScale;

    public SHIELD_STATE ShiedlState { get; set; }
    public IReadOnlyDictionary<SHIELD_SOUND_TYPE, string> ShieldSoundMap => SHIELD_SOUND_MAP;

    /// <summary>He is shown on a screen.</summary>
    public void OnInstantiate()
    {
        // No actor means no hands, so the body gets its standard clips and none from a hand.
        AnimationOverrideControllerMaker.FillWithAnimation(AnimatorController!, StandartAnimationSet, null, null);
        HeroHelperFunc.ResetAnimationToZeroPose(AnimatorController);
    }

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        // Towards +z, where models look.
        torso ??= new(TorsoTransform, Vector3.UnitZ, ArenaRotationPart.SINGLE_AXIS_ROTATION.Y, TorsoLockRotationDegrees,
            TorsoAimTimelenght, TorsoWaitTimelenght, TorsoReturnTimelenght);
        // Without view data there is nobody to fight for, and he is set up as on a screen. Nothing
        // below this block runs then.
        if (in_actorViewData is not { ActorObj: var actor })
        {
            OnInstantiate();
            return;
        }
        (leftActor, rightActor) = (actor.AttackingActor(), actor.AbilityActor());
        // The order counts: SetupAnimations mixes the clips of both hands, so both must hang by
        // then, and the clips must be in place before the first state is set further down.
        CreateAndSetupHand(rightActor, HAND_TYPE_ENUM.RIGHT);
        CreateAndSetupHand(leftActor, HAND_TYPE_ENUM.LEFT);
        SetupAnimations();
        needsSpeed = true;

        // Has to be known before the first state is set, since it decides whether Stay means
        // standing or sleeping.
        waitsForActivation = !actor.ActorData.Activated;
        var state = actor.ActorData.NextState.LogicalState.Type();
        var arrives = state == StateType.Delay && AgeOf(actor) < LongestArrival;
        // Somebody already activated takes up his current state. Otherwise one in Delay for 1
        // second still gets his arrival, while one in Delay for 5 seconds is past LongestArrival
        // and gets Stay, which shows him asleep. Force makes it happen at once, whatever the
        // pooled animators showed before.
        SetMainAnimationState(actor.ActorData.Activated ? state : arrives ? StateType.Deploy : StateType.Stay, in_force: true);
        // A start value other than Attack, so that a hand found in the middle of an attack still
        // starts its clip on the first tick.
        leftStateBefore = StateType.Deploy;
        // Remembered as well as set, so that the first tick doesn't report the same ability state
        // as a change.
        abilityBefore = rightActor == null ? ARM_ABILITY_STATE.DISABLE : GetAbilityStateFromActor(rightActor);
        RightHand?.SetArmAbilityStateForce(abilityBefore);
        if (!IsEnemy && WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySound2D(AudioConstants.hero_deploy);
        foreach (var flame in JetFlamesFX)
            flame.CreateVFX();
    }

    public override void OnEveryTickUpdateStart()
    {
        base.OnEveryTickUpdateStart();
        if (Record is not { ActorObj: var actor })
            return;
        if (waitsForActivation && actor.GetActivatingProgress() > 0)
        {
            // Cleared for good in this life: from here on Stay is shown as standing, and the block
            // can't run twice.
            waitsForActivation = false;
            SetMainAnimationState(StateType.Activation, in_force: false);
            PlaySoundFromController(ACTIVATION_SOUND_NAME);
        }
        // The target counts only within scan range. Whether it can be seen is left to FindFocus,
        // so an invisible target in range still counts as present for the hands while he looks
        // elsewhere.
        var seen = leftActor is { ActorData.TargetData.Actor: { } target } && leftActor.TargetWithinScanRange(target) ? target : null;
        // FindFocus makes a new record each time, but records about the same actor or card are
        // equal. Only a real change gets through, otherwise the turn would start anew every tick
        // and never be finished.
        if (actor.ActorData.Activated && !Record.HasFreezedPrevTick && FindFocus(actor, seen) is var found && found != focus)
            ChangeHeroFocusTarget(found);
        ShowHands(seen != null);
    }

    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        // What burns away with him is up to the others' way of going.
        if (in_state == StateType.Dead)
            base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
        // All that he attacks himself is his Pennant: he has reached it.
        SetMainAnimationState(in_state == StateType.Attack ? StateType.Stay : in_state, in_force: false);
        // Set even when the state stayed the same and the call above did nothing.
        ChangeAnimationSpeed(in_playSpeed);
    }

    public override void ChangeAnimationSpeed(float in_playSpeed)
    {
        base.ChangeAnimationSpeed(in_playSpeed);
        foreach (var hand in (ReadOnlySpan<ArenaHeroArmBase?>)[LeftHand, RightHand])
        {
            hand?.AnimationVC.SetSpeed(in_playSpeed);
            hand?.SetAnimationSpeed(in_playSpeed);
        }
    }

    /// <summary>All three parts do the same.</summary>
    /// <param name="in_force">Also when they do so already, and at once.</param>
    public void SetMainAnimationState(StateType in_state, bool in_force)
    {
        // Repeated calls with the same state leave running clips alone.
        if (in_state == mainState && !in_force)
            return;
        // Noted before the sleep case returns, so Stay is remembered although sleep is shown. The
        // change to Activation and then back to Stay therefore counts as two changes, and he gets
        // up.
        mainState = in_state;
        // Nothing gets him up before he is woken.
        if (waitsForActivation && in_state == StateType.Stay)
        {
            PlaySpecialAnimationByIndex(ASLEEP_SPECIAL_ANIMATION_INDEX, in_force);
            return;
        }
        AnimatorController?.SetState(in_state, in_force);
        LeftHand?.SetMainAnimationState(in_state, in_force);
        RightHand?.SetMainAnimationState(in_state, in_force);
    }

    /// <summary>One of the hands is at work, and the rest of him helps.</summary>
    public void PlaySpecialAnimationByIndex(int in_index, bool in_instantly = false)
    {
        AnimatorController?.SetSpecialStateInOrder(in_index, in_instantly);
        LeftHand?.SetSpecialState(in_index, in_instantly);
        RightHand?.SetSpecialState(in_index, in_instantly);
    }

    public void ChangeHeroFocusTarget(ArenaHeroFocusTarget? in_heroTarget)
    {
        // Stored without comparing. The caller must do that, since each call starts the turn, or
        // the wait before the return, from the beginning.
        focus = in_heroTarget;
        if (focus == null)
        {
            torso?.StopRotation();
            LeftHand?.StopRotation();
            RightHand?.StopRotation();
        }
        else
        {
            torso?.StartRotation();
            LeftHand?.StartRotation();
            RightHand?.StartRotation();
        }
    }

    public override void UpdateMove(float tickProgress)
    {
        base.UpdateMove(tickProgress);
        // After the base has dealt with the move, so that the dome follows the place of this
        // frame.
        dome.Follow(MoveTransform);
    }

    public override Vector3 GetShotPositionForLinkedActor(Actor in_linkedActor)
    {
        // A hand that is missing is no reason to fail: the shot then leaves from the point where
        // hits on him land. An actor that belongs to neither hand gets the same point, with a
        // warning.
        if (in_linkedActor == leftActor || in_linkedActor == rightActor)
            return (in_linkedActor == leftActor ? LeftHand : RightHand)?.ShotPoint.Position ?? GetDamagePoint();
        wzLog.Warn(this, "Был запрошен выстрел, но не удалось определить руку");
        return GetDamagePoint();
    }

    /// <summary>A clip calls it when he comes down.</summary>
    [Given] public void InstantiateLandingDust() => HeroLandingDustFX?.CreateVFX();

    public override void OnShieldDamageReceived()
    {
        base.OnShieldDamageReceived();
        TryHit(this);
    }

    public override void OnDeath()
    {
        Effect.Play(MainTowerViewController.EXPLOSION_NAME, Object.Position, MainTowerViewController.EXPLOSION_TIMELENGHT);
        base.OnDeath();
        // With no focus the joints keep their pose for their waiting time and then go back to
        // rest.
        ChangeHeroFocusTarget(null);
        TryDestroy(this);
        PlaySoundFromController(DEATH_SOUND_NAME);
    }

    public override void OnReleaseGameObj()
    {
        // Everything that one life leaves behind is cleared here: the actors, the focus, the pose,
        // both hands and the dome. A new field that depends on the actor needs its reset here or
        // in OnInstantiate.
        base.OnReleaseGameObj();
        (leftActor, rightActor, focus, mainState) = (null, null, null, null);
        torso?.Reset();
        HeroHelperFunc.ResetAnimationToZeroPose(AnimatorController);
        ReleaseHand(HAND_TYPE_ENUM.LEFT);
        ReleaseHand(HAND_TYPE_ENUM.RIGHT);
        TryRelease(this);
    }

    // His shadow is that of the body which he has chosen.
    public override void RegistryBlobShadow()
    {
        if (Record is { ActorObj: { ActorHeroData: { } parts } actor })
            BlobShadowHelper.RegistryBlobShadow(this, parts.TorsoCode, MoveTransform.Position, actor.IsEnemy);
    }

    // The dome comes whenever the rules say so, not only as he arrives.

    void IArenaShieldUser.SetShieldState(bool in_HasShield)
    {
        if (in_HasShield)
            TryDeploy(this);
        else
            TryDestroy(this);
    }

    /// <summary>
    /// These four only carry the change out on the dome. They neither check nor change ShiedlState,
    /// so calls from this class go through the Try methods.
    /// </summary>
    void IArenaShieldUser.DeployShieldImpl() => dome.Open(this);
    void IArenaShieldUser.HitShieldImpl() => dome.Play(HIT_SHIELD_ANIMATION_ID);
    void IArenaShieldUser.DestroyShieldImpl() => dome.Play(TURN_OFF_SHIELD_ANIMATION_ID);
    void IArenaShieldUser.ReleaseShieldImpl() => dome.Release();

    // Clips have moved him by now.
    protected override void OnLateFrame()
    {
        if (Record == null)
            return;
        // The animator may not be ready in the first frames, so this is tried each frame until it
        // is, and then done once for the body and both hands.
        if (needsSpeed && AnimatorController is { ChangeStateAnimator.IsReady: true })
        {
            needsSpeed = false;
            foreach (var part in (ReadOnlySpan<AnimatorViewController?>)[AnimatorController, LeftHand?.AnimationVC, RightHand?.AnimationVC])
                part?.ChangeStateAnimator.Set(moveStateSpeedMul, VorrakCamera.ActorInverseDpiSizeScale);
        }
        // In ice he looks after nobody.
        if (!Record.HasFreezedPrevTick)
            aim = focus?.WorldPosition ?? Vector3.Zero;
        // The joint writes its whole rotation anew each frame. That is why the kickback may be
        // multiplied on top below: it doesn't add up from frame to frame, and the joint doesn't
        // take it for its own pose.
        torso?.UpdateRotation(Clock.Delta, aim);
        // Both hands push the same body, so their angles are added: 2 and -0.5 degrees give 1.5,
        // and a missing hand gives 0.
        var kickback = (LeftHand?.GetTorsoKickbackValueInGradus ?? 0) + (RightHand?.GetTorsoKickbackValueInGradus ?? 0);
        if (MathF.Abs(kickback) > LeastKickback)
            TorsoTransform.LocalRotation *= Turn.About(Vector3.UnitY, kickback);
        // After the body has its final turn, kickback included, because the hands hang on it.
        LeftHand?.UpdateRotation(Clock.Delta, aim);
        RightHand?.UpdateRotation(Clock.Delta, aim);
    }

    void CreateAndSetupHand(Actor? hand, HAND_TYPE_ENUM place)
    {
        // Whatever hung here before goes back to the pool first, even if no new hand follows.
        ReleaseHand(place);
        if (hand == null)
            return;
        var code = ArenaObjectsPool.GetCodeAndPrefabTypeByActorConfig(hand.Properties, useEnemySuffix: IsEnemy, useLevelSuffix: false);
        if (ArenaObjectsPool.get.request_object(code) is not { } taken)
            return;
        // The right place takes only a hand with an ability, which the cast at the end relies on.
        // Anything else goes straight back to the pool, and the place stays empty.
        if (taken.Get<ArenaHeroArmBase>() is not { } arm || place == HAND_TYPE_ENUM.RIGHT && arm is not ArenaHeroAbilityArm)
        {
            ArenaObjectsPool.get.return_object_to_pool(taken);
            return;
        }
        var (link, turn) = place == HAND_TYPE_ENUM.LEFT ? (LeftHandLink, LeftHandLinkRotation) : (RightHandLink, RightHandLinkRotation);
        // Linking resets the transform, so the turn of the hand has to be set after it, and both
        // before the arm sets itself up.
        TransformHelper.LinkAndResetTransform(link, taken);
        taken.LocalEuler = turn;
        arm.OnInstantiate(hand);
        if (place == HAND_TYPE_ENUM.LEFT)
            LeftHand = arm;
        else
            RightHand = (ArenaHeroAbilityArm)arm;
    }

    void ReleaseHand(HAND_TYPE_ENUM place)
    {
        ArenaHeroArmBase? arm;
        // The right side is read before anything is assigned, so arm gets the hand and the
        // property is already empty when the hand is released.
        if (place == HAND_TYPE_ENUM.LEFT)
            (arm, LeftHand) = (LeftHand, null);
        else
            (arm, RightHand) = (RightHand, null);
        arm?.OnRelease();
        ArenaObjectsPool.get.return_object_to_pool(arm?.Object);
    }

    // While a hand is at work, all of him moves by the clips that this hand brings along.
    void SetupAnimations()
    {
        // The clips of the right hand are used only when there is a left hand too.
        var (left, right) = (LeftHand?.SpecialAnimationSet, LeftHand == null ? null : RightHand?.SpecialAnimationSet);
        if (AnimatorController != null)
            AnimationOverrideControllerMaker.FillWithAnimation(AnimatorController, StandartAnimationSet, left?.ForTorso, right?.ForTorso);
        if (LeftHand != null)
            AnimationOverrideControllerMaker.FillWithAnimation(LeftHand.AnimationVC, LeftHand.StandartAnimationSet, left?.ForLH, right?.ForLH);
        if (RightHand != null)
            AnimationOverrideControllerMaker.FillWithAnimation(RightHand.AnimationVC, RightHand.StandartAnimationSet, left?.ForRH, right?.ForRH);
    }

    ArenaHeroFocusTarget? FindFocus(Actor actor, Actor? seen)
    {
        if (Renderer.Alive())
        {
            // First match wins: the target of the weapon hand, then the card held by his own
            // player, which an enemy doesn't look at, then the first tower of the other side that
            // can be targeted. With none of them he has no focus.
            if (seen != null && new ArenaHeroFocusTargetOnActor(seen, Renderer) is { CanTargeting: true } victim)
                return victim;
            if (!IsEnemy && Renderer.Ghosts?.LastUsedCardGroupGhost is { IsReleased: false } dragged)
                return new ArenaHeroFocusTargetOnGhost(dragged);
            foreach (var tower in actor.AIOwner.MainTowers)
                if (tower.Side != actor.Side && new ArenaHeroFocusTargetOnActor(tower, Renderer) is { CanTargeting: true } other)
                    return other;
        }
        return null;
    }

    void ShowHands(bool seesTarget)
    {
        var isAboutToCast = rightActor is { ActorData.UseHeroAbilityWhenReady: true } && rightActor.AbilityProgress() >= 1;
        // At most one special animation is started per tick, and 0 stands for none. Later cases
        // overwrite earlier ones, so a cast wins over the weapon hand.
        var play = 0;
        if (leftActor != null)
        {
            var state = leftActor.ActorData.NextState.LogicalState.Type();
            if (leftActor.ActorData.RendDamageDoneThisTick)
                LeftHand?.OnDealDamage();
            // Only the step into Attack starts the clip: Stay to Attack does, Attack to Attack
            // doesn't. With a cast due it isn't started, so that the ability has the body to
            // itself.
            if (state == StateType.Attack && state != leftStateBefore && !isAboutToCast)
                play = LEFT_HAND_SPECIAL_ANIMATION_INDEX;
            else if (!seesTarget && leftStateBefore == StateType.Attack)
                play = STOP_SPECIAL_ANIMATION_INDEX;
            // Has to come after both comparisons, which need the state of the tick before.
            leftStateBefore = state;
        }
        if (rightActor is { ActorData.Activated: true })
        {
            if (rightActor.ActorData.RendHeroAbilityCastThisTick)
            {
                RightHand?.OnDealDamage();
                play = RIGHT_HAND_SPECIAL_ANIMATION_INDEX;
            }
            var ability = GetAbilityStateFromActor(rightActor);
            if (ability != abilityBefore)
            {
                // The hand is told of changes only, not of the state in each tick.
                abilityBefore = ability;
                RightHand?.ArmAbilityState = ability;
            }
        }
        if (play != 0)
            PlaySpecialAnimationByIndex(play);
    }
}
