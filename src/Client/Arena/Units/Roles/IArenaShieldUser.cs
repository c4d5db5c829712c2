using static Vorrak.ShieldUserFXControllerHelper;

namespace Vorrak;

/// <summary>Shows a shield of its own. The main renderer tells it when the shield comes and goes.</summary>
public interface IArenaShieldUser
{
    Shield Shield { get; }

    /// <summary>Its sounds; whoever lacks one is silent there.</summary>
    IReadOnlyDictionary<SHIELD_SOUND_TYPE, string> ShieldSoundMap { get; }

    SHIELD_STATE ShiedlState { get => Shield.State; set => Shield.State = value; }

    /// <summary>It opens when its carrier has arrived, so only its end is news.</summary>
    void SetShieldState(bool in_HasShield)
    {
        if (!in_HasShield)
            TryDestroy(this);
    }

    void DeployShieldImpl() => Shield.Play(TURN_ON_SHIELD_ANIMATION_ID);
    void HitShieldImpl() => Shield.Play(HIT_SHIELD_ANIMATION_ID);

    void DestroyShieldImpl()
    {
        Shield.Remains.Play((ArenaViewControllerBase)this);
        Shield.Play(TURN_OFF_SHIELD_ANIMATION_ID);
    }

    void ReleaseShieldImpl() => Shield.Remains.MakeWhole();
}
