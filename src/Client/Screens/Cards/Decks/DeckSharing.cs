/*
 * Ask opens a popup at the marker and wires its two answers: a chosen deck goes to Copy, the squad
 * button to SendToSquad. Both close the popup first, then report the result as a message on the
 * tool. Decks count from 1 here and in the PresetManager calls, but from 0 inside the popup, so
 * Ask converts in both directions.
 */
using Vantorel.Engine;
using DeckTexts = Vantorel.GlobalConstants.FormUniversalConstants;

namespace Vorrak;

/// <summary>Copies a deck over another one, or shows it to the squad: the player is asked in a bubble at the button.</summary>
static class DeckSharing
{
    /// <param name="marker">At what the bubble points.</param>
    /// <param name="pivot">Where its arrow stands.</param>
    /// <param name="copied">Called when one deck has become another.</param>
    public static void Ask(ToolBase tool, PresetPosition deck, UIRect marker, float pivot, Action copied)
    {
        var presets = PresetManager.Instance;
        // A deck with an empty place is turned away before the popup opens, so neither copying nor
        // sending starts from it.
        if (presets.ContainsEmptyCards(presets.GetTechsForPresetNew((int)deck)))
        {
            tool.ShowMessage(DeckTexts.DeckIsNotFullCopyError, MessageDetailsType.Critical);
            return;
        }
        // Lets the last callback below reach the content; null until the setup callback has run.
        UIChoosePresetPopupContent? asked = null;
        tool.ShowUniversalPopup<UIChoosePresetPopupContent>(content =>
        {
            asked = content;
            var canSail = CardsDeckHelper.SetCurrentDeckPresetInModel(tool, dryModeOnly: true, deck, showMessage: false);
            content.SetupButtons(presets.GetAvailablePresetsCount(), (int)deck - 1, canSail);
            content.ItemChosenEvent.Subscribe(index =>
            {
                // The index counts from 0: index 2 copies onto deck 3.
                Close(tool, content);
                Copy(tool, deck, index + 1, copied);
            });
            content.SendToSquadClickedEvent.Subscribe(() =>
            {
                Close(tool, content);
                SendToSquad(tool, deck);
            });
        }, UIUniversalPopupWidget.ArrowPosition.bottom, marker, pivot, _ => asked?.Clear());
    }

    static void Close(ToolBase tool, UIChoosePresetPopupContent content)
    {
        content.Clear();
        tool.HideUniversalPopup();
    }

    static void Copy(ToolBase tool, PresetPosition deck, int to, Action copied)
    {
        var error = PresetManager.Instance.CopyDeckFromTo((int)deck, to);
        // The returned text decides: an error is shown, and copied is not called.
        if (error != "")
        {
            tool.ShowMessage(error, MessageDetailsType.Critical);
            return;
        }
        copied();
        tool.ShowMessage(DeckTexts.DeckCopySuccess);
    }

    static void SendToSquad(ToolBase tool, PresetPosition deck)
    {
        if (!LibModel.Instance.Squad.IsInSquad)
        {
            tool.ShowMessage(GlobalConstants.FormSquadsConstants.NotInSquadMessage, MessageDetailsType.Critical);
            return;
        }
        var presets = PresetManager.Instance;
        // The forChat cards are what is sent; the plain ones only feed the average.
        var sent = Network.Connection.SendCardsPreset(new()
        {
            AverageCost = PresetManager.GetAvarageCost([.. presets.GetTechsForPresetNew((int)deck).Values.Select(presets.GetCardItem)]),
            Cards = presets.GetTechsForPresetNew((int)deck, forChat: true).ToDictionary(),
        });
        if (sent)
            tool.ShowMessage(DeckTexts.PresetSentSuccess);
        else
            tool.ShowMessage(GlobalConstants.DialogStrings.NoConnection, MessageDetailsType.Critical);
    }
}
