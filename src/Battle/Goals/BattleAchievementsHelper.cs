namespace Vorrak;

/// <summary>The feats of a player's cards: which there are, what is done and what is paid.</summary>
public sealed class BattleAchievementsHelper(RulesContext rules, ActorTable actors)
{
    const string WorldClass = GlobalConstants.WorldSections.BattleAchievements;

    Dictionary<int, BattleAchievement>? achievements;

    /// <summary>By the code of the card's actor, in the order of the configuration.</summary>
    public IReadOnlyDictionary<int, BattleAchievement> Achievements => achievements ??= Read();

    /// <summary>Reads the configuration and the player's world again when next asked.</summary>
    public void Clear() => achievements = null;

    /// <summary>Those with a step that is not paid yet.</summary>
    public List<BattleAchievement> ActiveAchievements => [.. Achievements.Values.Where(a => !a.Rewarded)];
    public int GetUnclaimedAchievementsCount => ActiveAchievements.Count(a => a.GetReward() != null);
    public int GetAvailableAchievementsForActiveDeck() => ActiveAchievements.Count(IsCardFromAchievementInActiveDeck);
    public bool IsCardFromAchievementInActiveDeck(BattleAchievement achievement) =>
        actors.GetActorConfig(achievement.ActorCode, 1) is { CardIconCode: > 0 and var card }
            && PresetManager.ContainsItemInPresetByCode(rules.Presets.GetActiveDeckNew(), card);
    public int GetIndexOfFirstUnclaimedAchievement() => ActiveAchievements.FindIndex(a => a.GetReward() != null);

    /// <summary>The opponent's epic cards that the player lacks, by their actors: whoever beats one may be offered it.</summary>
    public Dictionary<int, int> FillGetEpicOfferCards(in PlayerBattleData opponentCards)
    {
        var offers = new Dictionary<int, int>();
        if (!rules.Model.CanBeOfferedEpicCard())
            return offers;
        foreach (var held in opponentCards.GetDeck())
            if (rules.Config.Cards.GetCardItem(held.Code, 1) is { Rarity: RarityType.Epic, ActorCode: not 0 } card
                && !rules.Cards.CardIsFound(held.Code)
                && rules.Model.GetFromOurWorldNoDry(GlobalConstants.WorldSections.VorrakSpecialOffers, $"{held.Code}", "code") < 1)
                offers.TryAdd(card.ActorCode, held.Code);
        return offers;
    }

    /// <summary>Keeps what a battle has reached until the server's answer says the same.</summary>
    public void TakeOver(BattleGoals battle)
    {
        foreach (var achievement in battle.Results)
            Store(achievement);
    }

    public void SetGoalSeen(int actor_code, GoalPaths path)
    {
        if (!Achievements.TryGetValue(actor_code, out var achievement))
            return;
        achievement[path].seen = true;
        Store(achievement);
    }

    /// <summary>Takes a step's status from the player's world.</summary>
    public void UpdateGoalForActor(int actor_code, GoalPaths path)
    {
        if (!Achievements.TryGetValue(actor_code, out var achievement))
            return;
        achievement[path].Status = StatusInWorld(actor_code, path);
        Store(achievement);
    }

    /// <summary>Claims the reward of a step whose successor is done as well; the last one is left for the player to claim.</summary>
    public bool TryAutoClaimGoal(int actor_code)
    {
        if (!Achievements.TryGetValue(actor_code, out var achievement))
            return false;
        if (achievement.Goal1.IsUnclaimed())
        {
            if (!IsDone(achievement.Goal2))
                return false;
            if (Claim(actor_code, GoalPaths.g1))
                return true;
        }
        return achievement.Goal2.IsUnclaimed() && IsDone(achievement.Goal3) && Claim(actor_code, GoalPaths.g2);
    }

    static bool IsDone(Goal goal) => !goal.Empty() && goal.Status >= GoalStatus.Completed;

    bool Claim(int actorCode, GoalPaths path)
    {
        if (!new GetBattleAchievementRewardAction(rules, actorCode, path).ExecuteAction(showMessage: false))
            return false;
        rules.Processor.ProcessRequests(true);
        UpdateGoalForActor(actorCode, path);
        return true;
    }

    void Store(BattleAchievement achievement) => (achievements ??= Read())[achievement.ActorCode] = achievement;

    GoalStatus StatusInWorld(int actorCode, GoalPaths path) => (GoalStatus)rules.Model.GetFromOurWorldNoDry(WorldClass, $"{actorCode}", $"{path}");

    Dictionary<int, BattleAchievement> Read()
    {
        var found = new Dictionary<int, BattleAchievement>();
        foreach (var code in (rules.Config.Value<JsonMap>("vorrak_actors") ?? []).Keys.Select(int.Parse))
            if (actors.GetActorConfig(code, 1) is { Achievement_goal1: > 0 } actor)
                found[code] = new()
                {
                    ActorCode = code,
                    TargetCode = actor.Achievement_target,
                    Cooldown = actor.Achievement_cooldown,
                    TargetOnlyBuildings = actor.TargetOnlyBuildings,
                    Goal1 = CreateNewGoal(code, GoalPaths.g1, actor.Achievement_goal1, actor.Goal1_reward),
                    Goal2 = CreateNewGoal(code, GoalPaths.g2, actor.Achievement_goal2, actor.Goal2_reward),
                    Goal3 = CreateNewGoal(code, GoalPaths.g3, actor.Achievement_goal3, actor.Goal3_reward),
                };
        return found;
    }

    Goal CreateNewGoal(int actorCode, GoalPaths path, int count, int reward) => new()
    {
        GoalCount = count,
        Reward = new(reward, ResourceType.redmin),
        Status = count == 0 ? GoalStatus.RewardReceived : StatusInWorld(actorCode, path),
        path = path,
    };
}
