using System.Text.Json;

namespace Vorrak;

/// <summary>Makes the screens' records of quests from the configuration and the player's world, and asks the rules how far each is and what it pays.</summary>
static class QuestRecords
{
    const string Tag = "MainVorrakBuilderTool";
    const string Miles = "exp";

    /// <summary>Behind everything that has a place of its own.</summary>
    const int LastPlaces = 16769023;

    static readonly string[] Resources = [.. Enum.GetValues<ResourceType>().Order().Select(static one => $"{one}")];

    static RulesContext Rules => RulesContext.Client;

    /// <summary>Null when the configuration doesn't describe such a quest; the log says why.</summary>
    public static QuestDetails? Create(int code, JsonMap? state)
    {
        if (Rules.Config.Value<JsonMap>("quests", $"{code}") is not { } config)
        {
            wzLog.Error(Tag, $"Quest doesn't have config {code}");
            return null;
        }
        var typeName = StringUtils.TextForm(config.GetValueOrDefault("type"));
        if (!EnumUtils.TryParse<QuestType>(typeName, out var type))
        {
            wzLog.Warn(Tag, $"Can not recognize quest type. Quest Id is {code}. type value is {typeName}");
            return null;
        }
        QuestDetails quest;
        try
        {
            quest = Read(code, type, config);
        }
        catch (JsonException wrong)
        {
            wzLog.Error(Tag, $"Quest {code} is left out: {wrong.Message}");
            return null;
        }
        quest.Status = EnumUtils.TryParse<QuestStatus>(state?.GetValueOrDefault("status") ?? "", out var status) ? status : QuestStatus.NotAvailable;
        (quest.Rewarded, quest.Seen) = (state?.Get("reward", 0) > 0, state?.Get("seen", 0) > 0);
        SetProgress(quest);
        return quest;
    }

    /// <summary>Asks the rules how far the quest is, and what it pays by now.</summary>
    public static void SetProgress(QuestDetails quest)
    {
        var asked = new QuestProgress(Rules, quest.Id);
        asked.TryOut();
        quest.value_target = asked.target;
        quest.value_progress = quest.IsUnclaimed && !quest.keep_progress ? asked.target : Math.Max(0, Math.Min(asked.progress, asked.target));
        ResetRewardAction(quest);
    }

    /// <summary>The quest has no place among suggestions any more.</summary>
    public static void PutLast(QuestDetails quest) => quest.RecommendedId = quest.Id + LastPlaces;

    static QuestDetails Read(int code, QuestType type, JsonMap config)
    {
        var quest = new QuestDetails
        {
            Id = code,
            Type = type,
            Name = Text("name"),
            Title = type switch
            {
                QuestType.quest => GlobalConstants.QuestsTitles.Quest,
                QuestType.earn_redmin or QuestType.achievement => GlobalConstants.QuestsTitles.Achievement,
                _ => Text("title"),
            },
            Description = Text("description"),
            icon = config.Get("icon", ""),
            SortId = config.Get("sort_id", 0),
            RecommendedId = config.Get("sort_id", 0),
            StartAfter = config.Get("_start_after", 0),
            Stars = config.Get("stars", 0),
            Repeatable = config.Get("repeatable", 0) > 0,
            countdown = config.Get("countdown", 0) > 0,
            has_progress = config.Get("has_progress", false),
            keep_progress = config.Get("keep_progress", false),
            always_visible = config.Get("always_visible", false),
            hide_if_not_available = config.Get("hide_if_not_available", false),
            optional_step = config.Get("optional_step", false),
            button_name = config.ContainsKey("button_name") ? Text("button_name") : GlobalConstants.DialogStrings.GO,
            add_to_finish_manager = config.Get("add_to_finish_manager", false),
            path_at_finish_mgr = [.. config.Get("path_at_finish_mgr", new List<object?>()).Select(StringUtils.TextForm)],
            reward_res_if_no_changes = config.Get("reward_res_if_no_changes", $"{ResourceType.redmin}"),
        };
        if (quest.RecommendedId == 0)
            PutLast(quest);
        return quest;

        string Text(string key) => config.Get(key, "") is { Length: > 0 } text ? L10N.GetLocalizedOrInputValue(text) : "";
    }

    // A claim that is only tried out tells what it would bring.
    static void ResetRewardAction(QuestDetails quest)
    {
        var claim = new GetQuestRewardAction(Rules, quest.Id);
        claim.TryOut();
        quest.reward.Clear();
        foreach (var name in Resources)
            if (claim.GetChange("user", "stats", name, dry: true) is { } change)
                quest.reward[name] = change.Value - change.OldValue;
        var hasResource = quest.reward.Count > 0;
        // Whoever ends a level with as many as he began with has still gained some.
        if (claim.GetChange("user", "stats", Miles, dry: true) != null || claim.GetChange("user", "stats", "level", dry: true) != null)
            quest.reward[Miles] = claim.MilesGained(dry: true);
        if (!hasResource)
            quest.reward[quest.reward_res_if_no_changes] = 0;
    }
}
