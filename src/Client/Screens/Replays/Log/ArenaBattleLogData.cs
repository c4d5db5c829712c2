namespace Vantorel;

/// <summary>One evening of the player's, as the log lists it.</summary>
public sealed class ArenaBattleLogData : IScrollItemData
{
    string IScrollItemData.Name => "";

    public required SyncData.Replay replay;

    /// <summary>From whose side it is told: that of whoever shows it to others.</summary>
    public string? Player = RulesContext.Client.User.userName;

    public bool ShowButtons = true;
    public bool ShowShareButton = true;
}
