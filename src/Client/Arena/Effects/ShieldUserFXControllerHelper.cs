/*
 * Moves a shield between EMPTY, DEPLOYED and DESTROYED, while the state, the visuals and the
 * sounds all stay with the user passed in. Deploying, destroying and releasing check ShiedlState
 * first, so repeating one of them does nothing; a hit leaves the state alone and shows each time.
 * The user's Impl method runs before the new state is stored.
 */
namespace Vorrak;

/// <summary>Takes a shield through its life: it opens, is hit, breaks, and can open again.</summary>
public static class ShieldUserFXControllerHelper
{
    // The special animations of whoever shows a shield.
    public const int TURN_ON_SHIELD_ANIMATION_ID = 0, HIT_SHIELD_ANIMATION_ID = 1, TURN_OFF_SHIELD_ANIMATION_ID = 2;

    public enum SHIELD_STATE { EMPTY, DEPLOYED, DESTROYED }

    public enum SHIELD_SOUND_TYPE { TORN_ON, DAMAGE_RECEIVE, TORN_OFF }

    public static void TryDeploy(IArenaShieldUser user)
    {
        // DESTROYED passes as well as EMPTY, so a broken shield can open again without a release
        // in between.
        if (user.ShiedlState == SHIELD_STATE.DEPLOYED)
            return;
        user.DeployShieldImpl();
        user.ShiedlState = SHIELD_STATE.DEPLOYED;
        TryPlayShieldSound(user, SHIELD_SOUND_TYPE.TORN_ON);
    }

    public static void TryDestroy(IArenaShieldUser user)
    {
        if (user.ShiedlState != SHIELD_STATE.DEPLOYED)
            return;
        user.DestroyShieldImpl();
        user.ShiedlState = SHIELD_STATE.DESTROYED;
        TryPlayShieldSound(user, SHIELD_SOUND_TYPE.TORN_OFF);
    }

    public static void TryHit(IArenaShieldUser user)
    {
        if (user.ShiedlState != SHIELD_STATE.DEPLOYED)
            return;
        user.HitShieldImpl();
        TryPlayShieldSound(user, SHIELD_SOUND_TYPE.DAMAGE_RECEIVE);
    }

    public static void TryRelease(IArenaShieldUser user)
    {
        // A broken shield still has to be released to become EMPTY. This step has no sound.
        if (user.ShiedlState == SHIELD_STATE.EMPTY)
            return;
        user.ReleaseShieldImpl();
        user.ShiedlState = SHIELD_STATE.EMPTY;
    }

    public static void TryDeployShieldOnDeployComplite(IArenaShieldUser user, ActorViewData? record)
    {
        if (record?.ActorObj.ActorData.HasShield == true)
            TryDeploy(user);
    }

    public static void TryPlayShieldSound(IArenaShieldUser user, SHIELD_SOUND_TYPE type)
    {
        // A type without an entry, or with an empty name, stays silent.
        if (user.ShieldSoundMap.TryGetValue(type, out var sound) && sound != "")
            user.PlaySoundFromController(sound);
    }
}
