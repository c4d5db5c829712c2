using Vantorel.Engine;
using DeckTexts = Vantorel.GlobalConstants.FormUniversalConstants;

namespace Vantorel;

/// <summary>Copies another player's deck over one of the player's own, or says why that can't be.</summary>
static class DeckCopying
{
    public static void Ask(ToolBase tool, UIProfileCardsDeckWidget sender)
    {
        if (sender.Data is not { } deck)
            return;
        if (CardData.HasEmptyCards(deck))
            tool.ShowMessage(DeckTexts.DeckIsNotFullCopyError, MessageDetailsType.Critical);
        else if (CardData.HaveAllCardsInActiveDeck(RulesContext.Client, deck, out var missing))
            AskForPreset(tool, sender.CopyDeckPopupMarker, CreateCardsDataToCopy(deck));
        else
            ShowClosedMessage(tool, missing.Code);
    }

    /// <param name="deck">Codes of cards that the player has, by the places that <see cref="SyncData.CardsPreset"/> lists.</param>
    /// <param name="pivot">Where the arrow of the bubble stands.</param>
    public static void AskForPreset(ToolBase tool, UIRect marker, Deck deck, float pivot = 0.5f)
    {
        UIChoosePresetPopupContent? asked = null;
        tool.ShowUniversalPopup<UIChoosePresetPopupContent>(content =>
        {
            asked = content;
            content.SetupButtons(PresetManager.Instance.GetAvailablePresetsCount(), currentPreset: -1, showSendToSquadButton: false);
            content.ItemChosenEvent.Subscribe(index =>
            {
                content.Clear();
                tool.HideUniversalPopup();
                Copy(tool, deck, index + 1);
            });
        }, UIUniversalPopupWidget.ArrowPosition.bottom, marker, pivot, _ => asked?.Clear());
    }

    static void Copy(ToolBase tool, Deck deck, int preset)
    {
        var error = PresetManager.Instance.CopyDeckFromTo((int)PresetPosition.first, preset, deck);
        if (error == "")
            tool.ShowMessage(DeckTexts.DeckCopySuccess);
        else
            tool.ShowMessage(error, MessageDetailsType.Critical);
    }

    /// <summary>The deck as the command wants it: the places of cards are called "c1" to "c8" there.</summary>
    static Deck CreateCardsDataToCopy(IReadOnlyDictionary<string, CardData> deck)
    {
        var cards = new Deck();
        foreach (var place in DeckStructure.Deck)
            cards[DeckStructure.IsItHeroCard(place) ? place : "c" + place] = deck.GetValueOrDefault(place).Code;
        return cards;
    }

    /// <summary>Tells the player which card they have yet to find, and where.</summary>
    public static void ShowClosedMessage(ToolBase tool, int code)
    {
        var rules = RulesContext.Client;
        if (rules.Cards.GetCardItem(code, 1) is not { } card)
            return;
        var text = L10N.Format(GlobalConstants.DialogStrings.CardIsToBeDiscovered, [L10N.GetCardName($"{code}", "")]);
        if (rules.Cards.IsUnavailableForOurCurrentArena(card) && rules.Config.GetVorrakArena($"{card.Arena}") is { } arena)
            text += "\n" + L10N.Format(GlobalConstants.DialogStrings.AvailableForArenaFormat, [L10N.GetArenaName($"{card.Arena}", arena.Get("Name", ""))]);
        tool.ShowMessage(text, MessageDetailsType.Critical);
    }
}
