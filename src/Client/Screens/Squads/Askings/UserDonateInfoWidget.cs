/*
 * Fills one row from its data: a card code of 1 or more selects the card's layout, anything else
 * the member's, so just one of the two is active. A press on the row's info goes out through a
 * static event that all rows share, and the widget passed along tells the listener which row it
 * was.
 */
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Shows a member who has sent cards, or the card itself.</summary>
public sealed class UserDonateInfoWidget : UIScrollItem<UserDonateInfoData>
{
    public SceneObject CardLayout = null!, PlayerLayout = null!;
    public UICardItemWidget CardInfo = null!;
    public WzText CardLayoutLabel = null!, PlayerName = null!, FameCounter = null!, LevelCounter = null!, MemberRole = null!;
    public WzText SupportText = null!, SupportCounter = null!;
    public UIRect MenuButtonPopupPosition = null!;

    /// <summary>The player wants to know more about the member.</summary>
    public static readonly UIAction<UserDonateInfoWidget> OnInfoEvent = new();

    public void OnInfoClickedHandler() => InvokeUIAction(OnInfoEvent, this);

    protected override void Show(UserDonateInfoData data)
    {
        var isCard = data.CardCode >= 1;
        (CardLayout.Active, PlayerLayout.Active) = (isCard, !isCard);
        // With a card code of 0 and no member, neither branch runs: the player layout is active
        // and its texts stay as they were.
        if (isCard)
        {
            var card = PresetManager.Instance.GetCardItem(data.CardCode);
            (card.State, card.Mode) = (CardItemWidgetState.IsInDeck, CardItem.VisualMode.Compact);
            CardInfo.Refresh(card, forceRefreshAll: false);
            CardLayoutLabel.text = Words.UsersDonateInfoLabel;
        }
        else if (data.member is { } member)
        {
            var role = (SquadMemberRole)member.type;
            PlayerName.text = member.GetDisplayUserName() ?? "";
            LevelCounter.text = $"{member.level}";
            (SupportText.text, SupportCounter.text) = (Words.SupportRankText, $"{data.count}");
            // Set both ways on each call, so that the label comes back when a widget that showed
            // an apprentice is given a member of another role.
            MemberRole.Object.Active = role != SquadMemberRole.apprentice;
            MemberRole.text = L10N.GetLocalizedEnumTypeValueSquadMemberRole(role);
            FameCounter.text = $"{L10N.ToDigitNumber(member.fame)} <sprite name=fame>";
        }
    }
}
