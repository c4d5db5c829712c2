using OpenMode = Vorrak.DeckControlTool.OpenMode;

namespace Vorrak;

/// <summary>Leads from the deck in the Hangar to the pages of its cards and to all other cards, and lets a chosen one fly to its place.</summary>
sealed class HangarCards(DeckAndHeroManagementTool screen)
{
    const float ReplaceDelay = 0.15f;

    /// <summary>Opens the page of a card of the deck.</summary>
    public void OpenCardInfo(UICardItemWidget place) => Open(place, raises: false);

    /// <summary>Opens it, and raises the card there.</summary>
    public void Raise(UICardItemWidget place) => Open(place, raises: true);

    void Open(UICardItemWidget place, bool raises)
    {
        if (!screen.DeckIsAtHand || place.Data is not { } card)
            return;
        screen.ActivateDeck();
        screen.Open(new CardInfoTool(screen.View, card.Code, RulesContext.Client.Cards.GetCardLevelFromOurWorld(card.Code),
            useChangeCardAction: () => ChooseCardFor(place),
            upgradeCardAction: done =>
            {
                PresetManager.Instance.RefreshCardItem(card);
                card.State = CardsDeckHelper.GetCardItemVisualData(DeckMode.DeckModeMainCards, card);
                place.Refresh(card, forceRefreshAll: false);
                done(true);
            },
            useButton: card.State == CardItemWidgetState.Locked ? CardInfoTool.UseChangeButtonMode.None : CardInfoTool.UseChangeButtonMode.Change,
            showUseUpgradeButtons: UIFormCardInfo.ButtonsVisibility.All)
        { RaisesAtOnce = raises });
    }

    /// <summary>Lets the player choose a card for a place of the deck.</summary>
    public void ChooseCardFor(UICardItemWidget place)
    {
        if (!screen.DeckIsAtHand || place.Data is not { } leaves)
            return;
        screen.ActivateDeck();
        screen.Flights?.StopChooseLogicAndClearData();
        screen.Open(new DeckControlTool(screen.View, OpenMode.AvailableCardsChooseCardForPosition, ShowDeckAgain,
            (window, chosen) => PutIntoDeck(place, leaves, window, chosen), (int)screen.CurrentPreset - 1));
    }

    /// <summary>Lets the player look through all cards, and put some into the deck.</summary>
    public void ShowAll()
    {
        if (!screen.DeckIsAtHand)
            return;
        screen.ActivateDeck();
        screen.Flights?.StopChooseLogicAndClearData();
        screen.Open(new DeckControlTool(screen.View, OpenMode.AvailableCardsChooseCardAndPosition, ShowDeckAgain,
            selectOnStartPreset: (int)screen.CurrentPreset - 1));
    }

    void ShowDeckAgain()
    {
        if (screen.IsOpen)
            screen.ReinitMainDeck(controlButtonsGrayscale: true);
    }

    void PutIntoDeck(UICardItemWidget place, CardItem leaves, DeckControlTool window, UICardItemWidget? chosen)
    {
        if (!screen.IsOpen || chosen?.Data is not { } card || !screen.CurrentDecksLists.TryGetValue(screen.CurrentPreset, out var deck))
            return;
        if (!PresetManager.Instance.SaveChosenItemToDeck(leaves, card, (int)screen.CurrentPreset, deck))
        {
            window.Destroy();
            return;
        }
        screen.Flights?.SelectWidgetForMainDeckReplaceAnimation(chosen, itemToClone: place);
        // With the first full deck the player can sail.
        if (!PresetManager.Instance.HasActiveDeck() && screen.ActivateDeck())
            MapView.SendActions(true);
        window.CloseAtOnce();
        screen.Flights?.ControlReplacinginMainDeckItemVisibility(place);
        wzTimer.Wait(ReplaceDelay, () =>
        {
            if (screen is { IsOpen: true, Flights.NeedToCheckReplaceEvents: true })
                screen.Flights.ControlReplaceInMainDeckAnimation();
        });
    }
}
