using Vorrak;
using DeckMap = System.Collections.Generic.OrderedDictionary<string, int>;

namespace Vantorel;

/// <summary>
/// The Hangar: the Captain on his platform, and the player's decks below him. Here is what concerns the deck; what concerns the Captain's parts is
/// <see cref="Dressing"/>.
/// </summary>
public sealed class DeckAndHeroManagementTool : ToolBase, IHangarScreen
{
    readonly ToolBase? previousTool;

    /// <param name="previousTool">The screen that goes when the Hangar has come.</param>
    public DeckAndHeroManagementTool(MapView? view, ToolBase? previousTool) : base(view)
    {
        this.previousTool = previousTool;
        Dressing = new(this, this);
        CurrentPreset = (PresetPosition)PresetManager.Instance.GetSelectedOrActivePreset();
        ReloadLists();
    }

    public HeroDressing Dressing { get; }

    /// <summary>The deck that is shown.</summary>
    public PresetPosition CurrentPreset { get; private set; }

    /// <summary>All decks: card codes by their places.</summary>
    public Dictionary<PresetPosition, DeckMap> CurrentDecksLists { get; private set; } = [];

    int IHangarScreen.ShownPreset => (int)CurrentPreset;
    DeckMap? IHangarScreen.ShownCards => CurrentDecksLists.GetValueOrDefault(CurrentPreset);
    bool IHangarScreen.IsLeaving => IsDestroying;

    public List<CardItem> AvailableCards { get; private set; } = [];

    /// <summary>The deck over the scene; null until its form is there.</summary>
    public UICardsDeckWidget? Deck { get; private set; }

    /// <summary>The Captain is built anew when the screen in front has closed.</summary>
    public bool ShouldRefreshHeroHangarModelOnToolDestroyed { get; set; }

    public bool CardsDeckIsShown() => Deck?.CardsDeckIsShown() ?? false;

    /// <summary>Reads cards and decks from the player's world, and shows them.</summary>
    public void ReinitMainDeck(bool controlButtonsGrayscale)
    {
        ReloadLists();
        RefreshCardsContentWidget(controlButtonsGrayscale);
    }

    public void ReloadLists() => (AvailableCards, CurrentDecksLists) = (PresetManager.Instance.GetAllAvailableCards(), PresetManager.Instance.GetItems());

    /// <param name="controlButtonsGrayscale">Also greys what can't be done with the deck now.</param>
    public void RefreshCardsContentWidget(bool controlButtonsGrayscale) => NotYet.Say("The Hangar shows no deck");

    public void ShowHideCardsDeck(bool show) => Deck?.ShowHideCardsDeck(show);

    public void ShowHideBackButton(bool show) => GetUIForm<UIFormBackButton>(form => form.ShowHideBackButton(show));

    public override bool CheckFormsInModel() => false;
}
