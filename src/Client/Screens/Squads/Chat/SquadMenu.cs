using Vantorel.Engine;
using Squads = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>What players may do in their squad, by their rank. The pages of the chat, the members and the door all open it.</summary>
sealed class SquadMenu(ToolBase tool)
{
    static RulesContext Rules => RulesContext.Client;
    static SquadCache Squad => Rules.Model.Squad;

    public void Open(UIRect marker) => tool.ShowUniversalPopup<UIPopupMenuContentWidget>(menu =>
    {
        menu.ButtonsWidth = MemberMenu.MENU_BUTTON_WIDTH;
        menu.RegisterMenuItem(Squads.InfoText, After(ShowPapers));
        var role = (SquadMemberRole)(Squad.OurSquadBasicInfo?.role ?? (int)SquadMemberRole.apprentice);
        if (Feature.CommunicationsAvailable && SquadMembersHelper.CanMessageToSquad(role))
            // Grey can be clicked, too, and says when the next letter may go.
            if (Squad.CommanderSquadMessageAvailable(""))
                menu.RegisterMenuItem(Squads.Message, After(() => MemberMenu.Write(tool, "")));
            else
                menu.RegisterMenuItem_Grayscale(Squads.Message, After(() => MemberMenu.Write(tool, "")));
        if (Feature.CommunicationsAvailable && Feature.InviteToSquadEnabled && ShareHelper.IsAvailable && HasFreeBunk
            && (SquadMembersHelper.CanInviteToSquad(role) || Squad.OurSquadInfo?.type == (int)SquadType.open))
            menu.RegisterMenuItem(Squads.Invite, After(() => tool.Open(new InviteToSquadTool(tool.View))));
        if (Feature.MultiplayerSessionsIsAvailable && Feature.FriendlyBattles && IsSomebodyElseAboard)
            foreach (var (caption, mode) in Rules.Lua.CallLuaFunctionFillResult(SquadChatHelper.SQUAD_FRIEDLY_MODES_FUNC))
                if (mode is JsonMap rules)
                    menu.RegisterMenuItem_Accept(L10N.GetLocalizedL10NInfo(caption), After(() => tool.InvokeMethod(rules.Get("func", ""), rules)));
        menu.RegisterMenuItem_Warning(Squads.LeaveText, After(() => SquadDoor.Leave(tool)));
    }, UIUniversalPopupWidget.ArrowPosition.right, marker);

    // Whoever waits at the door hears of no challenge.
    static bool IsSomebodyElseAboard =>
        Squad.OurSquadInfo?.members?.Count(static member => !SquadMembersHelper.IsApprentice((SquadMemberRole)member.type)) > 1;

    // Whoever waits at the door has one, too.
    static bool HasFreeBunk => Squad.OurSquadInfo?.members?.Length < Rules.Config.Constants.squad_max_members;

    // The bubble goes first.
    Action<UIPopupMenuButton> After(Action action) => _ => tool.HideUniversalPopup(_ => action());

    void ShowPapers()
    {
        if (Squad.OurSquadInfo is { } squad)
            tool.Open(new EditOrViewSquadTool(tool.View, squad.id));
    }
}
