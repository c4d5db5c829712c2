/*
 * Checks how stored goal states become rewards that a player can claim. With writes the three
 * states of one actor into the model and builds the helper on it: 0 is open, 1 is done and 2 is
 * paid. One test reaches a state by fighting instead and brings it in through BattleGoals and
 * TakeOver.
 */
namespace Vorrak.Tests;

public class BattleAchievementsHelperTests
{
    const int Actor = 50002;

    readonly RulesContext rules = new(BattleContent.Config, isServer: false);

    BattleAchievementsHelper With(int g1, int g2, int g3)
    {
        // Each call replaces the world of the shared rules, so finish with one helper before
        // making the next. The last braces stand apart because after $$ two in a row would close a
        // hole.
        rules.Model.world = rules.Model.our_world = Json.ParseMap($$"""{"battle_achievements": {"{{Actor}}": {"g1": {{g1}}, "g2": {{g2}},"""
            + $$""" "g3": {{g3}} } } }""");
        return new(rules, BattleContent.Actors);
    }

    [Fact]
    public void Every_walkers_feat_is_open_until_all_is_paid()
    {
        var all = With(0, 0, 0);
        Assert.True(all.Achievements[Actor].Goal1.GoalCount > 0);
        Assert.Equal((all.Achievements.Count, 0, -1),
            (all.ActiveAchievements.Count, all.GetUnclaimedAchievementsCount, all.GetIndexOfFirstUnclaimedAchievement()));
        Assert.DoesNotContain(With(2, 2, 2).ActiveAchievements, a => a.ActorCode == Actor);
    }

    /// <summary>
    /// With 2, 1, 0 the first step is paid and the second done, so Goal2 gives the reward; with 2,
    /// 2, 0 no step waits for payment, and the reward is null.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 1)]
    [InlineData(2, 1, 0, 2)]
    [InlineData(2, 2, 0, 0)]
    public void The_first_step_that_is_done_and_not_paid_gives_the_reward(int g1, int g2, int g3, int unpaid)
    {
        var feat = With(g1, g2, g3).Achievements[Actor];
        Assert.Equal(unpaid switch { 1 => feat.Goal1.Reward, 2 => feat.Goal2.Reward, _ => null }, feat.GetReward());
    }

    [Fact]
    public void What_a_battle_has_reached_can_be_claimed_at_once()
    {
        var all = With(0, 0, 0);
        var field = new Battlefield([], context: _ => BattleContent.NewContext());
        // Has to exist before the first kill, so that it can count them all.
        var goals = new BattleGoals(field.World, field.BackupManager, ActorSide.b, all.Achievements, new Dictionary<int, int>());
        var walker = field.World.CreateActor(Actor, 1, ActorSide.b, new(5000, 5000), field.World.Deploy);
        field.Run(1);
        for (var kills = 0; kills < all.Achievements[Actor].Goal1.GoalCount; kills++)
            field.World.CreateActor(Actor, 1, ActorSide.r, new(25000, 5000), field.World.Deploy).ReceiveDamage(10000, walker);

        all.TakeOver(goals);

        Assert.Equal(1, all.GetUnclaimedAchievementsCount);
    }

    [Theory]
    [InlineData(1, 0, 0, false)] // the last step that is done waits for the player
    [InlineData(1, 1, 0, true)]
    [InlineData(2, 1, 0, false)]
    [InlineData(2, 1, 1, true)]
    public void A_step_is_paid_by_itself_once_the_next_one_is_done(int g1, int g2, int g3, bool paid)
    {
        Assert.Equal(paid, With(g1, g2, g3).TryAutoClaimGoal(Actor));
        // xUnit builds the class anew for each case, so no redmin is left over from another claim.
        Assert.Equal(paid, rules.Model.VorrakRedmin > 0);
    }
}
