namespace Vantorel;

/// <summary>How far a quest has come, as the player's world keeps it.</summary>
public enum QuestStatus
{
    NotAvailable = 0,
    Started = 1,
    Finished = 2,
}
