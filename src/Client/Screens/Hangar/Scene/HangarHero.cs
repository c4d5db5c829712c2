/*
 * Keeps three pooled objects, a torso and two hands, and the links between them. Building goes
 * from the torso outwards, since the hands need its shoulders, and clearing goes the other way, so
 * that no hand follows the torso into the pool. In between, a hand may hang on a shoulder or on an
 * arm that carries it: HandOver() and TakeBack() move it from one to the other. Each new torso
 * also tells both assembly arms how far its shoulders are from their reference points.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak.Hangar;

/// <summary>The Captain on the turntable, put together of his body and two hands out of the pool.</summary>
sealed class HangarHero(HangarViewController hangar)
{
    /// <summary>
    /// The holders stay the same for good, and what they hold is exchanged by Create() and
    /// GiveBack().
    /// </summary>
    readonly Part torso = new(), left = new(), right = new();

    /// <summary>
    /// Looked up anew at each call. Null means that there is no torso, or that its object has no
    /// such controller.
    /// </summary>
    public ArenaHeroViewControllerBase? Torso => torso.Object?.Get<ArenaHeroViewControllerBase>();

    public string? TorsoName => torso.Name;

    public ArenaHeroArmBase? Hand(HAND_TYPE_ENUM hand) => Of(hand).Object?.Get<ArenaHeroArmBase>();

    public string? HandName(HAND_TYPE_ENUM hand) => Of(hand).Name;

    public IArenaHeroPartViewController? PartOf(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM group) => group switch
    {
        HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.TORSO => Torso,
        HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND => Hand(HAND_TYPE_ENUM.LEFT),
        HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.R_HAND => Hand(HAND_TYPE_ENUM.RIGHT),
        _ => throw new ArgumentOutOfRangeException(nameof(group)),
    };

    public void InstantiateHeroWithAllParts(string? torsoName, string? leftName, string? rightName)
    {
        wzLog.Info(hangar, nameof(InstantiateHeroWithAllParts));
        ClearAllParts();
        CreateTorso(torsoName);
        // Without a torso there are no shoulders, and CreateHand() refuses a hand that has no
        // anchor.
        if (torso.Object == null)
        {
            wzLog.Warn(hangar, $"Префаба торса с именем {torsoName} не нашлось");
            return;
        }
        // An object without the controller stays on the turntable, but it has no links to hang
        // hands on.
        if (Torso == null)
            return;
        CreateHand(HAND_TYPE_ENUM.LEFT, leftName, ShoulderOf(HAND_TYPE_ENUM.LEFT));
        CreateHand(HAND_TYPE_ENUM.RIGHT, rightName, ShoulderOf(HAND_TYPE_ENUM.RIGHT));
    }

    public void ClearAllParts()
    {
        // With the hands gone first, ClearTorso() finds nothing left to rescue.
        ClearHand(HAND_TYPE_ENUM.LEFT);
        ClearHand(HAND_TYPE_ENUM.RIGHT);
        ClearTorso();
    }

    /// <summary>
    /// The hands are neither made anew nor hung on the new shoulders here; TakeBack() does the
    /// latter.
    /// </summary>
    public void ChangeTorso(string name)
    {
        ClearTorso();
        CreateTorso(name);
    }

    /// <summary>The new one takes the old one's place, wherever that hangs: during a change that is a clockwork arm.</summary>
    public void ChangeHand(HAND_TYPE_ENUM hand, string name)
    {
        if (Of(hand).Object is not { } old)
            return;
        // The place has to be read before ClearHand(), which gives the object back and empties the
        // holder.
        var place = new Place(old.Parent, old.LocalPosition, old.LocalRotation);
        ClearHand(hand);
        CreateHand(hand, name, place);
    }

    /// <summary>A clockwork arm carries the hand away.</summary>
    public void HandOver(HAND_TYPE_ENUM hand, SceneObject to) => Of(hand).Object?.SetParent(to, keepWorld: true);

    /// <summary>The hand sits at its shoulder again.</summary>
    public void TakeBack(HAND_TYPE_ENUM hand)
    {
        // The pattern with "var" always matches and just gives the shoulder a name, so a hand that
        // is missing is passed over in silence.
        if (Torso == null)
            wzLog.Warn(hangar, $"Рука {hand} должна была присоединиться к торсу, но его нет");
        else if (Of(hand).Object is { } own && ShoulderOf(hand) is var shoulder)
            ArenaHeroPreviewHelper.LinkObjectToTransform(own, shoulder.Anchor, shoulder.Offset, shoulder.Rotation);
    }

    /// <summary>
    /// With a spread of 10 the left hand is turned by -10 degrees about the vertical axis and the
    /// right one by 10, after the turn from the body's template. Without a torso the anchor is
    /// null.
    /// </summary>
    public Place ShoulderOf(HAND_TYPE_ENUM hand) => hand == HAND_TYPE_ENUM.LEFT
        ? Shoulder(Torso?.LeftHandLink, Torso?.LeftHandLinkRotation, -hangar.HandsSpread)
        : Shoulder(Torso?.RightHandLink, Torso?.RightHandLinkRotation, hangar.HandsSpread);

    /// <param name="rotation">In degrees, as the body's template says.</param>
    /// <param name="spread">Degrees to the side.</param>
    public static Place Shoulder(SceneObject? anchor, Vector3? rotation, float spread) =>
        new(anchor, Vector3.Zero, Turn.About(Vector3.UnitY, spread) * Turn.FromEuler(rotation ?? default));

    void CreateTorso(string? name)
    {
        var room = hangar.AssembleTorso.PartsLinkTr;
        Create(torso, name, new(room, Vector3.Zero, Quaternion.Identity));
        if (Torso is not { } body)
            return;
        body.OnInstantiate();
        // The torso has to hang in the room already, because the shoulder's position in the world
        // is read here. If the left shoulder is at x = 0.5 in the room and its reference at 0.4,
        // the arm gets 0.1. A right shoulder at -0.5 with a reference at -0.4 gives -0.1, which is
        // mirrored to 0.1.
        hangar.AssembleL.TorsoSholderOffset = FromReference(body.LeftHandLink, hangar.ReferenceSholderPosTrL);
        // The right arm is the left one, turned half about.
        hangar.AssembleR.TorsoSholderOffset = FromReference(body.RightHandLink, hangar.ReferenceSholderPosTrR) * new Vector3(-1, 1, 1);

        Vector3 FromReference(SceneObject? shoulder, SceneObject reference) =>
            shoulder == null ? Vector3.Zero : room.ToLocal(shoulder.Position) - room.ToLocal(reference.Position);
    }

    void CreateHand(HAND_TYPE_ENUM hand, string? name, Place place)
    {
        if (place.Anchor == null)
        {
            wzLog.Warn(hangar, $"Руки {name} в ангаре надо обязательно линковать к трансформу, но трансформа нет");
            return;
        }
        // Of() picks the holder, and Create() fills it before Hand() looks for the arm in it.
        Create(Of(hand), name, place);
        Hand(hand)?.OnInstantiate();
    }

    /// <summary>
    /// The name is kept even if the pool has no such object, so TorsoName and HandName() then still
    /// tell what was asked for. A null name doesn't reach the pool.
    /// </summary>
    void Create(Part part, string? name, Place place)
    {
        (part.Name, part.Object) = (name, name == null ? null : ArenaObjectsPool.get.request_object(name));
        if (part.Object == null)
        {
            wzLog.Warn(hangar, $"Префаба с именем {name} не нашлось");
            return;
        }
        SetDensity(part.Object, ModelDensity.Normal);
        ArenaHeroPreviewHelper.LinkObjectToTransform(part.Object, place.Anchor, place.Offset, place.Rotation);
    }

    /// <summary>
    /// Hands on either shoulder move to the room and keep their place in the world. A hand carried
    /// by something else is left there.
    /// </summary>
    void ClearTorso()
    {
        // What still hangs on him would go to the pool with him.
        foreach (var hand in (Part[])[left, right])
            if (hand.Object?.Parent is { } shoulder && torso.Object != null && (shoulder == Torso?.LeftHandLink || shoulder == Torso?.RightHandLink))
                hand.Object.SetParent(hangar.AssembleTorso.PartsLinkTr, keepWorld: true);
        GiveBack(torso);
        // The offsets belong to the torso that has just gone.
        hangar.AssembleL.TorsoSholderOffset = hangar.AssembleR.TorsoSholderOffset = Vector3.Zero;
    }

    void ClearHand(HAND_TYPE_ENUM hand)
    {
        var part = Of(hand);
        // Has to come before GiveBack(), after which Hand() finds nothing to release.
        Hand(hand)?.OnRelease();
        GiveBack(part);
    }

    static void GiveBack(Part part)
    {
        SetDensity(part.Object, ModelDensity.Battle);
        ArenaObjectsPool.get.return_object_to_pool(part.Object);
        (part.Name, part.Object) = (null, null);
    }

    /// <summary>He is seen from nearer here than in a battle.</summary>
    public static void SetDensity(SceneObject? part, ModelDensity density)
    {
        // The list stays empty for a null part, so callers needn't check.
        var models = new List<ModelRenderer>();
        part?.GetAllBelow(models, inactiveToo: true);
        foreach (var model in models)
            model.Density = density;
    }

    Part Of(HAND_TYPE_ENUM hand) => hand switch
    {
        HAND_TYPE_ENUM.LEFT => left,
        HAND_TYPE_ENUM.RIGHT => right,
        _ => throw new ArgumentOutOfRangeException(nameof(hand)),
    };

    /// <summary>Where a part hangs.</summary>
    public readonly record struct Place(SceneObject? Anchor, Vector3 Offset, Quaternion Rotation);

    sealed class Part
    {
        public string? Name;
        public SceneObject? Object;
    }
}
