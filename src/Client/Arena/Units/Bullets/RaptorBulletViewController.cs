using System.Numerics;

namespace Vorrak;

/// <summary>Shows a firework that burns out just before it bursts.</summary>
public sealed class RaptorBulletViewController : ArenaBulletViewController
{
    const int FadeOut = 0;

    bool needStartFadeout;

    /// <summary>Its first special state lets the firework burn out.</summary>
    public AnimatorViewController? BulletAnimatorController;

    /// <summary>From which part of its flight on.</summary>
    public float m_startFadeoutRelativePosFly = 1;

    public override void UpdateMoveBullet(Vector3 targetPosition, float progress)
    {
        base.UpdateMoveBullet(targetPosition, progress);
        if (!needStartFadeout || progress < m_startFadeoutRelativePosFly)
            return;
        needStartFadeout = false;
        BulletAnimatorController?.SetSpecialState(FadeOut, in_instantly: true);
        BulletAnimatorController?.SetSpeed(1);
    }

    protected override void OnLaunched() => needStartFadeout = true;
}
