using System.Numerics;
using Vantorel.Engine;
using static Vorrak.HighlightColorPair;

namespace Vorrak;

/// <summary>
/// Shows one actor of a battle. It sits on the root of a template out of the pool and serves many actors, one after the other. The main
/// renderer binds it to its actor, tells it whatever changes, and takes it back; on cards and screens the same template stands without an actor.
/// </summary>
public abstract class ArenaViewControllerBase : Component, IVfxInstantiateUser, IShownModel
{
    /// <summary>The highlights that the preview of a card asks for.</summary>
    public enum DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM { NONE, RANGE, AGRO }

    /// <summary>A development aid: shows how much room everybody takes.</summary>
    public static bool DebugCollisionRadiusIsWork;

    const float EnergyBubbleHeight = 2;

    readonly HealthBubble health;
    readonly BuffHighlights buffs;
    readonly StandardSounds sounds;
    readonly CollisionSphere sphere;
    IViewPart[]? parts;
    List<BreakApart>? lost;
    ModelRenderer? body;
    float afterDeathLength, afterDeath;

    protected ArenaViewControllerBase() => (health, buffs, sounds, sphere) = (new(this), new(this), new(this), new(this));

    // What the template says.

    /// <summary>What follows the actor; the view's own object unless the template names another one.</summary>
    public SceneObject MoveTransform { get => field ?? Object; set; }

    /// <summary>Where hits land and effects of buffs hang.</summary>
    public SceneObject? DamagePoint;
    public AnimatorViewController? AnimatorController;

    /// <summary>How long the view stays after its actor has run down, in seconds.</summary>
    public float DefaultAfterDeathTimelenght;

    /// <summary>Of the health bar, in metres; with 0 it hangs over the body.</summary>
    public float BblProgressHeightOffset;

    /// <summary>In battle units; with 0 it is the radius of the rules.</summary>
    public int VisualCollisionRadius;
    public bool IgnoreStandartDeathSound, IgnoreStandartAttackSound;

    /// <summary>Switched off whenever the view begins anew.</summary>
    public SceneObject[] DisableAfterInstantiate = [];

    // What it is bound to.

    /// <summary>Null outside of battles, and once the time after its actor's end is over.</summary>
    public ActorViewData? Record { get; private set; }
    public MainRenderer? Renderer { get; private set; }

    public bool IsEnemy => Record?.ActorObj.IsEnemy ?? false;
    public bool IsFromRedMapSide => Record?.ActorObj.IsRed ?? false;

    /// <summary>The code of its template, the same for both sides.</summary>
    public string? GameObjCodeWithoutEnemySuffix =>
        Record is { HasUseEnemySuffixInPrefab: true, GameObjCode: { } code } && code.EndsWith(ArenaObjectsPool.ENEMY_PREFAB_SUFIX, StringComparison.Ordinal)
            ? code[..^ArenaObjectsPool.ENEMY_PREFAB_SUFIX_LENGHT]
            : Record?.GameObjCode;

    // What it wears.

    IViewPart[] Parts => parts ??= FindParts();

    /// <summary>What has come off it is whole again when it begins anew.</summary>
    public void Lose(BreakApart part) => (lost ??= []).Add(part);

    /// <summary>The view itself if it plays that part, or what it wears for it.</summary>
    public T? As<T>() where T : class
    {
        if (this is T own)
            return own;
        foreach (var part in Parts)
            if (part is T worn)
                return worn;
        return null;
    }

    // What the main renderer tells.

    /// <summary>It was just taken from the pool; both are null for a model on a screen.</summary>
    public virtual void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        foreach (var part in DisableAfterInstantiate)
            part.Active = false;
        lost?.ForEach(part => part.MakeWhole());
        lost?.Clear();
        if (in_actorViewData != null)
        {
            (Renderer, Record) = (in_renderer, in_actorViewData);
            SetNewAfterDeathTimelenght(DefaultAfterDeathTimelenght, 0);
            health.Deploy(in_actorViewData);
            sphere.Show();
            ShowVisual(in_actorViewData.ActorObj);
        }
        foreach (var part in Parts)
            part.Begin(this);
    }

    /// <summary>It is shown as a model on a screen.</summary>
    public virtual void OnUISetup() { }

    /// <summary>The first call of each tick.</summary>
    public virtual void OnEveryTickUpdateStart()
    {
        foreach (var part in Parts)
            part.OnTick();
    }

    public virtual void OnStateChange(StateType in_state, bool in_instantly)
    {
        foreach (var part in Parts)
            part.OnStateChange(in_state);
    }

    /// <summary>The actor does the same once more.</summary>
    public virtual void RepeatStateAnimation(StateType in_state) { }
    public virtual void OnTargetChange(Actor? in_targetActor) { }

    /// <summary>The attack has come to its hit or its shot.</summary>
    public virtual void OnAttackCulmination(bool in_dealDamage) { }
    public virtual void OnDeployStart() { }

    public virtual void OnDeployComplite()
    {
        foreach (var part in Parts)
            part.OnDeployComplite();
    }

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

    public virtual void OnFreezedStateChange(bool in_isFrozen)
    {
        foreach (var part in Parts)
            part.OnFreezedStateChange(in_isFrozen);
    }

    public virtual void OnChangeHP(int in_currentHP, float in_relativeHP)
    {
        if (Record != null)
            health.Show(Record, in_currentHP, in_relativeHP);
    }

    public virtual void OnDamageReceived()
    {
        health.Blink();
        if (Record != null)
            sounds.PlayHit(Record.ActorObj);
    }

    public virtual void OnShieldDamageReceived()
    {
        foreach (var part in Parts)
            part.OnShieldDamageReceived();
    }

    public virtual void OnDeath()
    {
        health.Empty();
        if (Record is { ActorObj: var actor })
        {
            if (actor.Properties.DeathDamageRadius > 0)
                SplashDamageRenderMgr.instance.AddSplashDamage(MovingState.GetConvertedVectorFromInt2(actor.Position),
                    actor.Properties.DeathDamageRadius, actor.IsEnemy);
            if (actor.IsEnemy && actor.ShowEnergyOnDestroy > 0)
                ProgressBblArenaMgr.instance.CreateAndRegistryRecieveEnergyBubble(Object.Position with { Y = EnergyBubbleHeight });
        }
        buffs.Clear();
        sphere.Hide();
        foreach (var part in Parts)
            part.OnDeath();
    }

    /// <summary>It goes back to the pool.</summary>
    public virtual void OnReleaseGameObj()
    {
        foreach (var part in Parts)
            part.Release();
        buffs.Clear();
        sphere.Hide();
        health.Release();
        (Record, Renderer) = (null, null);
        ClearAllLinkedVfxImpl();
    }

    /// <summary>Each tick: shows the buffs that the actor has now.</summary>
    public void CheckAppliedBuffs()
    {
        if (Record != null)
            buffs.Check(Record.ActorObj);
    }

    /// <summary>The sound of an attack or of an end, if this kind of actor has one.</summary>
    public virtual void PlayStandartSound(StateType in_state)
    {
        if (Record != null)
            sounds.Play(in_state, Record.ActorObj);
    }

    /// <param name="in_currentTime">How much of it has passed already.</param>
    public void SetNewAfterDeathTimelenght(float in_afterDeathTimeLength, float in_currentTime) =>
        (afterDeathLength, afterDeath) = (in_afterDeathTimeLength, in_currentTime);

    /// <summary>Counts the time after the actor's end; false when it is over.</summary>
    public bool UpdateAfterDeath(float in_dt)
    {
        afterDeath += in_dt;
        if (afterDeath < afterDeathLength)
            return true;
        (Record, Renderer) = (null, null);
        return false;
    }

    // Where things begin and end.

    /// <summary>Where its bullets begin.</summary>
    public virtual Vector3 GetShotPosition() => Vector3.Zero;

    /// <summary>Where the bullets begin of an actor that is attached to this one.</summary>
    public virtual Vector3 GetShotPositionForLinkedActor(Actor in_linkedActor) => Vector3.Zero;

    /// <summary>Where hits on it land.</summary>
    public virtual Vector3 GetDamagePoint() => GetDamagePointTransform().Position;
    public SceneObject GetDamagePointTransform() => DamagePoint ?? Object;

    /// <summary>How high its body reaches, in metres.</summary>
    public float BodyTop => Body?.Top ?? 0;

    /// <summary>The same as it is seen from above, see <see cref="Mesh.Crest"/>.</summary>
    public float BodyCrest(float slope) => Body?.Crest(slope) ?? 0;

    protected ModelRenderer? Body => body ??= Object.GetBelow<ModelRenderer>(inactiveToo: true);

    /// <summary>In battle units.</summary>
    public int GetVisualCollisionRadius() => VisualCollisionRadius != 0 ? VisualCollisionRadius : Record?.ActorObj.Properties.CollisionRadius ?? 0;

    /// <summary>Where it aims, and whether at somebody rather than at a point.</summary>
    public void GetTargetPos(out Vector3 position, out bool actorExist)
    {
        var target = Record?.ActorObj.ActorData.TargetData ?? default;
        actorExist = target.Actor != null;
        position = GetTargetViewController(target.Actor)?.GetDamagePoint() ?? MovingState.GetConvertedVectorFromInt2(target.Position);
    }

    public ArenaViewControllerBase? GetTargetViewController() => GetTargetViewController(Record?.ActorObj.ActorData.TargetData.Actor);

    public ArenaViewControllerBase? GetTargetViewController(Actor? target) =>
        target != null && Renderer.Alive() ? Renderer.GetArenaViewControllerBaseByActor(target) : null;

    /// <summary>Where a hit on its target lands; false when that one cannot be seen.</summary>
    public bool GetTargetDamageWorldPos(out Vector3 position, out ArenaViewControllerBase? view)
    {
        view = GetTargetViewController();
        position = view?.GetDamagePoint() ?? Vector3.Zero;
        return view != null;
    }

    /// <summary>The same on the target's hull, so that rays end there.</summary>
    /// <param name="in_radiusReduction">How deep they go in, in metres.</param>
    public bool GetTargetDamageWorldPosWithRadius(out Vector3 position, out ArenaViewControllerBase? view, Vector3 in_damageSourcePos, float in_radiusReduction)
    {
        if (!GetTargetDamageWorldPos(out position, out view))
            return false;
        var way = in_damageSourcePos - position;
        var hull = Math.Max(0, view!.GetVisualCollisionRadius() * MovingState.INVERCE_METERS_TO_INTS_COEFF - in_radiusReduction);
        if (way != Vector3.Zero)
            position += Vector3.Normalize(way) * hull;
        return true;
    }

    // Highlights. What is asked for shows from the next tick on.

    public virtual bool CanApplayBuffs() => true;
    public void SetDeployHighlightEffect(DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM in_type) => buffs.Preview(in_type);

    /// <summary>A light of its own colours, for some seconds or until it is cleared.</summary>
    public void SetCustomHiglightBuff(HighlightColorPair in_culmination, HighlightColorPair in_ambient, float in_lifetime = 0) =>
        buffs.SetCustom(in_culmination, in_ambient, in_lifetime);

    public void ClearCustomHiglightBuff() => buffs.EndCustom();
    public void SetAgroIconOnProgressBbl(bool in_enable) => health.MarkAggro(in_enable);

    // Effects that hang on it under a code. The same one applied again grows stronger.

    public void ApplyGameObjectEffect(string in_code, SceneObject? in_object) => buffs.Effects.Apply(in_code, in_object);

    /// <summary>True while it is applied some other times.</summary>
    public bool ReleaseGameObjectEffect(string in_code) => buffs.Effects.Release(in_code);
    public bool EffectExist(string in_code) => buffs.Effects.Exist(in_code);

    // Effects that end with it.

    public List<Pooled<SceneObject>> LinkedVfxWptrList { get; } = [];
    public virtual void ClearAllLinkedVfxImpl() => VfxInstantiateHelper.ClearAllLinkedVfx(this);

    public void PlaySoundFromController(string in_soundName)
    {
        if (WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySoundAtPoint(in_soundName, MoveTransform.Position);
    }

    /// <summary>Puts the actor's view where it has come to, and what hangs over it.</summary>
    protected void MoveHealthBubble(Vector3 position, float crowding = 0) => health.MoveTo(position, crowding);

    // Most wear nothing, and many of them come in the middle of a battle: so it leaves no garbage.
    IViewPart[] FindParts()
    {
        var worn = Array.Empty<IViewPart>();
        for (var i = 0; i < Object.Components.Count; i++)
            if (Object.Components[i] is IViewPart part)
                worn = [.. worn, part];
        return worn;
    }

    // Some modes of the game let single actors shine.
    void ShowVisual(Actor actor)
    {
        if (actor.Visual_1 == "rim")
        {
            SetCustomHiglightBuff(new(Rgba(255, 255, 255, 0), Rgba(255, 221, 0, 50)), new(Rgba(255, 255, 255, 0), Rgba(255, 221, 0, 120)));
            ShowPlate(BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM.AUTO);
        }
        else if (actor.Visual_1 == "custom")
        {
            var setup = actor.RimAndBackVisualSetup;
            SetCustomHiglightBuff(
                new(Color(setup.CulminationFill), Color(setup.CulminationRim)),
                new(Color(setup.AmbientFill), Color(setup.AmbientRim)),
                setup.TimeToLive);
            ShowPlate((BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM)setup.HighlightType);
        }
    }

    void ShowPlate(BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM type)
    {
        if (type == BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM.AUTO)
            type = IsEnemy ? BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM.STANDART_RED : BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM.STANDART_BLUE;
        if (type != BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM.NONE)
            (this as IBackplateHiglightUser)?.RegistryBackplateHighlight(type);
    }

    static Vector4 Color(ColorInt color) => Rgba(color.R, color.G, color.B, color.A);
}
