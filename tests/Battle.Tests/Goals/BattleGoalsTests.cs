/*
 * Checks how BattleGoals counts a hero's kills in a row, completes steps and makes offers while a
 * battle runs. The constructor sets up a hero with steps of 3 and 5 kills and a third that is
 * already paid, and notes each GoalCompleted event in told. KillAt moves the field to a tick and
 * lets the hero kill there, and Report gives the state as JSON.
 */
using static Vorrak.ActorSide;

namespace Vorrak.Tests;

public class BattleGoalsTests
{
    readonly Battlefield field = new([("hero", "Damage = 0, Speed = 0"), ("prey", "Damage = 0, Speed = 0")]);
    readonly List<string> told = [];
    readonly Actor hero;
    readonly BattleGoals goals;

    public BattleGoalsTests()
    {
        hero = field.Add("hero", b, 4000, 4000);
        static Goal Step(GoalPaths path, int kills) => new() { path = path, GoalCount = kills, Reward = new(10, ResourceType.redmin) };
        var feat = new BattleAchievement
        {
            ActorCode = field.Code("hero"),
            Cooldown = 100,
            Goal1 = Step(GoalPaths.g1, 3),
            Goal2 = Step(GoalPaths.g2, 5),
            Goal3 = Step(GoalPaths.g3, 0) with { Status = GoalStatus.RewardReceived }
        };
        goals = new(field.World, field.BackupManager, b, new Dictionary<int, BattleAchievement> { [feat.ActorCode] = feat },
            new Dictionary<int, int> { [AI.SECONDARY_TOWER_CODE] = 150040 });
        goals.GoalCompleted += (achievement, goal) => told.Add($"{achievement.ActorCode} {goal.path} {achievement.GetEpicCode}");
    }

    void KillAt(params int[] ticks)
    {
        foreach (var tick in ticks)
        {
            // Runs only the difference, so ticks must rise; after a restored backup they go on
            // from the earlier tick.
            field.Run(tick - field.World.CurrentTick);
            field.Add("prey", r, 20000, 4000).ReceiveDamage(100, hero);
        }
    }

    string Report() => Json.Write(goals.AchievementsForBattleAction);

    [Fact]
    public void Kills_count_in_a_row_and_each_step_needs_a_new_one()
    {
        KillAt(10);
        Assert.Equal("""{"100":{"g1":0,"g2":0,"g3":2,"c":1,"eo":0}}""", Report());
        KillAt(50, 90);
        Assert.Equal(["100 g1 0"], told);

        // 150 ticks lie between these kills, more than the Cooldown of 100, so the count starts
        // again at 1 and g2 stays open.
        KillAt(150, 300);

        Assert.Equal("""{"100":{"g1":1,"g2":0,"g3":2,"c":1,"eo":0}}""", Report());
        Assert.Equal(GoalStatus.Completed, Assert.Single(goals.Results).Goal1.Status);
    }

    [Fact]
    public void Kills_that_a_step_back_undoes_count_once_and_are_told_once()
    {
        KillAt(10, 20);
        // Safe points are made only in the 11 ticks after the second kill, so the restore undoes
        // the kills at 50 and 60 but not the first two. The new kill at 50 is the third once more,
        // yet must not be told again.
        field.SafePoints = true;
        field.Run(11);
        field.SafePoints = false;
        var before = Report();
        KillAt(50, 60);

        field.BackupManager.RestoreBackup("test");

        Assert.Equal(before, Report());
        KillAt(50);
        Assert.Equal(["100 g1 0"], told);
    }

    [Fact]
    public void The_first_fallen_enemy_whose_rare_card_is_missing_makes_an_offer()
    {
        // Two towers fall, but only the first may make an offer. The hero, who killed nobody, is
        // missing from the report.
        for (var i = 0; i < 2; i++)
            field.AddTower(AI.SECONDARY_TOWER_CODE, r, 25000, 4000).ReceiveDamage(1000, field.Add("prey", b, 5000, 4000));
        Assert.Equal(["51002 g1 150040"], told);
        Assert.Equal("""{"51002":{"g1":0,"g2":0,"g3":0,"c":0,"eo":150040}}""", Report());
    }
}
