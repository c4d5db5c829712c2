using OpenMode = Vorrak.DeckControlTool.OpenMode;
using UseButton = Vorrak.CardInfoTool.UseChangeButtonMode;

namespace Vorrak;

/// <summary>What the presses in the deck window do: tell about a card, give it to the caller, or put it into the deck.</summary>
sealed class DeckCardActions(DeckControlTool window, DeckCallers callers)
{
    // Of the copy button's bubble
    const float PopupPivot = 0.22f;

    /// <summary>The place of the deck for which the player is choosing a card; null when he has chosen none.</summary>
    CardItem? cardItemToChange;

    // A press on a card

    public void CardItemClicked(UICardItemWidget card)
    {
        if (card.Data == null)
            return;
        window.DestroyTutorialBuilderTool();
        if (window.Mode == DeckMode.DeckModeMainCards && card.Data.State != CardItemWidgetState.Empty)
            OpenCardInfo(card);
        else if (window.Mode != DeckMode.None)
            ChangeCard(card);
    }

    public void UpgradeClicked(UICardItemWidget card) => OpenCardInfo(card);

    public void OptionalButtonClicked(UICardItemWidget card)
    {
        if (window.Mode == DeckMode.DeckModeChooseAvailableCard)
            OpenCardInfo(card);
        else if (window.Mode == DeckMode.DeckModeMainCards)
            ChangeCard(card);
    }

    // The buttons under the deck

    public void AllCardsClicked() => ChooseCardFor(null);

    public void FightOfflineClicked()
    {
        if (!window.ActivateDeck(showMessage: true))
            return;
        // The battle takes the deck out of the world.
        MapView.SendActions(true);
        SharedBattleTables.LoadActiveDeckConfigs(RulesContext.Client);
        window.CloseAtOnce();
        window.ToTrainingBattle(window.Practice);
    }

    public void CopyClicked()
    {
        if (window.Content is { } content)
            DeckSharing.Ask(window, window.CurrentPreset, content.CopyButtonPopupMarker, PopupPivot, copied: window.ReloadLists);
    }

    void ChangeCard(UICardItemWidget card)
    {
        window.Flights?.StopChooseLogicAndClearData();
        if (card.Data is not { } data)
            return;
        if (window.ToolOpenMode == OpenMode.AvailableCardsChooseCardForPosition)
            callers.TellCardForPosition(window, card);
        else if (window.ToolOpenMode == OpenMode.DonateRequest)
            AskFor(data);
        else if (data.State is CardItemWidgetState.IsInDeck or CardItemWidgetState.Empty)
            ChooseCardFor(data);
        else if (cardItemToChange != null)
            PutIntoDeck(card);
        else
            AskForPlace(card);
    }

    /// <summary>Shows all cards. The next one that is pressed goes to that place; without any, the player is asked for one.</summary>
    void ChooseCardFor(CardItem? place)
    {
        window.Flights?.StopChooseLogicAndClearData();
        cardItemToChange = place;
        window.HideCards();
        window.ShowCards();
    }

    /// <summary>Puts the card at the place that the player came from, and goes back to the deck, where it lands.</summary>
    void PutIntoDeck(UICardItemWidget card)
    {
        window.Flights?.SelectWidgetForMainDeckReplaceAnimation(card, forceHideOptionalButton: true);
        if (!Save(card.Data!))
        {
            window.Flights?.StopChooseLogicAndClearData();
            return;
        }
        window.HideCards();
        window.ShowDeck();
    }

    void AskForPlace(UICardItemWidget card)
    {
        if (window.Flights is not { } flights || window.Content is not { } content)
            return;
        var data = card.Data!;
        flights.ShowReplaceItemDialog(data, (card.Border?.Rect ?? card.rectTransform).Object.Position, madeRoom =>
        {
            cardItemToChange = madeRoom;
            var isSaved = Save(data);
            // The next card that is pressed asks for its own place again.
            cardItemToChange = null;
            window.ShowCardStates();
            if (isSaved && window.ToolOpenMode == OpenMode.AvailableCardsChooseCardAndPosition)
                callers.TellCardAndPosition(window, madeRoom, data);
            window.CheckTutorialBuilderTool();
        }, content.ShowShadow, () =>
        {
            content.SwitchOffDeckItemsShadows(interactable: false);
            window.CheckTutorialBuilderTool();
        });
    }

    /// <summary>Puts the card at the chosen place. The player reads why it can't be.</summary>
    bool Save(CardItem card)
    {
        if (cardItemToChange is not { } place || !window.DecksLists.TryGetValue(window.CurrentPreset, out var deck)
            || !PresetManager.Instance.SaveChosenItemToDeck(place, card, (int)window.CurrentPreset, deck))
            return false;
        // With the first full deck the player can sail.
        if (!PresetManager.Instance.HasActiveDeck() && window.ActivateDeck())
            MapView.SendActions(true);
        cardItemToChange = null;
        return true;
    }

    void AskFor(CardItem card)
    {
        if (!window.FoundDonateRequestErrors(card))
            callers.TellCardToAskFor(card.Code);
    }

    // A card's page

    void OpenCardInfo(UICardItemWidget card)
    {
        if (card.Data is not { } data || window.Mode is var mode && mode == DeckMode.None)
            return;
        window.DestroyTutorialBuilderTool();
        var isRequest = window.ToolOpenMode == OpenMode.DonateRequest;
        window.Open(new CardInfoTool(window.View, data.Code, RulesContext.Client.Cards.GetCardLevelFromOurWorld(data.Code),
            useChangeCardAction: () => Use(card, data),
            upgradeCardAction: done =>
            {
                ShowRaised(card, mode);
                callers.TellUpgraded(window, data);
                done(true);
            },
            useButton: data.State == CardItemWidgetState.Locked ? UseButton.None : mode == DeckMode.DeckModeMainCards ? UseButton.Change : UseButton.Use,
            showUseUpgradeButtons: UIFormCardInfo.ButtonsVisibility.All,
            customUseButtonText: isRequest ? GlobalConstants.FormSquadsConstants.Choose : null,
            useButtonIsGrayscaled: isRequest && data.State == CardItemWidgetState.Grayscaled));
    }

    void Use(UICardItemWidget card, CardItem data)
    {
        if (window.ToolOpenMode == OpenMode.DonateRequest)
            AskFor(data);
        else if (window.ToolOpenMode == OpenMode.AvailableCardsChooseCardForPosition)
            callers.TellCardForPosition(window, card);
        else if (window.Mode == DeckMode.DeckModeMainCards)
            ChooseCardFor(data);
        else if (cardItemToChange != null)
            PutIntoDeck(card);
        else
            AskForPlace(card);
    }

    void ShowRaised(UICardItemWidget card, DeckMode mode)
    {
        if (card.Data is not { } data)
            return;
        PresetManager.Instance.RefreshCardItem(data);
        data.State = CardsDeckHelper.GetCardItemVisualData(mode, data);
        card.Refresh(data, forceRefreshAll: false);
        window.Flights?.RefreshItem(data);
    }
}
