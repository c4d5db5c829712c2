using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Rocket Pram. What had not been fired yet goes off when it breaks.</summary>
public sealed class RocketBuggyViewController : ArenaUnitViewController
{
    public SceneObject DestroyExplosionTransform = null!;

    /// <summary>The code of the effect, and how long it stays; up to 0 seconds it knows itself.</summary>
    public string DamageEffectName = "";
    public float DestroyLifetime;

    public override void OnDeath()
    {
        base.OnDeath();
        Effect.Play(DamageEffectName, DestroyExplosionTransform.Position, DestroyLifetime);
    }
}
