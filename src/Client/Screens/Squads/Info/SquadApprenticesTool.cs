/*
 * Runs the page of join requests for the player's squad. The constructor wires the page's buttons
 * and asks for the squad's data; Initialize listens for loaded data and for users coming and
 * going, and each of these draws the list again through RefreshSquadContent. Single requests are
 * answered from a row's menu, all together by the page's two buttons, both with the same two
 * commands that take a list of names.
 */
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>The Stowaways: who waits at the door of the player's squad, to be let in or declined.</summary>
public sealed class SquadApprenticesTool : SquadPageTool
{
    public SquadApprenticesTool(MapView? view, UIFormProxy proxy) : base(view, proxy) => HasPage<UISquadInfoContentWidget>((page, window) =>
    {
        window.SetFormTitle(L10N.Format(Words.RequestsToJoinFormat, [WzText.AsTyped(Squad.OurSquadBasicInfo?.name)]));
        Subscribe(page.MemberMenuClickEvent, OpenMenu);
        Subscribe(page.MenuClickEvent, () => new SquadMenu(this).Open(page.MenuPopupPosition));
        // The names are gathered at the press and not when the page is built, so those who knocked
        // meanwhile are answered too.
        Subscribe(page.AcceptAllEvent, () => ExecuteAction(new SquadAcceptInviteAction(Rules, NamesAtDoor()), showMessage: false));
        Subscribe(page.RejectAllEvent, () => ExecuteAction(new SquadRejectInviteAction(Rules, NamesAtDoor()), showMessage: false));
        page.SetupForLoading();
        Fetch(page.Pane, () => SquadDataLoaderHelper.get.GetSquadInfo(Squad.squadId, force: false, our: false));
    });

    static RulesContext Rules => RulesContext.Client;
    static SquadCache Squad => Rules.Model.Squad;

    public override void Initialize()
    {
        var server = Network.Connection;
        Subscribe(SquadDataLoaderHelper.get.OurSquadDataLoadingComplete, RefreshSquadContent);
        Subscribe(server.onUserEnter, MembersChanged);
        Subscribe(server.onUserLeave, MembersChanged);
    }

    void MembersChanged(string user) => RefreshSquadContent();

    void RefreshSquadContent() => GetInvariantContentObject<UISquadInfoContentWidget>((page, _) =>
    {
        // Until the squad's data is there, the page stays as SetupForLoading left it.
        if (Squad.OurSquadInfo is not { } ours)
            return;
        // Goes before the drawing, so that the rows are made from members whose status has been
        // brought up to date.
        SquadDataLoaderHelper.UpdateSquadMembersStatus(ours.members);
        page?.Refresh(ours, UISquadInfoContentWidget.JOIN_REQUESTS_TAB_INDEX);
    });

    // The list may be drawn anew while the menu is open.
    void OpenMenu(UISquadMemberItemWidget row)
    {
        // The commands know members by name alone, so a member without one gets no menu. Name and
        // member are taken out here, and the entries don't ask the row again.
        if (row.Data?.Member is not { name: { } name } member)
            return;
        ShowUniversalPopup<UIPopupMenuContentWidget>(menu =>
        {
            menu.ButtonsWidth = MemberMenu.MENU_BUTTON_WIDTH;
            menu.RegisterMenuItem(GlobalConstants.FormProfileConstants.ProfileText, Then(() => MemberMenu.ShowProfile(this, member)));
            menu.RegisterMenuItem_Accept(Words.AcceptText, Then(() => ExecuteAction(new SquadAcceptInviteAction(Rules, [name]), showMessage: true)));
            menu.RegisterMenuItem_Warning(Words.RejectText, Then(() => ExecuteAction(new SquadRejectInviteAction(Rules, [name]), showMessage: true)));
        }, UIUniversalPopupWidget.ArrowPosition.right, row.MenuButtonPopupPosition);

        Action<UIPopupMenuButton> Then(Action act) => _ => HideUniversalPopup(_ => act());
    }

    /// <summary>
    /// Apprentices are those who wait. Without loaded members the list is empty; the page also
    /// disables both buttons when nobody waits.
    /// </summary>
    static List<string> NamesAtDoor() =>
        [.. (Squad.OurSquadInfo?.members ?? []).Where(member => member.type == (int)SquadMemberRole.apprentice).Select(member => member.name ?? "")];
}
