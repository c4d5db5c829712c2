using static Vorrak.ShieldUserFXControllerHelper;

namespace Vorrak;

/// <summary>The same behind a shield. When that breaks he runs out of it, and it stays where it was.</summary>
public sealed class ArenaJetBootsWithShieldViewController : ArenaJetBootsViewController, IArenaShieldUser
{
    static readonly Dictionary<SHIELD_SOUND_TYPE, string> SHIELD_SOUND_MAP = new() { [SHIELD_SOUND_TYPE.TORN_OFF] = "ShieldBot_energyShieldOff" };

    public Shield Shield { get; set; } = new();
    public IReadOnlyDictionary<SHIELD_SOUND_TYPE, string> ShieldSoundMap => SHIELD_SOUND_MAP;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        Begin(this, in_actorViewData);
    }

    public override void OnDeployComplite()
    {
        base.OnDeployComplite();
        TryDeployShieldOnDeployComplite(this, Record);
    }

    public override void OnShieldDamageReceived()
    {
        base.OnShieldDamageReceived();
        TryHit(this);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        TryDestroy(this);
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        TryRelease(this);
    }
}
