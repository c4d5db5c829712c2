using System.Numerics;

namespace Vorrak;

/// <summary>The mark on somebody who stands in frost.</summary>
public sealed class ArenaStasisBuffEffectViewController : ArenaIncreasingPowerEffectViewControllerBase
{
    /// <summary>The radius on the field for which the mark has size 1.</summary>
    const float REFERENCE_RADIUS = 500;

    public override void Init(ArenaViewControllerBase in_targetViewController) =>
        StasisBuffRenderMgr.instance.Registry(this, in_targetViewController.GetVisualCollisionRadius() * VorrakCamera.ActorDpiSizeScale / REFERENCE_RADIUS);

    public Vector3 GetPosition() => Object.Position;

    protected override void OnDisabled() => StasisBuffRenderMgr.instance.Unregistry(this);
}
