namespace Vorrak;

/// <summary>The chat of the player's squad, as screens see it.</summary>
public static class SquadChatHelper
{
    /// <summary>The player is in its room.</summary>
    public static bool SquadChatIsAvailable => Network.Connection.isSquadChatAvailable();
}
