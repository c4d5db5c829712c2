using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Missiles that a shell brings along: they have no actors of their own, fly as far as it has come, and land together with it.</summary>
sealed class Salvo
{
    /// <summary>How far aside of the shell's target each of them can land, in metres.</summary>
    const float TARGET_RADIUS = 1;

    readonly List<Missile> flying = [];

    /// <summary>Where they land, in the order in which they were launched.</summary>
    public List<Vector3> Targets { get; } = [];

    /// <param name="missile">The code of their template. The other side's ends in "_r", if there is one.</param>
    public void Launch(string missile, SceneObject[] from, Vector3 target, MainRenderer? renderer, bool isEnemy)
    {
        Release();
        if (isEnemy)
            missile = ArenaObjectsPool.EnemyCode(missile);
        foreach (var point in from)
        {
            var place = new Vector3(target.X + Chance.Range(-TARGET_RADIUS, TARGET_RADIUS), 0, target.Z + Chance.Range(-TARGET_RADIUS, TARGET_RADIUS));
            Targets.Add(place);
            if (ArenaObjectsPool.get.request_object(missile, point.Position, Quaternion.Identity, activate: true) is not { } made)
                continue;
            if (made.Get<ArenaBulletViewController>() is not { } view)
            {
                ArenaObjectsPool.get.return_object_to_pool(made);
                continue;
            }
            view.InitWithStartPosition(renderer, null, place);
            view.WearColours(isEnemy);
            flying.Add(new(view, place));
        }
    }

    public void Move(float progress)
    {
        foreach (var (view, target) in flying)
            view.UpdateMoveBullet(target, progress);
    }

    public void Land()
    {
        foreach (var (view, _) in flying)
        {
            view.OnDeath();
            ArenaAutoDisableObject.LinkAndSetup(view.Object, view.DefaultAfterDeathTimelenght);
        }
        flying.Clear();
    }

    /// <summary>Takes back what has not landed.</summary>
    public void Release()
    {
        foreach (var (view, _) in flying)
            ArenaObjectsPool.get.return_object_to_pool(view.Object);
        flying.Clear();
        Targets.Clear();
    }

    readonly record struct Missile(ArenaBulletViewController View, Vector3 Target);
}
