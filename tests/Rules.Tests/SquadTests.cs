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

    [Fact]
    public void A_war_counts_only_the_stars_that_were_not_taken_before()
    {
        var war = new SyncData.SquadWar(new()
        {
            name = "Ours",
            enemy_squad = new() { name = "Theirs" },
            squad_war =
            [
                Fighter("a", "x", stars: 1, at: 10),
                Fighter("b", "x", stars: 2, at: 20),
                Fighter("c", "x", stars: 4, at: 30),
                Fighter("d", "x", stars: 3, at: 40),
                Fighter("e", "nobody", stars: 5, at: 50),
            ],
            squad_war_enemy = [new() { uid = "x", defence_status = 4 }],
        });
        Assert.Equal([("d", 0), ("c", 2), ("b", 1), ("a", 1)], war.GetAttacks().Select(attack => (attack.attacker_uid, war.GetAttackNewStars(attack))));
        Assert.Equal((4, 0, 25, "Theirs"), (war.GetOurSquadCurrentStars(), war.GetEnemySquadCurrentStars(), war.GetOurSquadMaxStars(), war.GetAttacks()[0].defender_squad_name));

        static SyncData.SquadWarMember Fighter(string name, string target, int stars, int at) =>
            new() { uid = name, opponent_1_uid = target, opponent_1_stars = stars, opponent_1_ident = name, opponent_1_replay_created_at = at };
    }
}
