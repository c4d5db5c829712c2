namespace Vantorel;

/// <summary>
/// A message as one list shows it. The message belongs to the chat, and no list writes into it; what a list has to add stands here. Rows are made anew
/// each time, and are equal when they show the same message.
/// </summary>
public sealed class ChatRow(SyncData.ChatMessage message) : IScrollItemData, IEquatable<ChatRow>
{
    public SyncData.ChatMessage Message { get; } = message;

    /// <summary>Older messages are on their way, and will stand above.</summary>
    public bool IsSpinner { get; private set; }

    /// <summary>Somebody else has said what stands above.</summary>
    public bool ShouldShowSenderName { get; init; }

    /// <summary>Off where cards and decks can't change hands.</summary>
    public bool ShareContentAvailable { get; init; } = true;

    /// <summary>It reads in the player's language, and not as it was written.</summary>
    public bool ShowTranslation { get; init; }

    /// <summary>Which cards of a shown deck the player has found, by their places in it.</summary>
    public bool[] CardsAvailability => field ??= FindCards();

    public bool HaveAllCards => CardsAvailability.All(static isFound => isFound);

    string? IScrollItemData.Name => null;

    /// <summary>Lets the oldest message stand for those that are being loaded. Returns whether that is news.</summary>
    public static bool ControlSpinnerMessage(IReadOnlyList<ChatRow> rows)
    {
        if (rows is not [var oldest, ..] || rows.Any(static row => row.IsSpinner))
            return false;
        return oldest.IsSpinner = true;
    }

    public bool Equals(ChatRow? other) => other?.Message == Message;

    public override bool Equals(object? other) => Equals(other as ChatRow);

    public override int GetHashCode() => Message.GetHashCode();

    bool[] FindCards()
    {
        if (Message.Preset?.Cards is not { } cards)
            return [];
        var found = PresetManager.Instance.GetAllFoundCards().Select(static card => card.Code).ToHashSet();
        return [.. cards.Values.Take(Vorrak.DeckStructure.Deck.Count).Select(found.Contains)];
    }
}
