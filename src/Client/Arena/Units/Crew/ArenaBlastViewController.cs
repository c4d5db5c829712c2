namespace Vorrak;

/// <summary>Shows a Cheese Roller: she gives the cheese its push in a cloud of crumbs.</summary>
public sealed class ArenaBlastViewController : ArenaUnitViewController
{
    /// <summary>The code of the effect, and how long it stays; up to 0 seconds it knows itself.</summary>
    public string BlastShotEffectName = "";
    public float ShotLifetime;

    // Her reach is that of the cheese, so there is no ring around her.
    public override void OnAttackCulmination(bool in_dealDamage)
    {
        if (ShotTransform != null)
            Effect.Play(BlastShotEffectName, ShotTransform.Position, ShotLifetime, MoveTransform.Rotation);
    }
}
