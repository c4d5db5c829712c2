/*
 * Opens the Hangar's DeckAndHeroManagementTool without a view and checks how its deck of cards,
 * the enlarged card and the Captain's parts give way to one another. The constructor puts a
 * practised world into the rules, sets the tool up and shows the deck. Each test then clicks on
 * widgets and lets Settle or Frames run the animations before it looks at the result; where only a
 * few frames pass, the test means to press in the middle of a movement. ChosenDeckTests plays the
 * whole game instead, to see that a choice made in the Hangar reaches the counter on the Bridge.
 */
using Vantorel.Engine;
using Vorrak;
using Vorrak.Hangar;

namespace Vantorel.Tests;

/// <summary>The deck over the Hangar: the player goes from one to the next, and changes its cards.</summary>
public sealed class HangarScreenTests : FormTest
{
    readonly DeckAndHeroManagementTool screen;

    public HangarScreenTests()
    {
        // Both worlds of the model are given the same one, so the screen starts from what the
        // player is known to own.
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "practised");
        ArenaHangarMgr.Init();
        screen = new(view: null, previousTool: null);
        screen.SetupTool();
        Settle();
        Settle();
        screen.ShowHideCardsDeck(true);
        Settle();
    }

    /// <summary>
    /// Asked for anew at each use; it is there for the tests because the constructor has shown the
    /// deck.
    /// </summary>
    UICardsDeckWidget Deck => screen.Deck!;

    /// <summary>
    /// Built afresh at each call, so after a change an index may lead to another widget. It counts
    /// only the cards that ShouldPlayAnimation accepts, not the places in the grid, and each child
    /// of the grid must carry the widget.
    /// </summary>
    List<UICardInPresetItemWidget> Cards =>
        [.. Deck.CardsLayout.Grid.Object.Children.Select(child => child.Get<UICardInPresetItemWidget>()!).Where(card => card.ShouldPlayAnimation())];

    [Fact]
    public void The_deck_that_is_left_goes_to_battle()
    {
        Assert.Equal(["1", "2", "3", "4", "5"], Deck.ChoosePresetButtons.Select(button => button.Text));
        Click(Deck.ChoosePresetButtons[1].Object);
        Click(Deck.ChoosePresetButtons[2].Object);
        // After the presses on decks 2 and 3 the screen is already at the third, while the manager
        // still answers 2. It answers 3 once Destroy has run, so leaving the screen is what hands
        // over the last choice.
        Assert.Equal((PresetPosition.third, 2), (screen.CurrentPreset, PresetManager.Instance.GetSelectedOrActivePreset()));
        screen.Destroy();
        Assert.Equal(3, PresetManager.Instance.GetSelectedOrActivePreset());
    }

    [Fact]
    public void A_part_that_comes_into_view_is_not_covered_by_another_deck()
    {
        screen.Dressing.OnHeroPartItemSelected(PresetManager.Instance.GetCardItem(155001));
        // Five frames are about 0.08 s, so the part is still on its way into view when the deck
        // button is pressed.
        Frames(5, 1 / 60.0);
        Click(Deck.ChoosePresetButtons[1].Object);
        Assert.True(screen.CheckIgnoreAndroidBackButton());
        Settle();
        Settle();
        // The press on the second deck came to nothing: the first is still chosen and the deck
        // stays out of sight behind the part.
        Assert.Equal((PresetPosition.first, false), (screen.CurrentPreset, screen.CardsDeckIsShown()));
        Assert.False(screen.CheckIgnoreAndroidBackButton());
        Assert.True(MapView.CloseWhatIsInFront());
        // No frame passes after the closing, so the state has to be back at DEFAULT at once and
        // the back key free again.
        Assert.Equal((HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT, false), (screen.Dressing.CurrentHangarState, screen.CheckIgnoreAndroidBackButton()));
    }

    [Fact]
    public void The_back_key_closes_a_part_as_soon_as_it_can_and_never_asks_whether_to_leave()
    {
        var view = new SceneObject("View").Add<View>();
        view.ActiveTool = screen;
        screen.Dressing.OnHeroPartItemSelected(PresetManager.Instance.GetCardItem(155001));
        Frames(5, 1 / 60.0);
        // The key is struck in every frame, for 600 frames or 10 s at most, so it also falls into
        // the moments when it is ignored. The loop ends with the first DEFAULT; one more press
        // would be meant for the screen itself.
        for (var frame = 0; frame < 600 && screen.Dressing.CurrentHangarState != HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT; frame++)
        {
            view.AndroidBackButtonPressedHandler();
            Frames(1, 1 / 60.0);
        }
        Assert.Equal(HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT, screen.Dressing.CurrentHangarState);
        Assert.Null(Shown<UIFormMessageBox>());
        Assert.True(screen.IsOpen);
    }

    [Fact]
    public void A_card_of_the_deck_that_goes_is_not_enlarged_over_the_next_one()
    {
        Click(Deck.ChoosePresetButtons[1].Object);
        Frames(5, 1 / 60.0);
        // The change of decks has run for only five frames, so this press meets a card while one
        // deck gives way to the other.
        Click(Cards[2].ItemButton!.Object);
        Settle();
        Assert.False(Deck.SelectedCardIsShown);
    }

    [Fact]
    public void The_back_key_closes_the_chosen_card_first()
    {
        Click(Cards[2].ItemButton!.Object);
        Settle();
        Assert.True(Deck.SelectedCardIsShown);
        Assert.True(MapView.CloseWhatIsInFront());
        Settle();
        Assert.Equal((false, true), (Deck.SelectedCardIsShown, screen.IsOpen));
        // With no card enlarged any more, the same call now closes the screen.
        MapView.CloseWhatIsInFront();
        Assert.False(screen.IsOpen);
    }

    [Fact]
    public void The_button_below_a_card_that_can_be_raised_does_what_the_card_does()
    {
        // The card is made ready by hand, with its progress set to the maximum and its button
        // switched on, so the test does not depend on how many copies the world holds.
        var card = Cards[2];
        (card.Data!.ProgressValue, card.OptionalButton!.Object.Active) = (card.Data.MaxProgress, true);
        Click(card.OptionalButton.Object);
        Settle();
        Assert.Equal((true, card), (Deck.SelectedCardIsShown, Deck.SelectedCardItem.SelectedItem));
    }

    [Fact]
    public void A_press_beside_the_chosen_card_reaches_what_it_means()
    {
        Click(Cards[0].ItemButton!.Object);
        Settle();
        // One press is enough to go from the first card to the fourth; the enlarged one need not
        // be closed before.
        Click(Cards[3].ItemButton!.Object);
        Settle();
        Assert.Equal((true, Cards[3]), (Deck.SelectedCardIsShown, Deck.SelectedCardItem.SelectedItem));
        Click(Deck.ChoosePresetButtons[1].Object);
        Settle();
        Assert.Equal((PresetPosition.second, false), (screen.CurrentPreset, Deck.SelectedCardIsShown));
    }

    [Fact]
    public void A_card_is_changed_for_another_one_which_flies_to_its_place()
    {
        // Index 6 is the seventh card, which the deck's list keeps under the key "7".
        var place = Cards[6];
        var leaves = place.Data!.Code;
        Click(place.ItemButton!.Object);
        Settle();
        Click(Deck.SelectedCardItem.OptionalButton!.Object);
        Settle();
        Settle();
        var window = (DeckControlTool)screen.ChildTool!;
        var comes = CardWidgets.Below(window.Content!.Object).First(card => card.Data?.State == CardItemWidgetState.Normal);
        var code = comes.Data!.Code;
        // The handler is called directly, so it does not matter where in the window the card lies.
        comes.ItemButton!.OnPointerClick(null);
        Settle();
        Settle();
        Assert.Null(screen.ChildTool);
        Assert.Equal((code, code), (Cards[6].Data!.Code, screen.CurrentDecksLists[screen.CurrentPreset]["7"]));
        // The old card is gone from the deck, and no card has stayed half faded after the flight.
        Assert.DoesNotContain(Cards, card => card.Data!.Code == leaves || card.AppearanceController!.AlpaGroup.Alpha < 1);
        Assert.Single(screen.Flights!.Object.Children, child => child.Get<UICardItemWidget>() != null);
    }

    sealed class View : MapView;
}

/// <summary>The Hangar in the whole game.</summary>
public sealed class ChosenDeckTests : PlayedGameTest
{
    protected override ServerSettings Settle(ServerSettings usual) => base.Settle(usual) with { StartingWorld = "practised" };

    [Fact]
    public void The_Bridge_counts_what_can_be_raised_in_the_deck_that_was_just_chosen()
    {
        // The Ship's Cat is in the fifth deck alone.
        StartGame();
        ComeBackWith(("$.vx_techs.150034", """json('{"level": 4, "count": 500, "seen": 1}')"""));
        GoToBridge();
        // The card could be raised by now, but it is not in the chosen deck, so the counter stays
        // off until the fifth one, index 4, is pressed.
        Assert.False(Scene.First<UIFormCentralMonitors>()!.HangarCounter.Works);
        Press("HangarButton");
        Press<UICardsDeckWidget>(static deck => deck.ChoosePresetButtons[4]);
        GoToBridge();
        Watch("the counter", static () => Scene.First<UIFormCentralMonitors>() is { HangarCounter.Works: true });
    }
}
