namespace Vorrak;

/// <summary>One row in the list of feats: a title or a feat.</summary>
public sealed class BattleAchievementData : IScrollItemData
{
    public bool IsSeparator;
    public string SeparatorTitle = "";
    public StateInDeck State = StateInDeck.closed;
    public string? Name { get; set; }
    public BattleAchievement Achievement;
    public bool DisableClaimButton = true;

    /// <summary>Where the player has the card of a feat.</summary>
    public enum StateInDeck
    {
        active = 1,
        opened = 2,
        closed = 3,
    }
}
