using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Brings the picture of a crate from where the player has tapped to its place on the form.</summary>
public sealed class UIPackInfo3DRendererController : Component, ILocalAnimationSpeedChangable
{
    /// <summary>It has arrived when it is so near, in units.</summary>
    const float CloseEnough = 1;

    public UIRenderer3D Renderer = null!;
    public CanvasGroup AlphaGroup = null!;

    // Where it stands while the form tells about the crate, and while the crate is opened
    public Vector2 TargetAnchoredPosition, TargetContentModeAnchoredPosition;

    public float BecameVisibleByAlphaTime = 0.1f;

    /// <summary>In seconds, for each winch of the Bridge.</summary>
    public List<float> MoveTime = [];

    Job? move;
    bool contentMode;
    float speed = 1;

    UIRect Place => Renderer.Object.Get<UIRect>()!;

    Vector2 Target => contentMode ? TargetContentModeAnchoredPosition : TargetAnchoredPosition;

    /// <param name="winch">From 0; -1 for crates that hang on none.</param>
    /// <param name="from">A pixel of the screen.</param>
    /// <param name="done">Not called when another move takes the place of this one.</param>
    public void MoveFromTo(int winch, Vector2 from, Action? done, bool contentMode)
    {
        this.contentMode = contentMode;
        JobHelper.kill_job(move);
        move = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.For(Move(winch, from));
            (Place.AnchoredPosition, AlphaGroup.Alpha) = (Target, 1);
            done?.Invoke();
        }
    }

    public void Stop(bool setToTargetPosition)
    {
        JobHelper.kill_job(move);
        if (setToTargetPosition)
            (Place.AnchoredPosition, AlphaGroup.Alpha) = (Target, 1);
    }

    public HarvesterModelRendererController? GetHarvesterModelController() => Renderer.ObjectToRender.OrNull()?.Get<HarvesterModelRendererController>();

    public void ChangeSpeed(float speed)
    {
        this.speed = speed;
        GetHarvesterModelController()?.AnimationsSpeed = speed;
    }

    protected override void OnDisabled() => JobHelper.kill_job(move);

    IEnumerator<Wait?> Move(int winch, Vector2 from)
    {
        if (GetHarvesterModelController() is not { } crate || Place.Object.Parent?.Get<UIRect>() is not { } ground
            || !ground.ScreenToLocal(from, null, out var start))
            yield break;
        crate.StartModelJob(winch, null, delay: 0);
        Place.Object.LocalPosition = new(start, 0);
        AlphaGroup.Alpha = 0;
        var duration = MoveTime.At(winch);
        for (var time = Step(); time < duration && Vector2.Distance(Place.AnchoredPosition, Target) > CloseEnough; time += Step())
        {
            // Each step goes on from where the last one ended, so it arrives early and settles.
            Place.AnchoredPosition = Vector2.Lerp(Place.AnchoredPosition, Target, MathF.Sin(time / duration * MathF.PI / 2));
            yield return null;
            AlphaGroup.Alpha = Math.Clamp(time / BecameVisibleByAlphaTime / speed, 0, 1);
        }

        float Step() => wzTimer.SmoothDeltaTime * speed;
    }
}
