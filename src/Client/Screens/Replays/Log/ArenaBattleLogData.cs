namespace Vantorel;

/// <summary>One evening of the player's, as the log lists it.</summary>
public sealed class ArenaBattleLogData : IScrollItemData
{
    string IScrollItemData.Name => "";

    public required SyncData.Replay replay;
    public bool ShowButtons = true;
    public bool ShowShareButton = true;
}
