namespace Vorrak;

/// <summary>The player's quests and Medals as the screens show them: a mirror of what the rules do with them.</summary>
public sealed class QuestsHelper : ClassSingleton<QuestsHelper>
{
    readonly List<QuestDetails> all = [];
    readonly OrderedDictionary<string, QuestTiers> tiersByName = [];
    bool isBuilt, isSubscribed;

    /// <summary>A quest is done. Raised after every one, whether it is listed or not.</summary>
    public News QuestFinishedEvent { get; } = new();

    /// <summary>What the achievements' screen lists: the count of all stars first.</summary>
    public List<QuestDetails> Quests { get; } = [];

    /// <summary>The stars of all Medals, and how many of them are earned.</summary>
    public int TotalAchievementsStars { get; private set; }
    public int CurrentTotalAchievementsStars { get; private set; }

    /// <summary>How many rewards wait for the player.</summary>
    public int GetUnclaimedAchievementsCount => Quests.Count(static quest => quest.IsUnclaimed);

    /// <summary>By how much Glints in a pouch are more today.</summary>
    [Given] public string bonus_percent => $"{Rules.Model.Ours.GlintBonus}";

    static RulesContext Rules => RulesContext.Client;

    /// <summary>Reads the quests, unless that has been done since <see cref="ResetQuests"/>.</summary>
    public void Init()
    {
        if (isBuilt)
            return;
        isBuilt = true;
        (TotalAchievementsStars, CurrentTotalAchievementsStars) = (0, 0);
        Subscribe();
        if (Rules.Model.world?.Map(GlobalConstants.WorldSections.Quests) is { } states)
            Build(states);
        if (Quests is not [{ isAchievementsCompleteInfo: true }, ..])
            Quests.Insert(0, new() { isAchievementsCompleteInfo = true, Type = QuestType.special });
        ShowTotals();
    }

    /// <summary>The next <see cref="Init"/> reads everything anew.</summary>
    public void ResetQuests() => isBuilt = false;

    /// <summary>The place in the list of what is to be celebrated next; -1 for nothing.</summary>
    public int GetFirstUnclaimedAchievementIndex()
    {
        var first = Quests.FindIndex(static quest => quest is { IsUnclaimed: true, IsRecommended: true });
        if (first < 0)
            first = Quests.FindIndex(static quest => quest is { IsUnclaimed: true, Seen: false });
        return first < 0 ? Quests.FindIndex(static quest => quest.IsUnclaimed) : first;
    }

    /// <summary>Whether the reward of a star may come by itself, because the next star is earned as well.</summary>
    public bool CanAutoClaim(QuestDetails quest) =>
        quest.IsUnclaimed && tiersByName.GetValueOrDefault(quest.Name)?.After(quest) is { } next && next.value_progress == next.value_target;

    /// <returns>False when there is nothing to be had; then nothing has changed.</returns>
    public bool ClaimAchievement(int quest_id)
    {
        if (!new GetQuestRewardAction(Rules, quest_id).ExecuteAction(showMessage: false))
            return false;
        if (Quests.FindLast(quest => quest.Id == quest_id) is { } claimed)
        {
            (claimed.Rewarded, claimed.IsRecommended) = (true, false);
            QuestRecords.PutLast(claimed);
            if (claimed.IsTier)
                UpdateAchievementAfterReward(claimed);
            else if (claimed.Type == QuestType.quest)
                claimed.hiding = Quests.Remove(claimed);
        }
        Rules.Processor.ProcessRequests(true);
        if (all.Find(quest => quest.Id == quest_id) is { } rested)
            AwaitTime(rested);
        return true;
    }

    /// <summary>Leads the player to where the quest is done. False when the rules know no such way.</summary>
    public bool ExecuteQuestWithId(int id)
    {
        if (!new ExecuteQuestAction(Rules, id).ExecuteAction(showMessage: false))
            return false;
        Rules.Processor.ProcessRequests(true);
        return true;
    }

    /// <summary>Takes a paid quest out of the list, unless it comes back soon or stays on the wall.</summary>
    public void RemoveRewardedNotRepeatableNotAlwaysVisible(QuestDetails quest)
    {
        if (quest is { Rewarded: true, Repeatable: false, always_visible: false } || IsOver(quest))
            Quests.Remove(quest);
    }

    /// <summary>By their codes; a Medal that leads the list stays there until it is claimed.</summary>
    public void SortAchievements()
    {
        var start = Quests is [{ isAchievementsCompleteInfo: true }, ..] ? 1 : 0;
        if (start >= Quests.Count)
            return;
        var first = Quests[start] is { Type: QuestType.achievement, Rewarded: false } medal ? medal : null;
        if (first != null)
        {
            first.IsRecommended = true;
            Quests.Remove(first);
        }
        Quests.Sort(static (one, other) => one.Id.CompareTo(other.Id));
        if (first != null)
            Quests.Insert(start, first);
    }

    // What the configuration may call on any screen by its name

    /// <param name="parameters">"id", and "show_blur_screen" if the player is to wait behind it.</param>
    public void execute_quest(JsonMap parameters)
    {
        if (IdIn(parameters) is { } id && ExecuteQuestWithId(id) && parameters.ContainsKey("show_blur_screen"))
            ShowBlurScreen();
    }

    public void quest_reward(JsonMap parameters)
    {
        if (IdIn(parameters) is { } id)
            new GetQuestRewardAction(Rules, id).ExecuteAction(showMessage: false);
    }

    static int? IdIn(JsonMap parameters) => int.TryParse(StringUtils.TextForm(parameters.GetValueOrDefault("id")), out var id) ? id : null;

    static void ShowBlurScreen() => App.get.SetBlurScreen(GlobalConstants.LoadingTextStrings.Loading, disableCurrentView: true, showButton: true);

    void Subscribe()
    {
        if (isSubscribed)
            return;
        isSubscribed = true;
        var engine = Rules.Processor.Quests;
        engine.QuestStartedCallback += OnQuestStarted;
        engine.QuestFinishedCallback += OnQuestFinished;
        engine.QuestCheckedCallback += OnQuestChecked;
    }

    void Build(JsonMap states)
    {
        all.Clear();
        Quests.Clear();
        tiersByName.Clear();
        foreach (var code in (Rules.Config.Value<JsonMap>("quests") ?? []).Keys.Select(int.Parse))
            if (Rules.Processor.Quests.FilterQuest(code) && QuestRecords.Create(code, states.Map($"{code}")) is { } quest)
                Add(quest, isInWorld: states.ContainsKey($"{code}"));
        foreach (var tiers in tiersByName.Values)
            if (tiers.FindActive() is { } active)
            {
                if (active.Repeatable || !active.Rewarded || active.always_visible)
                    Quests.Add(active);
                if (IsOver(active))
                    Quests.Remove(active);
                CurrentTotalAchievementsStars += active.Status == QuestStatus.Finished ? active.Stars : active.PreviousStars;
                TotalAchievementsStars += active.MaxStars;
            }
        SortAchievements();
    }

    void Add(QuestDetails quest, bool isInWorld)
    {
        AwaitTime(quest);
        if (quest.Type is QuestType.tutorial or QuestType.star_bonus)
            return;
        all.Add(quest);
        if (quest.IsTier)
        {
            if (!tiersByName.TryGetValue(quest.Name, out var tiers))
                tiersByName[quest.Name] = tiers = new();
            tiers.Add(quest);
        }
        else if (quest.Type == QuestType.quest && isInWorld && !quest.Rewarded)
            Quests.Add(quest);
    }

    // The rules only look at quests when something has changed; the clock alone would neither end one nor begin one again.
    static void AwaitTime(QuestDetails quest)
    {
        if (quest.EndsAt is > 0 and var time)
            At(time, static (id, end) => new FinishQuestAction(Rules, id, end));
        else if (quest is { Repeatable: true, Rewarded: true })
            At(Rules.Model.Ours.Quest(quest.Id).At, static (id, beginning) => new StartQuestAction(Rules, id, beginning));

        void At(int time, Func<int, int, ActionBase> due)
        {
            if (time > 0)
                Rules.Timers.Register(quest.Id, time, () =>
                {
                    if (due(quest.Id, time).ExecuteAction(showMessage: false))
                        Rules.Processor.ProcessRequests(true);
                }, TimerDataType.quest);
        }
    }

    void OnQuestStarted(int code)
    {
        if (code == Rules.Model.ShouldExecuteQuest() && Rules.Model.ShouldExecuteQuestOnStart())
            ExecuteQuestOnStart();
        if (all.FindLast(one => one.Id == code) is not { } quest)
            return;
        (quest.Status, quest.Rewarded, quest.Seen, quest.hiding) = (QuestStatus.Started, false, false, false);
        QuestRecords.SetProgress(quest);
        AwaitTime(quest);
        if (quest.IsTier)
            ShowActive(quest);
        else if (quest.Type == QuestType.quest && !Quests.Contains(quest))
            Quests.Add(quest);
        SortAchievements();
    }

    void OnQuestFinished(int code)
    {
        if (all.FindLast(one => one.Id == code) is { } quest)
        {
            (quest.Status, quest.Rewarded) = (QuestStatus.Finished, Rules.Model.Ours.Quest(code).IsRewarded);
            QuestRecords.SetProgress(quest);
            if (quest is { Rewarded: false, IsTier: true })
            {
                ShowActive(quest);
                SortAchievements();
                // The stars before it are counted already.
                CurrentTotalAchievementsStars += quest.Stars - quest.PreviousStars;
                ShowTotals();
            }
            else if (IsOver(quest))
                Quests.Remove(quest);
        }
        QuestFinishedEvent.Tell();
    }

    // Of several under one name only one is listed: an earlier star may still have to be claimed.
    void ShowActive(QuestDetails changed)
    {
        var active = tiersByName[changed.Name].FindActive() ?? changed;
        if (Quests.FindLastIndex(one => one.Name == changed.Name) is >= 0 and var place)
            Quests[place] = active;
        else
            Quests.Add(active);
    }

    void OnQuestChecked(int code)
    {
        if (all.FindLast(one => one.Id == code) is { } quest)
            QuestRecords.SetProgress(quest);
    }

    void ShowTotals()
    {
        if (Quests is [{ isAchievementsCompleteInfo: true } head, ..])
            (head.TotalAchievementsStars, head.CurrentTotalAchievementsStars) = (TotalAchievementsStars, CurrentTotalAchievementsStars);
    }

    void UpdateAchievementAfterReward(QuestDetails rewarded)
    {
        if (tiersByName.GetValueOrDefault(rewarded.Name)?.FindActive() is { } active && active != rewarded)
            Quests[Quests.IndexOf(rewarded)] = active;
        else
            rewarded.hiding = rewarded is { Repeatable: false, always_visible: false } || IsOver(rewarded);
        SortAchievements();
    }

    // A weekly quest that has been paid is gone until the next week.
    static bool IsOver(QuestDetails quest) =>
        quest is { Type: QuestType.earn_redmin, Repeatable: true, always_visible: false }
        && quest is { Status: QuestStatus.NotAvailable, hide_if_not_available: true } or { Status: QuestStatus.Finished, Rewarded: true }
        && !Rules.Model.Ours.Quest(quest.Id).IsWaiting;

    // The quest with which this start of the game is to go on, unless it is done by now.
    void ExecuteQuestOnStart()
    {
        var code = Rules.Model.ShouldExecuteQuest();
        if (code < 1 || new FinishQuestAction(Rules, code, Rules.ServerTimeSec).TryOut() == "")
            return;
        if (ExecuteQuestWithId(code) && Rules.Model.ShowBlurScreenForExecuteQuestOnStart())
            ShowBlurScreen();
    }
}
