/*
 * Sails each lesson of the config through LessonPupil: quick and slow players must win it, and one
 * who plays no card must not.
 */
namespace Vorrak.Tests;

public class LessonTests
{
    public static TheoryData<int> All => [.. BattleContent.Config.GetLessons()!.Keys.Select(int.Parse)];

    [Theory]
    [MemberData(nameof(All))]
    public void What_a_Lesson_teaches_is_enough_to_win_it_and_nothing_is_not(int lesson)
    {
        Assert.All([(0, 1), (4, 4), (10, 8)], player => Assert.Equal(BattleResult.blue_victory, Sail(player.Item1, player.Item2)));
        // The first card would be due after int.MaxValue seconds, so the battle ends without one.
        Assert.NotEqual(BattleResult.blue_victory, Sail(late: int.MaxValue, thought: 1));

        BattleResult Sail(int late, int thought) => LessonPupil.Sail(BattleContent.Tables, lesson, late, thought).AIInst.GetBattleResult();
    }
}
