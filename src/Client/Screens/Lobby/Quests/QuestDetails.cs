namespace Vorrak;

/// <summary>A quest, or one star of a Medal, as the screens show it. <see cref="QuestsHelper"/> keeps it up to date.</summary>
public sealed class QuestDetails : IScrollItemData
{
    public int Id;

    /// <summary>All stars of one Medal have the same.</summary>
    public string Name { get; set; } = "";
    public string Title = "";
    public string Description = "";

    /// <summary>Its picture.</summary>
    public string icon = "";
    public QuestType Type;
    public QuestStatus Status;

    /// <summary>The player has watched it being done.</summary>
    public bool Seen;
    public bool Rewarded;

    /// <summary>It begins again some time after its reward.</summary>
    public bool Repeatable;

    /// <summary>While it waits for that, the time left is shown.</summary>
    public bool countdown;

    /// <summary>The quest after whose end this one begins.</summary>
    public int StartAfter;
    public int SortId;

    // A place in lists of suggestions, after everything that has one
    public int RecommendedId;
    public bool IsRecommended;

    // The stars of the Medal: all, those before this one, and with it
    public int MaxStars;
    public int PreviousStars;
    public int Stars;

    public int value_progress;
    public int value_target;
    public bool has_progress;

    /// <summary>Shows how far it really is even when it is done, as with days in a row.</summary>
    public bool keep_progress;

    /// <summary>It ends by itself, at the time that the world holds at <see cref="path_at_finish_mgr"/>.</summary>
    public bool add_to_finish_manager;
    public string[] path_at_finish_mgr = [];

    /// <summary>That time, in seconds of the server's clock; 0 while it doesn't run, and for quests that the player ends.</summary>
    public int EndsAt => add_to_finish_manager && Status == QuestStatus.Started && path_at_finish_mgr is [var part, var name, var value, ..]
        ? LibModel.Instance.GetFromOurWorldNoDry(part, name, value) : 0;

    /// <summary>It has a button that leads to where it is done.</summary>
    public bool optional_step;
    public string button_name = "";

    /// <summary>It stays in the list when there is nothing more to earn.</summary>
    public bool always_visible;
    public bool hide_if_not_available;

    /// <summary>It is paid, and about to leave the list.</summary>
    public bool hiding;

    /// <summary>What it pays: currencies and "exp", by their names in the world.</summary>
    public readonly Dictionary<string, int> reward = [];
    public string reward_res_if_no_changes = "";

    /// <summary>This is no quest but the head of the list, with the stars of all Medals.</summary>
    public bool isAchievementsCompleteInfo;
    public int TotalAchievementsStars;
    public int CurrentTotalAchievementsStars;

    public bool IsUnclaimed => Status == QuestStatus.Finished && !Rewarded;

    /// <summary>It is one of several under one name, of which the list shows one.</summary>
    public bool IsTier => Type is QuestType.earn_redmin or QuestType.achievement;

    public override string ToString() =>
        $"[QuestDetails: Id={Id}, Name={Name}, Status={Status}, Seen={Seen}, Type={Type}, Rewarded={Rewarded}, Stars={Stars}, "
        + $"RecommendedId={RecommendedId}, Title={Title}, Description={Description}, Repeatable={Repeatable}, Countdown={countdown}, "
        + $"ValueTarget={value_target}, ValueProgress={value_progress}]";
}
