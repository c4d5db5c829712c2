namespace Vorrak;

/// <summary>Deals the first four cards, one after the other, and lets later ones fly in.</summary>
sealed class HandEntrance(UIFormDeployVorrak hand)
{
    const float IntervalBetweenCardsOnCardsShow = 0.13f;
    const float FirstCardDelayOnShowCards = 0.1f;

    bool isOver;

    public bool FormIsOpen { get; set; }
    public bool HasBegun { get; private set; }

    public void Begin()
    {
        var first = (ReadOnlySpan<UIArenaDeployWidget>)[hand.Card1, hand.Card2, hand.Card3, hand.Card4];
        if (HasBegun || !FormIsOpen || !hand.NextCard.Works)
            return;
        foreach (var card in first)
            if (!card.Works)
                return;
        HasBegun = true;
        var delay = FirstCardDelayOnShowCards;
        foreach (var card in first)
            FlyIn(card, delay += IntervalBetweenCardsOnCardsShow, onTop: true);
        // Whoever comes back into an evening may have woken him before.
        if (hand.HeroControlMode == UIFormDeployVorrak.HeroModes.HeroActivated)
            FlyIn(hand.CardHeroMove, delay + IntervalBetweenCardsOnCardsShow, onTop: false);
    }

    /// <summary>While it is, the hand is not renewed.</summary>
    public bool IsRunning()
    {
        if (isOver || !HasBegun)
            return false;
        if (hand.Card1.IsFlying || hand.Card2.IsFlying || hand.Card3.IsFlying || hand.Card4.IsFlying)
            return true;
        isOver = true;
        hand.InvokeUIAction(hand.FirstTimeCardsFlightsCompletedEvent);
        return false;
    }

    /// <summary>Out of the place of the next card, and as small as it.</summary>
    public void FlyIn(UIArenaDeployWidget card, float delay, bool onTop)
    {
        var width = card.rectTransform.Size.X;
        var from = hand.NextCard.rectTransform;
        card.StartFlyingCard(from.Object.Position, width > 0 ? from.Size.X / width : 1, delay, targetFromRight: card.Slot.X >= from.AnchoredPosition.X, onTop);
    }
}
