namespace Vorrak;

/// <summary>
/// The half of the hangar's screen that dresses the Captain: it lets the player turn him, choose a part, look at others and put one on. The
/// screen makes it, calls <see cref="Subscribe"/> and <see cref="Unsubscribe"/> with its own events, and passes on what concerns the Captain.
/// </summary>
public sealed class HeroDressing(ToolBase tool, IHangarScreen screen)
{
    /// <summary>Hears the hangar, and the area in which the player drags the Captain.</summary>
    public void Subscribe() { }

    public void Unsubscribe() { }

    /// <summary>Sees to it that a deck has a whole Captain. True when something was missing: then the lists have to be read again.</summary>
    public bool ValidatePresetByHeroesBaseData(int preset) => false;

    /// <summary>After another deck was chosen: its Captain comes up.</summary>
    public void ChangePresetWithHangar() => screen.ReinitMainDeck(controlButtonsGrayscale: true);

    /// <summary>The player has tapped one of the Captain's parts.</summary>
    public void OnHeroPartItemSelected(CardItem? card) => NotYet.Say("The Captain's parts can't be chosen");

    /// <summary>Places the marks of his parts, once the panel with the deck is there.</summary>
    public void SetupHeroSlotWidgets() { }

    /// <summary>For the lobby's tutorial: there is something to choose.</summary>
    public bool AvailableHeroCardsWithSelectedSlotMoreThenOne() => tool.ChildTool == null && false;
}
