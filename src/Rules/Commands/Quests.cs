namespace Vantorel;

/// <summary>
/// Starts and finishes quests by themselves. After each command in the lobby, the quests whose conditions read something
/// that has changed are tried out, and those that would start or finish are queued to run next.
/// </summary>
public sealed class Quests(RulesContext rules)
{
    const int Started = 1;

    /// <summary>For each value of the world the quests whose conditions have read it.</summary>
    readonly Dictionary<string, List<int>> questsGetHash = [];

    readonly HashSet<int> questsInQueue = [];
    readonly List<ActionBase> startQuestActions = [], finishQuestActions = [];

    public event Action<int>? QuestStartedCallback;
    public event Action<int>? QuestFinishedCallback;
    public event Action<int>? QuestCheckedCallback;

    /// <param name="changes">What the command has changed; null looks at every quest.</param>
    public void CheckQuests(Changes? changes, int at, bool sendRequestAndCommit)
    {
        if (rules.Model.PreviewMode)
            return;
        if (changes != null && questsGetHash.Count > 0)
            CheckConcerned(changes, at, sendRequestAndCommit);
        else
            CheckAll(at, sendRequestAndCommit);
        rules.Processor.EnqueueToTop([.. startQuestActions, .. finishQuestActions]);
        startQuestActions.Clear();
        finishQuestActions.Clear();
    }

    public void OnQuestStarted(int questId, int at, bool sendAndCommit)
    {
        QuestStartedCallback?.Invoke(questId);
        if (!questsInQueue.Contains(questId))
            TryFinishQuest(questId, at, sendAndCommit);
    }

    public void OnQuestFinished(int questId) => QuestFinishedCallback?.Invoke(questId);

    public void DequeueQuest(int questId) => questsInQueue.Remove(questId);

    public void ClearQuestsInQueue() => questsInQueue.Clear();

    public void ClearQuestsHash() => questsGetHash.Clear();

    /// <summary>Whether the quest is meant for this player. A quest without data for it counts as meant.</summary>
    public bool FilterQuest(int questCode)
    {
        var action = new FilterQuestAction(rules, questCode);
        return action.TryOut() == "" || (action.errors is { Count: 1 } && ActionBase.ErrorCode(action.GetFirstError()) == "nodata");
    }

    public bool TryStartQuest(int questId, int at, bool sendRequestAndCommit) =>
        Try(new StartQuestAction(rules, questId, at), questId, startQuestActions, sendRequestAndCommit);

    public bool TryFinishQuest(int questId, int at, bool sendRequestAndCommit) =>
        Try(new FinishQuestAction(rules, questId, at), questId, finishQuestActions, sendRequestAndCommit);

    void CheckConcerned(Changes changes, int at, bool sendRequestAndCommit)
    {
        var handled = new HashSet<int>();
        foreach (var change in changes)
        {
            if (!questsGetHash.TryGetValue($"{change.Class}/{change.Object}/{change.Name}", out var concerned))
                continue;
            // Trying a quest out may add it under further values.
            foreach (var quest in concerned.ToArray())
            {
                if (questsInQueue.Contains(quest) || !handled.Add(quest))
                    continue;
                var found = IsStarted($"{quest}") ? TryFinishQuest(quest, at, sendRequestAndCommit) : TryStartQuest(quest, at, sendRequestAndCommit);
                if (!found)
                    QuestCheckedCallback?.Invoke(quest);
            }
        }
    }

    void CheckAll(int at, bool sendRequestAndCommit)
    {
        questsGetHash.Clear();
        foreach (var key in rules.Config.Value<JsonMap>("quests")?.Keys ?? Enumerable.Empty<string>())
            if (!IsStarted(key) && int.Parse(key) is var quest && FilterQuest(quest) && !questsInQueue.Contains(quest))
                TryStartQuest(quest, at, sendRequestAndCommit);
        foreach (var key in rules.Model.world?.Map("quests")?.Keys.ToArray() ?? [])
            if (IsStarted(key) && int.Parse(key) is var quest && FilterQuest(quest) && !questsInQueue.Contains(quest))
                TryFinishQuest(quest, at, sendRequestAndCommit);
    }

    bool IsStarted(string questId) => rules.Model.world?.Map("quests")?.Map(questId)?.Get("status", 0) == Started;

    bool Try(ActionBase action, int questId, List<ActionBase> found, bool sendRequestAndCommit)
    {
        var result = action.Execute(dry: true, sendAndCommit: false, doNotLogGets: false, clearDryWorld: true);
        foreach (var path in action.UniqueGets)
        {
            if (!questsGetHash.TryGetValue(path, out var concerned))
                questsGetHash[path] = concerned = [];
            if (!concerned.Contains(questId))
                concerned.Add(questId);
        }
        if (result != "")
            return false;
        action.SendAndCommit = sendRequestAndCommit;
        found.Add(action);
        questsInQueue.Add(questId);
        return true;
    }
}
