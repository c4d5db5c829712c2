/*
 * Checks the map of the arenas and, below it, the scrolling on which its wheel rests. MapTests
 * puts the player into arena 2 and opens the map through Open, whose previousArena decides whether
 * a rise is celebrated first; Tells then says whether the panel has settled on an island.
 * ArenaSnapScrollTests drives a bare scroll of five segments, which writes down its place and
 * where it comes to rest, so that distances can be worked out in numbers.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class MapTests : FormTest
{
    const int Reedwater = 2;

    public MapTests()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        // Arena 2 is where the map opens; tests that press or wipe count their islands from it.
        rules.Model.Set("user", "stats", "current_arena", Reedwater);
        rules.User.fame = 610;
    }

    [Fact]
    public void The_map_tells_of_whichever_island_is_in_front()
    {
        var panel = Open(previousArena: -1);
        Until(() => Tells(panel, "Reedwater"));
        var wheel = Scene.First<ArenaSelectScrollWithProgress>()!;
        wheel.OnBeginDrag();
        Settle();
        // The board hides while the wheel is held, as no island is in front then.
        Assert.False(panel.animator.Object.Child("Board")!.Active);
        wheel.OnEndDrag();
        wheel.SnapToPosition(9);
        Until(() => Tells(panel, "Crown Regatta"));
        // Five need no second row.
        Assert.Equal(6, panel.CardsGrid.Columns);
        // Its cards are for those who get there.
        var card = Scene.First<UIProfileCardWidget>()!;
        card.OnClick();
        Settle();
        // A press on a card of an arena that is not yet reached must open nothing.
        Assert.Null(Shown<UIFormCardInfo>());
        panel.InfoButtonClick();
        Settle();
        Assert.Equal("Crown Regatta", Shown<UIFormUniversal>()!.TitleText.text);
    }

    /// <summary>The next island lies behind the one in front, and to its right.</summary>
    [Fact]
    public void An_island_that_is_pressed_comes_to_the_front_and_so_does_one_that_is_pulled_there()
    {
        Window.Resize(1280, 800);
        var panel = Open(previousArena: -1);
        Until(() => Tells(panel, "Reedwater"));
        var (wheel, ground) = (Scene.First<ArenaSelectScrollWithProgress>()!, Scene.First<EmptyCanvasElement>()!);
        // The islands hang on the wheel under their number, so the next one is the child "3"; its
        // place is turned into pixels for the click.
        var next = wheel.Camera.ToScreen(wheel.PointerRotateTransform.Child($"{Reedwater + 1}")!.Position);
        ground.OnPointerClick(new() { Position = new(next.X, next.Y) });
        Until(() => Tells(panel, "Coral Yard"));
        ground.OnDragBegin(new());
        ground.OnDrag(new() { Delta = new(-200, 0) });
        // The press has led from 2 to 3, and pulling 200 pixels to the left leads on to 4.
        Assert.Equal(Reedwater + 2, wheel.CurrentLogicSegmentIndex);
    }

    /// <summary>Two fingers on a touchpad turn by many small parts of a step, and go on for a while by themselves.</summary>
    [Fact]
    public void A_wipe_over_a_touchpad_goes_to_the_next_island_and_not_to_the_last_one()
    {
        var panel = Open(previousArena: -1);
        Until(() => Tells(panel, "Reedwater"));
        var ground = Scene.First<EmptyCanvasElement>()!;
        for (var i = 0; i < 20; i++)
        {
            // Two of the twenty events are whole steps and the others a fifth, 5.6 steps in all;
            // the wheel must still go only one island on.
            ground.OnWheel(new() { Wheel = new(0, i % 7 == 6 ? 1 : 0.2f) });
            Frames(1, 1 / 60.0);
        }
        Assert.Equal(Reedwater + 1, ground.Scroll.CurrentLogicSegmentIndex);
    }

    [Fact]
    public void Whoever_has_risen_travels_there_and_is_celebrated()
    {
        // Coming from arena 1 while the player stands in 2 counts as a rise.
        var panel = Open(previousArena: 1);
        Until(() => Scene.First<FormArensSelectArenaLvlUpScreen>() != null);
        var celebration = Scene.First<FormArensSelectArenaLvlUpScreen>()!;
        Assert.Equal("Reedwater", celebration.ArenaTextField.text);
        // The panel keeps silent until the celebration has been closed.
        Assert.False(Tells(panel, "Reedwater"));
        celebration.OnCloseScreen();
        Until(() => Tells(panel, "Reedwater"));
        Assert.Null(Scene.First<FormArensSelectArenaLvlUpScreen>());
    }

    [Fact]
    public void Its_islands_leave_the_memory_with_it()
    {
        Open(previousArena: -1);
        // Only a weak reference is kept, so the test itself does not hold the island in memory.
        var island = Watched("arena_crown_regatta");
        Assert.True(island.IsAlive);
        Shown<UIFormBackButton>()!.OnBackClick();
        Until(() => !island.IsAlive);
    }

    // On its own, so that no leftover on the stack holds it.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference Watched(string template) => new(Resources.Load<SceneObject>(template));

    UIFormSelectedArenaInfo Open(int previousArena)
    {
        new ArenasSelectorTool(view: null, parentTool: null, previousArena).SetupTool();
        Until(() => Shown<UIFormSelectedArenaInfo>() != null);
        return Shown<UIFormSelectedArenaInfo>()!;
    }

    /// <summary>
    /// The title alone does not do, as the board can be hidden while the title is already there.
    /// </summary>
    static bool Tells(UIFormSelectedArenaInfo panel, string arena) => panel.title.text == arena && panel.animator.Object.Child("Board")!.Active;
}

/// <summary>
/// Tests the snapping by itself. The window is 1000 high and DragSpeed is 2, so 500 pixels are one
/// segment.
/// </summary>
public sealed class ArenaSnapScrollTests : EngineTest
{
    readonly Row row;

    public ArenaSnapScrollTests()
    {
        Window.Resize(640, 1000);
        row = new SceneObject("Row").Add<Row>();
        (row.SegmentCount, row.DragSpeed, row.StopInertionSpeedTreshold, row.InertionSpeedDumpen) = (5, 2, 0.01f, 0.1f);
        Frames(1);
        row.SetLogicPosition(2);
        // Setting a whole position counts as a rest at once, so each test begins with one entry
        // and waits for a second.
        Assert.Equal([2], row.Rests);
    }

    /// <summary>A finger that moves up by half a screen moves it back by one segment.</summary>
    [Theory]
    [InlineData(500, 1)]
    [InlineData(-500, 3)]
    [InlineData(-200, 2.4f)]
    public void It_follows_the_finger(float pixels, float place)
    {
        // From 2, a pull of -200 pixels adds 0.2 times 2 and ends at 2.4.
        Drag(pixels);
        Assert.Equal(place, row.Place, 3);
    }

    /// <summary>A slow drag goes back to the nearest segment, a flick goes on to one that lies ahead.</summary>
    [Theory]
    [InlineData(-200, 10, 2)]
    [InlineData(-300, 10, 3)]
    [InlineData(-90, 1, 3)]
    [InlineData(90, 1, 1)]
    public void It_comes_to_rest_on_a_segment(float pixels, int frames, int rests)
    {
        Drag(pixels);
        // Whoever holds still before he lets go throws nothing.
        Frames(frames - 1, 1 / 60.0);
        row.OnEndDrag();
        Until(() => row.Rests.Count > 1);
        Assert.Equal((rests, (float)rests), (row.Rests[^1], row.Place));
    }

    [Fact]
    public void It_gives_way_a_little_beyond_its_end()
    {
        // Forty pulls of a fifth of a segment would lead to 10, but the last segment is 4 and the
        // place may exceed it by no more than EdgeWide.
        for (var i = 0; i < 40; i++)
            Drag(-100);
        Assert.InRange(row.Place, 4.2f, 4 + row.EdgeWide);
        row.OnEndDrag();
        Until(() => row.Rests.Count > 1);
        Assert.Equal(4, row.Place);
    }

    void Drag(float pixels)
    {
        // The finger stays down afterwards; whoever wants the row to come to rest has to call
        // OnEndDrag.
        row.OnBeginDrag();
        row.OnDrag(new Vector2(0, pixels));
    }

    /// <summary>
    /// Shows nothing and only records: the latest place, and each segment on which the base class
    /// reports a rest.
    /// </summary>
    sealed class Row : ArenaSnapScrollBase
    {
        public float Place { get; private set; }
        public List<int> Rests { get; } = [];

        protected override void SetVisualPositionImpl(float logicPosition) => Place = logicPosition;

        protected override void OnSnapDoneImpl(int index) => Rests.Add(index);
    }
}
