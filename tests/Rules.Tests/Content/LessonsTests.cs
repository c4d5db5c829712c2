/*
 * Plays one lesson through defeat, victory, claim and repetition, using local helpers that report
 * a battle and claim the reward.
 */
namespace Vantorel.Tests;

public class LessonsTests
{
    const int Lesson = 2;

    [Fact]
    public void A_Lesson_pays_once_and_moves_nothing_else()
    {
        var player = new Player();
        Assert.Equal(["", "quest is not available"], [Sail(isWon: false), Claim()]);
        Assert.Equal(["", "", ""], [Sail(isWon: true), Claim(), Sail(isWon: true)]);
        Assert.Equal("quest is not available", Claim());

        // Starts from a new player and sets just three values, so anything else that the battles
        // or the second victory changed makes the worlds differ.
        var expected = new Player { [$"lessons/{Lesson}/state"] = 2, ["user/stats/lessons_won"] = 1, ["user/stats/redmin"] = 50 + 10 };
        Assert.Equal(expected.World, player.World);

        string Claim() => player.Run(new VorrakClaimLessonReward(player.Context, Lesson));

        string Sail(bool isWon)
        {
            var report = BattleRewardsTests.Report(player, ours: isWon ? 0 : 1, theirs: isWon ? 1 : 0); // it counts for blue, who is always the player here
            report.AddParameter("lesson_id", $"{Lesson}");
            return player.Run(report);
        }
    }
}
