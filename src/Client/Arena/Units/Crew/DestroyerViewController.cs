using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Dowager. A flame stands before her guns while they fire.</summary>
[Awaits(nameof(HideMuzzleAfterShot))]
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
        // It burns out by itself: when her target falls she flies on, and the clip never comes to its end.
        FireMuzzleRenderer.Active = false;
        FireMuzzleRenderer.Active = true;
    }

    /// <summary>Called by clips.</summary>
    public void HideMuzzleAfterShot() => FireMuzzleRenderer.Active = false;

    public override void OnDeath()
    {
        base.OnDeath();
        HideMuzzleAfterShot();
    }
}
