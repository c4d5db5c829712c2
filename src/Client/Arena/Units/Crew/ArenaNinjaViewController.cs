using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows somebody who sneaks unseen between his attacks, and leaves a streak of light with each.</summary>
[Awaits(nameof(InstantiateAttackEffect))]
public sealed class ArenaNinjaViewController : ArenaUnitViewController
{
    readonly Veil veil;

    public ArenaNinjaViewController() => veil = new(this);

    /// <summary>How long an effect of his stays, in seconds; up to 0 the effect itself knows.</summary>
    public float ShotLifetime;

    /// <summary>Called by clips.</summary>
    /// <param name="in_effectName">The code of its template; the other side has its own.</param>
    public void InstantiateAttackEffect(string in_effectName)
    {
        if (Record != null && ShotTransform != null)
            Effect.Play(in_effectName, ShotTransform.Position, ShotLifetime, MoveTransform.Rotation, isEnemy: IsEnemy);
    }

    public override void OnEveryTickUpdateStart()
    {
        base.OnEveryTickUpdateStart();
        veil.Show(Record is { ActorObj.ActorData.Invisible: true });
    }

    public override void OnDeath()
    {
        veil.Show(false);
        base.OnDeath();
    }

    public override void OnReleaseGameObj()
    {
        veil.Show(false);
        base.OnReleaseGameObj();
    }
}
