/*
 * Builds the bubble menu of a member's row and carries out the chosen entry. Open registers the
 * profile entry first, then lets MemberDeed.Of decide what the two ranks allow and hands each deed
 * to Add, which turns it into a button. The buttons registered here go through Then, so the bubble
 * is hidden before anything else opens. Changes of rank and dismissals pass through Ask, and only
 * a yes executes the command. Squad data is read from the client's rules at each access and isn't
 * kept here.
 */
using static Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>The menu of a member's row, and what its entries do.</summary>
sealed class MemberMenu(ToolBase page)
{
    public const int MENU_BUTTON_WIDTH = 220;

    static RulesContext Rules => RulesContext.Client;
    static SquadCache Squad => Rules.Model.Squad;

    /// <param name="squad">The squad that the page shows; in another one than their own, players do nothing.</param>
    public void Open(UISquadMemberItemWidget row, int squad)
    {
        // A row without a member opens nothing. The member is held by the entries from here on, so
        // they keep to the same one even if the row shows another later.
        if (row.Data?.Member is not { } member)
            return;
        page.ShowUniversalPopup<UIPopupMenuContentWidget>(menu =>
        {
            menu.ButtonsWidth = MENU_BUTTON_WIDTH;
            menu.RegisterMenuItem(GlobalConstants.FormProfileConstants.ProfileText, _ => Then(() => ShowProfile(page, member)));
            // Without a squad, in another one, on the player's own row or before the basic info is
            // there, the profile entry stays the only one: a player of squad 5 who looks at squad
            // 7 gets no more.
            if (!Squad.IsInSquad || Squad.squadId != squad || Rules.User.CheckOurNameOrUid(member.name) || Squad.OurSquadBasicInfo is not { } ours)
                return;
            // A major facing a sergeant, for example, has sizes 2 and 1 in the order of the hats:
            // that yields a message, promotion to major, demotion to recruit and letting go, less
            // the ranks that IsRoleAvailable refuses.
            foreach (var deed in MemberDeed.Of((SquadMemberRole)ours.role, (SquadMemberRole)member.type, member.IsBot))
                Add(menu, deed, member);
            SpeakerMenu.AddTo(menu, page, member.name ?? "");
        }, UIUniversalPopupWidget.ArrowPosition.right, row.MenuButtonPopupPosition);
    }

    /// <summary>Opens the papers of a member.</summary>
    public static void ShowProfile(ToolBase page, SyncData.SquadMember member)
    {
        if (UserProfileTool.CheckUserProfileToolAvailable(member.name, showErrorMessage: true))
            page.Open(new UserProfileTool(page.View, member.name, userUid: null) { SquadIsBehind = true });
    }

    /// <summary>Opens a letter, unless the last one was a moment ago.</summary>
    /// <param name="name">Nothing for the whole squad.</param>
    public static void Write(ToolBase page, string name)
    {
        // Asked again at the press, since time may have passed since the menu was built. Grey
        // entries lead here as well and end in the cooldown message.
        if (Squad.CommanderSquadMessageAvailable(name))
            page.Open(new SendMessageToSquadTool(page.View, name));
        else
            page.ShowCommanderCooldownMessage(name);
    }

    void Add(UIPopupMenuContentWidget menu, MemberDeed deed, SyncData.SquadMember member)
    {
        var name = member.name ?? "";
        // The order of the cases matters: the first drops the letter when the features are off,
        // the second offers it, and the third is left with the cooldown alone.
        switch (deed.What)
        {
            case MemberDeed.Kind.Message when !Feature.CommunicationsAvailable || !Feature.MessagesFromRealPlayersInInbox:
                break;
            case MemberDeed.Kind.Message when Squad.CommanderSquadMessageAvailable(name):
                menu.RegisterMenuItem(Message, _ => Then(() => Write(page, name)));
                break;
            case MemberDeed.Kind.Message:
                menu.RegisterMenuItem_Grayscale(Message, _ => Then(() => Write(page, name)));
                break;
            case MemberDeed.Kind.LetGo:
                menu.RegisterMenuItem_Warning(KickFromSquad, _ => Then(() =>
                    Ask(DialogTitleKickOut, KickOutDialogText, member, new SquadKickAction(Rules, name), isFinal: true)));
                break;
            default:
                // Promotions and demotions both land here. The hat is the rank that the member
                // gets and not the present one, so the texts and the command follow from it alone.
                var (up, down, question, back) = TextsOf(deed.Hat);
                var isUp = deed.What == MemberDeed.Kind.Promote;
                menu.RegisterMenuItem(isUp ? up : down, _ => Then(() =>
                    Ask(isUp ? DialogTitlePromote : DialogTitleDemote, isUp ? question : back, member, HatFor(deed.Hat, name),
                        isFinal: deed.Hat == SquadMemberRole.commander)));
                break;
        }
    }

    /// <summary>Does something when the menu is gone.</summary>
    void Then(Action act) => page.HideUniversalPopup(_ => act());

    /// <param name="isFinal">The player can't take it back.</param>
    void Ask(string title, string question, SyncData.SquadMember member, ActionBase command, bool isFinal) => page.AddMessageBoxTool(
        box =>
        {
            box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, title, L10N.Format(question, [WzText.AsTyped(member.GetDisplayUserName())]));
            box.BeginsWithNo = isFinal;
        },
        yes: _ => page.ExecuteAction(command, showMessage: true));

    /// <summary>
    /// The empty texts belong to moves that MemberDeed.Of doesn't yield: a promotion leads at least
    /// to sergeant, and a demotion at most to major, as the other must be smaller than the player.
    /// A new rank needs its line here and in HatFor.
    /// </summary>
    static (string Up, string Down, string Question, string Back) TextsOf(SquadMemberRole hat) => hat switch
    {
        SquadMemberRole.commander => (PromoteToCommander, "", PromoteToCommanderDialogText, ""),
        SquadMemberRole.general => (PromoteToGeneral, "", PromoteToGeneralDialogText, ""),
        SquadMemberRole.major => (PromoteToMajor, DemoteToMajor, PromoteToMajorDialogText, DemoteToMajorDialogText),
        SquadMemberRole.sergeant => (PromoteToSergeant, DemoteToSergeant, PromoteToSergeantDialogText, DemoteToSergeantDialogText),
        _ => ("", DemoteToRecruit, "", DemoteToRecruitDialogText),
    };

    /// <summary>
    /// The direction plays no part: a general going down and a sergeant going up both become major
    /// by the same command.
    /// </summary>
    static ActionBase HatFor(SquadMemberRole hat, string name) => hat switch
    {
        SquadMemberRole.commander => new SquadMakeCommanderAction(Rules, name),
        SquadMemberRole.general => new SquadMakeGeneralAction(Rules, name),
        SquadMemberRole.major => new SquadMakeMajorAction(Rules, name),
        SquadMemberRole.sergeant => new SquadMakeSergeantAction(Rules, name),
        _ => new SquadMakeRecruitAction(Rules, name),
    };
}
