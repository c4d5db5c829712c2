/*
 * Fetches a shield model from the pool on Open, keeps it over the Captain through Follow and hands
 * it back on Release. The model may come after Open has returned, so isWanted and isComing carry
 * the caller's wish across the wait. Until it has come, Play and Follow do nothing.
 */
using System.Numerics;
using Vantorel.Engine;
using static Vorrak.ShieldUserFXControllerHelper;

namespace Vorrak;

/// <summary>The dome of light around a Captain.</summary>
sealed class HeroShield
{
    const string HERO_SHIELD_NAME = "EnergyShield";

    SceneObject? shown;
    AnimatorViewController? animator;
    float height;
    bool isWanted, isComing;

    public void Open(ArenaHeroViewControllerBase captain)
    {
        var code = HERO_SHIELD_NAME + (captain.IsEnemy ? ArenaObjectsPool.ENEMY_PREFAB_SUFIX : "");
        if (shown != null)
            Play(TURN_ON_SHIELD_ANIMATION_ID);
        // Set even while a load is under way: after Release and a new Open, that load is kept and
        // no second one is asked for.
        isWanted = true;
        if (shown != null || isComing || !ArenaObjectsPool.AssetRegistered(code))
            return;
        isComing = true;
        ArenaObjectsPool.get.request_object_async(code, loaded =>
        {
            isComing = false;
            // He has left before it came.
            if (loaded == null || !isWanted)
            {
                ArenaObjectsPool.get.return_object_to_pool(loaded);
                return;
            }
            (shown, animator) = (loaded, loaded.Get<AnimatorViewController>());
            // Follow adds this height, so it must be set first.
            height = captain.ShieldHeightOffset * VorrakCamera.ActorDpiSizeScale;
            (loaded.LocalRotation, loaded.LocalScale) = (Quaternion.Identity, new Vector3(captain.ShieldScale * VorrakCamera.ActorDpiSizeScale));
            Follow(captain.MoveTransform);
            // Play had no animator during the wait, so the shield's state is read afresh here.
            Play(captain.ShiedlState == SHIELD_STATE.DESTROYED ? TURN_OFF_SHIELD_ANIMATION_ID : TURN_ON_SHIELD_ANIMATION_ID);
        });
    }

    /// <param name="animation">By the numbers of <see cref="ShieldUserFXControllerHelper"/>.</param>
    public void Play(int animation) => animator?.SetSpecialState(animation, in_instantly: true);

    public void Follow(SceneObject captain) => shown?.LocalPosition = captain.LocalPosition + new Vector3(0, height, 0);

    public void Release()
    {
        isWanted = false;
        ArenaObjectsPool.get.return_object_to_pool(shown);
        (shown, animator) = (null, null);
    }
}
