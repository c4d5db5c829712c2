using static Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>The ways into a squad and out of it. Only an open door asks nothing: whoever came by mistake goes again.</summary>
static class SquadDoor
{
    static RulesContext Rules => RulesContext.Client;

    /// <summary>Once is enough.</summary>
    public static bool HasKnocked(SyncData.SquadInfo squad) => squad.members?.Any(static member => Rules.User.CheckOurNameOrUid(member.name)) == true;

    /// <summary>Steps through an open door.</summary>
    public static void Join(ToolBase page, SyncData.SquadInfo squad)
    {
        if ((Rules.Model.Squad.IsInSquad ? AlreadyInSquad
            : squad.type == (int)SquadType.closed ? SquadNotOpen
            : Rules.User.fame < squad.min_fame ? NotEnoughFame
            : squad.members?.Length >= Rules.Config.Constants.squad_max_members ? GlobalConstants.DialogStrings.SquadIsFull
            : null) is { } reason)
            page.ShowMessage(reason);
        else
            SquadDataLoaderHelper.get.JoinSquad(squad.id);
    }

    /// <summary>Knocks where somebody has to open.</summary>
    public static void Knock(ToolBase page, SyncData.SquadInfo squad)
    {
        if (HasKnocked(squad))
            page.ShowMessage(JoinRequestSend);
        else if (Rules.User.fame < squad.min_fame)
            page.ShowMessage(NotEnoughFame);
        else
            Ask(page, JoiningSquad, JoinSquadQuestionFormat, squad.name, () => page.ExecuteSquadAction(new SquadsSendRequestAction(Rules, squad.id), () =>
            {
                page.ShowMessage(JoinRequestSend);
                SquadDataLoaderHelper.get.GetSquadInfo(squad.id, force: true, our: false);
            }));
    }

    /// <summary>Leaves the player's squad. The game begins anew without it.</summary>
    public static void Leave(ToolBase page) =>
        Ask(page, LeaveSquad, EndsWithPlayer ? EndSquadQuestionFormat : LeaveSquadQuestionFormat, Rules.Model.Squad.OurSquadBasicInfo?.name, () =>
            page.ExecuteSquadAction(new SquadLeaveAction(Rules), () => App.get.RestartApp(dropSavedActions: false)));

    // Bots keep only a squad that one of them leads.
    static bool EndsWithPlayer => Rules.Model.Squad.OurSquadInfo?.members?.All(static member => member.type == (int)SquadMemberRole.apprentice
        || member.IsBot && member.type != (int)SquadMemberRole.commander || Rules.User.CheckOurNameOrUid(member.name)) == true;

    static void Ask(ToolBase page, string title, string question, string? squad, Action yes) => page.AddMessageBoxTool(
        box =>
        {
            box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, title, L10N.Format(question, [WzText.AsTyped(squad)]));
            box.BeginsWithNo = title == LeaveSquad;
        },
        yes: _ => yes());
}
