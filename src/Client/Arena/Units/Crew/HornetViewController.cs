using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows a Puffin. Now and then one of his guns burns as he falls.</summary>
public sealed class HornetViewController : HornetLikeViewController
{
    /// <summary>The fire that hangs itself on a gun.</summary>
    public SceneObject DeathPSTransform = null!;

    public override void OnInstantiate(MainRenderer? in_renderer, ActorViewData? in_actorViewData)
    {
        base.OnInstantiate(in_renderer, in_actorViewData);
        DeathPSTransform.Active = false;
    }

    public override void OnDeath()
    {
        base.OnDeath();
        // On the left one, on the right one, or on none.
        if (Chance.Range(0, 3) is var gun and < 2)
        {
            DeathPSTransform.SetParent(gun == 0 ? ShotPointL : ShotPointR, keepWorld: false);
            DeathPSTransform.Active = true;
        }
    }
}
