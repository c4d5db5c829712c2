/*
 * Fills a chat row with a shared deck: sender, average cost, hero, cards and the button to copy
 * it. Show does it all from the message and from what the row knows of the player's cards.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A member shows a deck. Cards that the player has not found yet are grey, and then the deck can't be copied.</summary>
public sealed class ChatDeckPart : ChatPart
{
    public UIChatSenderWidget Sender = null!;
    public WzText CardsPresetMessage = null!, CardsPresetAvarageCost = null!;
    public UIHeroIconWidget CardsPresetHeroIcon = null!;
    public List<UIChatPresetCardWidget> CardsPresetItems = [];
    public UISelectableItem CardsPresetApplyButton = null!;

    /// <summary>Where the player chooses the deck to copy it into.</summary>
    public UIRect CardsPresetPopupMarker = null!;

    public override void Show(ChatRow row)
    {
        var message = row.Message;
        // Leaves before anything is touched, so the widgets keep what they had.
        if (message.Preset is not { Cards: { } cards } deck)
        {
            wzLog.Error(this, "A shown deck has no cards.");
            return;
        }
        Sender.ShowMember(message);
        CardsPresetMessage.text = GlobalConstants.FormSquadsConstants.WatchMyCardPreset;
        CardsPresetAvarageCost.text = L10N.Format(GlobalConstants.FormUniversalConstants.AverageCostFormatText, [L10N.ToDigitNumber(deck.AverageCost)]);
        CardsPresetApplyButton.SetActive(!message.IsItOurs(Rules));
        // One failed condition is enough for grey; on the player's own deck the button is hidden
        // altogether.
        CardsPresetApplyButton.SetGrayScale(!(row.HaveAllCards && row.ShareContentAvailable && PresetManager.Instance.CanCopyDeckFromTo(new(cards))));
        var (torso, left, right) = Deck.HeroOf(cards);
        CardsPresetHeroIcon.Refresh([torso, left, right], message,
            (picture, accept) => accept(picture.CheckSenderObject(message)));
        // Steps through cards, widgets and availability together. Cards beyond the widgets are
        // dropped, and a missing availability entry counts as the default.
        var place = 0;
        foreach (var code in cards.Values.Take(CardsPresetItems.Count))
            CardsPresetItems[place].Refresh(code, row.CardsAvailability.ElementAtOrDefault(place++));
    }
}
