using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Moves one piece of the interface along curves, each time that it is told to. A curve that is not given, or is over, moves nothing.</summary>
public sealed class AnimationCurves : Component
{
    const float QuarterTurn = 90;

    public Curve? AnimationScaleCurve;

    // Along one axis; the one above wins.
    public Curve? AnimationScaleXCurve;
    public Curve? AnimationScaleYCurve;

    public Curve? AnimationOpacityCurve;

    public Curve? AnimationXOffsetCurve;
    public Curve? AnimationYOffsetCurve;

    // The distances that the reference values of the curves stand for
    public float XOffset;
    public float YOffset;
    public OffsetType XOffsetType;
    public OffsetType YOffsetType;

    // In quarter turns
    public Curve? AnimationRotationEulerAngleXCurve;
    public Curve? AnimationRotationEulerAngleYCurve;
    public Curve? AnimationRotationEulerAngleZCurve;

    public float StartDelayInSeconds;

    /// <summary>Where in the curves the animation begins.</summary>
    public float CurveTimeOffsetInSeconds;

    /// <summary>Gets the opacity of each frame.</summary>
    [Given] public News<float> GotCurveValueOpacity { get; } = new();

    Job? animationJob;
    SceneObject? lastTarget;
    Vector2 start;

    public bool Running => JobHelper.is_running(animationJob);

    /// <summary>Calls back when all curves are over, or at once for a target that is not there to be seen.</summary>
    public void StartAnimation(SceneObject? target, Action? completedCallback = null)
    {
        if (!target.Alive() || !target.Active)
        {
            completedCallback?.Invoke();
            return;
        }
        StopAnimation();
        if (lastTarget != target)
            (lastTarget, start) = (target, target.Get<UIRect>()?.AnchoredPosition ?? default);
        animationJob = Job.make(Animate(target, completedCallback));
    }

    /// <summary>Leaves the target as it is, and calls nobody back.</summary>
    public void StopAnimation() => JobHelper.kill_job(animationJob);

    public static float GetOpacity(SceneObject? of) => of?.Get<CanvasGroup>()?.Alpha ?? of?.Get<Graphic>()?.Color.W ?? 1;

    public static void SetOpacity(SceneObject of, float opacity)
    {
        if (of.Get<CanvasGroup>() is { } group)
            group.Alpha = opacity;
        else if (of.Get<Graphic>() is { } graphic)
            graphic.Color = graphic.Color with { W = opacity };
    }

    IEnumerator<Wait?> Animate(SceneObject target, Action? completed)
    {
        var begin = Clock.RealNow + StartDelayInSeconds;
        while (Clock.RealNow < begin)
            yield return null;
        for (var time = CurveTimeOffsetInSeconds; target.Alive() && Step(target, time); time += Clock.UnscaledDelta)
            yield return null;
        // Whoever is called back may start it again.
        animationJob = null;
        completed?.Invoke();
    }

    /// <summary>False when all curves are over.</summary>
    bool Step(SceneObject target, float time)
    {
        var scale = At(AnimationScaleCurve, time);
        var (scaleX, scaleY) = (scale ?? At(AnimationScaleXCurve, time), scale ?? At(AnimationScaleYCurve, time));
        var opacity = At(AnimationOpacityCurve, time);
        var x = XOffset == 0 ? null : At(AnimationXOffsetCurve, time) * XOffset / Reference(AnimationXOffsetCurve!, XOffsetType);
        var y = YOffset == 0 ? null : At(AnimationYOffsetCurve, time) * YOffset / Reference(AnimationYOffsetCurve!, YOffsetType);
        var turn = (X: At(AnimationRotationEulerAngleXCurve, time), Y: At(AnimationRotationEulerAngleYCurve, time),
            Z: At(AnimationRotationEulerAngleZCurve, time));
        if ((scaleX ?? scaleY ?? opacity ?? x ?? y ?? turn.X ?? turn.Y ?? turn.Z) == null)
            return false;

        var now = target.LocalScale;
        target.LocalScale = new Vector3(scaleX ?? now.X, scaleY ?? now.Y, now.Z);
        if (target.Get<UIRect>() is { } rect && (x ?? y) != null)
            rect.AnchoredPosition = new Vector2(x == null ? rect.AnchoredPosition.X : start.X + x.Value,
                y == null ? rect.AnchoredPosition.Y : start.Y + y.Value);
        if ((turn.X ?? turn.Y ?? turn.Z) != null)
        {
            var euler = target.LocalEuler;
            target.LocalEuler = new Vector3(turn.X * QuarterTurn ?? euler.X, turn.Y * QuarterTurn ?? euler.Y, turn.Z * QuarterTurn ?? euler.Z);
        }
        if (opacity is { } alpha)
        {
            SetOpacity(target, alpha);
            GotCurveValueOpacity.Tell(alpha);
        }
        return true;
    }

    static float? At(Curve? curve, float time) => curve is { Keys.Count: > 0 } && curve.End >= time ? curve.At(time) : null;

    /// <summary>The value of the curve that stands for the whole distance.</summary>
    static float Reference(Curve curve, OffsetType type)
    {
        var chosen = type switch
        {
            OffsetType.AtFirstPoint => MathF.Abs(curve.Keys[0].Value),
            OffsetType.AtLastPoint => MathF.Abs(curve.Keys[^1].Value),
            _ => 0,
        };
        var reference = chosen != 0 ? chosen : curve.Keys.Max(key => MathF.Abs(key.Value));
        return reference != 0 ? reference : 1;
    }
}

public enum OffsetType
{
    MaxAbsCurveValue,
    AtFirstPoint,
    AtLastPoint,
}
