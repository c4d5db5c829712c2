using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>An icon of something earned: it jumps where that was, then flies into the counter that receives it.</summary>
[Awaits(nameof(JumpAnimationComplete))]
public sealed class UIRewardItem : Component, ILocalAnimationSpeedChangable
{
    /// <summary>What the jump moves within the item.</summary>
    public UIRect RewardTransform = null!;

    /// <summary>How long it flies, in seconds.</summary>
    public float duration = 1;

    /// <summary>How far from the given point it may begin, in pixels.</summary>
    public float randomPositionRadius = 15;

    /// <summary>The second of the flight in which it is heard.</summary>
    public float sound_time = 1;

    public SceneObject exp = null!, redmin = null!, minerals = null!, star = null!, coin = null!;
    public Animator animator = null!;
    public CanvasGroup canvasGroup = null!;

    Vector2 from, to;
    RewardType kind;
    Action? jumped;
    float speed = 1;

    public enum RewardType
    {
        exp = 0,
        redmin = 1,
        minerals = 2,
        star = 3,
        coins = 4,
    }

    /// <param name="startPoint">In pixels of the screen, like the end.</param>
    public void Setup(RewardType reward, Vector2 startPoint, Vector2 endPoint)
    {
        kind = reward;
        var angle = Chance.Range(0, MathF.Tau);
        (from, to) = (startPoint + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * Chance.Range(0, randomPositionRadius), endPoint);
        foreach (var (icon, type) in (ReadOnlySpan<(SceneObject, RewardType)>)[(exp, RewardType.exp), (redmin, RewardType.redmin),
            (minerals, RewardType.minerals), (star, RewardType.star), (coin, RewardType.coins)])
            icon.Active = type == reward;
        SetWorldPosition(from);
        // A later one lies behind those before it.
        Object.SiblingIndex = 0;
    }

    /// <summary>Shows it, which lets it jump.</summary>
    public void AnimateJump(Action complete)
    {
        jumped = complete;
        Object.Active = true;
        animator.Speed = speed;
    }

    /// <summary>Called by the clip of the jump, at its end.</summary>
    public void JumpAnimationComplete()
    {
        var called = jumped;
        jumped = null;
        called?.Invoke();
    }

    public void AnimateFly(Action animationEndCallback) => Routines.Start(Fly(animationEndCallback), this);

    public void ResetItem()
    {
        canvasGroup.Alpha = 1;
        RewardTransform.AnchoredPosition = Vector2.Zero;
    }

    public void ChangeSpeed(float speed) => animator.Speed = this.speed = speed;

    /// <summary>The next icons sound as low as the first ones did.</summary>
    public static void ResetSoundPitch() => ScoreSounds.get.ResetPitch();

    public void PlaySound() => ScoreSounds.get.Play(kind);

    /// <summary>Places it at a pixel of the screen.</summary>
    public void SetWorldPosition(Vector2 position)
    {
        if (Object.Parent?.Get<UIRect>() is { } ground && ground.ScreenToLocal(position, null, out var place))
            Object.Position = ground.Object.ToWorld(new Vector3(place, 0));
    }

    // The interface goes on when the game stands still.
    IEnumerator<Wait?> Fly(Action landed)
    {
        var isHeard = false;
        for (var time = 0f; time < duration;)
        {
            time += Clock.UnscaledDelta * speed;
            var quarter = Math.Clamp(time / duration, 0, 1) * MathF.PI / 2;
            SetWorldPosition(Vector2.Lerp(from, to, MathF.Sin(quarter)));
            canvasGroup.Alpha = MathF.Cos(quarter);
            if (!isHeard && time >= sound_time)
            {
                isHeard = true;
                PlaySound();
            }
            yield return null;
        }
        landed();
    }
}
