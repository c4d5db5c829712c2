/*
 * Keeps the wanted state of one beam in fields and pushes it to the beam through Show, which
 * changes nothing until the pool's callback has set ray. The callback ends with Show, so earlier
 * requests are not lost. Aiming is not stored: UpdateRayTargeting must be called again as the
 * target moves. After ReleaseRay the helper gets no other beam.
 */
using Vantorel.Engine;
using static Vorrak.PrismaticRay;

namespace Vorrak;

/// <summary>Brings a beam out of the pool to whoever attacks with it, and takes it back. What is asked for before it is there is shown when it comes.</summary>
public sealed class PrismaticRayHelper
{
    readonly bool isForUI;
    PrismaticRay? ray;
    bool isOn, isAttackNow, isReleased;
    PrismaticStates heat;

    /// <param name="in_isForUI">Its owner is a model on a screen.</param>
    public PrismaticRayHelper(string in_rayName, SceneObject in_link, bool in_isForUI)
    {
        isForUI = in_isForUI;
        ArenaObjectsPool.get.request_object_async(in_rayName, beam =>
        {
            if (beam == null)
                return;
            // Too late, or no beam at all.
            if (isReleased || !in_link.Alive() || (ray = beam.Get<PrismaticRay>()) == null)
            {
                // The last test alone assigns ray, so a beam that comes after the release leaves
                // it null.
                ArenaObjectsPool.get.return_object_to_pool(beam);
                return;
            }
            if (isForUI)
                ObjectLayer.SetLayerForObject(beam, in_link.Layer, includeChildren: true);
            ray.OnPrepareForUse();
            TransformHelper.LinkAndResetTransform(in_link, beam);
            Show();
        });
    }

    public void TurnOnRay() => Turn(on: true);
    public void TurnOffRay() => Turn(on: false);

    public void SetRayAttackState(bool in_isAttack)
    {
        // A change of attack resets the heat, so overheat has to be set after the attack begins; a
        // repeated call keeps it.
        if (isAttackNow == in_isAttack)
            return;
        (isAttackNow, heat) = (in_isAttack, PrismaticStates.normal);
        Show();
    }

    public void SetRayOverheatState(PrismaticStates in_state)
    {
        if (heat == in_state)
            return;
        heat = in_state;
        Show();
    }

    public void UpdateRayTargeting(ArenaViewControllerBase in_prismaticVC, float in_damageRadiusReduction)
    {
        if (ray != null && isAttackNow
            && in_prismaticVC.GetTargetDamageWorldPosWithRadius(out var target, out _, ray.Object.Position, in_damageRadiusReduction))
            ray.RotateToWorldPosPoint(target);
    }

    public void ReleaseRay()
    {
        // Needed even while ray is null, because the callback reads it to hand back a late beam.
        isReleased = true;
        if (ray != null)
            ArenaObjectsPool.get.return_object_to_pool(ray.Object, force_delete: isForUI);
        ray = null;
    }

    void Turn(bool on)
    {
        if (isOn == on)
            return;
        isOn = on;
        Show();
    }

    void Show()
    {
        ray?.SetVisibility(isOn);
        // Heat counts only during an attack: without one the state is OFF, with one any heat but
        // normal gives OVERHEAT.
        ray?.SetAttackState(!isAttackNow ? ATTACK_STATE_ENUM.OFF : heat == PrismaticStates.normal ? ATTACK_STATE_ENUM.ON : ATTACK_STATE_ENUM.OVERHEAT);
        ray?.ApplayVisibleState(in_instantly: false);
    }
}
