namespace Vorrak;

/// <summary>Who opened the deck window, and what he wants to hear. Each is told once.</summary>
sealed class DeckCallers
{
    public Action? Destroyed { private get; set; }
    public Action<DeckControlTool, UICardItemWidget?>? CardForPosition { private get; set; }
    public Action<DeckControlTool, CardItem, CardItem>? CardAndPosition { private get; set; }
    public Action<int>? CardToAskFor { private get; set; }

    /// <summary>This one hears of every card.</summary>
    public Action<DeckControlTool, CardItem>? Upgraded { get; init; }

    public void TellCardForPosition(DeckControlTool tool, UICardItemWidget? card)
    {
        var tell = CardForPosition;
        CardForPosition = null;
        tell?.Invoke(tool, card);
    }

    public void TellCardAndPosition(DeckControlTool tool, CardItem madeRoom, CardItem card)
    {
        var tell = CardAndPosition;
        CardAndPosition = null;
        tell?.Invoke(tool, madeRoom, card);
    }

    public void TellCardToAskFor(int code)
    {
        var tell = CardToAskFor;
        CardToAskFor = null;
        tell?.Invoke(code);
    }

    /// <summary>Whoever still waits for a card gets none.</summary>
    public void TellEnd(DeckControlTool tool)
    {
        TellCardToAskFor(0);
        TellCardForPosition(tool, null);
        var tell = Destroyed;
        Destroyed = null;
        tell?.Invoke();
    }
}
