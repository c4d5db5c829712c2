using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets a card follow the finger. It shrinks and fades as it leaves the hand, until the arena shows what it brings.</summary>
sealed class CardDrag(UIArenaDeployWidget card)
{
    // How fast it follows: slowly at first, so that it does not jump to the finger.
    const float LERP_OFFSET_SPEED = 10;
    const float LerpOffsetIncreaseSpeed = 10;
    const float MaxLerpOffsetSpeed = 100;

    // How far above its slot nothing is left of the card.
    const float AnchoredDeltaYFromOriginZeroScale = 100;
    const float AnchoredDeltaYFromOriginZeroScaleHeroControl = 65;
    const float BeginPreviewOnDragMinCardAlpha = 0.1f;

    double begunAt;
    Job? simulation;

    public bool AllowsPreview { get; private set; }

    public void Begin()
    {
        begunAt = Clock.RealNow;
        // Taken up far outside of the hand, it is there at once.
        if (UnderPointer(card.PointerPosition) is { } target && ScaleAt(target) < BeginPreviewOnDragMinCardAlpha)
            begunAt = double.MinValue;
        Follow(card.PointerPosition);
    }

    /// <summary>False when no point of the hand's plane lies under the finger.</summary>
    public bool Follow(Vector2 pointer)
    {
        if (UnderPointer(pointer) is not { } target)
            return false;
        var speed = (float)Math.Clamp((Clock.RealNow - begunAt) * LERP_OFFSET_SPEED * LerpOffsetIncreaseSpeed, LERP_OFFSET_SPEED, MaxLerpOffsetSpeed);
        var place = Vector2.Lerp(card.rectTransform.AnchoredPosition, target, Math.Min(1, speed * Clock.UnscaledDelta));
        if (!card.HeroControlMoveCard)
            place.Y = Math.Max(place.Y, card.Slot.Y);
        card.rectTransform.AnchoredPosition = place;
        var scale = ScaleAt(place);
        Show(scale);
        AllowsPreview = scale < BeginPreviewOnDragMinCardAlpha;
        return true;
    }

    public void PutBack()
    {
        AllowsPreview = false;
        card.rectTransform.AnchoredPosition = card.Slot;
        Show(1);
    }

    public void Simulate(Vector2 to, float seconds, Action<bool>? completed)
    {
        if (JobHelper.is_running(simulation))
            return;
        if (!card.Visible || !card.AllowDrag || !card.CanSelectAndDrag || !UICamera.UICameraIsEnabled())
        {
            completed?.Invoke(false);
            return;
        }
        var job = simulation = Job.make(Steps());
        job.jobComplete.Subscribe(killed =>
        {
            // Whoever has stopped it does not want to hear of it.
            if (simulation == job)
                completed?.Invoke(!killed);
        });

        IEnumerator<Wait?> Steps()
        {
            var from = UICamera.get.Camera.ToScreen(card.Object.Position).AsVector2();
            // Stopped on its way, the card goes back to where it was taken up.
            var drop = from;
            card.BeginSimulatedDrag(from);
            try
            {
                for (var time = 0f; time < seconds; time += Clock.SmoothDelta)
                {
                    yield return null;
                    card.MoveSimulatedDrag(Vector2.Lerp(from, to, time / seconds));
                }
                drop = to;
            }
            finally
            {
                card.EndDrag(drop);
            }
        }
    }

    public void StopSimulation()
    {
        JobHelper.kill_job(simulation);
        simulation = null;
    }

    // The hero's card stands beside the field, so that it leaves its place in any direction.
    float ScaleAt(Vector2 place) => Math.Clamp(1 - (card.HeroControlMoveCard
        ? Vector2.Distance(place, card.Slot) / AnchoredDeltaYFromOriginZeroScaleHeroControl
        : (place.Y - card.Slot.Y) / AnchoredDeltaYFromOriginZeroScale), 0, 1);

    void Show(float scale)
    {
        card.Object.LocalScale = new(scale);
        card.DragControlAlpaCanvasGroup.Alpha = scale;
    }

    // Counted from where the slot hangs, so that it still holds in a window of another size.
    Vector2? UnderPointer(Vector2 screen)
    {
        var above = card.Object.Parent!.Get<UIRect>()!;
        if (!above.ScreenToLocal(screen, null, out var local))
            return null;
        var origin = new Vector2(card.Object.LocalPosition.X, card.Object.LocalPosition.Y) - card.rectTransform.AnchoredPosition;
        return local - origin;
    }
}
