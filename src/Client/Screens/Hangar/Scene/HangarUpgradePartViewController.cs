using System.Numerics;
using Vantorel.Engine;

namespace Vorrak.Hangar;

/// <summary>The light that plays on a part when it has been raised. It fills the part's own room.</summary>
public sealed class HangarUpgradePartViewController : Component
{
    public ParticleSystem LinesPS = null!, GlowPS = null!;
    public SceneObject ArrowGroupTr = null!;

    /// <param name="in_target">In whose space the room is meant.</param>
    public static void CreateAndInitUpgradePartFX(VfxInstfntiateProperties in_properties, SceneObject in_target, Room in_room)
    {
        in_properties.ParentTransform = in_target;
        in_properties.CreateVFX(effect =>
        {
            in_properties.ParentTransform = null;
            effect.Get<HangarUpgradePartViewController>()?.Init(in_room);
        });
    }

    public void Init(Room in_room)
    {
        SetupShapeForPS(LinesPS, in_room);
        SetupShapeForPS(GlowPS, in_room);
        ArrowGroupTr.LocalPosition = in_room.Center;
    }

    public static void SetupShapeForPS(ParticleSystem in_particles, Room in_room)
    {
        foreach (var emitter in in_particles.Emitter)
            (emitter.Offset, emitter.BoxSize) = (in_room.Center, in_room.Size);
    }

    public readonly record struct Room(Vector3 Center, Vector3 Size);
}
