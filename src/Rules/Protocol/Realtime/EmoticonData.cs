namespace Vantorel;

/// <summary>An emoticon that somebody sent during a battle.</summary>
public struct EmoticonData
{
    public int Emoji;
    public string? From;

    /// <summary>What it belongs to: the ident that the sender gave, or the battle's id as text.</summary>
    public string? Ident;

    public bool Disconnect;
    public int SquadId;
    public string? FromDisplayName;
    public string? FromXboxId;

    public readonly string? GetDisplayUserName() => string.IsNullOrEmpty(FromDisplayName) ? From : FromDisplayName;
}
