using System.Numerics;

namespace Vorrak;

/// <summary>Shows whatever was built.</summary>
public class ArenaBuildingViewController : ArenaBodyViewController
{
    /// <summary>How a building falls that has no sound of its own.</summary>
    public enum STANDART_BUILDING_DESTROY_SOUND_ENUM { NONE, LITTLE, MID, BIG }

    public const string BUILDING_DESTROY_SOUND_NAME_BIG = "Buildings_destroyBig",
        BUILDING_DESTROY_SOUND_NAME_MID = "Buildings_destroyMid",
        BUILDING_DESTROY_SOUND_NAME_LITTLE = "Buildings_destroyLittle";

    UniversalDestroyController? fall;

    /// <summary>The template of the sequence in which it falls; empty for none.</summary>
    public string SpecialDestroyCode = "";
    public STANDART_BUILDING_DESTROY_SOUND_ENUM StandartDestroySoundType = STANDART_BUILDING_DESTROY_SOUND_ENUM.LITTLE;

    /// <summary>Null for what makes no such sound.</summary>
    public static string? GetStandartDestroySoundName(ArenaViewControllerBase view) => (view as ArenaBuildingViewController)?.StandartDestroySoundType switch
    {
        STANDART_BUILDING_DESTROY_SOUND_ENUM.LITTLE => BUILDING_DESTROY_SOUND_NAME_LITTLE,
        STANDART_BUILDING_DESTROY_SOUND_ENUM.MID => BUILDING_DESTROY_SOUND_NAME_MID,
        STANDART_BUILDING_DESTROY_SOUND_ENUM.BIG => BUILDING_DESTROY_SOUND_NAME_BIG,
        _ => null,
    };

    public override void OnDeployStart()
    {
        base.OnDeployStart();
        ApplyUnitTeleportationEffect();
    }

    // A building can be hit while it arrives, but its edge belongs to the light.
    public override void ApplyUnitTeleportationEffect()
    {
        AllowDamageRimHighlight = false;
        base.ApplyUnitTeleportationEffect();
    }

    public override void ClearUnitTeleportationEffect()
    {
        base.ClearUnitTeleportationEffect();
        AllowDamageRimHighlight = true;
    }

    /// <summary>Its bar goes down with it.</summary>
    public override void OnEveryTickUpdateStart()
    {
        const float Sunk = 0.7f;
        base.OnEveryTickUpdateStart();
        if (Record is { ActorObj: { Properties.HidesWhenNotAttacking: true } actor })
            MoveHealthBubble(MoveTransform.Position with { Y = actor.ActorData.Hidden ? -BodyTop * Sunk : 0 });
    }

    /// <summary>Who has gone down stays down until he is told to come up.</summary>
    public override void ChangeAnimation(StateType in_state, bool in_instantly, float in_playSpeed)
    {
        if (in_state != StateType.Stay || Record is not { ActorObj.ActorData: { Hidden: true } or { ChangeHiddenTo: true } })
            base.ChangeAnimation(in_state, in_instantly, in_playSpeed);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        if (SpecialDestroyCode == ""
            || ArenaObjectsPool.get.request_object(SpecialDestroyCode, MoveTransform.Position, Quaternion.Identity, activate: true) is not { } sequence)
            return;
        LinkedVfxWptrList.Add(new(sequence));
        fall = sequence.Get<UniversalDestroyController>();
        if (fall == null)
            return;
        SetNewAfterDeathTimelenght(fall.DestroyTime, 0);
        fall.Link(MoveTransform);
    }

    public override void OnReleaseGameObj()
    {
        fall?.UnLink();
        fall = null;
        base.OnReleaseGameObj();
    }
}
