using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Samovar. What was in it comes out.</summary>
public sealed class ArenaWraith_o_MaticViewController : ArenaUnitViewController
{
    public SceneObject ExplosionTransform = null!;
    public string ExplosionPrefabName = "Wraith_o_matic_Explosion";

    /// <summary>In seconds; up to 0 the effect itself knows.</summary>
    public float ExplosionPrefabTimelenght;

    public override void OnDeath()
    {
        base.OnDeath();
        Effect.Play(ExplosionPrefabName, ExplosionTransform.Position, ExplosionPrefabTimelenght);
    }
}
