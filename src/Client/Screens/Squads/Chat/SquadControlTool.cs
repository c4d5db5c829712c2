using Vorrak;
using Squads = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>The chat tab of the squad's window. The window belongs to the screen that opens the tab.</summary>
public sealed class SquadControlTool : ToolBase
{
    readonly UIFormProxy _proxy;
    readonly SquadChatPanel chat;
    readonly SquadMessageActions actions;

    public SquadControlTool(MapView? view, UIFormProxy proxy) : base(view)
    {
        _proxy = proxy;
        (chat, actions) = (new(this), new(this));
    }

    public override void AddAllForms()
    {
        AddFormProxy(_proxy);
        GetInvariantContentObject<UISquadControlContentWidget>((panel, window) =>
        {
            if (panel == null || window == null)
                return;
            window.SetFormTitle(Squads.ChatOfSquad);
            window.Contents.Switch<UISquadControlContentWidget>();
            panel.CurrentMode = UISquadControlContentWidget.Mode.SquadControl;
            panel.ShowHideChat(Feature.CommunicationsAvailable);
            Subscribe(panel.MenuClickEvent, () => SquadMenu.Open(panel));
            Subscribe(panel.DonateRequestEvent, Ask);
            actions.Follow(panel);
            chat.Open(panel);
        });
    }

    // The window stays when the tab goes.
    public override void RemoveAllForms() { }

    public override void Initialize()
    {
        chat.Listen();
        Network.Connection.onUserEnter += ShowWhoIsHere;
        Network.Connection.onUserLeave += ShowWhoIsHere;
        LeagueHelper.LeagueInfoLoadedEvent += ShowLeague;
    }

    public override void UnsubscribeToEvents()
    {
        chat.Stop();
        Network.Connection.onUserEnter -= ShowWhoIsHere;
        Network.Connection.onUserLeave -= ShowWhoIsHere;
        LeagueHelper.LeagueInfoLoadedEvent -= ShowLeague;
    }

    public override void Destroy(bool stopAllJobs = false)
    {
        // A replay that was on its way to begin may still hold it.
        App.get.UnlockInterface();
        base.Destroy(stopAllJobs);
    }

    /// <summary>The player wants to ask the squad for a card.</summary>
    static void Ask() => NotYet.Say("Nobody can ask for cards");

    void ShowWhoIsHere(string user) => chat.Panel?.Refresh();

    void ShowLeague() => chat.Panel?.UpdateLeagueInfo();
}
