namespace Vorrak;

/// <summary>Claims the reward of one step of a card's feat.</summary>
public sealed class GetBattleAchievementRewardAction : ActionBase
{
    public GetBattleAchievementRewardAction(RulesContext rules, int actorCode, GoalPaths goal) : base(rules)
    {
        AddParameter("actor_code", actorCode);
        AddParameter("goal", $"{goal}");
    }

    public override string ActionName => "get_battle_achievement_reward";
}
