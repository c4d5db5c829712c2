namespace Vantorel;

public sealed class StartQuestAction : ActionBase
{
    readonly int questId;

    public StartQuestAction(RulesContext rules, int questId, int at) : base(rules, at: at)
    {
        this.questId = questId;
        AddParameter("quest_id", questId);
    }

    public override string ActionName => "start_quest";

    public override JsonMap? ExecuteImmediate()
    {
        if (Rules.Model.DryMode)
            return base.ExecuteImmediate();
        Rules.Processor.Quests.DequeueQuest(questId);
        var result = base.ExecuteImmediate();
        if (result == null)
            Rules.Processor.Quests.OnQuestStarted(questId, At, SendAndCommit);
        return result;
    }
}

public sealed class FinishQuestAction : ActionBase
{
    readonly int questId;

    public FinishQuestAction(RulesContext rules, int questId, int at) : base(rules, at: at)
    {
        this.questId = questId;
        AddParameter("quest_id", questId);
    }

    public override string ActionName => "finish_quest";

    public override JsonMap? ExecuteImmediate()
    {
        if (Rules.Model.DryMode)
            return base.ExecuteImmediate();
        Rules.Processor.Quests.DequeueQuest(questId);
        var result = base.ExecuteImmediate();
        if (result == null)
        {
            Rules.Processor.Quests.OnQuestFinished(questId);
            Rules.Statistics.sendQuestFinished(questId);
        }
        return result;
    }
}

/// <summary>Asks the rules whether a quest is meant for this player. It only ever runs dry.</summary>
public sealed class FilterQuestAction : ActionBase
{
    public FilterQuestAction(RulesContext rules, int questId) : base(rules) => AddParameter("quest_id", questId);

    public override string ActionName => "filter_quest";
}

public sealed class GetQuestRewardAction : ActionBase
{
    public GetQuestRewardAction(RulesContext rules, int questId) : base(rules) => AddParameter("quest_id", questId);

    public override string ActionName => "get_quest_reward";

    /// <summary>Whether the rules found, in the last run, that the reward can be had at all.</summary>
    public bool IsActive => Parameters.TryGetValue("_active", out var active) && int.Parse(StringUtils.TextForm(active)) > 0;
}
