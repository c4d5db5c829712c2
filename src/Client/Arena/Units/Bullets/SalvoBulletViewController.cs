using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a shell that is a whole salvo. It leaves from its shooter's muzzle, whatever that looks at.</summary>
public abstract class SalvoBulletViewController : ArenaBulletViewController
{
    readonly Salvo salvo = new();

    /// <summary>The code of its missiles.</summary>
    public string MissileName = "";

    /// <summary>Where the missiles start, one from each.</summary>
    public SceneObject[] ShootPositionArray = [];

    /// <summary>Where they land.</summary>
    protected List<Vector3> Targets => salvo.Targets;

    /// <summary>The muzzle of whoever has fired it; null when he cannot be seen.</summary>
    protected abstract SceneObject? MuzzleOf(ArenaViewControllerBase shooter);

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        salvo.Release();
        if (in_actorViewData is not { ActorObj: { Parent: { } parent } actor }
            || in_renderer?.GetArenaViewControllerBaseByActor(parent) is not { } shooter || MuzzleOf(shooter) is not { } muzzle)
            return;
        MoveTransform.SetPose(muzzle.Position, muzzle.Rotation);
        salvo.Launch(MissileName, ShootPositionArray, TargetOf(actor), in_renderer, IsEnemy);
    }

    public override void UpdateMove(float tickProgress)
    {
        base.UpdateMove(tickProgress);
        salvo.Move(tickProgress);
    }

    public override void OnDeath()
    {
        base.OnDeath();
        salvo.Land();
    }

    public override void OnReleaseGameObj()
    {
        base.OnReleaseGameObj();
        salvo.Release();
    }
}
