using Vantorel.Engine;
using static Vorrak.ShieldUserFXControllerHelper;

namespace Vorrak;

/// <summary>A shield that somebody carries. When it breaks, what is left of it stays behind.</summary>
[Beside(typeof(ArenaViewControllerBase))]
public sealed class Shield : Component, IViewPart, IArenaShieldUser
{
    ArenaViewControllerBase view = null!;

    /// <summary>How its carrier opens it, feels a hit on it and loses it, by the numbers of <see cref="ShieldUserFXControllerHelper"/>.</summary>
    public AnimatorViewController? ShieldController;

    /// <summary>What breaks off.</summary>
    public BreakApart Remains = new();

    /// <summary>Heard when it opens, is hit and breaks; empty for silence.</summary>
    public string TornOnSound = "", DamageReceiveSound = "", TornOffSound = "";

    public SHIELD_STATE ShiedlState { get; set; }

    public IReadOnlyDictionary<SHIELD_SOUND_TYPE, string> ShieldSoundMap => field ??= new Dictionary<SHIELD_SOUND_TYPE, string>
    {
        [SHIELD_SOUND_TYPE.TORN_ON] = TornOnSound,
        [SHIELD_SOUND_TYPE.DAMAGE_RECEIVE] = DamageReceiveSound,
        [SHIELD_SOUND_TYPE.TORN_OFF] = TornOffSound,
    };

    /// <summary>Who is not just arriving has opened his shield already, or lost it.</summary>
    public void Begin(ArenaViewControllerBase view)
    {
        this.view = view;
        ShiedlState = view.Record is null or { LastState: StateType.Deploy } ? SHIELD_STATE.EMPTY
            : view.Record.ActorObj.ActorData.HasShield ? SHIELD_STATE.DEPLOYED
            : SHIELD_STATE.DESTROYED;
        if (ShiedlState == SHIELD_STATE.DESTROYED)
            Remains.Remove(view);
    }

    /// <summary>It opens when its carrier has arrived, so only its end is news.</summary>
    public void SetShieldState(bool in_HasShield)
    {
        if (!in_HasShield)
            TryDestroy(this);
    }

    public void OnDeployComplite() => TryDeployShieldOnDeployComplite(this, view.Record);
    public void OnShieldDamageReceived() => TryHit(this);
    public void OnDeath() => TryDestroy(this);
    public void Release() => TryRelease(this);

    public void DeployShieldImpl() => Play(TURN_ON_SHIELD_ANIMATION_ID);
    public void HitShieldImpl() => Play(HIT_SHIELD_ANIMATION_ID);

    public void DestroyShieldImpl()
    {
        Remains.Play(view);
        Play(TURN_OFF_SHIELD_ANIMATION_ID);
    }

    // What broke off is whole again as soon as somebody uses the view.
    public void ReleaseShieldImpl() { }

    public void PlaySoundFromController(string in_soundName) => view.PlaySoundFromController(in_soundName);

    void Play(int animation) => ShieldController?.SetSpecialState(animation, in_instantly: true);
}
