/*
 * Plays quests as a player would, on the shipped rules: a test sets the clock, fights battles,
 * opens the lobby and claims rewards. The lobby is where a quest's stored status moves on, so a
 * test opens it between a deed and the status that it expects. A status of 0 means not begun, 1
 * running, and 2 reached. Progress and target come from a trial run of QuestProgress, not from the
 * stored status, so the two can be compared at one moment.
 */
namespace Vantorel.Tests;

public class QuestsTests
{
    const int RingTheBell = 101, HeaveHo = 102, LetItSteep = 105, TryItOn = 106, ThreeForTea = 201, FullWeek = 204;

    /// <summary>
    /// Run gives an empty text only when the report passes the dry run and is carried out, so a
    /// refused battle fails the test here and not at a later count.
    /// </summary>
    static void Win(Player player, int stars = 1) => Assert.Equal("", player.Run(BattleRewardsTests.Report(player, stars, 0)));

    static string Claim(Player player, int quest) => player.Run(new GetQuestRewardAction(player.Context, quest));

    static (int Status, int Progress, int Target) State(Player player, int quest)
    {
        // The trial run must come before progress and target are read, as it fills them in.
        var progress = new QuestProgress(player.Context, quest);
        progress.TryOut();
        return (player[$"quests/{quest}/status"], progress.progress, progress.target);
    }

    [Fact]
    public void Errands_come_one_after_the_other_when_the_last_is_paid()
    {
        var player = new Player();
        player.OpenLobby();
        Assert.Equal((1, 0, 1), State(player, RingTheBell));
        Assert.Equal("quest is not available", Claim(player, RingTheBell));
        Win(player);
        player.OpenLobby();
        // The win completes the first errand, but the second stays at 0 until the first is paid.
        Assert.Equal(((2, 1, 1), (0, 0, 1)), (State(player, RingTheBell), State(player, HeaveHo)));

        var brass = player["user/stats/minerals"];
        Assert.Equal("", Claim(player, RingTheBell));
        Assert.Equal("quest is not available", Claim(player, RingTheBell));
        player.OpenLobby();
        Assert.Equal((brass + 100, 1), (player["user/stats/minerals"], player[$"quests/{HeaveHo}/status"]));
    }

    [Fact]
    public void What_needs_only_time_ends_by_the_clock_and_the_Captains_errand_waits_for_his_parts()
    {
        // Errand 104 is written as reached and paid, so the lobby can begin 105 without playing
        // those before it.
        var player = new Player { ["quests/104/status"] = 2, ["quests/104/reward"] = 1 };
        player.OpenLobby();
        Assert.Equal(player.Now + 600, player["user/quests/steeped_at"]);
        // One second before the 600 are over the command is still refused; at exactly 600 it
        // passes.
        player.Now += 599;
        Assert.Equal("quest is not available", player.Run(new FinishQuestAction(player.Context, LetItSteep, player.Now)));
        player.Now += 1;
        Assert.Equal("", player.Run(new FinishQuestAction(player.Context, LetItSteep, player.Now)));
        Assert.Equal("", Claim(player, LetItSteep));

        player.OpenLobby();
        // The expectation follows the shipped constants: with no heroes in a deck, the errand is
        // filtered out and keeps status 0.
        var hasCaptain = Player.Config.Constants.heroes_in_deck > 0;
        Assert.Equal((hasCaptain, hasCaptain ? 1 : 0), (player.Context.Processor.Quests.FilterQuest(TryItOn), player[$"quests/{TryItOn}/status"]));
    }

    [Fact]
    public void The_days_quest_pays_once_and_begins_anew_at_midnight()
    {
        var player = new Player("practised");
        player.OpenLobby();
        // Four wins are one more than the target of 3, yet the claim below pays 450.
        for (var i = 0; i < 4; i++)
            Win(player);
        player.OpenLobby();
        var brass = player["user/stats/minerals"];
        Assert.Equal("", Claim(player, ThreeForTea));
        Assert.Equal(brass + 150 * 3, player["user/stats/minerals"]);
        // Whole days since 1970 plus one, times 86400, is the next midnight in UTC.
        var midnight = (player.Now / 86400 + 1) * 86400;
        Assert.Equal((1, midnight), (player[$"quests/{ThreeForTea}/waiting"], player[$"quests/{ThreeForTea}/at"]));

        player.Now = midnight - 1;
        player.OpenLobby();
        Assert.Equal(2, player[$"quests/{ThreeForTea}/status"]);
        player.Now = midnight;
        player.OpenLobby();
        Assert.Equal((1, 0, 3), State(player, ThreeForTea));
        Win(player);
        Assert.Equal((1, 1, 3), State(player, ThreeForTea));
        // No lobby opens after this sleep: the clock alone takes yesterday's win out of the count.
        player.Sleep();
        Assert.Equal((1, 0, 3), State(player, ThreeForTea));
    }

    [Fact]
    public void The_weeks_quest_comes_back_on_Monday_and_an_earned_reward_waits()
    {
        var player = new Player("practised"); // on a Monday
        player.OpenLobby();
        // Battles with 0 stars count too: thirty of them meet the target of 30.
        for (var i = 0; i < 30; i++)
            player.Run(BattleRewardsTests.Report(player, 0, 0));
        player.OpenLobby();
        // Eight days lead to Tuesday of the next week, and the reward can still be claimed. Five
        // more lead to Sunday at 23, an hour before the quest begins anew.
        player.Sleep(days: 8);
        player.OpenLobby();
        Assert.Equal("", Claim(player, FullWeek));
        player.Sleep(days: 5, hour: 23);
        player.OpenLobby();
        Assert.Equal(2, player[$"quests/{FullWeek}/status"]);
        player.Sleep(days: 1, hour: 0);
        player.OpenLobby();
        Assert.Equal((1, 0, 30), State(player, FullWeek));
    }

    [Theory]
    // Monday at 23, and then on Wednesday: in San Francisco an afternoon and the next evening
    [InlineData(3, 2)]
    [InlineData(12, 1)]
    public void Days_in_a_row_are_so_wherever_the_player_lives(int hour, int inRow)
    {
        var player = new Player("practised");
        player.Sleep(days: 0, hour: 23);
        player.OpenLobby();
        // From Monday at 23 it is 28 hours to Wednesday at 3, which still counts as in a row, but
        // 37 hours to noon, which begins again at 1.
        player.Sleep(days: 2, hour);
        player.OpenLobby();
        Assert.Equal(inRow, player["user/stats/days_in_row"]);
    }

    [Fact]
    public void Medals_count_what_was_done_before_they_were_there()
    {
        var player = new Player("practised") { ["user/stats/days_in_row"] = 6, ["user/stats/next_day"] = Player.Monday + 1 };
        player.Now += 2;
        // Each star begins when the one before is there.
        for (var i = 0; i < 6; i++)
            player.OpenLobby();
        // The target is every card that can be found, counted from the config, so new cards need
        // no change here.
        Assert.Equal((2, Player.CardsInGame, Player.CardsInGame), State(player, 1043));
        Assert.Equal((2, 2, 1), (player["quests/1041/status"], player["quests/1072/status"], player["quests/1073/status"]));
        Assert.Equal("", Claim(player, 1043));
        Assert.Equal(1, player["skins/3/available"]);
    }
}
