namespace Vantorel;

/// <summary>A request on its way to the server.</summary>
public sealed class Request(SyncData.SystemRequest data, ActionType type)
{
    public SyncData.SystemRequest Data { get; } = data;
    public ActionType Type { get; } = type;
    public bool Sent { get; set; }
}
