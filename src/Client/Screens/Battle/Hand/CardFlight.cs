/*
 * Moves a card from a world position to its slot while its scale and alpha run to 1, then swings
 * it sideways until it rests. Start sets the path and the delay, repeated calls of Step advance
 * it, and Land cuts it short. The slot is read anew at each step, so the flight follows it.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Brings a card into its slot: a quick way, a little too far, and a wobble that dies away.</summary>
sealed class CardFlight(UIArenaDeployWidget card)
{
    // In units of the layout
    const float OverDistance = 4;
    const float ShowCardWithFlightSpeed = 4;
    const float InertiaXAmplitude = 8;
    const float InertiaXTimeReduction = 10;
    const float InertiaXTimeFrequency = 42;
    const float StopFightDelta = 0.1f;
    const float MaxInertiaTime = 0.5f;

    Vector2 from;
    float fromScale, progress, wobble;
    double startsAt;
    /// <summary>
    /// Start clears arrived but not hasLanded, so the event is told for the first landing only.
    /// </summary>
    bool toRight, arrived, hasLanded;

    public bool IsFlying { get; private set; }

    public void Start(Vector3 world, float scale, float delay, bool toRight)
    {
        var rect = card.rectTransform;
        // Placed first, because the start of the path is then read back in layout units.
        card.Object.Position = world;
        card.Object.LocalScale = new(scale);
        card.MainCanvasGroup.Alpha = 0;
        (from, fromScale, this.toRight) = (rect.AnchoredPosition, scale, toRight);
        (progress, wobble, arrived) = (0, 0, false);
        startsAt = Clock.RealNow + delay;
        IsFlying = true;
    }

    public void Step()
    {
        if (!IsFlying || Clock.RealNow < startsAt)
            return;
        var rect = card.rectTransform;
        // Stays true once set, since the wobble swings back across the slot.
        arrived |= toRight ? rect.AnchoredPosition.X >= card.Slot.X : rect.AnchoredPosition.X <= card.Slot.X;
        if (!arrived)
        {
            progress += Clock.UnscaledDelta * ShowCardWithFlightSpeed;
            var part = Math.Min(progress, 1);
            // Aiming past the slot lets the slowing path cross it instead of only nearing it.
            var beyond = card.Slot + new Vector2(toRight ? OverDistance : -OverDistance, 0);
            Show(Vector2.Lerp(from, beyond, MathF.Sin(part * MathF.PI / 2)), float.Lerp(fromScale, 1, part), part);
            return;
        }
        wobble += Clock.UnscaledDelta;
        var offset = InertiaXAmplitude * MathF.Exp(-InertiaXTimeReduction * wobble) * MathF.Sin(InertiaXTimeFrequency * wobble);
        // At 0.016 s the offset is about 4.2; by 0.44 s the damping alone keeps it below 0.1,
        // which ends the flight.
        IsFlying = MathF.Abs(offset) >= StopFightDelta && wobble <= MaxInertiaTime;
        Show(card.Slot + new Vector2(IsFlying ? offset : 0, 0), 1, 1);
        if (hasLanded)
            return;
        hasLanded = true;
        card.OnFirstTimeFlyingComletedEvent.Tell(card);
    }

    /// <summary>Ends the flight in the slot.</summary>
    public void Land()
    {
        if (!IsFlying)
            return;
        IsFlying = false;
        Show(card.Slot, 1, 1);
    }

    void Show(Vector2 place, float scale, float alpha)
    {
        card.rectTransform.AnchoredPosition = place;
        card.Object.LocalScale = new(scale);
        // A hidden card stays transparent but still moves.
        card.MainCanvasGroup.Alpha = card.Visible ? alpha : 0;
    }
}
