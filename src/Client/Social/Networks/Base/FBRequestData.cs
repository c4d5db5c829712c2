using System.Text.Json.Serialization;

namespace Vantorel;

/// <summary>What a request to a friend says to his game.</summary>
public sealed class FBRequestData
{
    public const string Invitation = "i", Replay = "r";

    [JsonPropertyName("t")]
    public string? type;

    /// <summary>Who has sent it, by his name in the game.</summary>
    [JsonPropertyName("u")]
    public string? uid;

    [JsonPropertyName("ri")]
    public string? replay_ident;
}

public enum EFBRequestsTypes
{
    UNKNOWN = 0,
    INVITE = 1,
    SHARE_REPLAY = 2,
}

/// <summary>A request as it has come.</summary>
public sealed class FBRequestInternalStructure
{
    public string? request_id, from;
    public EFBRequestsTypes type;
    public string? data_uid, data_replayId;
}
