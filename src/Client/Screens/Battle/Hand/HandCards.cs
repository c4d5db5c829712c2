namespace Vorrak;

/// <summary>Shows in the hand what the player's side of the battle holds. Only what has changed is drawn anew.</summary>
sealed class HandCards(UIFormDeployVorrak hand)
{
    /// <summary>Codes up to here are no cards of a deck.</summary>
    const int MinVisibleCode = 100;

    /// <summary>The picture of a mirror card that has nobody to copy yet.</summary>
    const int EmptyMirrorIcon = 777;

    static readonly CardData HeroMove = new(HeroicCardsHelper.AttractorCode, 1);

    int lastRealEnergy;

    public void Update(VorrakMapView view, bool all)
    {
        var cards = view.GetCardManagerBySide(view.BattleManager.Side);
        var (deck, energy) = (cards.DeckMgr, cards.EnergyMgr);
        var expected = energy.ExpectedEnergy(view.AIInst, view.GetTickProgress());
        var now = new Means(expected, energy.Energy, view.PlayerGhostsManager, all);
        Show(hand.Card1, deck.Card1, now);
        Show(hand.Card2, deck.Card2, now);
        Show(hand.Card3, deck.Card3, now);
        Show(hand.Card4, deck.Card4, now);
        Show(hand.NextCard, deck.CardNext, now);
        if (hand.HeroActivateWidget.CurrentState == UIHeroActivateWidget.State.CanBeActivatedNow)
            hand.HeroActivateWidget.SetEnergy(expected, false);
        if (hand.HeroControlMode == UIFormDeployVorrak.HeroModes.HeroActivated)
            ShowHeroMove(view, now with { Energy = 1, RealEnergy = 1 });
        hand.SetEnergyProgress(cards, view);
        if (hand.EnergyProgressController.Locked)
            hand.EnergyProgressController.Locked = !(hand.IsInUse && hand.Entrance.HasBegun);
        lastRealEnergy = energy.Energy;
    }

    void Show(UIArenaDeployWidget widget, CardData card, in Means now)
    {
        if (SharedBattleTables.Cards.GetCardItem(card.Code, card.Level) is not { } config)
        {
            widget.Visible = false;
            return;
        }
        var (isNext, isHero) = (widget == hand.NextCard, widget == hand.CardHeroMove);
        var (code, level) = card.MirroredCode != 0 ? (card.MirroredCode, card.MirroredLevel) : (card.Code, card.Level);
        var cost = SharedBattleTables.Cards.GetEnergyCostWithMirrorCheck(code, level, config);
        if (!isNext && !isHero)
            widget.SetupCooldown(cost <= 0 ? 0 : 1 - Math.Clamp(now.Energy / cost, 0, 1));

        var isOnArena = now.Ghosts?.GhostExists(code, config.Mirror ? config.CardCode : 0) == true;
        // A slot that ends up hidden counts as seen, so that its next card flies in only when it was really empty before.
        var wasVisible = widget.Visible;
        if (isHero)
            widget.Visible = true;
        else
        {
            widget.Visible = card.Code > MinVisibleCode && !(isOnArena && widget.Code == config.CardCode);
            if (!isNext)
                widget.SetupGrayscale(cost > now.Energy || isOnArena || config.Mirror && card.MirroredCode < 1);
        }
        wasVisible |= !widget.Visible;

        if (now.All || widget.Code != card.Code || widget.IsMirrorModeNow != config.Mirror || now.RealEnergy != lastRealEnergy)
        {
            var isNew = widget.Code != card.Code;
            widget.Code = card.Code;
            widget.SetupIcon(config.Mirror, !config.Mirror ? -1 : isNext || card.MirroredCode < 1 ? EmptyMirrorIcon : card.MirroredCode);
            widget.SetupEnergyCost(cost);
            widget.SetupRarity(config.Rarity);
            if (isNew && !wasVisible)
                hand.Entrance.FlyIn(widget, delay: 0, onTop: true);
            // Picked by a key while the last card of its slot was still on its way
            if (isNew && hand.Selected(widget))
                hand.InvokeUIAction(hand.CardSelectedEvent, widget.CachedEventArgs);
        }
        hand.Touches.TellOnArena(config.CardCode, isOnArena);
    }

    // With nothing else chosen, a click on the field moves the hero.
    void ShowHeroMove(VorrakMapView view, in Means now)
    {
        var move = hand.CardHeroMove;
        var isMoving = now.Ghosts?.GhostExists(HeroMove.Code, 0) == true;
        var canMove = view.AIInst.CanDeployAttractor((int)view.BattleManager.Side);
        move.SetupHeroControlByCanDeployAttractor(canMove);
        Show(move, HeroMove, now);
        // It still takes the pointer while it is grey: the button that lies over it then tells the player why.
        move.Interactable |= !isMoving;
        move.SetupGrayscale(!canMove || isMoving);
        var isTrickChosen = Navigation.NavigationIsOn() && hand.HeroControlAbilityWidget.IsSelected(hand);
        if (canMove && !isMoving && !isTrickChosen && !move.PointerEventsLocked && hand.SelectedItems.Count == 0)
            hand.Select(move, dontChangeState: true, expandTriggerCollider: true, instantly: true);
    }

    /// <param name="Energy">With the part of the next point that is there already.</param>
    readonly record struct Means(float Energy, int RealEnergy, GhostManager? Ghosts, bool All);
}
