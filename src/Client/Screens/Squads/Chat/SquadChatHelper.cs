namespace Vorrak;

/// <summary>The chat of the player's squad, as screens see it.</summary>
public static class SquadChatHelper
{
    /// <summary>The player is in its room.</summary>
    public static bool SquadChatIsAvailable => Network.Connection.isSquadChatAvailable();

    // What the player has not seen yet. No screen shows the chat so far, so nothing is counted.

    /// <summary>How many lines are new.</summary>
    public static Action<int>? OnNewMessagesCountChangedEvent;

    public static Action? OnNewFriendlyBattleMessagesEvent;

    /// <summary>Askings for cards.</summary>
    public static int NewDonateRequestsCount => 0;

    /// <summary>Battles of members that can be watched.</summary>
    public static IReadOnlyDictionary<string, SyncData.ChatMessage> BattleMessages { get; } = new Dictionary<string, SyncData.ChatMessage>();

    /// <param name="onlyActive">Without those that are over.</param>
    public static int GetNewFriendlyBattleMessages(bool onlyActive) => 0;

    /// <summary>Lines, replays and decks.</summary>
    public static int GetNewMessagesOrReplays() => 0;
}
