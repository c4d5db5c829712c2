/*
 * Drives one UIFormUniversal through its tab, radio and action buttons, its height, its waiting
 * texts and its closing. The constructor opens the window and writes what its three events tell
 * into heard, so a test can compare the whole order as one joined string. Tests hand a setup to
 * SetupForInvariantContent, let frames pass with Settle or Frames, press buttons and then read the
 * scene. Tests that need a window from its very first frame destroy that one and let ListTool open
 * another.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class UniversalFormTests : FormTest
{
    readonly UIFormUniversal window;
    readonly List<string> heard = [];

    public UniversalFormTests()
    {
        window = Open<UIFormUniversal>();
        window.TabChangedEvent.Subscribe(args => heard.Add($"tab {UIBase.UIAction<int>.ValueIn(args)}"));
        window.RadioButtonChangedEvent.Subscribe(args => heard.Add($"radio {UIBase.UIAction<int>.ValueIn(args)}"));
        window.ActionButtonClickedEvent.Subscribe(args => heard.Add($"action {UIEventArgsWithObj.GetParameter(args)}"));
    }

    /// <summary>
    /// The cases share five places, and the action buttons take theirs first: three of them leave 5
    /// - 3 = 2 for three tabs, and six fill all five, so that none of four tabs is seen.
    /// </summary>
    [Theory]
    [InlineData(3, 3, 2, 3)]
    [InlineData(0, 1, 0, 1)]
    [InlineData(4, 6, 0, 5)]
    [InlineData(7, 0, 5, 0)]
    public void Tabs_get_the_room_that_the_action_buttons_leave(int tabs, int actions, int shownTabs, int shownActions)
    {
        window.SetupForInvariantContent(new()
        {
            TabButtons = [.. Enumerable.Range(0, tabs).Select(i => new UWData.TabButtonSetup { Text = $"{i}" })],
            ActionButtons = [.. Enumerable.Range(0, actions).Select(_ => new UWData.ActionButtonSetup())],
        });
        Frames(1);
        Assert.Equal((shownTabs, shownActions), (window.TabButtons.Count(Seen), window.ActionButtons.Count(Seen)));
        // The group of tabs is active only if a tab is seen, and the setup by itself opens none,
        // so the index stays at -1.
        Assert.Equal((shownTabs > 0, -1), (window.TabButtonsGroup.Active, window.TabIndex));
    }

    [Fact]
    public void A_tab_is_opened_by_the_screen_and_brings_its_own_radio_buttons()
    {
        window.SetupForInvariantContent(new()
        {
            TabButtons =
            [
                new() { Text = "A", RightTopCounterValue = "0", ClickedCallback = (form, tab) => form.TabIndex = tab },
                new()
                {
                    Text = "B",
                    ClickedCallback = (form, tab) => form.TabIndex = tab,
                    RadioButtons =
                    [
                        new() { Text = "B1", RightTopCounterValue = "0" },
                        new() { Text = "B2", ClickedCallback = (form, tab, radio) => form.RadioButtonIndex = radio },
                    ],
                },
                new() { Text = "C", Disabled = true },
            ],
            ActionButtons = [new() { Value = UWData.ActionButtonSetup.ValueType.Fight }],
        });
        Settle();
        Assert.False(window.RadioButtonsGroup.Active);
        // The first press opens tab B through its callback. Pressing the open tab again and
        // pressing the disabled tab C add nothing to heard.
        Press(window.TabButtons[1]);
        Press(window.TabButtons[1]);
        Press(window.TabButtons[2]);
        Press(window.RadioButtons[1]);
        Press(window.ActionButtons[0]);
        Assert.Equal("tab 1, radio 1, action Fight", string.Join(", ", heard));
        // Only tab A can still be pressed: B is the open one, C is disabled, and the last two
        // places hold no tab of this setup.
        Assert.Equal([true, false, false, false, false], window.TabButtons.Select(tab => tab.interactable && Seen(tab)));
        // The same text "0" hides the counter of a tab but is shown on a radio button.
        Assert.Equal((false, true), (Seen(window.GetTabButtonRightTopTextCounter(0)!), Seen(window.GetRadioButtonRightTopTextCounter(0)!)));
        Press(window.TabButtons[0]);
        Assert.False(window.RadioButtonsGroup.Active);
    }

    [Fact]
    public void The_window_ends_where_its_list_does_and_grows_with_it()
    {
        var list = window.Contents.Get<UIWindowExample>()!.Ladder;
        // A hundred rows give the full height that the others are measured against: a tall window
        // has it even with three rows, while one that isn't tall shrinks to half of it or less.
        var whole = Height(rows: 100, isTall: false);
        Assert.Equal(whole, Height(rows: 3, isTall: true));
        Assert.InRange(Height(rows: 3, isTall: false), 1, whole / 2);
        // Reads what the last Height call left behind, three rows in a window that isn't tall, so
        // it must stay between the two calls.
        Assert.Equal(list.ui_layout.contentSize, list.scrollRect.View!.Size.Y, 1f);
        Assert.Equal(whole, Height(rows: 100, isTall: false));

        float Height(int rows, bool isTall)
        {
            window.SetupForInvariantContent(new() { IsTall = isTall });
            list.Refresh(LadderExample.Ladder(rows));
            Settle();
            return window.Snug.Board.Size.Y;
        }
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 0)]
    [InlineData(3, 0.2f)]
    [InlineData(100, 0.2f)]
    [InlineData(100, 0.8f)]
    public void A_window_that_is_seen_never_jumps(int rows, float secondsUntilTheyCome)
    {
        // The constructor's window has to be gone first, because Shown is asked below for a window
        // of the same type and must give the one that the tool opens.
        window.Object.Destroy();
        Frames(2);
        new ListTool(rows, secondsUntilTheyCome).SetupTool();
        List<float> heights = [];
        // A hundred frames of 1/60 s are about 1.67 s, well past the latest rows at 0.8 s.
        for (var i = 0; i < 100; i++)
        {
            Frames(1, 1 / 60.0);
            // Heights are kept only from frames in which the window can be seen; it may change its
            // size freely while its alpha is 0.01 or less.
            if (Shown<UIFormUniversal>() is { } shown && shown.Object.Get<CanvasGroup>()!.Alpha > 0.01f)
                heights.Add(shown.Snug.Board.Size.Y);
        }
        // Each height is paired with the next one, and 60 units either way is the most that one
        // frame may change.
        Assert.All(heights.Zip(heights.Skip(1)), static step => Assert.InRange(step.Second - step.First, -60, 60));
        // Only the list of a hundred rows ends above 900. Reading the last height also fails the
        // test if the window was never seen.
        Assert.Equal(rows == 100, heights[^1] > 900);
    }

    [Fact]
    public void Escape_closes_a_window_that_still_waits_for_its_rows_and_was_never_seen()
    {
        window.Object.Destroy();
        Frames(2);
        var list = new ListTool(rows: 3, secondsUntilTheyCome: 0.2f);
        list.SetupTool();
        // Five frames are about 0.08 s, so the rows due after 0.2 s have not come and the window
        // is still waiting.
        Frames(5, 1 / 60.0);
        var waiting = Shown<UIFormUniversal>()!;
        Assert.True(MapView.CloseWhatIsInFront());
        list.Destroy();
        for (var i = 0; i < 5; i++)
        {
            Frames(1, 1 / 60.0);
            // Alive is asked first, so that the group of a window already destroyed is not read.
            Assert.False(waiting.Alive() && waiting.Object.Get<CanvasGroup>()!.Alpha > 0.01f);
        }
        Assert.False(waiting.Alive());
    }

    [Fact]
    public void In_toggle_mode_each_radio_button_is_on_or_off_by_itself()
    {
        window.SetupForInvariantContent(new()
        {
            RadioButtonsInToggleMode = true,
            RadioButtons =
            [
                new() { Text = "A", Toggled = true },
                new()
                {
                    Text = "B",
                    ToggleCallback = (_, on) => heard.Add($"toggled {on}"),
                    ClickedCallback = (_, tab, radio) => heard.Add($"clicked {tab} {radio}"),
                },
            ],
        });
        Settle();
        // Each press tells the new state first and the click after it, with -1 for the tab because
        // none is open. The radio event subscribed in the constructor stays silent in this mode,
        // and so does setting the index from code.
        Press(window.RadioButtons[1]);
        Press(window.RadioButtons[1]);
        window.RadioButtonIndex = 1;
        Assert.Equal("toggled True, clicked -1 1, toggled False, clicked -1 1", string.Join(", ", heard));
        // A keeps the state from its setup, while B was switched on and off again.
        Assert.Equal([true, false], window.RadioButtons.Take(2).Select(button => button.ContentBoolean));
    }

    [Fact]
    public void A_screens_widgets_are_shown_one_at_a_time_and_go_with_the_window()
    {
        var first = window.Contents.Get<UIWindowExample>()!;
        var second = window.Contents.Get<UIUniversalPopupInfoTextWidget>()!;
        window.Contents.Switch<UIWindowExample>();
        Assert.Equal((true, false), (first.Object.Active, second.Object.Active));
        // Switching back and forth reuses a widget: Get returns the same object as before.
        Assert.Same(first, window.Contents.Get<UIWindowExample>());
        window.Object.Destroy();
        Frames(2);
        Assert.False(first.Alive() && first.Object.ActiveInTree);
    }

    [Fact]
    public void Waiting_is_told_only_when_it_takes_long()
    {
        window.SetupForInvariantContent(new());
        window.ShowHideLoadingText(true);
        // Two frames are too short for the text and four are enough; taking it away needs no frame
        // at all.
        Frames(2);
        Assert.False(window.Pane.Waiting.Active);
        Frames(2);
        Assert.True(window.Pane.Waiting.Active);
        window.ShowHideLoadingText(false);
        Assert.Equal((false, 1f), (window.Pane.Waiting.Active, window.Pane.Full.Alpha));
    }

    [Fact]
    public void Each_question_to_the_server_has_ten_seconds_of_its_own()
    {
        window.Pane.AwaitAnswer();
        // The limit lies between 80 and 110 frames. Two waits of 80 would pass it together, so the
        // pane still waiting after the second one proves that AwaitAnswer started the count
        // afresh.
        Frames(80);
        window.Pane.ShowFull();
        window.Pane.AwaitAnswer();
        Frames(80);
        Assert.True(window.Pane.Waiting.Active);
        Frames(30);
        Assert.True(window.Pane.Failed.Active);
    }

    static void Press(UISelectableItem button) => Click(button.Object);

    /// <summary>
    /// Asks for the whole tree, so a button that is active itself counts as unseen when its group
    /// is hidden.
    /// </summary>
    static bool Seen(Component one) => one.Object.ActiveInTree;

    sealed class ListTool : ToolBase
    {
        /// <summary>
        /// With no rows Refresh is never called, which leaves the ladder as the window made it;
        /// otherwise the rows come after the given delay.
        /// </summary>
        public ListTool(int rows, float secondsUntilTheyCome) : base(null) => HasWindow<UIWindowExample>((screen, _) =>
        {
            if (rows > 0)
                screen.Ladder.Refresh(LadderExample.Ladder(rows), secondsUntilTheyCome);
        });

        public override bool CheckFormsInModel() => false;
    }
}
