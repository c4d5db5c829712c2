namespace Vantorel;

/// <summary>Whom the player hears no more from in chats, and what the player tells the server about them.</summary>
public static class ChatMuteHelper
{
    const string Preference = GlobalConstants.CHAT_MUTED_PLAYERS_KEY;

    /// <summary>Somebody is not heard any more, nor is what they have said before.</summary>
    public static News Changed { get; } = new();

    /// <summary>By the names of their accounts.</summary>
    public static List<string> PlayerNames
    {
        get
        {
            if (field != null)
                return field;
            field = [];
            Refresh();
            return field;
        }
    }

    /// <summary>Adds whom the player has muted in earlier runs.</summary>
    public static void Refresh()
    {
        if (Feature.SaveToPrefMutedPlayersInChat)
            PlayerNames.AddRange(Json.TryRead<List<string>>(PlayerPrefsManager.GetString(Preference),
                static e => wzLog.Error(nameof(ChatMuteHelper), $"The list of muted players cannot be read: {e.Message}")) ?? []);
    }

    public static void Mute(string playerName)
    {
        if (!PlayerNames.Contains(playerName))
            PlayerNames.Add(playerName);
        if (Feature.SaveToPrefMutedPlayersInChat)
            PlayerPrefsManager.SetString(Preference, Json.Write(PlayerNames));
        Changed.Tell();
    }

    /// <summary>Tells whoever runs the server.</summary>
    /// <param name="message">What the player minds.</param>
    /// <returns>Why the server has not noted it; nothing when it has.</returns>
    public static Reply<string> Report(string playerName, string message)
    {
        var report = new MutePlayerAction(RulesContext.Client, playerName, message);
        report.ExecuteAction(false);
        return Network.Requests.Follow(report);
    }

    /// <param name="xboxId">Other editions know players by it as well.</param>
    public static bool IsMuted(string? playerName, string? xboxId) => playerName != null && PlayerNames.Contains(playerName);

    /// <summary>Everybody's chat knows its people by their names only.</summary>
    public static bool IsMuted(SyncData.ChatMessage message) => IsMuted(message.sender_uid, null) || IsMuted(message.sender_name, null);
}
