namespace Vantorel;

/// <summary>The changed online state of one squad member.</summary>
public struct OnOnlineUpdatedStruct
{
    public string? uid;

    /// <summary>The state as JSON text.</summary>
    public string? online_data;

    public int version;
    public string? token;

    /// <summary>Reads the parameters of <see cref="LinkCommands.ONLINES"/>.</summary>
    public static OnOnlineUpdatedStruct From(JsonMap parameters) => new()
    {
        uid = parameters.Get("uid", ""),
        online_data = parameters.Get("onlines_data", ""),
        version = parameters.Get("version", 0),
        token = parameters.Get("token", ""),
    };
}
