using System.Numerics;

namespace Vorrak;

/// <summary>Shows a bullet that grows with whoever fires it when the screen is small.</summary>
public abstract class ScaledBulletViewController : ArenaBulletViewController
{
    protected override void OnLaunched() => MoveTransform.LocalScale = new Vector3(VorrakCamera.ActorDpiSizeScale);
}
