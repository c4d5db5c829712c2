/*
 * The tests open the deck window in one of its modes, click cards and tabs, and check the stored
 * deck, the callbacks and what is left on the screen. Open must come first, since the helpers read
 * the current window and search its widgets anew at each call. Many cases interrupt a flight or a
 * question after a given number of frames, and afterwards every card has to be opaque in its place
 * and the shadow gone.
 */
using Vantorel.Engine;
using Vorrak;
using OpenMode = Vorrak.DeckControlTool.OpenMode;

namespace Vantorel.Tests;

/// <summary>The deck window, as a player uses it: he looks at a deck, and puts cards into it.</summary>
public sealed class DeckWindowTests : FormTest
{
    const int Newcomer = 150005;

    readonly List<string> heard = [];
    DeckControlTool window = null!;

    public DeckWindowTests()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "practised");
    }

    /// <summary>
    /// Null until Open has set the window and its tool has been set up.
    /// </summary>
    UIDeckContentWidget Content => window.Content!;
    /// <summary>
    /// Read from the preset manager each time, so the tests see the deck as stored and not as
    /// drawn.
    /// </summary>
    OrderedDictionary<string, int> Deck => PresetManager.Instance.GetTechsForPresetNew((int)window.CurrentPreset);

    [Fact]
    public void A_card_for_an_empty_place_flies_there()
    {
        // The place is emptied while the arguments are evaluated, before the window exists.
        Open(new(null, OpenMode.CardsDeck, selectOnStartPreset: EmptyPlace(2, "3")));
        // The empty place is the one widget with code 0; Single would fail on a second gap.
        Press(Cards().Single(card => card.Data!.Code == 0));
        Assert.Equal(DeckMode.DeckModeChooseAvailableCard, window.Mode);
        Press(Card(Newcomer));
        Assert.Equal((DeckMode.DeckModeMainCards, Newcomer), (window.Mode, Deck["3"]));
        AssertAllLanded();
    }

    [Fact]
    public void A_card_that_is_only_picked_asks_for_its_place()
    {
        Open(new(null, OpenMode.AvailableCardsChooseCardAndPosition,
            chooseCardAndPositionCallback: (_, madeRoom, card) => heard.Add($"{madeRoom.Code} > {card.Code}")));
        // Both are read before the first press, because the exchange changes the deck and the
        // states alike.
        var (leaves, newcomer) = (Deck["5"], Cards().First(card => card.Data!.State == CardItemWidgetState.Normal).Data!.Code);
        Press(Card(newcomer));
        Press(Places().Single(place => place.Data!.Code == leaves));
        Assert.Equal(newcomer, Deck["5"]);
        Assert.Equal([$"{leaves} > {newcomer}"], heard);
        // The two have changed roles: the card now in the deck is locked in the list, and the one
        // that left can be chosen again.
        Assert.Equal((CardItemWidgetState.Locked, CardItemWidgetState.Normal), (Card(newcomer).Data!.State, Card(leaves).Data!.State));
        AssertAllLanded();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(6)]
    [InlineData(13)]
    [InlineData(20)]
    [InlineData(30)]
    public void Whoever_clicks_on_in_haste_leaves_no_card_in_the_air(int frames)
    {
        // From here on clicks come without waiting for the flight. The cases range from 0 to 30
        // frames, half a second, and so interrupt it at different moments.
        Open(new(null, OpenMode.CardsDeck, selectOnStartPreset: EmptyPlace(2, "3")));
        Cards().Single(card => card.Data!.Code == 0).OnCardItemClicked();
        Settle();
        Card(Newcomer).OnCardItemClicked();
        Frames(frames, 1 / 60.0);
        Click(Shown<UIFormUniversal>()!.TabButtons[2].Object);
        Frames(frames, 1 / 60.0);
        // Back to the deck of the flight, which is on tab 1; tab 2 was only the detour.
        Click(Shown<UIFormUniversal>()!.TabButtons[1].Object);
        Settle();
        AssertAllLanded();
        Assert.Equal(8, Cards().Count);
        Content.AllCards();
        Frames(frames, 1 / 60.0);
        // After so few frames there may be no free card in the list yet, in which case nothing is
        // clicked.
        Cards().Find(card => card.Data!.State == CardItemWidgetState.Normal)?.OnCardItemClicked();
        Frames(frames, 1 / 60.0);
        // The window goes while a question may still be opening, and the popup has to go with it.
        window.Destroy();
        Settle();
        Assert.Null(Shown<UIFormUniversal>());
        Assert.False(App.get.CreateMessagesTool().UniversalPopupShowed());
    }

    [Theory]
    [InlineData("sort", 4)]
    [InlineData("sort", 40)]
    [InlineData("forms anew", 4)]
    [InlineData("forms anew", 40)]
    [InlineData("question", 4)]
    [InlineData("question", 40)]
    [InlineData("another card", 40)]
    public void A_card_that_loses_its_question_takes_the_shadow_with_it(string what, int frames)
    {
        Open(new(null, OpenMode.AvailableCardsChooseCardAndPosition));
        // ToArray fixes the two cards now. A lazy query would run again after the click, when the
        // states may have changed.
        var free = Cards().Where(card => card.Data!.State == CardItemWidgetState.Normal).Take(2).ToArray();
        free[0].OnCardItemClicked();
        Frames(frames, 1 / 60.0);
        Assert.True(Content.ShadowGroup.BlocksPointer);
        if (what == "sort")
            Click(Shown<UIFormUniversal>()!.TabButtons[1].Object);
        else if (what == "forms anew")
            window.AllowForms();
        else if (what == "question")
            window.AddMessageBoxTool(static box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "t", "m"));
        else
            free[1].OnCardItemClicked();
        Settle();
        Settle();
        // Another card takes the question over, so the shadow stays in full; in the other cases
        // both disappear.
        Assert.Equal(what == "another card" ? (true, 1) : (false, 0), (Content.ShadowGroup.BlocksPointer, Content.ShadowGroup.Alpha));
        Assert.Equal(what == "another card", App.get.CreateMessagesTool().UniversalPopupShowed());
        // Ends the question that is still open in the last case, and the shadow must follow.
        App.get.HideUniversalPopup();
        Settle();
        Assert.False(Content.ShadowGroup.BlocksPointer);
        AssertAllLanded();
    }

    [Fact]
    public void The_list_is_found_as_it_was_left()
    {
        Open(new(null, OpenMode.CardsDeck));
        Content.AllCards();
        Settle();
        var form = Shown<UIFormUniversal>()!;
        // The tab chosen here sets the order of the list, the second radio button the compact
        // look.
        Click(form.TabButtons[1].Object);
        Click(form.RadioButtons[0].Object);
        Click(form.RadioButtons[1].Object);
        window.Destroy();
        Settle();
        // A new window in another mode, so the choices must have outlived the one just destroyed.
        Open(new(null, OpenMode.AvailableCardsChooseCardForPosition, cardChooseForPositionCallback: (_, card) => heard.Add($"{card?.Data?.Code}")));
        Assert.Equal(1, Shown<UIFormUniversal>()!.TabIndex);
        var costs = Cards().Select(card => card.Data!.Energy).ToArray();
        Assert.Equal(costs.Order(), costs);
        Assert.All(Cards(), card => Assert.Equal(CardItem.VisualMode.Compact, card.Data!.Mode));
        window.Destroy();
        // Closing without a choice still calls back, with no card, which is written down as an
        // empty text.
        Assert.Equal([""], heard);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_shows_a_deck_to_nobody_is_told_so(bool isInSquad)
    {
        // Both cases fail, each for its own reason: without a squad there is nobody to show the
        // deck to, with one there is no connection.
        var said = isInSquad ? GlobalConstants.DialogStrings.NoConnection : GlobalConstants.FormSquadsConstants.NotInSquadMessage;
        LibModel.Instance.Squad.squadId = isInSquad ? 1 : 0;
        Open(new(null, OpenMode.CardsDeck));
        DeckSharing.Ask(window, window.CurrentPreset, Content.rectTransform, 0.5f, static () => { });
        Settle();
        Scene.First<UIChoosePresetPopupContent>()!.SendToSquadClicked();
        Frames(5);
        Assert.Contains(Shown<UIFormMessages>()!.Object.Childrens(), one => one.Get<UITextMessage>()?.message == said);
    }

    void Open(DeckControlTool opened)
    {
        window = opened;
        window.SetupTool();
        Settle();
        Settle();
    }

    /// <summary>The deck's place among the tabs</summary>
    static int EmptyPlace(int preset, string place)
    {
        // Code 0 in place of a card clears the place.
        Assert.True(new VorrakAddToDeckAction(RulesContext.Client, preset, place, 0).ExecuteAction(showMessage: false));
        MapView.SendActions(true);
        // Presets count from 1, tabs from 0.
        return preset - 1;
    }

    /// <summary>
    /// Builds a new list at each call, so it has to be called again after a press. Widgets that are
    /// not to be animated are left out.
    /// </summary>
    List<UICardItemWidget> Cards() => [.. CardWidgets.Below(Content.Object).Where(card => card.ShouldPlayAnimation())];

    UICardItemWidget Card(int code) => Cards().Single(card => card.Data!.Code == code);

    /// <summary>
    /// Goes through the button and waits for the outcome, unlike the tests in haste, which call the
    /// card's handler directly.
    /// </summary>
    static void Press(UICardItemWidget card)
    {
        card.ItemButton!.OnPointerClick(null);
        Settle();
        Settle();
    }

    /// <summary>
    /// The deck's cards as offered for exchange belong to the flights, not to the content, so Cards
    /// does not find them.
    /// </summary>
    IEnumerable<UICardToChangeItemWidget> Places() => window.Flights!.DeckToChangeItems.DeckCardsItems;

    void AssertAllLanded()
    {
        Assert.All(Cards(), card => Assert.Equal(1, card.AppearanceController!.AlpaGroup.Alpha));
        // Exactly one card widget remains under the flights at rest; a second would be a card
        // still in the air.
        Assert.Single(window.Flights!.Object.Children, child => child.Get<UICardItemWidget>() != null);
    }
}
