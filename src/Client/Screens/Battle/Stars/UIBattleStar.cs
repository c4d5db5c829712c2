using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A star that leaps out of a fallen tower and flies to the side that has won it.</summary>
[Awaits(nameof(JumpCompleted), nameof(OnPlace))]
public sealed class UIBattleStar : Component
{
    const float Duration = 0.75f;

    static readonly int Jump = Animator.Id("jump"), Fly = Animator.Id("fly");

    /// <summary>It is one of the player's own.</summary>
    public bool IsOur = true;

    public UIRect starRoot = null!;
    public Animator animator = null!;

    /// <summary>Where it appears and where it lands, in pixels of the screen.</summary>
    public Vector2 startPoint, endPoint;

    /// <summary>It has landed.</summary>
    public News<UIBattleStar> StarOnPlaceEvent { get; } = new();

    /// <summary>Called by the clip when the star hangs over the tower.</summary>
    public void JumpCompleted() => Routines.Start(AnimateFly(), this);

    /// <summary>Called by the clip when the flight is over.</summary>
    public void OnPlace() => StarOnPlaceEvent.Tell(this);

    // The flight takes its time, however fast the game goes.
    public IEnumerator<Wait?> AnimateFly()
    {
        animator.Fire(Fly);
        for (var time = 0f; time < Duration;)
        {
            yield return null;
            time += Clock.UnscaledDelta;
            MoveTo(Vector2.Lerp(startPoint, endPoint, Math.Min(1, time / Duration)));
        }
    }

    protected override void OnEnabled()
    {
        MoveTo(startPoint);
        animator.Fire(Jump);
    }

    void MoveTo(Vector2 screen)
    {
        if (starRoot.ScreenToWorld(screen, UICamera.get.Camera, out var world))
            starRoot.Object.Position = world;
    }
}
