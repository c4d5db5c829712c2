namespace Vantorel;

/// <summary>A row of "While you were away": first the card that was asked for, then each member who has sent some.</summary>
public sealed class UserDonateInfoData : IScrollItemData
{
    /// <summary>0 for a member's row.</summary>
    public int CardCode;
    public SyncData.SquadMember? member;
    public int count;

    string? IScrollItemData.Name => null;
}
