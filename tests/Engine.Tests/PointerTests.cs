/*
 * Sends made-up pointer events through Input and MainLoop to widgets on a TestScreen and compares
 * what they heard. The constructor builds the boards, and Add gives each widget an Image to be hit
 * and the one shared list, heard, in which Listener notes name and event; so the order holds
 * across widgets. Do feeds one event for each frame. Tests then change the scene between events,
 * by hiding, covering or lifting widgets. Dispose resets the loop, which is shared with the other
 * tests of the collection.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>
/// What widgets hear, in which order. Two boards stand side by side: the left one holds a card that can be dragged, and a button
/// on it; the right one a plain button.
/// </summary>
[Collection("engine")]
public sealed class PointerTests : IDisposable
{
    /// <summary>
    /// Pointer places count Y from the bottom of the 960 high screen, boxes from its top. The
    /// button covers 860 to 960, so 900 hits it, while 800 hits only the card.
    /// </summary>
    static readonly Vector2 OnButton = new(50, 900);
    static readonly Vector2 OnCard = new(50, 800);
    static readonly Vector2 OnOther = new(350, 900);
    static readonly Vector2 OnNothing = new(600, 100);

    readonly List<string> heard = [];
    readonly TestScreen screen = new();
    readonly Dragged card;
    readonly Clicked button;

    public PointerTests()
    {
        card = Add<Dragged>("card", 0, 0, 200, 400);
        // As a child of the card, the button lets the card hear enter, drags and the wheel too.
        button = Add<Clicked>("button", 0, 0, 100, 100, card.Object);
        Add<Clicked>("other", 300, 0, 100, 100);
        // Pictures above it do not stop the pointer unless they are meant to.
        screen.Box("Glass", 0, 0, 640, 960).Object.Add<Image>().PointerTarget = false;
    }

    public void Dispose() => MainLoop.Reset();

    /// <summary>
    /// The data is static and made without a test object, so each case is handed the one it runs
    /// on. A move of 5 still ends in a click. One of 20 begins a drag: the button hears up at once
    /// and gets no click. A finger leaves the widget when it ends, a mouse stays. A pressed widget
    /// that is hidden, covered or disabled hears up and exit, but no click.
    /// </summary>
    public static TheoryData<string, Action<PointerTests>, string> Cases => new()
    {
        { "press and release", t => t.Do(t.Press(OnButton), t.Release(OnButton)),
            "button enter, card enter, button down, card prepare, button up, button click" },
        { "a little move is no drag", t => t.Do(t.Press(OnButton), t.Move(OnButton + new Vector2(5, 0)), t.Release(OnButton)),
        "button enter, card enter, button down, card prepare, button up, button click" },
        { "released elsewhere", t => t.Do(t.Press(OnOther), t.Release(OnNothing)), "other enter, other down, other exit, other up" },
        { "released on another one", t => t.Do(t.Press(OnOther), t.Release(OnButton)),
        "other enter, other down, other exit, button enter, card enter, other up" },
        { "dragged", t => t.Do(t.Press(OnCard), t.Move(OnCard + new Vector2(0, 20)), t.Release(OnCard + new Vector2(0, 20))),
        "card enter, card prepare, card begin, card drag, card end" },
        { "the button on a dragged card", t => t.Do(t.Press(OnButton), t.Move(OnButton - new Vector2(20, 0)), t.Release(OnButton - new Vector2(20, 0))),
        "button enter, card enter, button down, card prepare, card begin, button up, card drag, card end" },
        { "a cancelled touch", t => t.Do(InputEvent.TouchBegan(1, OnOther), InputEvent.TouchCanceled(1, OnOther)),
        "other enter, other down, other up, other exit" },
        { "a finger that leaves", t => t.Do(InputEvent.TouchBegan(1, OnOther), InputEvent.TouchEnded(1, OnOther)),
        "other enter, other down, other up, other click, other exit" },
        { "the second mouse button", t => t.Do(InputEvent.Press(OnOther, MouseButton.Right), InputEvent.Release(OnOther, MouseButton.Right)), "" },
        { "the wheel", t => t.Do(InputEvent.Scroll(OnButton, Vector2.UnitY)), "button enter, card enter, card wheel" },
        { "hidden while pressed", t => { t.Do(t.Press(OnButton)); t.button.Object.Active = false; t.Do(t.Release(OnButton)); },
        "button enter, card enter, button down, card prepare, button up, button exit" },
        { "covered while pressed", t => { t.Do(t.Press(OnOther)); t.screen.Box("Window", 0, 0, 640, 960).Object.Add<Image>(); t.Do(t.Release(OnOther)); },
        "other enter, other down, other up, other exit" },
        { "disabled while pressed", t => { t.Do(t.Press(OnButton)); t.button.Enabled = false; t.Do(t.Release(OnButton)); },
        "button enter, card enter, button down, card prepare, button up, button exit" },
        { "clicked from code", t => t.button.OnPointerClick(null), "button click" },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void Widgets_hear_of_the_pointer_in_this_order(string what, Action<PointerTests> act, string expected)
    {
        act(this);
        // Assert.True lets the message name the case and show the whole list.
        Assert.True(expected == string.Join(", ", heard), $"{what}: {string.Join(", ", heard)}");
    }

    [Fact]
    public void A_drag_tells_where_it_began_and_how_far_it_went_since()
    {
        Do(Press(OnCard), Move(OnCard + new Vector2(0, 20)), Move(OnCard + new Vector2(3, 24)));
        // Delta is the step since the last move, not since the press: (3, 24) less (0, 20).
        Assert.Equal((OnCard, new Vector2(3, 4), screen.Camera), (card.Last!.PressPosition, card.Last.Delta, card.Last.PressCamera));
    }

    [Fact]
    public void The_interface_tells_whether_it_took_the_pointer()
    {
        Do(Press(OnButton));
        Assert.True(Pointer.Used);
        Do(Move(OnNothing));
        // A press that began on a widget keeps the pointer used, wherever it goes while held. Only
        // the next press, on nothing, changes that.
        Assert.True(Pointer.Used);
        Do(Release(OnNothing));
        Do(Press(OnNothing));
        Assert.False(Pointer.Used);
        Assert.Equal((true, false), (Pointer.IsOver(OnButton), Pointer.IsOver(OnNothing)));
    }

    [Theory]
    [InlineData("flattened along z", true)]
    [InlineData("without width", false)]
    [InlineData("in a group that lets the pointer through", false)]
    [InlineData("under a mask that ends before it", false)]
    [InlineData("transparent", true)]
    [InlineData("under another canvas", false)]
    [InlineData("on a canvas that is off", false)]
    public void Only_what_can_be_hit_is_hit(string how, bool hit)
    {
        var one = card.Object;
        switch (how)
        {
            case "flattened along z": one.LocalScale = new Vector3(1, 1, 0); break;
            case "without width": one.LocalScale = new Vector3(0, 1, 1); break;
            case "in a group that lets the pointer through": one.Add<CanvasGroup>().BlocksPointer = false; break;
            // The button is pressed 50 from the left and 60 from the top, outside the 20 by 20
            // that the mask leaves.
            case "under a mask that ends before it": one.Add<Mask>(); one.Rect!.SizeDelta = new Vector2(20, 20); break;
            // Even a picture without colour or opacity takes the pointer.
            case "transparent": button.Object.Get<Image>()!.Color = Vector4.Zero; break;
            case "on a canvas that is off": screen.Canvas.Enabled = false; break;
            case "under another canvas":
                // The Image on this canvas of higher order lies over the button and takes the
                // press itself.
                var above = new SceneObject("Above").Add<Canvas>();
                (above.Order, above.Camera) = (1, screen.Camera);
                above.Object.Add<Image>();
                break;
        }
        MainLoop.Frame(0.02);
        Do(Press(OnButton), Release(OnButton));
        Assert.Equal(hit, heard.Contains("button click"));
    }

    [Fact]
    public void A_widget_is_lifted_over_the_others_by_a_canvas_of_its_own_until_it_loses_it()
    {
        // Added after the card, the cover lies over the button and takes the first press.
        Add<Clicked>("cover", 0, 0, 100, 100);
        Do(Press(OnButton));
        var lift = button.Object.Add<Canvas>();
        (lift.OwnOrder, lift.Order) = (true, 5);
        Do(Press(OnButton));
        lift.Destroy();
        Do(Press(OnButton));
        // Leaves only the names of those that heard down, one for each press.
        Assert.Equal("cover, button, cover", string.Join(", ", heard.Where(h => h.EndsWith(" down")).Select(h => h.Split(' ')[0])));
    }

    /// <summary>A press has closed a screen; then others follow, so many seconds apart. Does the last one reach what lay below?</summary>
    [Theory]
    [InlineData("clicks through it", true, new[] { 1, 1.1, 0.9 }, false)]
    [InlineData("wants what he sees, and is patient", true, new[] { 1, 1.1, 0.9, 1.1 }, true)]
    [InlineData("hammers", true, new[] { 0.2, 0.2, 0.2, 0.2 }, false)]
    [InlineData("looks first", true, new[] { 2.1 }, true)]
    [InlineData("insists", true, new[] { 1.2, 0.5, 0.5 }, true)]
    [InlineData("aims anew", true, new[] { 0.3 }, true, 12)]
    [InlineData("taps on", true, new[] { 0.3 }, false, 12, true)]
    [InlineData("taps elsewhere", true, new[] { 0.3 }, true, 50, true)]
    [InlineData("clicks twice", false, new[] { 0.2 }, false)]
    [InlineData("has seen it all along", false, new[] { 0.2, 0.3 }, true)]
    public void What_lay_below_a_screen_sleeps_while_the_player(string does, bool hides, double[] pauses, bool counts, int aside = 0, bool byFinger = false)
    {
        // Fills the screen and takes the first press. Switched off, it lays "other" bare under the
        // same place.
        var beside = Add<Clicked>("beside", 0, 0, 640, 960).Object;
        // Hides changes how long the sleep lasts: presses after 0.2 and 0.3 wake what was not
        // hidden, while four at 0.2 do not wake what was.
        beside.Add<LeadsOn>().Hides = hides;
        PressAt(OnOther);
        beside.Active = false;
        foreach (var pause in pauses)
        {
            // Only the last press is judged, so what earlier ones did is dropped. The time since
            // the closing does not decide alone: 1, 1.1 and 0.9 make three seconds and the press
            // is refused, while 1.2, 0.5 and 0.5 make 2.2 and it counts.
            heard.Clear();
            MainLoop.Frame(pause);
            // Another place can count sooner: 12 aside is enough for the mouse, but for a finger
            // it is still the same place, and 50 is not.
            PressAt(OnOther + new Vector2(aside, 0));
        }
        Assert.True(counts == heard.Contains("other click"), $"{does}: {string.Join(", ", heard)}");

        void PressAt(Vector2 place)
        {
            if (byFinger)
                Do(InputEvent.TouchBegan(1, place), InputEvent.TouchEnded(1, place));
            else
                Do(Press(place), Release(place));
        }
    }

    [Theory]
    [InlineData(0.2, false)]
    [InlineData(0.2, false, true)]
    [InlineData(0.5, true)]
    public void A_double_click_presses_nothing_that_opens_where_it_began(double pause, bool counts, bool holdsKey = false)
    {
        Do(Press(OnButton), Release(OnButton));
        if (holdsKey)
            Do(InputEvent.Press(Key.Left, repeated: true));
        // Opens after the first click and over the button, so the second click lands on it. It is
        // ignored after 0.2 seconds and counts after 0.5.
        Add<Clicked>("cover", 0, 0, 640, 960);
        MainLoop.Frame(pause);
        Do(Press(OnButton), Release(OnButton));
        Assert.Equal(counts, heard.Contains("cover click"));
    }

    InputEvent Press(Vector2 at) => InputEvent.Press(at);
    InputEvent Release(Vector2 at) => InputEvent.Release(at);
    InputEvent Move(Vector2 to) => InputEvent.Move(to);

    /// <summary>
    /// A frame for each event lets widgets react to one before the next arrives. It also adds 0.02
    /// seconds for each event to the pauses of the tests.
    /// </summary>
    void Do(params ReadOnlySpan<InputEvent> events)
    {
        foreach (var e in events)
        {
            Input.Feed(e);
            MainLoop.Frame(0.02);
        }
    }

    T Add<T>(string name, float x, float y, float width, float height, SceneObject? parent = null) where T : Listener, new()
    {
        var one = screen.Box(name, x, y, width, height, parent).Object;
        one.Add<Image>();
        var listener = one.Add<T>();
        // Takes the place of the listener's own empty list.
        listener.Heard = heard;
        return listener;
    }

    class Listener : Component, IPointerEnter, IPointerExit
    {
        public List<string> Heard = [];
        public void OnPointerEnter(PointerEvent e) => Note("enter");
        public void OnPointerExit(PointerEvent e) => Note("exit");
        protected void Note(string what) => Heard.Add($"{Name} {what}");
    }

    /// <summary>
    /// Takes no part in drags, so that a drag begun on the button goes to the card.
    /// </summary>
    sealed class Clicked : Listener, IPointerDown, IPointerUp, IPointerClick
    {
        public void OnPointerDown(PointerEvent e) => Note("down");
        public void OnPointerUp(PointerEvent e) => Note("up");
        /// <summary>
        /// The event is null when code clicks instead of a pointer.
        /// </summary>
        public void OnPointerClick(PointerEvent? e) => Note("click");
    }

    /// <summary>
    /// Has neither down, up nor click, which is why a press on the bare card is noted only as
    /// prepare.
    /// </summary>
    sealed class Dragged : Listener, IDragPrepare, IDragBegin, IDrag, IDragEnd, IWheel
    {
        /// <summary>
        /// Holds the event of the latest OnDrag, and null until there was one.
        /// </summary>
        public PointerEvent? Last;
        public void OnDragPrepare(PointerEvent e) => Note("prepare");
        public void OnDragBegin(PointerEvent e) => Note("begin");
        public void OnDrag(PointerEvent e) { Last = e; Note("drag"); }
        public void OnDragEnd(PointerEvent e) => Note("end");
        public void OnWheel(PointerEvent e) => Note("wheel");
    }
}
