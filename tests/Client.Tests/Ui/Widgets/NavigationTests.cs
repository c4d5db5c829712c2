/*
 * Tests which controls a gamepad marker can reach, using a message box with Yes and No. The
 * constructor adds the navigation to the box and keeps the first control that isn't culled as yes,
 * which the tests then hide, press or look for. The list of controls and the open cull parent are
 * static, so they are shared beyond a single test.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Where the marker of a gamepad can stand.</summary>
public sealed class NavigationTests : FormTest
{
    readonly UIFormMessageBox box;
    readonly UINavigation yes;

    public NavigationTests()
    {
        box = Open<UIFormMessageBox>();
        box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "Go?", "Go?");
        Settle();
        UINavigation.InjectNavigation(box.Object);
        // Injecting a second time must add nothing; the test that counts distinct objects relies
        // on this call.
        UINavigation.InjectNavigation(box.Object);
        yes = UINavigation.All.First(one => !one.Cull());
    }

    /// <summary>
    /// Each entry spoils one condition for the control to be reached. The last leaves the control
    /// itself alone and opens an empty part beside it, which the control does not lie under.
    /// </summary>
    public static TheoryData<string, Action<UINavigation>> Hindrances => new()
    {
        { "hidden", yes => yes.Object.Active = false },
        { "faded", yes => yes.Object.Add<CanvasGroup>().Alpha = 0 },
        { "held back", yes => yes.Object.Add<CanvasGroup>().Interactable = false },
        { "grey", yes => yes.Object.Get<UISelectableItem>()!.interactable = false },
        { "covered", yes => yes.Object.GetAbove<Canvas>()!.Enabled = false },
        { "outside of what is open", yes => new SceneObject("Open", yes.Object.GetAbove<UIForm>()!.Object).Add<UIRect>().Object.Add<UINavigationCullParent>() },
    };

    [Theory]
    [MemberData(nameof(Hindrances))]
    public void What_cannot_be_used_is_not_reached(string how, Action<UINavigation> hinder)
    {
        hinder(yes);
        Assert.True(yes.Cull(), how);
        // The last hindrance sets a static cull parent, which would go on culling the controls of
        // later tests.
        UINavigationCullParent.ForceSet(null);
    }

    [Fact]
    public void Each_control_is_reached_once_and_a_press_clicks_it()
    {
        Assert.Equal(UINavigation.All.Count, UINavigation.All.Select(one => one.Object).Distinct().Count());
        var clicks = 0;
        yes.Object.Get<UISelectableItem>()!.OnClickEvent.Add(_ => clicks++);
        yes.OnNavigationSubmit();
        // While the focus is locked a press does nothing, so the second submit leaves the count at
        // 1.
        GamepadFocus.get.Locked = true;
        yes.OnNavigationSubmit();
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_lost_marker_waits_for_what_the_screen_is_for_rather_than_going_aside()
    {
        var other = UINavigation.All.Last(one => one != yes && !one.Cull());
        other.Object.Add<IgnoreAutoSelect>();
        var (keeper, at) = (new FocusKeeper(), yes.Middle);
        keeper.Keep(yes, at);
        yes.Object.Active = false;
        // With yes hidden the marker may rest anywhere but on the control marked to be ignored.
        // Once yes is back, it is found again from the remembered place.
        Assert.NotEqual(other, Rest(yes));
        yes.Object.Active = true;
        Assert.Equal(yes, Rest(null));

        // Feeds each answer into the next question, as a running screen would, for 30 * 0.05 = 1.5
        // s.
        UINavigation? Rest(UINavigation? control)
        {
            for (var i = 0; i < 30; i++)
            {
                control = keeper.Keep(control, at);
                Frames(1, 0.05);
            }
            return control;
        }
    }

    [Fact]
    public void The_marker_takes_what_is_near_and_is_drawn_on_its_way()
    {
        var canvas = Scene.Tagged(UIFormManager.MAIN_CANVAS)!.Get<Canvas>()!;
        var marker = new SceneObject("Marker", canvas.Object).Add<UIRect>();
        var (edge, half) = (canvas.Rect.Object.ToLocal(yes.rectTransform.Object.Position), yes.rectTransform.Size / 2);
        // The upper left corner of yes in canvas units, half its size away from the position. A
        // place 30 units off both ways still finds it, one 300 above does not.
        var corner = new Vector2(edge.X - half.X, edge.Y + half.Y);
        Assert.Equal(yes, FindAt(corner + new Vector2(-30, 30), Vector2.Zero));
        Assert.Null(FindAt(corner + new Vector2(0, 300), Vector2.Zero));
        var from = marker.AnchoredPosition;
        Assert.Null(FindAt(from, new(0, -10)));
        // Find moves the marker itself, but by less than the 10 units of the way it was given.
        Assert.InRange(Vector2.Distance(from, marker.AnchoredPosition), 0.01f, 9);

        UINavigation? FindAt(Vector2 place, Vector2 way)
        {
            marker.AnchoredPosition = place;
            return UINavigation.Find(marker, canvas.Camera!, way, canvas.Rect);
        }
    }

    /// <summary>
    /// The angles grow by 90 from south over east to north. They are read without a frame in
    /// between, so an arrow that turned gradually would fail.
    /// </summary>
    [Theory]
    [InlineData(CursorMarkerDirection.South, 0)]
    [InlineData(CursorMarkerDirection.East, 90)]
    [InlineData(CursorMarkerDirection.North, 180)]
    public void An_arrow_points_at_once_at_a_new_kind_of_place(CursorMarkerDirection direction, float angle)
    {
        var arrow = Open<UIFormCursorMarker>();
        arrow.SetTargetWorldPosition(new(30, 40, 0), direction, directUI: true);
        Assert.Equal(new Vector3(30, 40, 0), arrow.Object.Position);
        Assert.Equal(angle, arrow.Object.LocalEuler.Z, 0.1f);
    }
}
