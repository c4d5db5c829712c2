namespace Vorrak.Tests;

public class LessonTests
{
    public static TheoryData<int> All => [.. BattleContent.Config.GetLessons()!.Keys.Select(int.Parse)];

    [Theory]
    [MemberData(nameof(All))]
    public void A_Lesson_is_won_as_taught_by_the_quick_and_the_slow_and_lost_by_whoever_does_nothing(int lesson)
    {
        Assert.All([0, 5, 10], late => Assert.Equal(BattleResult.blue_victory, Sail(late)));
        Assert.Equal(BattleResult.red_victory, Sail(late: int.MaxValue));

        BattleResult Sail(int late) => LessonPupil.Sail(BattleContent.Tables, lesson, late).AIInst.GetBattleResult();
    }
}
