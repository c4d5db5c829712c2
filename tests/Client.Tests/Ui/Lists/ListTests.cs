/*
 * Puts a scroll list of 5000 letters through jumps, drags, flings, wheel turns, new data and
 * closing, and checks that a small set of row widgets covers the view without gaps. The
 * constructor builds a fresh page for each test and runs frames before and after the data comes,
 * so that rows exist when a test starts. Row finds a widget by its data index, Top measures how
 * far it lies below the view's upper edge, and AssertFull uses both to check the whole screenful.
 * Tests that count clicks subscribe to a static event and take their handler off again.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>Long lists under the player's hand, with rows of mixed heights.</summary>
public sealed class ListTests : FormTest
{
    const double Step = 1 / 60.0;

    readonly UIScrollList list;
    readonly SceneObject page;

    public ListTests()
    {
        Window.Resize(640, 960);
        page = Resources.Load<SceneObject>("KitLists")!.Copy(Scene.Tagged(UIFormManager.MAIN_CANVAS));
        page.Active = true;
        list = page.GetBelow<UIScrollList>()!;
        Frames(2, Step);
        list.Refresh(LetterExample.Letters(5000));
        Frames(2, Step);
    }

    /// <summary>
    /// A row in the middle can come to the upper edge, so its Top is 0. Nothing follows the last
    /// one, so there its lower edge meets the view's lower edge: Top plus height equals the view's
    /// height.
    /// </summary>
    [Fact]
    public void A_jump_shows_the_row_at_the_beginning_of_the_view_and_the_last_one_at_its_end()
    {
        list.JumpTo(2500);
        Frames(3, Step);
        Assert.Equal(0, Top(2500), 1f);
        Frames(3, Step);
        list.JumpTo(4999);
        Frames(3, Step);
        Assert.Equal(View.Size.Y, Top(4999) + Row(4999).Size.Y, 1f);
        AssertFull();
    }

    [Fact]
    public void Filled_over_many_frames_it_is_seen_when_it_is_whole()
    {
        var (clicks, unseen) = (0, 0);
        UIScrollItem.OnClick.Subscribe(Count);
        list.Clear();
        // With no share of time granted, the fill is spread over frames, and the loop below counts
        // how many pass while the layout is still transparent.
        Clock.AwaitedShare = 0;
        list.Refresh(LetterExample.Letters(5000));
        for (; list.ui_layout.Object.Get<CanvasGroup>() is { Alpha: 0 }; unseen++)
        {
            Frames(1, Step);
            // Nobody presses what he can't see, and news that come meanwhile show nothing half done.
            if (unseen != 3)
                continue;
            Click(Row(0).Object);
            Assert.Equal(0, clicks);
            // Fresh data in the middle of the fill must not reveal the list early, so the
            // transparency is checked again one frame later. That extra frame is not counted in
            // the number of unseen ones.
            list.Refresh(LetterExample.Letters(5000));
            Frames(1, Step);
            Assert.Equal(0, list.ui_layout.Object.Get<CanvasGroup>()!.Alpha);
        }
        Assert.InRange(unseen, 5, 24);
        Frames(10, Step);
        Assert.Equal(1, list.ui_layout.Object.Get<CanvasGroup>()!.Alpha);
        AssertFull();
        Click(Row(2).Object);
        UIScrollItem.OnClick.Unsubscribe(Count);
        list.JumpTo(4999);
        Frames(3, Step);
        AssertFull();
        Assert.Equal(1, clicks);

        void Count(UIEventArgs _) => clicks++;
    }

    [Fact]
    public void What_the_player_drags_stays_under_the_pointer_while_rows_come_and_go()
    {
        var clicks = 0;
        UIScrollItem.OnClick.Subscribe(Count);
        // Starting at row 100 leaves rows on both sides, so the pulls of up to 310 units stay
        // clear of the ends, where the list would yield instead of following.
        list.JumpTo(100);
        Frames(2, Step);
        var held = Row(104);
        var from = PlaceOf(held.Object);
        var data = list.GetDataIndex(held.Object.Get<UIScrollItem>());
        Feed(InputEvent.TouchBegan(0, from), InputEvent.TouchMoved(0, from + new Vector2(0, 12)));
        // The first move has already carried the row up by 12, so adding 12 gives its Top at the
        // press. From there a way of 30 must lower Top by 30, and a way of -300 must raise it by
        // 300.
        var grip = Top(104) + 12;
        // A quick hand passes several rows at once.
        foreach (var way in (ReadOnlySpan<int>)[30, -300, 250, -200, 310])
        {
            Feed(InputEvent.TouchMoved(0, from + new Vector2(0, way)));
            Assert.Equal(grip - way, Top(104), 1.5f);
            AssertFull();
        }
        Feed(InputEvent.TouchEnded(0, from + new Vector2(0, 310)));
        // The release ends a drag, so it must not count as a click on the row that was held.
        Assert.Equal((104, 0), (data, clicks));
        UIScrollItem.OnClick.Unsubscribe(Count);

        void Count(UIEventArgs _) => clicks++;
    }

    [Fact]
    public void Pulled_past_its_beginning_it_yields_a_little_from_wherever_the_hand_is()
    {
        var from = PlaceOf(list.Object);
        Feed(InputEvent.TouchBegan(0, from));
        // Some 400 tiny moves, so that a resistance worked out anew for each move would show if it
        // added up wrongly. A pull of about 300 may shift the first row by 250 at most, and after
        // the release it returns to 0.
        for (var way = 20f; way < 300; way += 0.7f)
            Feed(InputEvent.TouchMoved(0, from - new Vector2(0, way)));
        Assert.InRange(Top(0), 20, 250);
        Feed(InputEvent.TouchEnded(0, from - new Vector2(0, 300)));
        Frames(60, Step);
        Assert.Equal(0, Top(0), 0.5f);
    }

    [Fact]
    public void A_fling_passes_hundreds_of_rows_without_a_gap_and_comes_to_rest()
    {
        // The hand lets go right after a move of 250 units, which leaves the list flying. Five
        // seconds of frames follow, each checked for gaps, before the list has to stand still.
        Drag(150, 400);
        for (var i = 0; i < 300; i++)
        {
            Frames(1, Step);
            AssertFull();
        }
        Assert.InRange(list.GetFirstVisibleWidgetDataIndex(), 10, 400);
        var rest = list.GetFirstVisibleWidgetDataIndex();
        Frames(10, Step);
        Assert.Equal((rest, false), (list.GetFirstVisibleWidgetDataIndex(), list.ScrollIsMoving));
    }

    [Fact]
    public void A_notch_of_the_wheel_moves_it_by_one_row()
    {
        // The pointer is first moved over the list, then the wheel turns. Top goes negative once
        // row 0 has passed the upper edge, hence the minus sign in the range below.
        Feed(InputEvent.Move(PlaceOf(list.Object)), InputEvent.Scroll(PlaceOf(list.Object), new Vector2(0, -1)));
        Frames(60, Step);
        Assert.InRange(-Top(0), 20, 200);
        Feed(InputEvent.Scroll(PlaceOf(list.Object), new Vector2(0, 1)));
        Frames(60, Step);
        Assert.Equal(0, Top(0), 1f);
    }

    /// <summary>
    /// Twelve notches come without a wait for the motion to end. The list must still be on its way
    /// after the last one, so it gains at least one more row, and it has to end between rows 10 and
    /// 14.
    /// </summary>
    [Fact]
    public void A_wheel_that_spins_loses_no_notch()
    {
        for (var i = 0; i < 12; i++)
        {
            Feed(InputEvent.Scroll(PlaceOf(list.Object), new Vector2(0, -1)));
            AssertFull();
        }
        var read = list.GetFirstVisibleWidgetDataIndex();
        Frames(60, Step);
        AssertFull();
        Assert.InRange(list.GetFirstVisibleWidgetDataIndex(), read + 1, 14);
        Assert.True(list.GetFirstVisibleWidgetDataIndex() >= 10);
    }

    [Fact]
    public void A_list_without_recycling_has_a_row_for_everything()
    {
        list.Clear();
        // Set while the list is empty and before the data comes, so that Refresh makes all 60 rows
        // at once. Dragging must then neither drop a row nor change their order.
        list.usePool = false;
        list.Refresh(LetterExample.Letters(60));
        list.JumpTo(30);
        Frames(3, Step);
        Assert.Equal((60, 0f), (list.GetAllScrollWidgets().Count, MathF.Round(Top(30))));
        Drag(100, 300);
        Frames(60, Step);
        Assert.Equal(Enumerable.Range(0, 60), list.GetAllScrollWidgets().Select(row => row.index));
        list.Clear();
        Assert.Empty(list.GetAllScrollWidgets());
    }

    [Fact]
    public void A_shelf_runs_to_the_right()
    {
        var pages = Resources.Load<SceneObject>("KitPages")!.Copy(Scene.Tagged(UIFormManager.MAIN_CANVAS));
        pages.Active = true;
        var lists = new List<UIScrollList>();
        // The page holds more than one list, and the second one found runs sideways. A drag of 250
        // to the left moves its first visible item on from 100 by one to three.
        pages.GetAllBelow(lists);
        var shelf = lists[1];
        shelf.Refresh(LadderExample.Ladder(300));
        shelf.JumpTo(100);
        Frames(2, Step);
        Assert.Equal(100, shelf.GetVisibleWidgets()[0].index);
        var from = PlaceOf(shelf.Object);
        Feed(InputEvent.TouchBegan(0, from), InputEvent.TouchMoved(0, from + new Vector2(-20, 0)), InputEvent.TouchMoved(0, from + new Vector2(-250, 0)));
        Assert.InRange(shelf.GetFirstVisibleWidgetDataIndex(), 101, 103);
        Feed(InputEvent.TouchEnded(0, from + new Vector2(-250, 0)), InputEvent.Scroll(from, new Vector2(0, 1)));
        Frames(60, Step);
        Assert.InRange(shelf.GetAllScrollWidgets().Count, 5, 10);
    }

    [Fact]
    public void A_short_chat_lies_on_its_lower_end_in_a_small_window_as_well()
    {
        var pages = Resources.Load<SceneObject>("KitPages")!.Copy(Scene.Tagged(UIFormManager.MAIN_CANVAS));
        pages.Active = true;
        var chat = pages.GetBelow<UIScrollList>()!;
        chat.Refresh(LetterExample.Letters(2));
        Frames(2, Step);
        // The lower end of the last row in the chat's own space. It must stay where it is though
        // the rows change their height in the smaller window, which shows that a short chat hangs
        // on its lower edge and not on its upper one.
        var end = End();
        // Its small print grows there.
        Window.Resize(577, 504);
        Frames(3, Step);
        Assert.Equal(end, End(), 1f);

        float End() => chat.Object.ToLocal(chat.GetAllScrollWidgets()[^1].Object.Position).Y - chat.GetAllScrollWidgets()[^1].rectTransform.Size.Y;
    }

    /// <summary>
    /// The cases go forward from the start, on to the very last row, and back to the first. The
    /// loop stops at the first report of arrival or after 600 frames; the 60 frames after it would
    /// reveal a second report.
    /// </summary>
    [Theory]
    [InlineData(40, 0)]
    [InlineData(4999, 4900)]
    [InlineData(0, 60)]
    public void It_scrolls_to_a_row_and_tells_once_that_it_is_there(int index, int from)
    {
        list.JumpTo(from);
        Frames(2, Step);
        var arrived = 0;
        list.ScrollToCompleted.Subscribe(_ => arrived++);
        list.ScrollTo(index, smooth: true);
        for (var i = 0; i < 600 && arrived == 0; i++)
        {
            Frames(1, Step);
            AssertFull();
        }
        Frames(60, Step);
        Assert.Equal(1, arrived);
        // The whole row has to be in view: not above the upper edge, and its Top no greater than
        // the view's height less its own, with one unit of tolerance.
        Assert.InRange(Top(index), -1, View.Size.Y - Row(index).Size.Y + 1);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_players_hand_wins_over_a_list_that_scrolls_by_itself(bool onItsBar)
    {
        var arrived = 0;
        list.ScrollToCompleted.Subscribe(_ => arrived++);
        list.ScrollTo(300, smooth: true);
        Frames(5, Step);
        // Between two rows: a press on one of them stops the list at once.
        var row = list.GetVisibleWidgets()[2].rectTransform;
        // Half the height leads from the row's middle to its lower edge, and 2.5 more to the
        // middle of the room of 5 between rows. A row 60 high gives 32.5.
        var gap = PlaceOf(row.Object) - new Vector2(0, row.Size.Y / 2 + 2.5f);
        if (onItsBar)
            list.scrollRect.Reach(1, 0.2f);
        else
            Feed(InputEvent.TouchBegan(0, gap), InputEvent.TouchMoved(0, gap + new Vector2(0, 30)));
        Frames(2, Step);
        var place = list.GetFirstVisibleWidgetDataIndex();
        Frames(60, Step);
        // A scroll that the hand breaks off still reports its end, and does so once.
        Assert.Equal((place, 1), (list.GetFirstVisibleWidgetDataIndex(), arrived));
    }

    [Fact]
    public void A_list_that_was_closed_on_its_way_stands_still_when_it_is_shown_again()
    {
        list.ScrollTo(3000, smooth: true);
        Frames(10, Step);
        // Switching the list off gives up its rows. Shown again it keeps the place it had reached,
        // so the index is above 0, but it does not go on towards row 3000.
        list.Object.Active = false;
        Assert.Empty(list.GetAllScrollWidgets());
        Frames(5, Step);
        list.Object.Active = true;
        Frames(2, Step);
        var place = list.GetFirstVisibleWidgetDataIndex();
        Frames(30, Step);
        Assert.Equal((place, true), (list.GetFirstVisibleWidgetDataIndex(), place > 0));
        AssertFull();
    }

    [Fact]
    public void What_came_while_another_tab_lay_in_front_is_there_when_the_list_is_shown()
    {
        list.Clear();
        page.Active = false;
        Frames(1, Step);
        page.Active = true;
        list.Object.Active = false;
        // Refresh on a list that is switched off has to keep the data for later. The second call
        // comes with a wait, and the list is hidden before a frame has run, so only the newest
        // data, 100 letters, may turn up in the end.
        list.Refresh(LetterExample.Letters(50));
        list.Object.Active = true;
        // Hidden again before it could make a row
        list.Refresh(LetterExample.Letters(100), waitingTime: 0.01f);
        list.Object.Active = false;
        Frames(3, Step);
        list.Object.Active = true;
        Frames(3, Step);
        Assert.Equal(100, list.ItemsData!.Count);
        AssertFull();
    }

    [Fact]
    public void A_screen_that_opens_again_and_again_makes_no_more_rows()
    {
        var counts = new List<int>();
        for (var i = 0; i < 20; i++)
        {
            var screen = new ExampleTool(null);
            screen.SetupTool();
            Frames(70, Step);
            Assert.InRange(Scene.First<UIExample>()!.Places.GetAllScrollWidgets().Count, 5, 24);
            screen.Destroy();
            Settle();
            counts.Add(Scene.Roots.Sum(root => root.Childrens().Count()));
        }
        // Compared with the second round, not the first, so that what the first opening leaves
        // behind for good does not count as growth.
        Assert.Equal(counts[1], counts[^1]);
    }

    [Fact]
    public void New_data_leaves_the_player_where_he_reads()
    {
        var letters = LetterExample.Letters(300);
        list.Refresh(letters);
        list.JumpTo(100);
        Frames(3, Step);
        // Two letters in front turn row 100 into row 102, which must stay at the upper edge
        // without a frame in between. When only three letters are left, that place is gone and the
        // list goes back to its start.
        letters.InsertRange(0, [new(-2, "Pim", "One"), new(-1, "Pim", "Two")]);
        list.Refresh(letters);
        Assert.Equal(0, Top(102), 1f);
        list.Refresh(letters[..3]);
        Assert.Equal((0f, 3), (MathF.Round(Top(0)), list.GetAllScrollWidgets().Count));
        list.Refresh([]);
        Assert.Empty(list.GetAllScrollWidgets());
    }

    [Fact]
    public void Nobody_presses_by_accident_what_flies_past()
    {
        var clicks = 0;
        UIScrollItem.OnClick.Subscribe(Count);
        // While the list flies, the first click only stops it and is not told to a row. The second
        // one, on a list at rest, counts.
        list.scrollRect.Velocity = new Vector2(0, 2000);
        Frames(2, Step);
        Click(list.Object);
        Assert.Equal(0, clicks);
        Click(list.Object);
        Assert.Equal(1, clicks);
        UIScrollItem.OnClick.Unsubscribe(Count);

        void Count(UIEventArgs _) => clicks++;
    }

    [Fact]
    public void Rows_that_one_list_gives_back_serve_the_next()
    {
        var row = list.GetAllScrollWidgets()[0];
        var next = Resources.Load<SceneObject>("KitPages")!.Copy(Scene.Tagged(UIFormManager.MAIN_CANVAS));
        next.Active = true;
        // The first page has to go before the chat gets its data, since its rows are free for
        // another list only then. The same widget object must turn up in the chat, marked as
        // coming from the pool.
        page.Destroy();
        Frames(2, Step);
        var chat = next.GetBelow<UIScrollList>()!;
        chat.Refresh(LetterExample.Letters(100));
        Assert.Contains(row, chat.GetAllScrollWidgets());
        Assert.True(row.fromPool);
    }

    [Fact]
    public void A_locked_list_neither_follows_the_pointer_nor_the_wheel()
    {
        // The lock comes before both inputs; without it the drag upwards and the notch would each
        // carry row 0 off its place.
        list.Lock();
        Drag(100, 200);
        Feed(InputEvent.Scroll(PlaceOf(list.Object), new Vector2(0, -1)));
        Frames(30, Step);
        Assert.Equal(0, Top(0), 0.5f);
    }

    [Fact]
    public void At_rest_it_allocates_nothing()
    {
        Frames(30, Step);
        // Counts for this thread only, after 30 frames of settling. A hundred bytes over ten
        // frames leave room for less than one object a frame, as the smallest takes 24 bytes in a
        // 64-bit process.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(10, Step);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100);
    }

    /// <summary>
    /// Presses in the middle of the list, moves through the given upward offsets and lets go at the
    /// last one. The offsets count from the press, so 150 and 400 make a second move of 250. At
    /// least one is needed, as the release reads the last.
    /// </summary>
    void Drag(params ReadOnlySpan<int> ways)
    {
        var from = PlaceOf(list.Object);
        Feed(InputEvent.TouchBegan(0, from));
        foreach (var way in ways)
            Feed(InputEvent.TouchMoved(0, from + new Vector2(0, way)));
        Feed(InputEvent.TouchEnded(0, from + new Vector2(0, ways[^1])));
    }

    UIRect View => list.Object.Get<UIRect>()!;

    /// <summary>
    /// Throws when no widget, or more than one, stands for the index, so Top can be asked only for
    /// rows that exist at that moment.
    /// </summary>
    UIRect Row(int index) => list.GetAllScrollWidgets().Single(row => row.index == index).rectTransform;

    // Below the upper edge of the view
    float Top(int index) => View.Object.ToLocal(Row(index).Object.Position) is var place ? View.Corner.Y + View.Size.Y - place.Y : 0;

    // Rows without a gap from edge to edge, and no more of them than a screenful
    void AssertFull()
    {
        var rows = list.GetAllScrollWidgets();
        Assert.InRange(rows.Count, 5, 24);
        for (var i = 1; i < rows.Count; i++)
        {
            // Indices must run on by one, and each row begins 5 below the end of the one before: a
            // row at -20 that is 60 high puts the next at 45.
            Assert.Equal(rows[i - 1].index + 1, rows[i].index);
            Assert.Equal(Top(rows[i - 1].index) + rows[i - 1].rectTransform.Size.Y + 5, Top(rows[i].index), 0.5f);
        }
        // Both edges of the view must be covered, so this fails for a list pulled past its
        // beginning or too short to fill the view.
        Assert.True(Top(rows[0].index) <= 0.5f);
        Assert.True(Top(rows[^1].index) + rows[^1].rectTransform.Size.Y >= View.Size.Y - 0.5f);
    }

    /// <summary>What sticks out of the last one is cut off.</summary>
    [Fact]
    public void Every_row_of_paper_is_as_high_as_what_stands_on_it()
    {
        List<string> high = [], low = [];
        foreach (var code in Resources.TemplateCodes.Where(code => code.StartsWith("UI", StringComparison.Ordinal)))
        {
            if (Resources.Load<SceneObject>(code) is not { } template || template.Get<UIScrollItem>() is not { Paper: not null })
                continue;
            var row = template.Copy(Scene.Tagged(UIFormManager.MAIN_CANVAS)).Get<UIScrollItem>()!;
            row.Object.Active = true;
            List<WzText> labels = [];
            row.Object.GetAllBelow(labels);
            // One short line with a tall and a hanging letter in each label, so the row is
            // measured with text in place. The rebuild that follows lets its size be read without
            // running a frame.
            foreach (var label in labels)
                label.text = "Ag";
            Layout.RebuildNow(row.rectTransform);
            var (height, needed) = (row.rectTransform.Size.Y, row.Paper!.Object.Get<UIRect>()!.Size.Y);
            (needed < height + 0.5f ? high : low).Add($"{code} is {height} high and needs {needed}");
        }
        // Guards against passing because no template matched. Rows that are too low are gathered
        // first, so one failure names them all.
        Assert.NotEmpty(high);
        Assert.Empty(low);
    }
}
