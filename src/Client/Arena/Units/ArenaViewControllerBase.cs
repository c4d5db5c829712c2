using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows one actor of a battle. It sits on the root of a template out of the pool and serves many actors, one after the other. The main
/// renderer binds it to its actor, tells it whatever changes, and takes it back; on cards and screens the same template stands without an actor.
/// </summary>
public abstract class ArenaViewControllerBase : Component, IVfxInstantiateUser
{
    /// <summary>The highlights that the preview of a card asks for.</summary>
    public enum DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM { NONE, RANGE, AGRO }

    /// <summary>A development aid: shows how much room everybody takes.</summary>
    public static bool DebugCollisionRadiusIsWork;

    // What the template says.

    /// <summary>What follows the actor; the view's own object unless the template names another one.</summary>
    public SceneObject MoveTransform { get => field ?? Object; set; }

    /// <summary>Where hits land and effects of buffs hang.</summary>
    public SceneObject? DamagePoint;
    public AnimatorViewController? AnimatorController;

    /// <summary>How long the view stays after its actor has run down, in seconds.</summary>
    public float DefaultAfterDeathTimelenght;

    /// <summary>Of the health bar, in metres; with 0 it follows from the kind of actor.</summary>
    public float BblProgressHeightOffset;

    /// <summary>In battle units; with 0 it is the radius of the rules.</summary>
    public int VisualCollisionRadius;
    public bool IgnoreStandartDeathSound, IgnoreStandartAttackSound;

    /// <summary>Switched off whenever the view begins anew.</summary>
    public SceneObject[] DisableAfterInstantiate = [];

    // What it is bound to.

    /// <summary>Null outside of battles, and once the time after its actor's end is over.</summary>
    protected ActorViewData? Record { get; private set; }
    protected MainRenderer? Renderer { get; private set; }

    public bool IsEnemy => Record?.ActorObj.IsEnemy ?? false;
    public bool IsFromRedMapSide => Record?.ActorObj.IsRed ?? false;

    /// <summary>The code of its template, the same for both sides.</summary>
    public string? GameObjCodeWithoutEnemySuffix =>
        Record is { GameObjCode: { } code } ? Record.HasUseEnemySuffixInPrefab && code.EndsWith("_r") ? code[..^2] : code : null;

    public List<PooledObject> LinkedVfxWptrList { get; } = [];
    public virtual void ClearAllLinkedVfxImpl() => LinkedVfxWptrList.Clear();

    // What the main renderer tells.

    /// <summary>It was just taken from the pool; both are null for a model on a screen.</summary>
    public virtual void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        foreach (var part in DisableAfterInstantiate)
            part.Active = false;
        (Renderer, Record) = (in_renderer, in_actorViewData);
    }

    /// <summary>It is shown as a model on a screen.</summary>
    public virtual void OnUISetup() { }
    public virtual void OnEveryTickUpdateStart() { }
    public virtual void OnStateChange(StateType in_state, bool in_instantly) { }

    /// <summary>The actor does the same once more.</summary>
    public virtual void RepeatStateAnimation(StateType in_state) { }
    public virtual void OnTargetChange(Actor? in_targetActor) { }

    /// <summary>The attack has come to its hit or its shot.</summary>
    public virtual void OnAttackCulmination(bool in_dealDamage) { }
    public virtual void OnDeployStart() { }
    public virtual void OnDeployComplite() { }

    /// <summary>Each frame.</summary>
    /// <param name="tickProgress">The part of the tick that has passed; for bullets that of their flight.</param>
    public virtual void UpdateMove(float tickProgress) { }

    public virtual void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        AnimatorController?.SetState(in_state, in_instantly);
        AnimatorController?.SetSpeed(in_playSpeed);
    }

    public virtual void ChangeAnimationSpeed(float in_playSpeed) => AnimatorController?.SetSpeed(in_playSpeed);
    public virtual float AnimationSpeedOnMoveState => 1;
    public virtual void OnFreezedStateChange(bool in_isFreezed) { }
    public virtual void OnChangeHP(int in_currentHP, float in_relativeHP) { }
    public virtual void OnDamageReceived() { }
    public virtual void OnShieldDamageReceived() { }
    public virtual void OnDeath() { }

    /// <summary>It goes back to the pool.</summary>
    public virtual void OnReleaseGameObj() => Record = null;

    /// <summary>Each tick: shows the buffs that the actor has now.</summary>
    public void CheckAppliedBuffs() { }

    /// <summary>The sound of an attack or of an end, if the actor's kind has one.</summary>
    public void PlayStandartSound(StateType in_state) { }

    /// <summary>Counts the time after the actor's end; false when it is over.</summary>
    public bool UpdateAfterDeath(float in_dt) => false;

    public void SetNewAfterDeathTimelenght(float in_afterDeathTimelenght, float in_currentTime) { }

    // Where things begin and end.

    /// <summary>Where its bullets begin.</summary>
    public virtual Vector3 GetShotPosition() => Vector3.Zero;

    /// <summary>Where the bullets begin of an actor that is attached to this one.</summary>
    public virtual Vector3 GetShotPositionForLinkedActor(Actor in_linkedActor) => Vector3.Zero;

    /// <summary>Where hits on it land.</summary>
    public virtual Vector3 GetDamagePoint() => GetDamagePointTransform().Position;
    public SceneObject GetDamagePointTransform() => DamagePoint ?? Object;

    /// <summary>In battle units.</summary>
    public int GetVisualCollisionRadius() => VisualCollisionRadius != 0 ? VisualCollisionRadius : Record?.ActorObj.Properties.CollisionRadius ?? 0;

    // Highlights.

    public virtual bool CanApplayBuffs() => true;
    public void SetDeployHighlightEffect(DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM in_type) { }

    /// <summary>A light of its own colours, for some seconds or until it is cleared.</summary>
    public void SetCustomHiglightBuff(HighlightColorPair in_culmination, HighlightColorPair in_ambient, float in_lifetime = 0) { }
    public void ClearCustomHiglightBuff() { }
    public void SetAgroIconOnProgressBbl(bool in_enable) { }

    public void PlaySoundFromController(string in_soundName) { }
}
