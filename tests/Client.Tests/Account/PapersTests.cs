/*
 * Opens a deep stack of windows by pressing what a player would press, then closes it one Escape
 * at a time. The open windows are tools linked from parent to child, and Row writes that chain as
 * text so that the whole stack can be compared at once. Front gives the last tool of the same
 * chain.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Papers lie over papers: the player's own, those of the squad, and those of a member.</summary>
public sealed class PapersTests : PlayedGameTest
{
    protected override ServerSettings Settle(ServerSettings usual) => base.Settle(usual) with { StartingWorld = "practised" };

    [Fact]
    public void A_card_in_papers_over_papers_opens_once_and_closes_step_by_step()
    {
        StartGame();
        ChooseName();
        JoinSquad("Early Kettles (bots)");
        Press<UIFormPlayer>(static corner => corner.GetTransformByName("Plate"));
        Press("squadButton");
        Press(SquadTool.MembersTabName);
        // Rows for which null is returned are passed over, so the papers opened next belong to
        // someone other than the player.
        Press<UISquadMemberItemWidget>(static row => row.Data?.Member.name != Rules.User.userName ? row : null);
        Press(GlobalConstants.FormProfileConstants.ProfileText);
        // The player's own papers are a UserProfileTool as well; the squad tool as parent tells
        // the member's apart.
        Watch("the member's papers", static () => Front is UserProfileTool && Front.ParentTool is SquadInfoTool);
        Press<UIProfileCardsDeckWidget>(static deck => deck.cardsLayout[0].Button);
        Watch("the card", static () => Scene.First<UIFormCardInfo>()?.IsIdleState() == true);
        Assert.Equal("UserProfileTool, SquadTool, SquadInfoTool, UserProfileTool, CardInfoTool", Row());
        // The expected stack loses exactly one tool per step and ends with nothing in front of the
        // Bridge. An Escape that closed two at once would skip a row and fail.
        foreach (var row in (string[])["UserProfileTool, SquadTool, SquadInfoTool, UserProfileTool", "UserProfileTool, SquadTool, SquadInfoTool", "UserProfileTool", ""])
        {
            Insist(row, () => Row() == row, static () => Strike(Key.Escape), pause: 1.5);
            // No window at all also passes, which the last step needs, since only the Bridge is
            // left.
            Watch("it to be there", static () => Scene.First<UIFormUniversal>()?.IsIdleState() != false);
        }
        Network.End();
    }

    static ToolBase Front => App.get.VorrakBuilderMapView!.ActiveTool!.GetLatestChildOrOurself();

    /// <summary>What lies in front of the Bridge.</summary>
    static string Row()
    {
        var row = new List<string>();
        // The walk starts at the child, so the Bridge's own tool is never listed.
        for (var tool = App.get.VorrakBuilderMapView!.ActiveTool!.ChildTool; tool != null; tool = tool.ChildTool)
            row.Add(tool.GetType().Name);
        return string.Join(", ", row);
    }
}
