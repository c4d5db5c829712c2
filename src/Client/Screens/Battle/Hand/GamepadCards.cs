using System.Numerics;
using HeroModes = Vorrak.UIFormDeployVorrak.HeroModes;

namespace Vorrak;

/// <summary>
/// How a gamepad plays cards: its buttons pick one of the hand, the marker on the arena shows what it would bring, and another button sends it out.
/// Then the next card is picked by itself.
/// </summary>
sealed class GamepadCards(MainVorrakTool tool, CardPlay play, HeroControls hero)
{
    const int CARD_MAX_INDEX = 3;

    readonly AimLimit limit = new(tool, play);
    readonly Subscriptions news = new();

    /// <summary>The card whose preview follows the marker; -1 for none.</summary>
    int lastSelectedCode = -1;

    /// <summary>A lesson holds the marker back: it neither shows cards nor plays them.</summary>
    public bool IsLocked { get; set; }

    // A card under a finger or the mouse keeps the whole hand until it is dropped.
    UIFormDeployVorrak? Hand => tool.GetForm<UIFormDeployVorrak>() is { AreThereDraggingElements: false } hand ? hand : null;

    public void Listen()
    {
        if (!Feature.NavigationEnabled)
            return;
        news.Add(Navigation.JoystickDeployButtonEvent, tool.JoystickJoystickDeployHandler);
        news.Add(Navigation.JoystickSelectCardEvent, choice => tool.JoystickSelectCardHandler(choice.Card, choice.IsCaptain));
        news.Add(Navigation.JoystickSelectPrevious, tool.JoystickSelectPreviousCardHandler);
        news.Add(Navigation.JoystickSelectNext, tool.JoystickSelectNextCardHandler);
        news.Add(Navigation.OnMarkerMoved, tool.JoystickMarkerMovedHandler);
        news.Add(Navigation.OnMarkerUpdate, tool.JoystickMarkerUpdateHandler);
        news.Add(Navigation.OnMarkerLeft, OnMarkerLeft);
        (Navigation.AimLimit, Navigation.NeedsNoAim) = (FindEdge, IsCaptainChosen);
    }

    public void Unlisten()
    {
        news.Dispose();
        // The next battle may have begun.
        if (Navigation.AimLimit == FindEdge)
            (Navigation.AimLimit, Navigation.NeedsNoAim) = (null, null);
    }

    // The button that sends out

    public void Deploy(Vector3 position)
    {
        if (!IsLocked && Hand is { } hand)
            Deploy(hand, position);
    }

    /// <param name="onHero">He is told to stay where he is, for which nothing needs to be shown.</param>
    public void Deploy(UIArenaDeployWidget card, Vector2 screenPoint, bool onHero)
    {
        if (!tool.IsItemSelected(card))
            return;
        if (!tool.TryToDeployCard(VorrakCamera.get.GetRayAndHit(screenPoint), card.Code, dontCreateGhost: onHero))
        {
            // It stays chosen: the next press tries again.
            tool.ReleaseGhost(card.Code);
            return;
        }
        lastSelectedCode = -1;
        card.IgnorePointerEventsTillVisible();
        if (card.HeroControlMoveCard)
            IgnorePointerForAFrame();
        else
            SelectAfter(card);
    }

    // Which card

    /// <param name="index">Among the cards of the hand; the last one moves the hero.</param>
    /// <param name="heroAbility">His trick is meant.</param>
    public void Select(int index, bool heroAbility)
    {
        if (Hand is not { } hand)
            return;
        var card = heroAbility ? hand.CardHeroMove : hand.Cards.ElementAtOrDefault(index);
        // Asleep, he has no trick but to wake.
        if (card == hand.CardHeroMove && hand.HeroControlMode == HeroModes.HeroNotActivated)
        {
            if (hand.HeroActivateWidget.CurrentState != UIHeroActivateWidget.State.CanNotBeActivatedNow)
                hand.HeroActivateWidget.Select(hand, instantly: false);
            return;
        }
        if (heroAbility)
        {
            if (Navigation.NavigationIsOn() && hero.CanBeMoved)
                hand.HeroControlAbilityWidget.Select(hand, instantly: false);
            return;
        }
        // While a lesson asks for something else, the hand keeps still under a mouse, too.
        if (card is not { CanSelectAndDrag: true })
            return;
        if (card == hand.CardHeroMove && !hero.CanBeMoved)
            return;
        hand.DeselectCurrent();
        card.Select(hand, instantly: false);
    }

    /// <param name="step">-1 or 1; after the last one comes the first.</param>
    public void Step(int step)
    {
        if (Hand is not { } hand)
            return;
        var all = hand.ISelectableInDeployItems;
        var index = Math.Max(0, all.ToList().FindIndex(one => one.IsSelected(hand)));
        hand.DeselectCurrent();
        for (var i = 0; i < all.Count; i++)
        {
            index = (index + step + all.Count) % all.Count;
            if (IsSkipped(all[index], hand))
                continue;
            all[index].Select(hand, instantly: false);
            return;
        }
    }

    // The marker

    public void OnMarkerMoved(VorrakCamera.RayAndHitData hit)
    {
        if (IsLocked || Hand is not { SelectedItems: [var card, ..] })
            return;
        if (tool.HitIsLockedByGui(hit.Hit))
            tool.ReleaseGhost(card.Code);
        else
            tool.GhostPreviewUpdate(hit with { Hit = hero.Correct(hit.Hit, card, out _) }, card.Code, Joystick: true);
    }

    /// <summary>Another card was picked, or the Captain's button: what the last one showed goes.</summary>
    public void OnMarkerUpdate()
    {
        if (IsLocked || Hand is not { } hand)
            return;
        var code = hand.SelectedItems is [var card, ..] ? card.Code : -1;
        if (code == lastSelectedCode)
            return;
        if (hand.GetCardByCode(lastSelectedCode) != null)
            tool.ReleaseGhost(lastSelectedCode);
        lastSelectedCode = code;
    }

    AimEdge? FindEdge(Vector3 from, Vector3 to) => !IsLocked && Hand is { SelectedItems: [var card, ..] } ? limit.Find(card.Code, from, to) : null;

    bool IsCaptainChosen() =>
        !IsLocked && Hand is { SelectedItems: [] } hand && CaptainsButton(hand)?.CurrentVisualState == UIArenaDeployWidget.VisualState.Selected;

    static HeroWidget? CaptainsButton(UIFormDeployVorrak hand) => hand.HeroControlMode switch
    {
        HeroModes.HeroNotActivated => hand.HeroActivateWidget,
        HeroModes.HeroActivated => hand.HeroControlAbilityWidget,
        _ => null,
    };

    void OnMarkerLeft()
    {
        tool.ReleaseGhost(lastSelectedCode);
        lastSelectedCode = -1;
    }

    void Deploy(UIFormDeployVorrak hand, Vector3 position)
    {
        HeroControls.UnlockMoveCard(hand);
        if (hand.SelectedItems is [var card, ..])
        {
            Deploy(card, ToScreen(hero.Correct(position, card, out var isOnHero)), isOnHero);
            return;
        }
        var at = ToScreen(position);
        var button = CaptainsButton(hand);
        if (button?.CurrentVisualState == UIArenaDeployWidget.VisualState.Selected)
        {
            if (hand.HeroControlMode == HeroModes.HeroNotActivated)
                tool.ActivateHeroClickedHandler();
            else
                tool.OnHeroControlAbilityWidgetClickedEventHandler();
            SelectCardHeroMoveOrFirstCard(hand);
            return;
        }
        if (hand.HeroControlMode == HeroModes.HeroActivated && hand.CardHeroMove.rectTransform.Contains(at))
            return;
        if (button == null || !button.rectTransform.Contains(at) && UINavigation.SelectedItem == null)
            tool.ShowMessage(GlobalConstants.FormUniversalConstants.ChooseAvailableCardModeTitle);
    }

    void SelectCardHeroMoveOrFirstCard(UIFormDeployVorrak hand)
    {
        if (hero.CanBeMoved && hand.CardHeroMove.IsVisible())
            hand.CardHeroMove.Select(hand, instantly: false);
        else if (hand.Card1.IsVisible())
            hand.Card1.Select(hand, instantly: false);
    }

    // From the last card it goes back, so that the choice swings through the hand.
    void SelectAfter(UIArenaDeployWidget card) => tool.GetUIForm<UIFormDeployVorrak>(hand =>
    {
        var next = hand.Cards.IndexOf(card) + 1;
        Select(next <= CARD_MAX_INDEX ? next : 2 * CARD_MAX_INDEX - next, heroAbility: false);
    });

    bool IsSkipped(ISelectableInDeploy item, UIFormDeployVorrak hand) => item.IsNavigationLocked() || item == hand.CardHeroMove && !hero.CanBeMoved;

    // The press that has sent the hero off must not reach the cards as well.
    static void IgnorePointerForAFrame() => wzTimer.SkipFrame(CardsHold.Now().Dispose);

    static Vector2 ToScreen(Vector3 position) => VorrakCamera.get.GetActiveCamera().ToScreen(position).AsVector2();
}
