using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Something short to look at: it comes out of the pool, and goes back there by itself.</summary>
public static class Effect
{
    /// <summary>Answers what has begun; null when there is no such effect.</summary>
    /// <param name="code">Of its template; empty for none.</param>
    /// <param name="lifetime">In seconds; up to 0 the effect itself knows.</param>
    /// <param name="turn">Upright without one.</param>
    /// <param name="roll">By how many degrees its particles are turned further.</param>
    /// <param name="isEnemy">The other side gets the template that ends in "_r", if there is one.</param>
    public static SceneObject? Play(
        string code, Vector3 place, float lifetime = 0, Quaternion? turn = null, float scale = 1, float roll = 0, bool isEnemy = false)
    {
        if (code == "")
            return null;
        if (isEnemy)
            code = ArenaObjectsPool.EnemyCode(code);
        if (ArenaObjectsPool.get.request_object(code, place, turn ?? Quaternion.Identity, activate: false) is not { } effect)
            return null;
        // Its particles are born as large as it is when it begins.
        effect.LocalScale = new Vector3(scale);
        var particles = effect.Get<ParticleSystem>();
        particles?.Roll = roll;
        Crowd.instance.Thin(particles, place);
        effect.Active = true;
        ArenaAutoDisableObject.LinkAndSetup(effect, LifetimeHolder.GetLifetime(effect, lifetime), initialAutoScale: Vector3.One);
        return effect;
    }
}
