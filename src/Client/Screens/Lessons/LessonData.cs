namespace Vantorel;

/// <summary>A lesson as the list shows it, or what stands between lessons there.</summary>
public sealed class LessonData : IScrollItemData
{
    /// <summary>How far the player is: still to be won, won but not paid, or paid.</summary>
    public const int START_STATE = 0, CLAIM_STATE = 1, RESTART_STATE = 2;

    public int LessonCode, SortId, RewardValue, State, MinArena;
    public ResourceType ResourceType = ResourceType.redmin;

    /// <summary>The player is far enough for it.</summary>
    public bool Available;

    /// <summary>The cards that it is about.</summary>
    public List<int> ActorCodes = [];

    // Rows that are no lessons

    public bool Separator, Banner;
    public string SeparatorText = "";

    string IScrollItemData.Name => "";

    public string WhereItWaits => L10N.Format(GlobalConstants.DialogStrings.AvailableForArenaFormat,
        [L10N.GetArenaName($"{MinArena}", RulesContext.Client.Config.Value<string>("vorrak_arenas", $"{MinArena}", "Name") ?? "")]);

    public bool IsLesson => !Separator && !Banner;
}
