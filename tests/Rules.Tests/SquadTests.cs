namespace Vantorel.Tests;

public class SquadTests
{
    [Fact]
    public void The_full_record_corrects_the_short_one()
    {
        var rules = new Rules("");
        rules.Context.User.userName = "me";
        var squad = rules.Model.Squad;
        var changed = 0;
        squad.SquadInfoChanged += () => changed++;
        squad.squadId = 4;
        squad.OurSquadBasicInfo = new() { role = (int)SquadMemberRole.recruit, apprentices_counter = 9 };
        Assert.Equal(0, squad.GetNewApprenticesCount());

        squad.OurSquadInfo = new()
        {
            lvl = 3,
            members =
            [
                new() { name = "me", type = (int)SquadMemberRole.sergeant, display_name = "Me" },
                new() { name = "new", type = (int)SquadMemberRole.apprentice, online_status = true },
            ],
        };
        Assert.Equal((3, (int)SquadMemberRole.sergeant, 1), (squad.OurSquadBasicInfo.lvl, squad.OurSquadBasicInfo.role, squad.GetNewApprenticesCount()));
        Assert.Equal((SquadMemberRole.apprentice, SquadMemberRole.recruit), (squad.GetSquadMemberRole("new"), squad.GetSquadMemberRole("stranger")));
        Assert.True(squad.IsSquadMemberOnline("new"));
        Assert.Equal("Me", squad.OurSquadMemberNamesToDisplayNames["me"]);

        squad.ResetOurSquadDetailedInfo();
        Assert.Equal((9, 2, LoadingStateEnum.EMPTY), (squad.GetNewApprenticesCount(), changed, squad.OurSquadInfoLoadingState));
    }
}
