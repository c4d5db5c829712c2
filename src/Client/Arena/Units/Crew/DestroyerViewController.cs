using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Dowager. A flame stands before her guns while they fire.</summary>
public sealed class DestroyerViewController : HornetLikeViewController
{
    public SceneObject FireMuzzleRenderer = null!;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        HideMuzzleAfterShot();
    }

    public override void FireAtPosition(Vector3 target)
    {
        base.FireAtPosition(target);
        // It burns anew, and out by itself.
        FireMuzzleRenderer.Active = false;
        FireMuzzleRenderer.Active = true;
    }

    public void HideMuzzleAfterShot() => FireMuzzleRenderer.Active = false;

    public override void OnDeath()
    {
        base.OnDeath();
        HideMuzzleAfterShot();
    }
}
