namespace Vorrak;

/// <summary>The offer to whoever has run down an Epic that they lack: a premium bundle with a crate that holds the card.</summary>
public sealed class EpicCardOfferData : IScrollItemData
{
    public int CardCode;

    /// <summary>The bundle that brings it.</summary>
    public int Inapp;

    /// <summary>When it ends, in seconds of the server.</summary>
    public int Till;

    public int OfferCode;

    /// <summary>For the card, in percent.</summary>
    public int Chance;

    public int ChestCode;

    /// <summary>The bundle itself; null when there is no such one.</summary>
    public ArenaShopData? LinkedData;

    public string Name => "";
}
