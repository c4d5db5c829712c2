using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows for a moment how far a hit reached that struck all around: a ring on the ground in the colour of who dealt it.</summary>
public sealed class SplashDamageRenderMgr : SubsystemMgrBase<SplashDamageRenderMgr>
{
    /// <summary>A particle system: its first emitter is the player's own ring, the second that of the others.</summary>
    const string Rings = "SplashDamageRings";

    const float Lift = 0.06f;

    ParticleSystem? rings;

    public int Count => rings?.Count ?? 0;

    /// <param name="radius">In battle units.</param>
    public void AddSplashDamage(Vector3 position, int radius, bool isEnemy)
    {
        if (!rings.Alive())
            rings = ArenaObjectsPool.get.request_object(Rings)?.Get<ParticleSystem>();
        rings?.Emit(new EmitParams
        {
            Position = position with { Y = Lift },
            Size = 2 * radius * MovingState.INVERCE_METERS_TO_INTS_COEFF,
            Emitter = isEnemy ? 1 : 0,
        });
    }

    public void ClearAll()
    {
        if (rings.Alive())
            ArenaObjectsPool.get.return_object_to_pool(rings.Object);
        rings = null;
    }
}
