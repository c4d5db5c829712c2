using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Grandfather, who strikes for the last time when he runs down.</summary>
[Awaits(nameof(MakeExplosion))]
public sealed class EMP_Heavy_ViewController : ArenaUnitViewController
{
    const float EXPLOSION_TIME_LENGTH = 4;

    public string ExplosionName = "EMP_Heavy_Explosion";

    /// <summary>Called by clips.</summary>
    public void MakeExplosion() => Effect.Play(ExplosionName, Object.Position, EXPLOSION_TIME_LENGTH);
}
