/*
 * A card's level and copies go into the world's data, the preset manager makes an item of them,
 * and a pooled widget is refreshed with that item and then read. The constructor has to install
 * the starting world first, because the card helper writes into it. Tests may still change the
 * item by hand between that and the refresh, which leaves the world as it was.
 */
using Vantorel.Engine;
using Vorrak;
using State = Vorrak.CardItemWidgetState;

namespace Vantorel.Tests;

/// <summary>Cards as lists show them.</summary>
public sealed class CardItemTests : FormTest
{
    const int Deckhands = 150009;

    readonly List<string> heard = [];

    public CardItemTests()
    {
        var rules = RulesContext.Client;
        // Both names point to one object, so what is written through either is seen through the
        // other.
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
    }

    /// <summary>
    /// Level 1 needs 3 copies and level 2 needs 6, so 2 held at level 1 fill two thirds of the bar.
    /// Only level 1 without copies hides the group. At 17 there is no next level: the bar is full
    /// and spare copies are merely counted.
    /// </summary>
    [Theory]
    [InlineData(1, 0, null, 0)]
    [InlineData(1, 2, "2/3", 2 / 3f)]
    [InlineData(2, 0, "0/6", 0)]
    [InlineData(17, 0, "Top level", 1)]
    [InlineData(17, 5, "5/Top level", 1)]
    public void The_bar_tells_how_many_copies_wait_for_the_next_level(int level, int held, string? text, float part)
    {
        var widget = Make<UICardItemWidget>();
        widget.Refresh(Card(level, held), forceRefreshAll: false);
        Assert.Equal(text != null, widget.LevelAndProgressGroup!.Active);
        if (text != null)
            Assert.Equal((text, part), (widget.ProgressCounter!.text, widget.ProgressScaleImageNotPlatinum!.FillAmount));
    }

    [Fact]
    public void The_button_raises_a_card_as_long_as_that_is_possible()
    {
        var widget = Make<UICardItemWidget>();
        // These events are static and outlive the test. The handlers are named functions so that
        // the same ones can be taken off again at the end; otherwise clicks in later tests would
        // still reach this list.
        UICardItemWidget.OnUpgradeClickEvent.Subscribe(Raise);
        UICardItemWidget.OnNonUpgradeClickEvent.Subscribe(Tell);
        var card = Card(level: 1, held: 3);
        // Three copies are just enough for level 2, so the first click asks for the raise; with
        // two, the same button falls back to the other event.
        foreach (var held in (int[])[3, 2])
        {
            card.ProgressValue = held;
            widget.Refresh(card, forceRefreshAll: false);
            widget.OptionalButton!.OnPointerClick(null);
        }
        Assert.Equal(["raise", "about"], heard);
        Assert.False(widget.CanUpgradePulse!.Enabled);
        UICardItemWidget.OnUpgradeClickEvent.Unsubscribe(Raise);
        UICardItemWidget.OnNonUpgradeClickEvent.Unsubscribe(Tell);

        void Raise(UIEventArgs _) => heard.Add("raise");
        void Tell(UIEventArgs _) => heard.Add("about");
    }

    /// <summary>
    /// Dimmed does not mean dead: a grayscaled card is at half alpha and can still be pressed, a
    /// locked or unavailable one cannot. An empty place keeps full alpha and hides the border
    /// instead.
    /// </summary>
    [Theory]
    [InlineData(State.Normal, true, 1, true)]
    [InlineData(State.Locked, true, 0.5f, false)]
    [InlineData(State.Grayscaled, true, 0.5f, true)]
    [InlineData(State.Unavailable, true, 0.5f, false)]
    [InlineData(State.Empty, false, 1, true)]
    public void A_state_shows_in_what_is_seen_and_what_can_be_pressed(State state, bool isCard, float alpha, bool canBePressed)
    {
        var widget = Make<UICardItemWidget>();
        var card = Card(level: 1, held: 1);
        card.State = state;
        widget.Refresh(card, forceRefreshAll: false);
        Assert.Equal((isCard, alpha, canBePressed), (widget.Border!.Object.ActiveInTree, widget.AlphaGroup!.Alpha, widget.ItemButton!.interactable));
    }

    /// <summary>
    /// Overwrites the one entry of this card in the world, so a later call in the same test
    /// replaces what an earlier one set.
    /// </summary>
    static CardItem Card(int level, int held)
    {
        var techs = LibModel.Instance.our_world!.Map("vx_techs")!.Map($"{Deckhands}")!;
        (techs["level"], techs["count"]) = (level, held);
        return PresetManager.Instance.GetCardItem(Deckhands);
    }

    /// <summary>
    /// The pool is asked by the name of the type, so T must be called exactly as the pooled object
    /// is.
    /// </summary>
    static T Make<T>() where T : UICardItemWidget
    {
        var placed = ArenaObjectsPool.get.request_object(typeof(T).Name)!;
        placed.SetParent(Scene.Tagged(UIFormManager.MAIN_CANVAS), keepWorld: false);
        Frames(1);
        return placed.Get<T>()!;
    }
}
