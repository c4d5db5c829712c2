namespace Vantorel;

/// <summary>A card of somebody's deck in a replay.</summary>
public sealed class DeckItem : IScrollItemData
{
    string IScrollItemData.Name => "";

    public int card_code;
    public int level;
    public bool showLevel = true;

    /// <summary>In the colours of the other side.</summary>
    public bool isEnemy;
}
