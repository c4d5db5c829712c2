namespace Vorrak;

/// <summary>Copies of a card that the player still lacks, for the premium currency.</summary>
public sealed class NewCardSpecialOfferData : IScrollItemData
{
    public int CardCode;
    [Given] public int OfferCode;
    public int Cost;
    public int Count;

    /// <summary>When it ends, in seconds of the server.</summary>
    public int Till;

    public string Name => "";
}
