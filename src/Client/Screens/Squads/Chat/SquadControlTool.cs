/*
 * Ties the squad chat to its page, its menu and the server's events. The constructor registers a
 * callback that gets the panel and window, sets the panel up, subscribes to its clicks and hands
 * it to the shared chat object. Initialize then subscribes to news from the chat, the connection,
 * the league and the map view. Such news can find no panel or ask button, so the handlers reach
 * both through null checks.
 */
using Squads = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>The chat tab of the squad's window.</summary>
public sealed class SquadControlTool : SquadPageTool
{
    readonly SquadChatPanel chat;
    AskButton? asking;

    public SquadControlTool(MapView? view, UIFormProxy proxy) : base(view, proxy)
    {
        chat = new(this);
        // The redraw is a lambda, so the list is looked up when an action asks for it.
        var (menu, actions) = (new SquadMenu(this), new ChatMessageActions(this, () => chat.Lines.UpdateChatScrollList(dontCheckSpinner: false)));
        HasPage<UISquadControlContentWidget>((panel, window) =>
        {
            window.SetFormTitle(Squads.ChatOfSquad);
            panel.CurrentMode = UISquadControlContentWidget.Mode.SquadControl;
            panel.ChatFilter = [];
            panel.ShowHideBottomText(false);
            panel.ShowHideChat(Feature.CommunicationsAvailable);
            Subscribe(panel.MenuClickEvent, () => menu.Open(panel.MenuPopupPosition));
            Follow(panel, actions);
            asking = new(this, panel);
            asking.Follow();
            // Comes after mode, filter and click handlers are set, because opening shows the
            // loading state and requests the squad's data.
            chat.Open(panel);
        });
    }

    public override void Initialize()
    {
        chat.Listen();
        var server = Network.Connection;
        Subscribe(server.onUserEnter, ShowWhoIsHere);
        Subscribe(server.onUserLeave, ShowWhoIsHere);
        Subscribe(LeagueHelper.LeagueInfoLoadedEvent, ShowLeague);
        // Without a map view, no online update reaches the ask button from here.
        if (View is { } view)
            Subscribe(view.OnlineUpdatedForUid, OwnRecordChanged);
        new VorrakRefreshDonateLimitAction(RulesContext.Client).ExecuteAction(showMessage: false);
    }

    void Follow(UISquadControlContentWidget panel, ChatMessageActions actions)
    {
        Subscribe(panel.ReplayClickedEvent, actions.PlayReplay);
        Subscribe(panel.ReplayInfoClickedEvent, row =>
        {
            // A row raising this event must carry a replay part; the null-forgiving mark checks
            // nothing.
            var replay = row.Part<ChatReplayPart>()!;
            actions.ShowReplayInfo(row.ChatMessage!, replay.AboveInfo, replay.BelowInfo);
        });
        Subscribe(panel.OnChatWidgetLeftProfileEvent, row => actions.ShowSenderMenu(row.ChatMessage!, row.Part<ChatReplayPart>()!.Left.Popup));
        Subscribe(panel.OnChatWidgetRightProfileEvent, row => actions.ShowOpponentMenu(row.ChatMessage!, row.Part<ChatReplayPart>()!.Right.Popup));
        Subscribe(panel.OnChatWidgetFriendlyBattleClickedEvent, row => actions.EnterFriendlyBattle(row.ChatMessage!));
        Subscribe(panel.OnChatWidgetCopyCardsPresetEvent, row => actions.CopyDeck(row.Data!, row.Part<ChatDeckPart>()!.CardsPresetPopupMarker));
        Subscribe(panel.OnChatPresetCardWidgetClickedEvent, actions.OpenCard);
    }

    void ShowWhoIsHere(string user) => chat.Panel?.Refresh();

    /// <summary>
    /// Updates may concern any player; only the one whose uid equals our own user name refreshes
    /// the button.
    /// </summary>
    void OwnRecordChanged(string uid)
    {
        if (uid == RulesContext.Client.User.userName)
            asking?.Refresh();
    }

    void ShowLeague() => chat.Panel?.UpdateLeagueInfo();
}
