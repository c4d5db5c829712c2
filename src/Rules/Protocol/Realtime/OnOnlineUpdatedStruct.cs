namespace Vantorel;

/// <summary>The changed online state of one squad member.</summary>
public struct OnOnlineUpdatedStruct
{
    public string? uid;

    /// <summary>The state as JSON text.</summary>
    public string? online_data;

    public int version;
    public string? token;
}
