namespace Vorrak;

/// <summary>Who opened the deck window, and what he wants to hear. Each is told once.</summary>
/// <param name="upgraded">This one hears of every card.</param>
sealed class DeckCallers(Action? destroyed = null, Action<DeckControlTool, UICardItemWidget?>? cardForPosition = null,
    Action<DeckControlTool, CardItem, CardItem>? cardAndPosition = null, Action<int>? cardToAskFor = null,
    Action<DeckControlTool, CardItem>? upgraded = null)
{
    public void TellUpgraded(DeckControlTool tool, CardItem card) => upgraded?.Invoke(tool, card);

    public void TellCardForPosition(DeckControlTool tool, UICardItemWidget? card)
    {
        var tell = cardForPosition;
        cardForPosition = null;
        tell?.Invoke(tool, card);
    }

    public void TellCardAndPosition(DeckControlTool tool, CardItem madeRoom, CardItem card)
    {
        var tell = cardAndPosition;
        cardAndPosition = null;
        tell?.Invoke(tool, madeRoom, card);
    }

    public void TellCardToAskFor(int code)
    {
        var tell = cardToAskFor;
        cardToAskFor = null;
        tell?.Invoke(code);
    }

    /// <summary>Whoever still waits for a card gets none.</summary>
    public void TellEnd(DeckControlTool tool)
    {
        TellCardToAskFor(0);
        TellCardForPosition(tool, null);
        var tell = destroyed;
        destroyed = null;
        tell?.Invoke();
    }
}
