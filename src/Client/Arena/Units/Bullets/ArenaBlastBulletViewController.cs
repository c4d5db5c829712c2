using System.Numerics;

namespace Vorrak;

/// <summary>Shows a cheese that rolls along the ground: it drops off its cart, and falls over at the end.</summary>
public sealed class ArenaBlastBulletViewController : ArenaBulletViewController
{
    const int SHOW_ANIMATION_INDEX = 0, HIDE_ANIMATION_INDEX = 1;

    public override void UpdateMoveBullet(Vector3 targetPosition, float progress) => base.UpdateMoveBullet(targetPosition with { Y = 0 }, progress);

    public override void OnDeath()
    {
        base.OnDeath();
        AnimatorController?.SetSpecialState(HIDE_ANIMATION_INDEX, in_instantly: false);
    }

    protected override void OnLaunched() => AnimatorController?.SetSpecialState(SHOW_ANIMATION_INDEX, in_instantly: false);
}
