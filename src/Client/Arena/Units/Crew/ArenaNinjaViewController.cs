using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows somebody who sneaks unseen between his attacks, and leaves a streak of light with each.</summary>
[Awaits(nameof(InstantiateAttackEffect))]
public sealed class ArenaNinjaViewController : ArenaUnitViewController
{
    /// <summary>How long an effect of his stays, in seconds; up to 0 the effect itself knows.</summary>
    public float ShotLifetime;

    /// <summary>Called by clips.</summary>
    /// <param name="in_effectName">The code of its template; the other side has its own.</param>
    public void InstantiateAttackEffect(string in_effectName)
    {
        if (Record != null && ShotTransform != null)
            Effect.Play(in_effectName, ShotTransform.Position, ShotLifetime, MoveTransform.Rotation, isEnemy: IsEnemy);
    }
}
