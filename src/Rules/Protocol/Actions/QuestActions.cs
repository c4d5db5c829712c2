namespace Vantorel;

/// <summary>A quest begins or ends. Once that is true, nobody has to wait for it any more.</summary>
public abstract class QuestStepAction : ActionBase
{
    private protected QuestStepAction(RulesContext rules, string actionName, int questId, int at)
        : base(rules, actionName, PlayerItem, AnyState, 1, at)
    {
        QuestId = questId;
        AddParameter("quest_id", questId);
    }

    protected int QuestId { get; }

    public override JsonMap? ExecuteImmediate()
    {
        if (Rules.Model.DryMode)
            return base.ExecuteImmediate();
        Rules.Processor.Quests.DequeueQuest(QuestId);
        var result = base.ExecuteImmediate();
        if (result == null)
            OnDone();
        return result;
    }

    protected abstract void OnDone();
}

public sealed class StartQuestAction(RulesContext rules, int questId, int at) : QuestStepAction(rules, "start_quest", questId, at)
{
    protected override void OnDone() => Rules.Processor.Quests.OnQuestStarted(QuestId, At, SendAndCommit);
}

public sealed class FinishQuestAction(RulesContext rules, int questId, int at) : QuestStepAction(rules, "finish_quest", questId, at)
{
    protected override void OnDone()
    {
        Rules.Processor.Quests.OnQuestFinished(QuestId);
        Rules.Statistics.sendQuestFinished(QuestId);
    }
}

/// <summary>Does what a quest asks for, such as opening the screen where it goes on.</summary>
public sealed class ExecuteQuestAction(RulesContext rules, int questId) : ActionBase(rules, "execute_quest", ("quest_id", questId));

public sealed class ExecuteQuestInBattleAction(RulesContext rules, int questId) : ActionBase(rules, "execute_quest_in_battle", ("quest_id", questId));

/// <summary>Asks the rules whether a quest is meant for this player. It only ever runs dry.</summary>
public sealed class FilterQuestAction(RulesContext rules, int questId) : ActionBase(rules, "filter_quest", ("quest_id", questId));

/// <summary>Notes that the player knows of the quest's end.</summary>
public sealed class SeeQuestAction(RulesContext rules, int questId) : ActionBase(rules, "see_quest", ("quest_id", questId));

public sealed class GetQuestRewardAction(RulesContext rules, int questId) : ActionBase(rules, "get_quest_reward", ("quest_id", questId))
{
    /// <summary>Whether the rules found, in the last run, that the reward can be had at all.</summary>
    public bool IsActive => Parameters.TryGetValue("_active", out var active) && int.Parse(StringUtils.TextForm(active)) > 0;
}

/// <summary>Asks how far a quest has come. It only ever runs dry.</summary>
public sealed class QuestProgress(RulesContext rules, int questCode) : ActionBase(rules, "quest_progress", ("quest_id", questCode))
{
    public int progress => Parameters.Get("progress", 0);
    public int target => Parameters.Get("target", 0);

    public override string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) =>
        base.Execute(dry: true, sendAndCommit: false, doNotLogGets: true, clearDryWorld);
}

/// <summary>Lets the player rise a level, if the miles suffice.</summary>
public sealed class LevelUpAction(RulesContext rules, int at) : ActionBase(rules, "level_up", PlayerItem, AnyState, 1, at);

public sealed class GPGSQuestRewardRequest(RulesContext rules, string command_data, string quest_title, string quest_desc)
    : ActionBase(rules, "gpgs_quest_reward_request", ("command_data", command_data), ("quest_title", quest_title), ("quest_desc", quest_desc));

public sealed class PostFbAchievementAction(RulesContext rules, string quest_id) : ActionBase(rules, "post_fb_achievement", ("quest_id", quest_id));
