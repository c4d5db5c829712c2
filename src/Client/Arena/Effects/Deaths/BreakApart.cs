using Vantorel.Engine;
using static Vorrak.ArenaPhisxExplosionParts;

namespace Vorrak;

/// <summary>
/// What comes off a body with a bang, and flies and lies about by itself. The body goes on without it until it is used again: its view sees to that.
/// </summary>
public sealed class BreakApart
{
    /// <summary>The code of the pieces, and how long they are there; up to 0 seconds they know it themselves.</summary>
    public string PhysxPartsPrefabName = "";
    public float PhysxPartsTimelenght;

    /// <summary>The bones that come off, one for each piece. The pieces look like them.</summary>
    public SceneObject[] PartsTransformForPhysxCopy = [];

    /// <summary>The code of the effect at the first of them.</summary>
    public string ExplosionPrefabName = "";
    public float ExplosionTimelenght;

    public void MakeWhole() => SetVisible(true);

    /// <summary>It has come off before anybody looked.</summary>
    public void Remove(ArenaViewControllerBase owner)
    {
        SetVisible(false);
        owner.Lose(this);
    }

    /// <summary>Answers the pieces, for whoever pushes them himself.</summary>
    public ArenaPhisxExplosionParts? Play(ArenaViewControllerBase owner, ApplayHandTuneForcesEnum forces = ApplayHandTuneForcesEnum.YES)
    {
        var place = PartsTransformForPhysxCopy is [var first, ..] ? first.Position : owner.GetDamagePoint();
        Effect.Play(ExplosionPrefabName, place, ExplosionTimelenght, isEnemy: owner.IsEnemy);
        var code = owner.IsEnemy ? ArenaObjectsPool.EnemyCode(PhysxPartsPrefabName) : PhysxPartsPrefabName;
        var pieces = code == "" ? null : CreateAndSetupExplosion(
            code, PhysxPartsTimelenght, owner.MoveTransform.Position, owner.MoveTransform.Rotation, PartsTransformForPhysxCopy, forces);
        Remove(owner);
        return pieces;
    }

    void SetVisible(bool visible)
    {
        foreach (var part in PartsTransformForPhysxCopy)
            part.Active = visible;
    }
}
