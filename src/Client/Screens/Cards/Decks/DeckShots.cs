namespace Vorrak;

/// <summary>The deck window of a player who has sailed for some weeks.</summary>
class DeckShot : ScreenShot
{
    public override string Name => "screen-deck";

    protected virtual string World => "practised";

    protected override void Show()
    {
        ResourcesBarShot.OpenBar(World);
        Open().SetupTool();
    }

    protected virtual ToolBase Open() => new DeckControlTool(null, DeckControlTool.OpenMode.CardsDeck);
}

/// <summary>All cards, to choose one for a place.</summary>
sealed class CardsToChooseShot : DeckShot
{
    public override string Name => "screen-deck-cards";

    protected override ToolBase Open() => new DeckControlTool(null, DeckControlTool.OpenMode.AvailableCardsChooseCardForPosition);
}

/// <summary>The same, coming from the deck</summary>
sealed class CardsFromDeckShot : ScreenShot
{
    const float Look = 1;

    public override string Name => "screen-deck-all";

    protected override void Show()
    {
        ResourcesBarShot.OpenBar("new");
        var window = new DeckControlTool(null, DeckControlTool.OpenMode.CardsDeck);
        window.SetupTool();
        wzTimer.Wait(Look, () => window.Content!.AllCards());
    }
}

/// <summary>The player has picked a card, and is asked who makes room for it.</summary>
sealed class PlaceForCardShot : ScreenShot
{
    const float Look = 1;

    public override string Name => "screen-deck-place";

    protected override void Show()
    {
        ResourcesBarShot.OpenBar("practised");
        var window = new DeckControlTool(null, DeckControlTool.OpenMode.AvailableCardsChooseCardAndPosition);
        window.SetupTool();
        wzTimer.Wait(Look, () => CardWidgets.Below(window.Content!.Object).Find(card => card.Data?.State == CardItemWidgetState.Normal)?.OnCardItemClicked());
    }
}

/// <summary>The player is asked over which deck this one is copied.</summary>
sealed class DeckToCopyShot : ScreenShot
{
    const float Look = 1;

    public override string Name => "screen-deck-copy";

    protected override void Show()
    {
        ResourcesBarShot.OpenBar("practised");
        var window = new DeckControlTool(null, DeckControlTool.OpenMode.CardsDeck);
        window.SetupTool();
        wzTimer.Wait(Look, () => window.Content!.Copy());
    }
}

/// <summary>A squad member chooses the card that he asks the others for.</summary>
sealed class CardToAskForShot : DeckShot
{
    public override string Name => "screen-deck-ask";

    protected override ToolBase Open() => new DeckControlTool(null, [RarityType.Common, RarityType.Rare], _ => { });
}
