using Vantorel;

namespace Vorrak;

/// <summary>The deck window: a deck card by card, or all cards to choose from, for whichever screen needs a card.</summary>
public sealed class DeckControlTool : ToolBase
{
    public DeckControlTool(MapView? view, OpenMode openMode) : base(view)
    {
        ToolOpenMode = openMode;
        NotYet.Say("Decks have no window");
    }

    /// <summary>Whom it serves.</summary>
    public enum OpenMode
    {
        /// <summary>The player, who looks at his decks.</summary>
        CardsDeck = 0,

        /// <summary>A squad member, who asks the others for a card.</summary>
        DonateRequest = 1,

        /// <summary>The Hangar: any card, and then a place for it.</summary>
        AvailableCardsChooseCardAndPosition = 2,

        /// <summary>The Hangar: a card for a place that it knows.</summary>
        AvailableCardsChooseCardForPosition = 3,
    }

    public OpenMode ToolOpenMode { get; }

    public override bool CheckFormsInModel() => false;
}
