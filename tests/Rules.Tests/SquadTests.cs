/*
 * Checks the rules around a squad: how its short and full records work together, how a war counts
 * stars, loot and averages, and how many cards a chat request may still receive. Each test builds
 * its own Rules or war record, so no state is shared. The card test also depends on the fixed
 * clock of Rules, because promised cards expire.
 */
namespace Vantorel.Tests;

public class SquadTests
{
    [Fact]
    public void The_full_record_corrects_the_short_one()
    {
        var rules = new Rules("");
        // The player's own role is looked up among the members by this name, so it has to be set
        // before the full record arrives.
        rules.Context.User.userName = "me";
        var squad = rules.Model.Squad;
        var changed = 0;
        squad.SquadInfoChanged += () => changed++;
        squad.squadId = 4;
        squad.OurSquadBasicInfo = new() { role = (int)SquadMemberRole.recruit, apprentices_counter = 9 };
        // The counter says 9, but a recruit is shown no new apprentices.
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
        // The full record overwrites level and role in the short one. The count is now 1, from the
        // one apprentice among the members, and not the counter's 9.
        Assert.Equal((3, (int)SquadMemberRole.sergeant, 1), (squad.OurSquadBasicInfo.lvl, squad.OurSquadBasicInfo.role, squad.GetNewApprenticesCount()));
        // Someone who is not among the members is taken for a recruit.
        Assert.Equal((SquadMemberRole.apprentice, SquadMemberRole.recruit), (squad.GetSquadMemberRole("new"), squad.GetSquadMemberRole("stranger")));
        Assert.True(squad.IsSquadMemberOnline("new"));
        Assert.Equal("Me", squad.OurSquadMemberNamesToDisplayNames["me"]);

        squad.ResetOurSquadDetailedInfo();
        // Without the full record the count falls back to the counter of the short one. It shows 9
        // now, where it gave 0 while the role was recruit. The event was raised twice over the
        // whole test.
        Assert.Equal((9, 2, LoadingStateEnum.EMPTY), (squad.GetNewApprenticesCount(), changed, squad.OurSquadInfoLoadingState));
    }

    [Fact]
    public void A_war_counts_only_the_stars_that_were_not_taken_before()
    {
        // An attack earns only what it adds to the best result so far against the same opponent:
        // 1, then 2 - 1 = 1, then 4 - 2 = 2, and the last, with 3 after 4, earns 0 and not -1.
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
        // Attacks are listed from the newest to the oldest. The one by "e" is left out because its
        // target is not in squad_war_enemy.
        Assert.Equal([("d", 0), ("c", 2), ("b", 1), ("a", 1)], war.GetAttacks().Select(attack => (attack.attacker_uid, war.GetAttackNewStars(attack))));
        // The new stars add up to 4. The maximum of 25 equals five stars for each of the five
        // fighters on our side.
        Assert.Equal((4, 0, 25, "Theirs"), (war.GetOurSquadCurrentStars(), war.GetEnemySquadCurrentStars(), war.GetOurSquadMaxStars(),
            war.GetAttacks()[0].defender_squad_name));

        static SyncData.SquadWarMember Fighter(string name, string target, int stars, int at) =>
            new() { uid = name, opponent_1_uid = target, opponent_1_stars = stars, opponent_1_ident = name, opponent_1_replay_created_at = at };
    }

    [Fact]
    public void A_war_adds_up_loot_and_averages_for_each_side()
    {
        var rules = new Rules("").Context;
        var squad = rules.Model.Squad.OurSquadInfo = Json.Parse<SyncData.SquadInfo>("""
            {"squad_war_state": "active", "squad_war_enemy": [{"uid": "x", "defence_status": 3}, {"uid": "y"}], "squad_war": [
              {"uid": "a", "attacks_count": 2, "opponent_1_uid": "x", "opponent_1_stars": 3, "opponent_1_dmg_percent": 60, "opponent_1_minerals": 10,
               "opponent_2_uid": "y", "opponent_2_dmg_percent": 10, "opponent_2_minerals": 5},
              {"uid": "b", "attacks_count": 1, "opponent_1_uid": "x", "opponent_1_stars": 3, "opponent_1_dmg_percent": 80, "opponent_1_minerals": 1}]}
            """)!;
        var war = squad.War;
        // Loot is 10 + 5 + 1 = 16. Both attacks on "x" are victories, but they destroy one base
        // between them. The key joins the number of attacks, 2 + 1, with the state of the war.
        Assert.Equal((16, 2, 1, "3.active"), (war.GetTotalMineralsLoot(), war.GetOurVictoriousAttacks(), war.GetDestroyedByOurSquadBasesCount(),
            war.GetAttacksAndStateKey()));
        // Three new stars over three attacks give 1, and the damage is (60 + 10 + 80) / 3 = 50.
        // The enemy has made no attack, and its average must be 0, not the result of a division by
        // zero.
        Assert.Equal((1f, 50f, 0f), (war.GetOurAverageNewStarsPerAttack(), war.GetOurAverageDmgPerAttack(), war.GetEnemyAverageDmgPerAttack()));
        // Both attacks on "x" took three stars, so the damage decides: 80 beats 60.
        Assert.Equal("b", war.GetOpponentByUid("x")!.GetEnemyBestAttack(rules)!.attacker_uid);
        // The limit comes from the configured constants and is two attacks: "a" has used both, "b"
        // has one left.
        Assert.Equal([0, 1], squad.squad_war!.Select(member => member.attacks_left(rules.Config.Constants)));
    }

    /// <summary>
    /// The cards given are l minus ll, 8 - 5 = 3, and the player may add ul minus what he gave, 2 -
    /// 1 = 1. With 999 in the player's own record he may not give, with 1000 he may. A promise
    /// whose time pt has come, the current second included, is taken off as well: 8 - 9 would be -1
    /// and is held at 0.
    /// </summary>
    [Theory]
    [InlineData("""{"l": 8, "ll": 5, "ul": 2}""", 1, 1000, "3 given, 1 more: True")]
    [InlineData("""{"l": 8, "ll": 5, "ul": 2}""", 2, 1000, "3 given, 0 more: False")]
    [InlineData("""{"l": 8, "ll": 5, "ul": 2}""", 0, 999, "3 given, 2 more: False")]
    // What was promised is free again once its time is over.
    [InlineData("""{"l": 8, "ll": 0, "ul": 2, "pl": 1, "pt": 1000001}""", 0, 1000, "8 given, 2 more: False")]
    [InlineData("""{"l": 8, "ll": 0, "ul": 2, "pl": 9, "pt": 1000000}""", 0, 1000, "0 given, 2 more: True")]
    public void A_request_for_cards_knows_what_the_player_may_still_give(string request, int given, int today, string expected)
    {
        var rules = new Rules("").Context;
        rules.User.userName = "me";
        // "dntus" holds, by user name, how many cards each giver has given to this request.
        rules.Onlines.UpdateOnlineState("asker", Json.ParseMap($$"""{"dnts": {{request}}, "dntus": {"me": {{given}} } }"""), version: 1, force: false);
        rules.Onlines.UpdateOnlineState("me", new() { ["ddl"] = new JsonMap { ["l"] = today } }, version: 1, force: false);
        var message = new SyncData.ChatMessage { type = ChatMessageMode.DonateMessage, sender_uid = "asker" };
        Assert.Equal(expected, $"{message.limit_donated(rules)} given, {message.user_limit(rules)} more: {message.CanDonate(rules)}");
    }
}
