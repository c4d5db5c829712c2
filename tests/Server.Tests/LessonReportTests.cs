/*
 * Plays a lesson's battle on the client's side and checks what the server makes of the report.
 * Each test has LessonPupil sail the lesson, copies the battle's parameters into a
 * VorrakBattleAction, sends it and reads the outcome from the world or from the answer.
 */
using Vorrak;
using Vorrak.Tests;

namespace Vantorel.Tests;

public sealed class LessonReportTests : IDisposable
{
    const int Lesson = 1;

    readonly ServerFixture game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)] // whoever only says so
    public void A_Lesson_counts_when_it_is_won_here_too(bool isForged, int state)
    {
        using var player = game.Enter();
        var battle = LessonPupil.Sail(ServerFixture.Tables, Lesson);
        var report = new VorrakBattleAction(player.Rules);
        battle.AddBattleParametersToActionFromBattleProcessor(report);
        report.AddParameter("lesson_id", $"{Lesson}");
        // The claim to have won stays in the report, but without any orders behind it.
        if (isForged)
            report.AddParameter("action_log", new List<object?>());
        player.Do(report);
        if (isForged)
            Assert.Equal("wrong battle report", Assert.Throws<InvalidDataException>(() => player.Send()).Message);
        else
            player.Send();

        // Fetches the server's world over what the client worked out for itself. Fame stays 0 even
        // for the lesson that counts.
        player.LoadWorld();
        Assert.Equal((state, 0), (player.Rules.Model.Get("lessons", $"{Lesson}", "state"), player.Rules.Model.Get("user", "stats", "fame")));
    }

    [Fact]
    public void The_result_is_seen_before_the_game_begins_anew_for_a_clock_that_was_set_back()
    {
        var ahead = TimeSpan.FromHours(5);
        game.Settings = game.Settings with { Clock = Now };
        game.Restart();
        using var player = game.Enter();
        player.Rules.ServerTime = Now;
        player.LoadWorld();
        player.Do(new IncrementFBMsgCounterAction(player.Rules));
        player.Send();
        // Now captures this variable, so the clocks of server and player both fall back five hours
        // without a restart.
        ahead = default;
        var report = new VorrakBattleAction(player.Rules);
        LessonPupil.Sail(ServerFixture.Tables, Lesson).AddBattleParametersToActionFromBattleProcessor(report);
        report.AddParameter("lesson_id", $"{Lesson}");
        player.Do(report);
        Assert.Null(player.Send().world);
        player.Do(new IncrementFBMsgCounterAction(player.Rules));
        Assert.NotNull(player.Send().world);

        long Now() => DateTimeOffset.UtcNow.Add(ahead).ToUnixTimeMilliseconds();
    }
}
