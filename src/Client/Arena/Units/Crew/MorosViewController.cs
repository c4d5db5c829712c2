using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows an Oldwick: when he has melted, his flame comes free.</summary>
[Awaits(nameof(PlayOnDeathExplosion_FromAnimation))]
public sealed class MorosViewController : ArenaUnitViewController
{
    public string DeathExplosionPrefabName = "";

    /// <summary>In seconds; up to 0 the effect itself knows.</summary>
    public float DeathExplosionTimelenght;
    public SceneObject ExplosionRootTransform = null!;

    public void PlayOnDeathExplosion_FromAnimation() => Effect.Play(DeathExplosionPrefabName, ExplosionRootTransform.Position, DeathExplosionTimelenght);
}
