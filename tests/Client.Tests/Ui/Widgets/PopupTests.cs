/*
 * Checks the popup widgets on a test page: where a bubble stands beside its anchor, whether it
 * keeps to the screen, who hears of its end and how contents are handed round. The constructor
 * takes the popup and the anchor from the page that the base class has already built. A test fills
 * the popup, calls Show with an arrow and the anchor, and lets half a second of frames pass before
 * it measures or touches anything.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class PopupTests : WidgetTest
{
    readonly UIUniversalPopupWidget popup;
    readonly UIRect anchor;

    public PopupTests() => (popup, anchor) = (Find<UIUniversalPopupWidget>("Popup"), Find<UIRect>("Anchor"));

    /// <summary>
    /// The side of the arrow fixes one coordinate of the pivot and the 0.3 given to Show fixes the
    /// other: left gives (0, 0.3), top gives (0.3, 1). Without an arrow the 0.3 has no effect and
    /// the pivot is the middle.
    /// </summary>
    [Theory]
    [InlineData(UIUniversalPopupWidget.ArrowPosition.left, 0, 0.3f)]
    [InlineData(UIUniversalPopupWidget.ArrowPosition.top, 0.3f, 1)]
    [InlineData(UIUniversalPopupWidget.ArrowPosition.none, 0.5f, 0.5f)]
    public void The_bubble_points_at_what_it_explains(UIUniversalPopupWidget.ArrowPosition arrow, float x, float y)
    {
        popup.GetInvariantContentObject<UIUniversalPopupInfoTextWidget>()!.Refresh("Somebody rang.");
        popup.Show(arrow, anchor, 0.3f);
        Run(0.5);
        Assert.Equal(new Vector2(x, y), popup.root.Pivot);
        Assert.Equal(0, Vector3.Distance(anchor.Object.Position, popup.root.Object.Position), 0.01f);
        Assert.Equal(arrow == UIUniversalPopupWidget.ArrowPosition.left, popup.leftArrow.Object.Active);
        Assert.Equal(arrow == UIUniversalPopupWidget.ArrowPosition.top, popup.topArrow.Object.Active);
    }

    [Theory]
    [InlineData(-310, 0)]
    [InlineData(310, 0)]
    [InlineData(0, -470)]
    [InlineData(-310, -470)]
    public void A_bubble_stays_on_the_screen(float x, float y)
    {
        popup.GetInvariantContentObject<UIUniversalPopupInfoTextWidget>()!.Refresh("Mends friends within 2.5 m once a second.");
        // The anchor now hangs from the middle of the page, so x and y count from there: -310 is
        // 10 units from the left rim at -320, and -470 is 10 from the lower rim at -480.
        anchor.Object.SetParent(Page, keepWorld: false);
        (anchor.AnchorMin, anchor.AnchorMax, anchor.AnchoredPosition) = (new(0.5f), new(0.5f), new(x, y));
        popup.Show(UIUniversalPopupWidget.ArrowPosition.top, anchor);
        Run(0.5);
        var (low, size) = (popup.root.AnchoredPosition + popup.root.Corner, popup.root.Size);
        Assert.True(low.X >= -320 && low.Y >= -480 && low.X + size.X <= 320 && low.Y + size.Y <= 480, $"{low} {size}");
    }

    [Fact]
    public void A_bubble_goes_with_what_it_explains_when_the_window_changes()
    {
        popup.GetInvariantContentObject<UIUniversalPopupInfoTextWidget>()!.Refresh("Somebody rang.");
        var column = new SceneObject("Column", Page);
        column.Add<UIRect>().AnchorMax = Vector2.One;
        column.Add<Column>();
        // The growing entry comes before the anchor in the column, so the anchor's place depends
        // on the column's height and moves when the window changes.
        new SceneObject("Lines", column).Add<UIRect>().Grow = 1;
        anchor.Object.SetParent(column, keepWorld: false);
        Run(0.1);
        popup.Show(UIUniversalPopupWidget.ArrowPosition.top, anchor);
        Run(0.5);
        // Show is not called again after this, so the open popup has to follow the anchor by
        // itself.
        Window.Resize(500, 1100);
        Run(0.1);
        Assert.Equal(0, Vector3.Distance(anchor.Object.Position, popup.root.Object.Position), 0.01f);
    }

    [Fact]
    public void Whoever_waits_for_the_end_hears_of_it_once()
    {
        var (opened, first, second) = (0, 0, 0);
        // The second Show comes before any frame has run and replaces the first. The first end
        // callback is therefore dropped, and the shared counter of openings reaches 1, not 2.
        popup.Show(UIUniversalPopupWidget.ArrowPosition.top, anchor, 0.5f, _ => first++, _ => opened++);
        popup.Show(UIUniversalPopupWidget.ArrowPosition.top, anchor, 0.5f, _ => second++, _ => opened++);
        Run(0.5);
        // A touch anywhere else ends it.
        Click(Find<WZ_Btn>("Button"));
        Run(0.5);
        Assert.Equal((1, 0, 1), (opened, first, second));
        Assert.False(popup.Object.Active);
    }

    [Fact]
    public void A_content_goes_to_the_bubble_that_asks_for_it()
    {
        var content = popup.GetInvariantContentObject<UIUniversalPopupInfoTextWidget>()!;
        // Asking for another kind of content puts the present one away, but does not destroy it.
        popup.GetInvariantContentObject<UIPopupMenuContentWidget>();
        Assert.False(content.Object.Active);

        var other = Page.Childrens().First(one => one.Name == "Popup").Copy(Page).Get<UIUniversalPopupWidget>()!;
        // The copied popup gets the same instance, moved under its own root and switched on again.
        // Contents are thus shared between popups, and one popup loses what another asks for.
        Assert.Same(content, other.GetInvariantContentObject<UIUniversalPopupInfoTextWidget>());
        Assert.Equal((other.root.Object, true), (content.Object.Parent, content.Object.Active));

        // The content is removed through the first popup although it hangs under the other one; a
        // second removal finds nothing and gives null.
        Assert.Same(content, popup.RemoveContent<UIUniversalPopupInfoTextWidget>(destroy: true));
        Assert.Null(popup.RemoveContent<UIUniversalPopupInfoTextWidget>(destroy: true));
    }

    [Fact]
    public void A_menu_is_empty_each_time_it_opens()
    {
        var chosen = "";
        for (var time = 0; time < 2; time++)
        {
            // The second round registers the same two entries again. Had the first round's entries
            // stayed, four would be listed below.
            var menu = popup.GetInvariantContentObject<UIPopupMenuContentWidget>()!;
            menu.RegisterMenuItem("Profile", button => chosen = button.Button.Text, "Marlow");
            // The width holds for entries registered after it is set: the first keeps 150, the
            // second gets 220.
            menu.ButtonsWidth = 220;
            menu.RegisterMenuItem_Disable("Promote", button => chosen = button.Button.Text);
            popup.Show(UIUniversalPopupWidget.ArrowPosition.bottom, anchor);
            Run(0.5);
            var entries = menu.ButtonsLayout.Children.Where(one => one.Active).Select(one => one.GetBelow<Vorrak.UISelectableItem>()!).ToArray();
            Assert.Equal(["Profile", "Promote"], entries.Select(one => one.Text));
            Assert.Equal([150, 220], entries.Select(one => one.rectTransform.Size.X));
            Assert.Equal([true, false], entries.Select(one => one.Object.Get<UIPopupMenuButton>()!.Caption!.Object.Active));
            Click(entries[1]);
            Click(entries[0]);
            Assert.Equal("Profile", chosen);
            popup.Hide();
            Run(0.5);
        }
    }

    [Fact]
    public void A_hint_goes_at_the_next_touch_and_not_at_one_that_was_there_before()
    {
        var hint = Find<UIPopupWidget>("Hint");
        for (var time = 0; time < 2; time++)
        {
            // This finger is down before the hint is shown. Neither holding nor lifting it may
            // close the hint; the next touch that begins does.
            Input.Feed(InputEvent.TouchBegan(0, Vector2.One));
            Run(Step);
            hint.Show(UIUniversalPopupWidget.ArrowPosition.none, anchor);
            Run(0.5);
            Assert.True(hint.IsShown);
            Input.Feed(InputEvent.TouchEnded(0, Vector2.One));
            Run(0.5);
            Assert.True(hint.IsShown);
            Input.Feed(InputEvent.TouchBegan(0, Vector2.One));
            Run(0.5);
            Assert.False(hint.IsShown);
            // The finger is lifted so that the second round starts with none on the screen.
            Input.Feed(InputEvent.TouchEnded(0, Vector2.One));
            Run(Step);
        }
    }
}
