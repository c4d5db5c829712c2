/*
 * Presses, holds and slides a touch over a WZ_Btn, a UISelectableItem and a UITrigger, and checks
 * who is told, in which order, and how the widgets look meanwhile. The constructor puts a Listener
 * on Page, above the widgets, and gives them the names of its methods. Its entries and those of
 * the tests' own handlers land in the same Heard list, so one comparison covers the order. Input
 * takes effect as time is run on, which is why many steps end with Run.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

public sealed class ButtonTests : WidgetTest
{
    readonly Listener listener;
    readonly WZ_Btn button;
    readonly UISelectableItem item;

    public ButtonTests()
    {
        listener = Page.Add<Listener>();
        (button, item) = (Find<WZ_Btn>("Button"), Find<UISelectableItem>("Item"));
        // The widgets find their handlers by name, and nameof keeps these strings right when a
        // method of Listener is renamed.
        button.OnPointerClickHandlerName = item.OnPointerClickEventName = nameof(Listener.Clicked);
        button.AutoClickingFinishedHandlerName = item.AutoClicksFinishedEventName = nameof(Listener.Finished);
    }

    [Fact]
    public void A_click_is_told_upwards_before_anybody_else_hears_of_it()
    {
        void Sound(string name) => listener.Heard.Add(name);
        var stop = WZ_Btn.OnBtnClickedSoundSender.Subscribe(Sound);
        button.Clicked.Add(_ => listener.Heard.Add("listener"));
        Click(button);
        stop();
        Assert.Equal(["clicked WZ_Btn", "button_click", "listener"], listener.Heard);

        listener.Heard.Clear();
        void Any(UISelectableItem _) => listener.Heard.Add("any item");
        UISelectableItem.OnSelectableItemClickedEvent.Add(Any);
        item.OnClickEvent.Add(_ => listener.Heard.Add("own event"));
        Click(item);
        // The event is static and outlives this test, so a handler left on it would go on hearing
        // clicks made elsewhere.
        UISelectableItem.OnSelectableItemClickedEvent.Remove(Any);
        Assert.Equal(["clicked UISelectableItem", "own event", "any item"], listener.Heard);
    }

    [Fact]
    public void What_cannot_be_used_tells_nobody_but_who_asks_for_that()
    {
        var refused = 0;
        (button.Interactable, item.interactable) = (false, false);
        // Only this event still speaks for an item out of use. Both widgets are clicked, but the
        // count stays at 1 because the button has no such handler here.
        item.NotInteractableOnClickEvent.Add(_ => refused++);
        Click(button);
        Click(item);
        Assert.Empty(listener.Heard);
        Assert.Equal(1, refused);
        Assert.Equal("button-off", item.TargetText!.WzFontStyle!.Name);
        Assert.Equal("button-off", button.WzTextProp!.WzFontStyle!.Name);
    }

    [Fact]
    public void Held_widgets_click_again_and_again_until_they_are_let_go()
    {
        button.isAutoButton = item.EnableAutoClicks = true;
        foreach (var widget in new Component[] { button, item })
        {
            listener.Heard.Clear();
            Press(widget);
            // Holding for 1.7 s gives three clicks. Sliding away adds "finished" as the fourth
            // entry, and another second adds nothing more.
            Run(1.7);
            Assert.Equal(3, listener.Heard.Count);
            // The last touch has slid away: it is no click of its own.
            Slide(Vector2.One);
            Assert.Equal("finished", listener.Heard[^1]);
            Run(1);
            Assert.Equal(4, listener.Heard.Count);
            // The touch has to end before the next widget is pressed, since both rounds use the
            // same finger.
            Input.Feed(InputEvent.TouchEnded(0, Vector2.One));
            Run(Step);
        }
    }

    [Fact]
    public void An_item_follows_the_finger()
    {
        Press(item);
        Assert.Equal(UISelectableItem.SelectionState.Pressed, item.CurrentSelectionState);
        Slide(Vector2.One);
        Assert.Equal(UISelectableItem.SelectionState.Normal, item.CurrentSelectionState);
        // Coming back with the finger still down only highlights the item; it isn't pressed again.
        Slide(PlaceOf(item));
        Assert.Equal(UISelectableItem.SelectionState.Highlighted, item.CurrentSelectionState);
        Release(item);
        Assert.Equal(UISelectableItem.SelectionState.Normal, item.CurrentSelectionState);
    }

    [Theory]
    [InlineData("Button")]
    [InlineData("Item")]
    public void The_face_sinks_under_the_finger_and_rises_whatever_happens_meanwhile(string name)
    {
        var face = Page.Childrens().First(one => one.Name == name).Child(WZBtnStyle.PART_BORDER_NAME)!.Get<UIRect>()!;
        // The face is a child of the widget, so the part that takes the click is looked for on its
        // parent, whichever of the two types that is.
        var widget = face.Object.Parent!.Components.First(one => one is IPointerClick);
        var rest = face.AnchoredPosition.Y;
        Press(widget);
        Run(0.1);
        Assert.Equal(rest - 3.5f, face.AnchoredPosition.Y, 0.01f);
        // A click often takes the use of a button away, for the first time while it is down.
        (button.Interactable, item.interactable) = (false, false);
        Run(0.2);
        Assert.Equal(rest, face.AnchoredPosition.Y, 0.01f);
    }

    [Fact]
    public void An_animator_without_work_sleeps()
    {
        Run(0.3);
        Assert.False(button.Animator!.Enabled);
        Press(button);
        // No time is run between the press and this line: the press itself has to wake the
        // animator, or the face would never start to move.
        Assert.True(button.Animator.Enabled);
        Run(0.3);
        Assert.False(button.Animator.Enabled);
    }

    [Fact]
    public void A_style_makes_the_parts_that_it_wants()
    {
        var plain = new SceneObject("Plain", Page).Add<WZ_Btn>();
        plain.Object.Add<UIRect>().SizeDelta = new Vector2(100, 40);
        plain.Style = button.Style;
        plain.BtnColliderOffset = new Vector2(10, 5);
        plain.ValidateByStyle();
        Run(Step);
        Assert.Equal(["bkg_mask", "border", "Text", "offset_collider"], plain.Object.Children.Select(part => part.Name));
        Assert.Equal("face-primary", plain.BorderImg!.Sprite!.Name);
        // The offset counts on both sides, so 10 by 5 makes the collider 20 by 10 larger than the
        // button.
        Assert.Equal(plain.Object.Get<UIRect>()!.Size + new Vector2(20, 10), plain.Object.Child("offset_collider")!.Get<UIRect>()!.Size);

        // Setting another style is enough, without ValidateByStyle: after one step the mask and
        // the text are gone, and the collider stays because it comes from the offset. The names
        // are sorted, so their order in the tree isn't tested here.
        plain.Style = new WZBtnStyle { BtnType = WZBtnStyle.BtnTypeENUM.MultiLayer, UseTileBack = false };
        Run(Step);
        Assert.Equal(["border", "offset_collider"], plain.Object.Children.Select(part => part.Name).Order());
        Assert.Null(plain.WzTextProp);
    }

    [Fact]
    public void Triggers_repeat_sooner_and_stop_when_they_are_switched_off()
    {
        var trigger = new SceneObject("Trigger", Page).Add<UITrigger>();
        trigger.Rect.SizeDelta = new Vector2(50);
        (trigger.AllowAutoClick, trigger.OnPointerClickHandlerName) = (true, nameof(Listener.Clicked));
        Press(trigger);
        // A trigger reaches its third click within 0.96 s, where the button test above runs 1.7 s
        // for as many. Once it is switched off, letting go adds no click either.
        Run(0.96);
        Assert.Equal(3, listener.Heard.Count);
        trigger.Interactable = false;
        Release(trigger);
        Assert.Equal(3, listener.Heard.Count);
    }
}
