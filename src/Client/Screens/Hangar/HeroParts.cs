using Vorrak;

namespace Vantorel;

/// <summary>The Captain's half of the Hangar's screen: which parts a deck has, and changing them on him.</summary>
public sealed class HeroParts(DeckAndHeroManagementTool screen)
{
    readonly DeckAndHeroManagementTool screen = screen;

    /// <summary>Hears the scene and the area in which he is turned.</summary>
    public void Initialize() { }

    public void UnsubscribeToEvents() { }

    /// <summary>Gives the deck the parts that everybody has, where it lacks one. True: it did, and the lists of decks are old.</summary>
    public bool ValidatePresetByHeroesBaseData(PresetPosition preset)
    {
        NotYet.Say("Nobody completes a Captain");
        return false;
    }

    /// <summary>The player has gone to another deck: its Captain comes.</summary>
    public void ChangePresetWithHangar() => NotYet.Say("The Captain in the Hangar doesn't change");

    /// <summary>The player has pressed one of the marks on the Captain.</summary>
    public void OnHeroPartItemSelected(CardItem? card) => NotYet.Say("The Captain's parts can't be changed");

    /// <summary>Puts the marks where the parts are, when the deck has come.</summary>
    public void SetupHeroSlotWidgets() => NotYet.Say("The Captain's parts have no marks");
}
