using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// What the player does with the cards of the hand. There are two ways: to drag a card to the field and drop it there, or to click a card and
/// then the field.
/// </summary>
sealed class CardInput(MainVorrakTool tool, CardPlay play, HeroControls hero)
{
    const float SwitchOnWidgetDelayedInterval = 0.08f;

    readonly CardHover hover = new(tool, play, hero);
    UIFormDeployVorrak hand = null!;

    VorrakMapView Battle => tool.Battle;

    public void Follow(UIFormDeployVorrak form)
    {
        hand = form;
        Hear(form.CardSelectedEvent, OnSelected);
        Hear(form.WidgetPonterDownWithDelayEvent, tool.ShowDeployPopup);
        Hear(form.WidgetPonterUpEvent, _ => tool.HideDeployPopup());
        Hear(form.TappedTheSameCardEvent, OnFieldClicked);
        Hear(form.OnBeginClickedEvent, OnPressed);
        Hear(form.OnBeginDragEvent, OnDragBegun);
        Hear(form.OnDragEvent, OnDragged);
        Hear(form.OnEndDragEvent, OnDropped);
        tool.Subscribe(form.ResetGhostEvent, args =>
        {
            if (UIEventArgsWithObj.GetParamInt(args, out var code))
                play.ReleasePreview(code);
            HideMarksOfNoCard();
        });
        tool.Subscribe(form.FirstTimeCardsFlightsCompletedEvent, _ => tool.LoadingHold.End());
        hover.Begin(form);
    }

    public void Stop() => hover.Stop();

    /// <summary>A click on the bare field, with no card chosen.</summary>
    public void OnArenaTouched()
    {
        if (tool.IsOver || tool.GetForm<UIFormDeployVorrak>() == null)
            return;
        // Whoever has just sent the hero somewhere, or moved the camera, needs no advice.
        var isHeroBusy = hand.HeroControlMode != UIFormDeployVorrak.HeroModes.None && !hand.CardHeroMove.Interactable;
        if (hand is { SelectedItems.Count: 0, AllCardsIsVisible: true } && !ArenaTouchControl.IsOverGui && !isHeroBusy && !hand.Touches.HavePinched)
            tool.ShowMessage(GlobalConstants.FormUniversalConstants.ChooseAvailableCardModeTitle, MessageDetailsType.Critical);
        HeroControls.UnlockMoveCard(hand);
    }

    /// <summary>The battle has another past now. Cards that are still in the hand stay chosen, and under the finger.</summary>
    public void KeepWhatIsHeld(UIFormDeployVorrak form)
    {
        var held = form.SelectedItems.ConvertAll(card => (Card: card, card.Code));
        tool.RefreshCards(false);
        foreach (var (card, code) in held)
        {
            if (card.Code == code)
                continue;
            form.DeselectCurrent(itemToDeselect: card, instantlyToNormalState: true);
            card.ResetAll(true);
            play.ReleasePreview(code);
        }
        HideMarksOfNoCard();
    }

    void OnSelected(UIArenaDeployWidget widget)
    {
        if (play.OurCard(widget.Code) is not { } card)
            return;
        var side = Battle.GetOurSide();
        var seen = play.SeenAs(card, side);
        if (card.Mirror && seen.MirrorCode == 0)
        {
            hand.DeselectCurrent(itemToDeselect: widget, instantlyToNormalState: true);
            // The card that was chosen before has been laid down for this one.
            tool.HideEnergyCost();
            tool.ShowMessage(GlobalConstants.DialogStrings.CantDeployMirrorCard);
            return;
        }
        if ((SharedBattleTables.Cards.GetCardItem(seen.Code, seen.Level) ?? card).CanDeployOnEnemySide)
            tool.HideDeployBorder();
        else
            tool.ShowDeployBorder(Battle.AIInst, side);
        tool.ShowEnergyCost(seen.Cost);
    }

    // The chosen card hears a press anywhere on the field.
    void OnPressed(UIArenaDeployWidget widget)
    {
        var hit = Aim(widget);
        if (tool.HitIsLockedByGui(hit.Hit) || play.OurCard(widget.Code) is not { } card)
            return;
        if (widget.HeroControlMoveCard && widget.CurrentVisualState == UIArenaDeployWidget.VisualState.Normal)
        {
            // Unless his card was chosen, the hero is moved by a press on himself alone.
            if (hand.SelectedItems.Count == 1 && hero.IsMissedBy(hit.Hit))
            {
                hand.DeselectCurrent(dontChangeState: true, itemToDeselect: widget);
                widget.ResetAll(true);
                widget.PointerEventsLocked = true;
            }
            return;
        }
        if (play.CanPayFor(widget.Code))
            play.Preview(hero.Correct(hit.Hit, widget, out _), widget.Code, staysInHand: false);
        else
            play.ReleasePreview(widget.Code);
    }

    void OnFieldClicked(UIArenaDeployWidget widget)
    {
        if (!hand.Selected(widget))
            return;
        var hit = Aim(widget);
        if (tool.TryToDeployCard(hit with { Hit = hero.Correct(hit.Hit, widget, out var isOnHero) }, widget.Code, dontCreateGhost: isOnHero))
            TakeFromHand(widget);
        else
            Refuse(widget);
    }

    void OnDragBegun(UIArenaDeployWidget widget)
    {
        tool.HideDeployPopup();
        OnDragged(widget);
    }

    void OnDragged(UIArenaDeployWidget widget)
    {
        // As long as the card itself is seen, it is still in the hand.
        if (!widget.AllowedPreviewOnDrag)
        {
            play.ReleasePreview(widget.Code);
            return;
        }
        var hit = Aim(widget);
        if (!hand.HitInsideDeadZone(hit.Hit))
            play.Preview(hit.Hit, widget.Code, staysInHand: false);
    }

    void OnDropped(UIArenaDeployWidget widget)
    {
        if (hand.Selected(widget))
        {
            if (tool.TryToDeployCard(Aim(widget), widget.Code, false))
            {
                TakeFromHand(widget);
                TapticManager.OnCardDeployed();
            }
            else
            {
                Refuse(widget);
                PutBack(widget);
            }
        }
        else
            play.ReleasePreview(widget.Code);
        tool.RestoreSelectedCardTrigger();
    }

    // Where it could go and what it would cost
    void HideMarksOfNoCard()
    {
        if (hand.SelectedItems.Count > 0)
            return;
        tool.HideEnergyCost();
        tool.HideDeployBorder();
    }

    void Refuse(UIArenaDeployWidget widget)
    {
        play.ReleasePreview(widget.Code);
        hover.Refuse();
    }

    void TakeFromHand(UIArenaDeployWidget widget)
    {
        widget.IgnorePointerEventsTillVisible();
        // The hero's card stays chosen for his next way.
        var staysChosen = widget.HeroControlMoveCard && widget.CurrentVisualState == UIArenaDeployWidget.VisualState.Selected;
        hand.DeselectCurrent(hidewidget: true, dontChangeState: staysChosen, itemToDeselect: widget, instantlyToNormalState: true);
        // Another finger may still hold a card.
        if (hand.SelectedItems is [.., var held])
            OnSelected(held);
    }

    /// <summary>A card that could not be played returns to the hand and stays chosen.</summary>
    void PutBack(UIArenaDeployWidget widget)
    {
        if (!hand.AreThereDraggingElements)
        {
            hand.DeselectCurrent(ignoreSameState: true);
            hand.Select(widget, instantly: true);
            widget.PlayTapReactionAnimation(UIArenaDeployWidget.VisualState.Selected, UIArenaDeployWidget.VisualState.Selected);
            return;
        }
        // Another finger still holds a card: this one comes back a moment later, without a way through the picture.
        hand.DeselectCurrent(onlyIfNotIsDragging: true);
        hand.Select(widget, dontChangeState: true, expandTriggerCollider: true);
        widget.GoToNormalStateImmediately();
        widget.IgnorePointerEventsTillVisible();
        widget.Visible = false;
        widget.LockVisibleChanging = true;
        Job.make(ShowAgain(widget));
    }

    IEnumerator<Wait?> ShowAgain(UIArenaDeployWidget widget)
    {
        yield return Wait.Real(SwitchOnWidgetDelayedInterval);
        if (!widget.Alive())
            yield break;
        widget.LockVisibleChanging = false;
        widget.Visible = true;
        var state = hand.Selected(widget) ? UIArenaDeployWidget.VisualState.Selected : UIArenaDeployWidget.VisualState.Normal;
        widget.PlayTapReactionAnimation(state, state);
    }

    void Hear(UIBase.UIAction e, Action<UIArenaDeployWidget> handler) => tool.Subscribe(e, args =>
    {
        if (UICamera.UICameraIsEnabled() && UIEventArgsWithObj.GetParamT<UIArenaDeployWidget>(args, out var widget))
            handler(widget!);
    });

    static VorrakCamera.RayAndHitData Aim(UIArenaDeployWidget widget) => VorrakCamera.get.GetRayAndHit(widget.PointerPosition);
}
