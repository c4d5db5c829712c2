using Vantorel.Engine;
using static Vantorel.GlobalConstants.FormProfileConstants;

namespace Vantorel;

/// <summary>
/// The papers of one player: who they are, what they have won, and with which deck. The player's own papers have the post behind a second tab.
/// </summary>
public sealed class UserProfileTool : ToolBase
{
    public const int ProfileTabIndex = 0, InboxTabIndex = 1;

    /// <summary>The tab that the player has opened last in the own papers.</summary>
    static readonly Remembered<int> openTab = new(ProfileTabIndex);

    readonly string? _userName, _userUid;
    InboxTab? inbox;

    /// <param name="userUid">The number by which lists know a player; not needed with a name.</param>
    public UserProfileTool(MapView? view, string? userName, string? userUid) : base(view)
    {
        (_userName, _userUid) = (userName, userUid);
        var isOurs = UserProfileHelper.IsOurs(userName, userUid);
        if (!isOurs)
            openTab.Value = ProfileTabIndex;
        var look = new UWData
        {
            ShowNeonBorder = true,
            TabButtons = isOurs ? [new() { Text = ProfileText, Sound = SoundTags.Switcher }, new() { Text = InboxText, Sound = SoundTags.Switcher }] : null,
        };
        HasWindow<UIUserProfileContentWidget>(look, (papers, window) =>
        {
            window.SetFormTitle(FormTitle);
            Subscribe(papers.CardClickEvent, ShowCard);
            Subscribe(papers.SquadClickEvent, OpenSquad);
            Subscribe(papers.InviteToSquadEvent, () => Open(new InviteToSquadTool(View)));
            Subscribe(papers.ChangeNameEvent, () => Open(new LoginInputTool(View, rename: true)));
            Subscribe(papers, UIProfileCardsDeckWidget.CopyDeckEvent, deck => DeckCopying.Ask(this, deck));
            Subscribe(papers.Pane.TryAgainEvent, () => Request(papers));
            Request(papers);
            if (!isOurs || window.Contents.Get<UIInboxContentWidget>() is not { } letters)
                return;
            if (Feature.CommunicationsAvailable)
                inbox = new(this, window, letters);
            else
                letters.HideInboxAndShowXboxLiveUnavailableInfo();
            Subscribe(window.TabButtonClickedEvent, tab =>
            {
                if (tab == InboxTabIndex || this.OpenLoginCheck(static bridge => bridge.Doors.PlayerNameClickHandler()))
                    OpenTab(window, openTab.Value = tab);
            });
            OpenTab(window, BeginsWithLetters ? InboxTabIndex : openTab.Value);
        });
    }

    /// <summary>The papers were opened from the page of that player's squad, which therefore doesn't open once more.</summary>
    public bool SquadIsBehind { get; init; }

    /// <summary>The own papers open at the letters, whichever tab was open last.</summary>
    public bool BeginsWithLetters { get; init; }

    /// <summary>Whether a player's papers may be opened here.</summary>
    public static bool CheckUserProfileToolAvailable(string? userName, bool showErrorMessage) => true;

    public override void Initialize()
    {
        var letters = LibModel.Instance.Inbox;
        Subscribe(() => letters.InboxMessageAdded += InboxMessageAddedHandler, () => letters.InboxMessageAdded -= InboxMessageAddedHandler);
        Subscribe(SocialAPI.get.fbFriendsGotEvent, FriendsGotHandler);
    }

    void OpenTab(UIFormUniversal window, int tab)
    {
        window.TabIndex = tab;
        if (tab == InboxTabIndex)
        {
            window.Contents.Switch<UIInboxContentWidget>();
            window.SetFormTitle(InboxText);
            inbox?.Open();
        }
        else
        {
            window.Contents.Switch<UIUserProfileContentWidget>();
            window.SetFormTitle(FormTitle);
        }
    }

    void Request(UIUserProfileContentWidget papers)
    {
        papers.Pane.AwaitAnswer();
        UserProfileHelper.RequestUserProfile(_userName, _userUid).Then(data => Show(papers, data), () => Fail(papers));
    }

    void Show(UIUserProfileContentWidget papers, UserProfileHelper.UserProfileData? data)
    {
        if (IsDestroying || !papers.Alive())
            return;
        if (data == null)
            papers.Pane.ShowEmpty(NobodyKnown);
        else
            papers.RefreshBase(data);
        if (SquadIsBehind)
            papers.DisableSquadButton();
    }

    void Fail(UIUserProfileContentWidget papers)
    {
        if (!IsDestroying && papers.Alive())
            papers.Pane.ShowFailed();
    }

    void InboxMessageAddedHandler() => inbox?.InboxMessageAddedHandler();

    void FriendsGotHandler() => inbox?.RebindFriends();

    void ShowCard(CardData card)
    {
        if (RulesContext.Client.Cards.GetCardItem(card.Code, card.Level) is { } config && !InfoAboutArenaTool.IsStillFarAway(config))
            Open(new CardInfoTool(View, card.Code, card.Level, dontShowProgress: true));
    }

    void OpenSquad(int squad) => SquadTool.Open(this, squad);
}
