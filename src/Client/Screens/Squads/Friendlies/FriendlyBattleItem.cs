namespace Vorrak;

/// <summary>One of the ways to sail against a friend, as the list offers it.</summary>
public sealed class FriendlyBattleItem : IScrollItemData
{
    string IScrollItemData.Name => ItemName;

    /// <summary>The key of a text, or the text itself.</summary>
    public required string ItemName;

    /// <summary>The same.</summary>
    public string ItemDescription = "";

    /// <summary>What the server is asked for when it is chosen.</summary>
    public JsonMap Parameters = [];

    public bool Selected;
}
