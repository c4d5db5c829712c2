namespace Vorrak;

/// <summary>
/// Counts the kills of one battle towards the feats of the player's cards, and notices the first fallen enemy whose rare card
/// the player lacks. It goes back with the battle, so that no kill counts twice.
/// </summary>
public sealed class BattleGoals
{
    const int NoAttacker = -1;

    readonly ActorSide side;
    readonly IReadOnlyDictionary<int, int> epicOfferCards;
    readonly Dictionary<int, BattleAchievement> achievements;
    readonly HashSet<(int, GoalPaths)> told = [];
    Dictionary<int, Streak> streaks = [], savedStreaks = [];
    int epicOffer, savedEpicOffer;

    /// <summary>The kills in a row of one card, and the steps that it has reached in this battle, a bit for each.</summary>
    readonly record struct Streak(int Kills, int LastKillTick, int LastGoalTick, int Reached);

    /// <param name="side">The player's side.</param>
    /// <param name="achievements">The player's feats by the code of the card's actor.</param>
    /// <param name="epicOfferCards">For each actor of the opponent's rare cards that the player lacks, the card.</param>
    public BattleGoals(AI world, BackupManager backups, ActorSide side, IReadOnlyDictionary<int, BattleAchievement> achievements,
        IReadOnlyDictionary<int, int> epicOfferCards)
    {
        this.side = side;
        this.epicOfferCards = epicOfferCards;
        this.achievements = new(achievements);
        world.ActorDied += OnActorDied;
        world.ActorKilled += OnActorKilled;
        backups.Saved += () => (savedStreaks, savedEpicOffer) = (new(streaks), epicOffer);
        backups.Restored += () => (streaks, epicOffer) = (new(savedStreaks), savedEpicOffer);
    }

    /// <summary>A step was reached. Told once, whatever the battle does later.</summary>
    public event Action<BattleAchievement, Goal>? GoalCompleted;

    /// <summary>
    /// What was reached, for the battle's report: by the actor's code the status of the three steps, the kills in a row, and a card to offer.
    /// </summary>
    public JsonMap AchievementsForBattleAction
    {
        get
        {
            var report = new JsonMap();
            foreach (var (code, streak) in streaks)
                report[$"{code}"] = Report((int)Reached(code, GoalPaths.g1).Status, (int)Reached(code, GoalPaths.g2).Status,
                    (int)Reached(code, GoalPaths.g3).Status, streak.Kills, 0);
            if (epicOffer != 0)
                report[$"{epicOffer}"] = Report(0, 0, 0, 0, epicOfferCards[epicOffer]);
            return report;
        }
    }

    static JsonMap Report(int g1, int g2, int g3, int kills, int epicOffer) =>
        new() { ["g1"] = g1, ["g2"] = g2, ["g3"] = g3, ["c"] = kills, ["eo"] = epicOffer };

    /// <summary>The feats as this battle leaves them.</summary>
    public IEnumerable<BattleAchievement> Results
    {
        get
        {
            foreach (var code in streaks.Keys)
            {
                var achievement = achievements[code];
                foreach (var path in Enum.GetValues<GoalPaths>())
                    achievement[path] = Reached(code, path);
                yield return achievement;
            }
        }
    }

    void OnActorDied(Actor actor)
    {
        if (actor.Side != side)
            Count(NoAttacker, actor);
    }

    void OnActorKilled(Actor killer, Actor victim)
    {
        if (killer.Side == side && victim.Side != side)
            Count(killer.GetOldestParentCode(), victim);
    }

    void Count(int attacker, Actor victim)
    {
        var (destroyed, tick) = (victim.Properties.ActorCode, victim.AIOwner.CurrentTick);
        var streak = streaks.GetValueOrDefault(attacker);
        if (!achievements.TryGetValue(attacker, out var achievement) || IsDone(attacker)
            || achievement.TargetCode != 0 && achievement.TargetCode != destroyed || streak.LastGoalTick == tick)
        {
            CheckEpicOffer(victim);
            return;
        }
        var isBroken = streak.LastKillTick + achievement.Cooldown < tick;
        streaks[attacker] = streak = streak with { Kills = isBroken ? 1 : streak.Kills + 1, LastKillTick = tick };
        foreach (var path in Enum.GetValues<GoalPaths>())
        {
            var goal = Reached(attacker, path);
            if (goal.IsCompleted() || streak.Kills < goal.GoalCount)
                continue;
            // Each later step needs a new row of kills.
            streaks[attacker] = streak with { Kills = 0, LastGoalTick = tick, Reached = streak.Reached | 1 << (int)path };
            Tell(achievement, Reached(attacker, path));
            break;
        }
    }

    bool IsDone(int code) =>
        Reached(code, GoalPaths.g1).IsCompleted() && Reached(code, GoalPaths.g2).IsCompleted() && Reached(code, GoalPaths.g3).IsCompleted();

    Goal Reached(int code, GoalPaths path)
    {
        var achievement = achievements[code];
        var goal = achievement[path];
        return (streaks.GetValueOrDefault(code).Reached & 1 << (int)path) != 0 ? goal with { Status = GoalStatus.Completed } : goal;
    }

    void CheckEpicOffer(Actor victim)
    {
        var code = victim.Properties.ActorCode;
        if (epicOffer != 0 || !epicOfferCards.TryGetValue(code, out var card))
            return;
        epicOffer = code;
        var goal = new Goal { GoalCount = 1, Status = GoalStatus.Completed };
        Tell(new() { ActorCode = code, Goal1 = goal, GetEpicCode = card, DestroyedPosition = victim.Position }, goal);
    }

    void Tell(BattleAchievement achievement, Goal goal)
    {
        if (told.Add((achievement.ActorCode, goal.path)))
            GoalCompleted?.Invoke(achievement, goal);
    }
}
