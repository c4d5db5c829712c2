using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows an Inkslinger, who flings with both hands and never without a splash.</summary>
[Awaits(nameof(ShotLeftFX), nameof(ShotRightFX))]
public sealed class DartThrowerViewController : ArenaUnitViewController
{
    public TwoHands Hands = null!;
    public VfxInstfntiateProperties ShootFX = new();

    // Called by clips, with the shot.
    public void ShotLeftFX() => Splash(Hands.ShotLeftTransform);
    public void ShotRightFX() => Splash(Hands.ShotRightTransform);

    void Splash(SceneObject hand)
    {
        ShootFX.ParentTransform = hand;
        ShootFX.CreateVFX();
    }
}
