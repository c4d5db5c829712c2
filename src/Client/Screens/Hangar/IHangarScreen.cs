namespace Vorrak;

/// <summary>What the Captain's half of the hangar's screen, <see cref="HeroDressing"/>, asks of the half with the decks.</summary>
public interface IHangarScreen
{
    /// <summary>The deck that is shown, from 1 on.</summary>
    int ShownPreset { get; }

    /// <summary>Its cards by their positions, as the screen holds them; null without such a deck.</summary>
    Deck? ShownCards { get; }

    /// <summary>The screen is being taken down: nothing is begun any more.</summary>
    bool IsLeaving { get; }

    /// <summary>Reads cards and decks again and shows them.</summary>
    void ReinitMainDeck(bool controlButtonsGrayscale);

    void ShowHideCardsDeck(bool show);

    /// <summary>The deck over the scene, with the marks of the Captain's parts; null until it is there.</summary>
    UICardsDeckWidget? Deck { get; }
}
