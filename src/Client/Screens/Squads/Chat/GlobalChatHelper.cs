namespace Vorrak;

/// <summary>Everybody's chat, as screens see it.</summary>
public static class GlobalChatHelper
{
    /// <summary>The player is in one of its rooms.</summary>
    public static bool GlobalChatIsAvailable => Network.Connection.isGlobalChatAvailable();
}
