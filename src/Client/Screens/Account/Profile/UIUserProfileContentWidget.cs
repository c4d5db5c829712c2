/*
 * Passes a player's data on to the page in its deck, then has the pane show it in full. What is
 * clicked on that page comes in through static events, and this widget raises it again as events
 * of its own instance.
 */
using UserProfileData = Vantorel.UserProfileHelper.UserProfileData;

namespace Vantorel;

/// <summary>A player's papers, in the window that shows them.</summary>
public sealed class UIUserProfileContentWidget : UIScrollItem<UserProfileData>
{
    public readonly UIAction<CardData> CardClickEvent = new();
    public readonly UIAction<int> SquadClickEvent = new();
    public readonly UIAction InviteToSquadEvent = new(), ChangeNameEvent = new();

    public UIPane Pane = null!;
    public UIDeck deck = null!;

    /// <summary>
    /// Does nothing if the deck holds another kind of widget. Refilling the page undoes it.
    /// </summary>
    public void DisableSquadButton() => (deck.Widget as UIUserProfileDeckWidget)?.DisableSquadButton();

    protected override void Show(UserProfileData data)
    {
        deck.Refresh(data);
        Pane.ShowFull();
    }

    protected override void OnCreated()
    {
        PassOn(UIUserProfileDeckWidget.OnSquadClickedEvent, SquadClickEvent);
        Subscribe(UIUserProfileDeckWidget.OnInviteToSquadClickedEvent, _ => InvokeUIAction(InviteToSquadEvent));
        Subscribe(UIUserProfileDeckWidget.OnChangeNameEvent, _ => InvokeUIAction(ChangeNameEvent));
        // The tile sends itself; only its card goes on.
        Subscribe(UIProfileCardWidget.OnCardClickEvent, card => InvokeUIAction(CardClickEvent, card.Data));
    }
}
