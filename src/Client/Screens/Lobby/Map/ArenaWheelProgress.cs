using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The player's way from his arena to the next one, along the rail of the wheel: lamps that go on one after another, and a pointer behind them.
/// </summary>
sealed class ArenaWheelProgress
{
    const int SegmentHidden = 0, SegmentShown = 1;
    const int StripePoints = 24;
    const int PointerWaits = 0, PointerMoves = 1, PointerRests = 2;

    readonly ArenaSelectScrollWithProgress wheel;
    readonly Segment[] segments;
    readonly Line? stripe;
    readonly Vector3[] stripePoints = new Vector3[StripePoints];
    readonly SceneObject pointer;
    readonly AnimatorViewController? pointerAnimator;

    /// <summary>Where the pointer begins and ends, in degrees.</summary>
    readonly (float From, float To) way;

    readonly float share;
    float lit, travelled, waited;
    int lastLit = -1;
    bool pointerWaits = true;

    /// <param name="place">The player's arena on the wheel.</param>
    public ArenaWheelProgress(ArenaSelectScrollWithProgress wheel, SceneObject place)
    {
        this.wheel = wheel;
        var (first, last) = (wheel.ProgressSegmentAngleRange.X, wheel.ProgressSegmentAngleRange.Y);
        var (count, step) = (wheel.ProgressSegmentCount, (last - first) / (wheel.ProgressSegmentCount - 1));
        segments = new Segment[(int)(count * wheel.ProgressValue)];
        for (var i = 0; i < segments.Length; i++)
            segments[i] = new(Place(wheel.OrbitConnectorSegment, first + step * i).Get<AnimatorViewController>());
        stripe = ArenaSelectScrollWithProgress.Put(wheel.OrbitConnectorMix, place).GetBelow<Line>(inactiveToo: true);
        pointer = Place(wheel.ProgressPointer, first);
        pointerAnimator = pointer.Get<AnimatorViewController>();
        pointerAnimator?.SetSpecialState(PointerWaits, in_instantly: true);
        way = (first, first + step * Math.Max(0, segments.Length - 1));
        share = (float)segments.Length / count;
        ShowSegments();
        ShowPointer();

        SceneObject Place(SceneObject template, float angle)
        {
            var made = ArenaSelectScrollWithProgress.Put(template, place);
            (made.LocalPosition, made.LocalRotation) = (new Vector3(wheel.Radius, 0, 0), Turn.FromEuler(0, angle, 0));
            return made;
        }
    }

    /// <summary>The player's label hangs on it.</summary>
    public SceneObject PointerCenterTransform => pointer.Children[0];

    public float WaitBeforePointerStartMoveTimelenght => wheel.ProgressSegmentAnimationTimelenght;

    public float ProgressAnimationTimelenght => share * wheel.ProgressAnimationTimelenght;

    /// <summary>Goes on by so many seconds; true when all of it is there.</summary>
    public bool Update(float seconds)
    {
        // Without a single lamp there is nothing to wait for.
        var part = segments.Length == 0 ? 1 : seconds / ProgressAnimationTimelenght;
        if (lit < 1)
        {
            lit = MathF.Min(1, lit + part);
            ShowSegments();
        }
        if (pointerWaits && segments.Length > 0)
        {
            waited += seconds;
            if (waited < WaitBeforePointerStartMoveTimelenght)
                return false;
            pointerWaits = false;
            pointerAnimator?.SetSpecialState(PointerMoves, in_instantly: false);
            return false;
        }
        if (travelled < 1)
        {
            travelled = MathF.Min(1, travelled + part);
            ShowPointer();
            if (travelled >= 1)
                pointerAnimator?.SetSpecialState(PointerRests, in_instantly: false);
        }
        return lit >= 1 && travelled >= 1;
    }

    void ShowSegments()
    {
        // Counted in whole lamps: a share of 3/13 times 13 may fall short of 3.
        var last = lit >= 1 ? segments.Length - 1 : (int)MathF.Floor(segments.Length * lit) - 1;
        if (last == lastLit && lit > 0)
            return;
        lastLit = last;
        for (var i = 0; i < segments.Length; i++)
            segments[i].Show(i <= last);
    }

    void ShowPointer()
    {
        var at = share * travelled;
        pointer.LocalRotation = Turn.FromEuler(0, float.Lerp(way.From, way.To, travelled), 0);
        if (stripe == null)
            return;
        // The light runs ahead of the pointer, and fades there.
        var (first, length) = (wheel.ProgressSegmentAngleRange.X, wheel.ProgressSegmentAngleRange.Y - wheel.ProgressSegmentAngleRange.X);
        var end = share > 0 ? MathF.Min(1, at + wheel.ProgressMixWide / 2) : 0;
        for (var i = 0; i < StripePoints; i++)
            stripePoints[i] = new Vector3(wheel.Radius, 0, 0)
                + Vector3.Transform(new Vector3(-wheel.Radius, 0, 0), Turn.FromEuler(0, first + length * end * i / (StripePoints - 1), 0));
        stripe.SetPoints(stripePoints);
    }

    sealed class Segment(AnimatorViewController? animator)
    {
        bool? isShown;

        public void Show(bool show)
        {
            if (show == isShown)
                return;
            isShown = show;
            animator?.SetSpecialState(show ? SegmentShown : SegmentHidden, in_instantly: true);
        }
    }
}
