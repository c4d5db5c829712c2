/*
 * Fills the bubble menu for the player's own squad, entry by entry, from rank, feature switches
 * and the state of the squad. Open builds the fixed entries and lets AddModes append those that
 * the Lua scripts supply; leaving comes last. Each entry is wrapped by Then, which hides the
 * bubble before it acts, and screens are opened through Show.
 */
using Vantorel.Engine;
using Vorrak;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>What players may do in their own squad, by their rank. The pages of the members and of the chat both open it.</summary>
static class OwnSquadMenu
{
    static RulesContext Rules => RulesContext.Client;
    static SquadCache Squad => Rules.Model.Squad;

    public static void Open(ToolBase page, UIRect at) => page.ShowUniversalPopup<UIPopupMenuContentWidget>(menu =>
    {
        // Both the basic and the full info are needed; while either is missing, the bubble gets no
        // entries.
        if (Squad is not { OurSquadBasicInfo: { } ours, OurSquadInfo: { } squad })
            return;
        var role = (SquadMemberRole)ours.role;
        menu.ButtonsWidth = MemberMenu.MENU_BUTTON_WIDTH;
        menu.RegisterMenuItem(Words.InfoText, Then(page, () => Show(page, new EditOrViewSquadTool(page.View, squad.id))));
        if (Feature.CommunicationsAvailable && SquadMembersHelper.CanMessageToSquad(role))
        {
            // Shared by both looks of the entry: the grey one can be pressed too, and Write then
            // shows the cooldown.
            var write = Then(page, () => MemberMenu.Write(page, ""));
            if (Squad.CommanderSquadMessageAvailable(""))
                menu.RegisterMenuItem(Words.Message, write);
            else
                menu.RegisterMenuItem_Grayscale(Words.Message, write);
        }
        // Needs a free place, and either a rank that may invite or an open squad. With a limit of
        // 50, the entry is there at 49 members and gone at 50.
        if (Feature.CommunicationsAvailable && Feature.InviteToSquadEnabled && squad.members_count < Rules.Config.Constants.squad_max_members
            && (SquadMembersHelper.CanInviteToSquad(role) || squad.type == (int)SquadType.open))
            menu.RegisterMenuItem(Words.Invite, Then(page, () => Show(page, new InviteToSquadTool(page.View))));
        // A missing list of members fails the pattern just as a squad of one does.
        if (Feature.MultiplayerSessionsIsAvailable && Feature.FriendlyBattles && squad.members is { Length: > 1 })
            AddModes(page, menu);
        menu.RegisterMenuItem_Warning(Words.LeaveText, Then(page, () => SquadDoor.Leave(page, squad)));
    }, UIUniversalPopupWidget.ArrowPosition.right, at);

    // The scripts know which friendly evenings there are, and what each calls on the screen.
    static void AddModes(ToolBase page, UIPopupMenuContentWidget menu)
    {
        if (!Rules.Lua.HasFunction(SquadChatHelper.SQUAD_FRIEDLY_MODES_FUNC))
            return;
        // The key gives the label; the map names the method to call and is also passed to it
        // whole. Values that are no map are skipped.
        foreach (var (key, value) in Rules.Lua.CallLuaFunctionFillResult(SquadChatHelper.SQUAD_FRIEDLY_MODES_FUNC))
            if (value is JsonMap mode)
                menu.RegisterMenuItem_Accept(L10N.GetLocalizedL10NInfo(key), Then(page, () => page.InvokeMethod(mode.Get("func", ""), mode)));
    }

    static Action<UIPopupMenuButton> Then(ToolBase page, Action act) => _ => page.HideUniversalPopup(_ => act());

    static void Show(ToolBase page, ToolBase screen)
    {
        screen.SetupTool();
        page.AddChildTool(screen);
    }
}
