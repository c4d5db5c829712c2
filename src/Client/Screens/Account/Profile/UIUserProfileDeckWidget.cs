/*
 * Spreads one player's data over the page: plain texts are set here, while the deck, level and
 * figures go to widgets of their own. Whether the player is ours decides which buttons and rows
 * appear. Clicks leave through static events, which the surrounding widget picks up.
 */
using Vantorel.Engine;
using UserProfileData = Vantorel.UserProfileHelper.UserProfileData;

namespace Vantorel;

/// <summary>All that is known of a player, on one page: who they are, what they have won, their deck and their lights.</summary>
public sealed class UIUserProfileDeckWidget : UIScrollItem<UserProfileData>
{
    /// <summary>Seconds for which somebody is not away yet.</summary>
    const int Moment = 60;

    public WzText playerName = null!, fameCounter = null!, squadName = null!;

    /// <summary>The Captain that sails with the deck.</summary>
    public Image Portrait = null!;
    public SceneObject lastActivityLayout = null!;
    public UIProfileProperty LastActivityProperty = null!;
    public UISelectableItem ChangeNameButton = null!, squadButton = null!, inviteToSquadButton = null!;
    public SceneObject NoSquadIcon = null!;
    public UIBadgeWidget Badge = null!;
    public UIProfileSectionWidget Section = null!;
    public UIProfileCardsDeckWidget Deck = null!;
    public UIProfileLevelWidget Level = null!;

    /// <summary>Carries the squad's number.</summary>
    public static readonly UIAction<int> OnSquadClickedEvent = new();
    public static readonly UIAction<UIUserProfileDeckWidget> OnInviteToSquadClickedEvent = new(), OnChangeNameEvent = new();

    // Called by the buttons

    public void SquadClicked() => InvokeUIAction(OnSquadClickedEvent, Data!.SquadInfo!.id);

    public void InviteToSquadClicked() => InvokeUIAction(OnInviteToSquadClickedEvent, this);

    public void ChangeNameClicked() => InvokeUIAction(OnChangeNameEvent, this);

    /// <summary>For a page that was opened from that very squad.</summary>
    public void DisableSquadButton() => squadButton.SetUsable(false);

    protected override void Show(UserProfileData data)
    {
        // Goes by the name alone, and an empty name is never ours.
        var isOurs = UserProfileHelper.IsOurs(data.player_name, null);
        playerName.text = data.GetDisplayUserName();
        fameCounter.text = L10N.ToDigitNumber(data.fame);
        // Only a missing deck gives the base torso. A deck without a card in that place gives code
        // 0, and the portrait hides if no picture is set for it.
        var torso = data.deck?.GetValueOrDefault(DeckStructure.TorsoPos).Code ?? DeckStructure.BaseCodeTorso;
        Portrait.Object.Active = FormUtility.SetImageFromAtlas(Portrait, StringUtils.TextForm(torso));
        ChangeNameButton.SetActive(isOurs && !PlatformHelper.IsWsaPlayer && LibModel.Instance.Session.CanChangeName);
        // A squad with id 0 becomes null here, so that ShowSquad has just one case of "no squad"
        // to test.
        ShowSquad(data.SquadInfo is { id: not 0 } squad ? squad : null);
        // Activity 59 seconds ago still counts as here, 60 seconds ago as away.
        var isHere = RulesContext.Client.ServerTimeSec - data.lastActivity < Moment;
        lastActivityLayout.Active = !isOurs && !isHere;
        if (lastActivityLayout.Active)
            LastActivityProperty.RefreshBase(new ProfilePropertyData(GlobalConstants.FormProfileConstants.LastActivity, $"#@{data.lastActivity}##"));
        // Further sections in the list are not shown.
        Section.RefreshBase(data.sections.FirstOrDefault());
        Deck.Refresh(data.deck, isOurs);
        Level.Refresh(data.level);
    }

    void ShowSquad(SyncData.SquadBasicInfo? squad)
    {
        squadName.text = squad?.name ?? GlobalConstants.BattleLogConstants.NoSquad;
        squadButton.SetActive(squad != null);
        // Set anew on each refresh, so DisableSquadButton has to be called after Show, not before.
        squadButton.SetUsable(squad != null);
        Badge.InitWithSquad(squad);
        Badge.SetScale(RulesContext.Client.Config.Constants.badge_scroll_scale);
        // Stands in for the badge also when there is a squad but it has none.
        NoSquadIcon.Active = squad?.badge == null;
        var ours = LibModel.Instance.Squad;
        // Inviting needs a player without a squad and us as commander of ours.
        inviteToSquadButton.SetActive(Feature.IsItStage() && ShareHelper.IsAvailable && squad == null
            && ours is { IsInSquad: true, OurSquadBasicInfo.role: (int)SquadMemberRole.commander });
    }
}
