namespace Vantorel;

/// <summary>What sort of quest it is, under the name that the configuration gives.</summary>
public enum QuestType
{
    /// <summary>Comes back every day or week.</summary>
    earn_redmin = 0,

    /// <summary>An errand: done once, then gone.</summary>
    quest = 1,
    campaign = 2,

    /// <summary>One star of a Medal.</summary>
    achievement = 3,
    tutorial = 4,
    dialog_quest = 5,
    asteroid_campaign = 6,
    special = 7,
    star_bonus = 8,
    bonus_redmin = 9,
    tamsol_invite = 10,
}
