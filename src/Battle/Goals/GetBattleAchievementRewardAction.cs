namespace Vorrak;

/// <summary>Claims the reward of one step of a card's feat.</summary>
public sealed class GetBattleAchievementRewardAction(RulesContext rules, int actorCode, GoalPaths goal)
    : ActionBase(rules, "get_battle_achievement_reward", ("actor_code", actorCode), ("goal", $"{goal}"));
