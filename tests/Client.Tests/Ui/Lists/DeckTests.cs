/*
 * Scrolls a long page of named parts by name, by step and by hand, and checks where it comes to
 * rest and when its callbacks fire. xUnit builds a new instance for each test, so the constructor
 * lays out a fresh page and the list of heard callbacks starts empty. Frames moves time on; an
 * assertion that directly follows a call checks what that call does at once. Places are compared
 * in world coordinates through Upper and Lower.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>A long page with parts that have names.</summary>
public sealed class DeckTests : FormTest
{
    const double Step = 1 / 60.0;

    readonly UIDeck deck;
    readonly List<string> heard = [];

    public DeckTests()
    {
        Window.Resize(640, 960);
        var page = Resources.Load<SceneObject>("KitPages")!.Copy(Scene.Tagged(UIFormManager.MAIN_CANVAS));
        page.Active = true;
        deck = page.GetBelow<UIDeck>()!;
        deck.Refresh(null);
        Frames(3, Step);
    }

    /// <summary>
    /// No frame passes between the second ScrollTo and the first assertion, so a motion that is
    /// replaced must have told its end by then. A name the page lacks calls back at once too.
    /// </summary>
    [Fact]
    public void It_goes_to_a_part_by_its_name_and_calls_back_once()
    {
        deck.ScrollTo("Friends", smooth: true, () => heard.Add("friends"));
        Frames(5, Step);
        deck.ScrollTo("Battles", smooth: true, () => heard.Add("battles"));
        Assert.Equal(["friends"], heard);
        Frames(120, Step);
        Assert.Equal(["friends", "battles"], heard);
        Assert.Equal(Upper(deck.rectTransform), Upper(Part("Battles")), 0.5f);
        deck.ScrollTo("Nowhere", smooth: true, () => heard.Add("nowhere"));
        Assert.Equal("nowhere", heard[^1]);
    }

    [Fact]
    public void It_stops_where_the_page_ends()
    {
        deck.ScrollTo("Crates", smooth: false);
        Frames(2, Step);
        Assert.Equal(Lower(deck.rectTransform), Lower(deck.Widget!.rectTransform), 0.5f);
        for (var i = 0; i < 20; i++)
        {
            deck.StepUp();
            Frames(20, Step);
        }
        Assert.Equal(Upper(deck.rectTransform), Upper(deck.Widget.rectTransform), 0.5f);
    }

    /// <summary>
    /// Either way of taking hold ends the motion early: its callback is heard before another frame
    /// is run, and the part then stays put for 20 frames.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_players_hand_takes_the_page_from_a_motion(bool onItsBar)
    {
        deck.ScrollTo("Crates", smooth: true, () => heard.Add("ended"));
        Frames(3, Step);
        var middle = PlaceOf(deck.Object);
        if (onItsBar)
            deck.scrollRect.Reach(1, 0.8f);
        else
            Feed(InputEvent.TouchBegan(0, middle), InputEvent.TouchMoved(0, middle + new Vector2(0, -15)));
        Assert.Equal(["ended"], heard);
        var place = Upper(Part("Crates"));
        Frames(20, Step);
        Assert.Equal(place, Upper(Part("Crates")), 0.5f);
    }

    [Fact]
    public void Parts_that_leave_the_view_may_rest_and_wake_when_they_come_back()
    {
        var resting = deck.Widget!.Object.Child("Medals")!.Add<Sleeper>();
        var controller = resting.Object.Get<ItemsVisibilityController>()!;
        controller.Dependences = [resting, controller];
        controller.FillISwitchableDependences();
        // Leaving the view gives one false and coming back one true; a repeated call would
        // lengthen the record and fail.
        deck.ScrollTo("Crates", smooth: false);
        Frames(3, Step);
        deck.ScrollTo("Medals", smooth: false);
        Frames(3, Step);
        Assert.Equal([false, true], resting.Heard);
    }

    UIRect Part(string name) => deck.Widget!.Object.Child(name)!.Get<UIRect>()!;

    /// <summary>
    /// Corner.Y is the lower edge in the rect's own space: -100 with a height of 200 puts the upper
    /// edge at 100, which is then turned into world space.
    /// </summary>
    static float Upper(UIRect rect) => rect.Object.ToWorld(new Vector3(0, rect.Corner.Y + rect.Size.Y, 0)).Y;

    static float Lower(UIRect rect) => rect.Object.ToWorld(new Vector3(0, rect.Corner.Y, 0)).Y;
}

public sealed class Sleeper : Component, ISwitchable
{
    public List<bool> Heard { get; } = [];

    public void Switch(bool on) => Heard.Add(on);
}
