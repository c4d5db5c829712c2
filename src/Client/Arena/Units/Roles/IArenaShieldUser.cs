using static Vorrak.ShieldUserFXControllerHelper;

namespace Vorrak;

/// <summary>Shows a shield of its own. The main renderer tells it when the shield comes and goes.</summary>
public interface IArenaShieldUser
{
    SHIELD_STATE ShiedlState { get; set; }

    /// <summary>Its sounds; whoever lacks one is silent there.</summary>
    IReadOnlyDictionary<SHIELD_SOUND_TYPE, string> ShieldSoundMap { get; }

    void SetShieldState(bool in_HasShield);
    void DeployShieldImpl();
    void HitShieldImpl();
    void DestroyShieldImpl();
    void ReleaseShieldImpl();
    void PlaySoundFromController(string in_soundName);
}
