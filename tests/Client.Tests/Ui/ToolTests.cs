/*
 * Checks the life of tools, the objects behind screens: how they chain as parent and child, open
 * over one another, subscribe to events, own forms and are restored after a battle. Small tools at
 * the end of the class make this visible. Told writes its hooks to heard, Kept carries data
 * through saving, ThreeForms owns three forms, and Page and Row pass an event up the scene. Much
 * is proven by the order of the entries in heard, so the order of calls in a test matters.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>Screens open over one another, and go in the right order.</summary>
public sealed class ToolTests : FormTest
{
    readonly List<string> heard = [];

    [Fact]
    public void A_chain_goes_from_the_front()
    {
        var (a, b, c) = (new Told(this, "a"), new Told(this, "b"), new Told(this, "c"));
        a.AddChildTool(b);
        b.AddChildTool(c);
        Assert.Same(c, a.GetLatestChildOrOurself());
        a.RemoveChildTool();
        // The warning runs from a down to b, and then the chain comes apart from its end: c loses
        // its forms first, then b, and each parent hears that its child is gone only after that.
        Assert.Equal(["a before b", "b before c", "c gone", "b without child", "b gone", "a without child"], heard);
        // The tool was destroyed with the chain, so a second time adds no entry. As a destroyed
        // tool it is not taken as a child either: the count stays at 6 and a has none.
        b.Destroy();
        a.AddChildTool(b);
        Assert.Equal((6, null), (heard.Count, a.ChildTool));
    }

    [Fact]
    public void Another_child_takes_the_place_of_the_first()
    {
        var a = new Told(this, "a");
        a.AddChildTool(new Told(this, "b"));
        var next = new Told(this, "c");
        a.AddChildTool(next);
        // The old child goes completely, with the hooks of a removal, and the new one adds no
        // entry.
        Assert.Equal(["a before b", "b gone", "a without child"], heard);
        Assert.Same(next, a.ChildTool);
    }

    [Fact]
    public void A_screen_that_goes_opens_no_other()
    {
        var (gone, next) = (new Told(this, "a"), new Told(this, "b"));
        gone.Destroy();
        gone.Open(next);
        // The refused tool is not left hanging: its Initialize never ran, and it is marked as
        // destroying.
        Assert.Equal((false, true, null), (next.IsSetUp, next.IsDestroying, gone.ChildTool));
    }

    /// <summary>Who presses twice does so before anything covers the screen. Later only a mistake can open another one.</summary>
    [Fact]
    public void What_opens_over_another_screen_by_mistake_is_told_as_an_error()
    {
        // The log is made first, so that it hears everything the test does.
        var (errors, below) = (new LoggedErrors(), new EmptyTool());
        below.Open(new ThreeForms());
        below.Open(new ThreeForms());
        errors.AssertNone();
        Settle();
        // Replacing a screen on purpose is allowed even when it has long been open, unlike the
        // plain Open that follows.
        below.OpenInstead(new ThreeForms());
        Settle();
        errors.AssertNone();
        below.Open(new ThreeForms());
        // An error is expected here, so the check that there is none has to throw.
        Assert.ThrowsAny<Exception>(errors.AssertNone);
    }

    /// <summary>Somebody with two fingers presses in a bubble, and a button beside it before the bubble has gone.</summary>
    [Fact]
    public void A_bubble_leads_to_nothing_that_comes_over_the_next_screen()
    {
        var (errors, below, next) = (new LoggedErrors(), new EmptyTool(), new ThreeForms());
        ShowBubble();
        Settle();
        // The callback would open another screen once the bubble has gone, but by then next
        // already lies over this one. It must lead to nothing, without replacing next and without
        // an error.
        below.HideUniversalPopup(_ => below.Open(new ThreeForms()));
        below.Open(next);
        ShowBubble();
        // A screen that is covered by another may not bring up a bubble of its own.
        Assert.False(App.get.CreateMessagesTool().UniversalPopupShowed());
        Settle();
        Assert.Same(next, below.ChildTool);
        errors.AssertNone();

        void ShowBubble() => below.ShowUniversalPopup<UIUniversalPopupInfoTextWidget>(null, UIUniversalPopupWidget.ArrowPosition.none,
            new SceneObject("Anchor").Add<UIRect>());
    }

    [Fact]
    public void A_row_tells_the_page_that_it_lies_in_now()
    {
        var (one, other) = (new SceneObject("One").Add<Page>(), new SceneObject("Other").Add<Page>());
        one.Heard = other.Heard = heard;
        var row = new SceneObject("Row", one.Object).Add<Row>();
        var screen = new EmptyTool();
        // The subscription names the page and not the row, so the screen hears whichever row lies
        // in that page when pressed.
        screen.Subscribe(other, Row.PressedEvent, time => heard.Add($"screen {time}"));
        row.Press(1);
        // Lists take rows from one another.
        row.Object.SetParent(other.Object, keepWorld: false);
        row.Press(2);
        screen.Destroy();
        row.Press(3);
        // Press 1 still goes to One, which the screen does not listen to. Press 2 reaches Other
        // and the screen, and press 3 only Other, since the screen has ended.
        Assert.Equal(["One 1", "Other 2", "screen 2", "Other 3"], heard);
    }

    [Fact]
    public void A_screen_hears_news_once_and_until_it_ends()
    {
        var (screen, news, letters) = (new Told(this, "a"), new News(), new News<string>());
        Action? bell = null;
        // The second round repeats both subscriptions with equal delegates, and still each piece
        // of news must be heard once.
        for (var i = 0; i < 2; i++)
        {
            screen.Subscribe(news, Hear);
            screen.Subscribe(letters, heard.Add);
        }
        // A plain delegate has no subscribe method of its own, so the tool is given one action
        // that joins and one that leaves, to be run when it ends.
        screen.Subscribe(() => bell += Hear, () => bell -= Hear);
        Tell();
        // The last "news" comes from the bell, which calls the same handler.
        Assert.Equal(["news", "letter", "news"], heard);
        screen.Destroy();
        // A tool that has ended takes no new subscription, or nothing would ever remove it.
        screen.Subscribe(news, Hear);
        heard.Clear();
        Tell();
        Assert.Empty(heard);

        void Hear() => heard.Add("news");

        void Tell()
        {
            news.Tell();
            letters.Tell("letter");
            bell?.Invoke();
        }
    }

    /// <summary>In the tutorial the player's world names the forms that there may be.</summary>
    [Fact]
    public void The_world_says_which_forms_there_are()
    {
        var user = new JsonMap { ["allowed_forms"] = new JsonMap { ["UIFormBackButton"] = 1 } };
        // Set before SetupTool, because the list is consulted when the forms are made.
        LibModel.Instance.our_world = LibModel.Instance.world = new JsonMap { ["user"] = user };
        var tool = new ThreeForms();
        tool.SetupTool();
        // The full screen button is missing from the list and is left out. The blur screen is
        // missing too and comes all the same, so the list does not bind every form.
        Assert.Equal((true, false, true), (Has<UIFormBackButton>(), Has<UIFormGoToFullScreenButton>(), Has<UIFormBlurScreen>()));

        // Whenever that changes, all forms are made anew, and each is heard once.
        user.Remove("allowed_forms");
        for (var i = 0; i < 2; i++)
        {
            LibProcessor.Instance.ActionFilter.SetFilters(true);
            LibProcessor.Instance.ActionFilter.Filter();
            Settle();
        }
        Assert.True(Has<UIFormGoToFullScreenButton>());
        tool.GetForm<UIFormBackButton>()!.OnBackClick();
        // The forms were made three times by now. A handler left from an earlier one, or added
        // twice, would count this click more than once.
        Assert.Equal(1, tool.Clicks);

        tool.Destroy();
        Settle();
        // A change of the filter must not bring back the forms of a tool that has ended.
        LibProcessor.Instance.ActionFilter.SetFilters(true);
        LibProcessor.Instance.ActionFilter.Filter();
        Assert.Null(Shown<UIForm>());

        bool Has<T>() where T : UIForm => tool.GetForm<T>() != null;
    }

    [Fact]
    public void Yes_closes_a_box_only_where_that_is_wanted()
    {
        var box = new EmptyTool().AddMessageBoxTool(form => form.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "t", "m", yesCallbackParam: 7),
            yes: args => heard.Add($"yes {UIEventArgsWithObj.GetParameter(args)}"), destroyOnYes: false, modal: false);
        var form = box.GetForm<UIFormMessageBox>()!;
        Settle();
        Click(form.ButtonYes.Object);
        // The box is still open after the first yes, so a second click answers again with the same
        // parameter.
        Click(form.ButtonYes.Object);
        Assert.Equal(["yes 7", "yes 7"], heard);
        Click(form.ButtonNo.Object);
        Settle();
        Assert.Null(Shown<UIFormMessageBox>());
    }

    /// <summary>Nothing would lead out of a box that belongs to nobody.</summary>
    [Fact]
    public void Whoever_goes_with_his_question_opens_no_other()
    {
        var asker = new EmptyTool();
        Ask();
        // The second question takes the place of the first box, which answers no as it goes. That
        // destroys the asker while the second box is being opened, so this one must not appear.
        Ask();
        Settle();
        Assert.True(asker.IsDestroying);
        Assert.Null(Shown<UIFormMessageBox>());

        void Ask() => asker.AddMessageBoxTool(form => form.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "t", "m"), no: _ => asker.Destroy());
    }

    [Theory]
    [InlineData(false, "squad")]
    [InlineData(true, "settings")]
    public void Screens_open_again_after_a_battle_unless_the_player_was_quicker(bool isHasty, string inFront)
    {
        // Save keeps what a tool returns from its own Save, and the maker for its type builds it
        // anew from that and the view.
        SavedTools.Makers[typeof(Kept)] = (view, data) => new Kept((string)data!, view);
        var (before, after) = (new SceneObject("Before").Add<View>(), new SceneObject("After").Add<View>());
        before.ActiveTool = new Kept("bridge");
        before.ActiveTool.AddChildTool(new Kept("squad"));
        SavedTools.Save(before);

        // The first step brings back only the tool in front of the view. Its child follows in the
        // second step, over some frames.
        SavedTools.Restore(after, onlyActiveTool: true);
        Assert.Equal(("bridge", null), (((Kept)after.ActiveTool!).Data, after.ActiveTool.ChildTool));
        // What it sets up may look for it there.
        Assert.True(((Kept)after.ActiveTool).WasActive);
        // The player opens a screen between the two steps. The saved "squad" must then give way to
        // "settings".
        if (isHasty)
            after.ActiveTool.Open(new Kept("settings"));
        SavedTools.Restore(after, onlyActiveTool: false);
        // Restoring goes on only if there is a child to bring back. For the hasty player it is
        // over at once.
        Assert.Equal(!isHasty, SavedTools.IsRestoring);
        Frames(4);
        Assert.Equal((inFront, false), (((Kept)after.ActiveTool.ChildTool!).Data, SavedTools.IsRestoring));
    }

    /// <summary>The box of a purchase has no buttons, so only the store's answer may end it.</summary>
    [Fact]
    public void A_refused_purchase_leaves_the_running_one_its_box()
    {
        var tool = new Seller();
        // Subscribed twice, as may happen when a screen asks again.
        tool.SubscribeBuyRedmin();
        tool.SubscribeBuyRedmin();
        BuyRedminHelper.BeforePurchaseEvent.Tell();
        BuyRedminHelper.ErrorPurchaseEvent.Tell();
        // The error belongs to another purchase, so the box of the running one still holds the
        // back button.
        Assert.True(tool.CheckIgnoreAndroidBackButton() || tool.IgnoreAndroidBackButton);
        // This is the answer that ends the running purchase. It is a failure, so a message box
        // takes over and both the lock and the subscription are gone.
        BuyRedminHelper.AfterPurchaseEvent.Tell((false, "", "", null));
        Settle();
        Assert.Equal(GlobalConstants.DialogStrings.PurchaseProcessErrorMessage, Shown<UIFormMessageBox>()!.MessageText.UnformattedText);
        Assert.False(tool.IgnoreAndroidBackButton || tool.BuyRedminSubscribed);
    }

    sealed class Seller() : PurchasingTool(null);

    sealed class View : MapView;

    /// <summary>
    /// Notes in Initialize whether the view already named it as the active tool. Without a view
    /// that is false.
    /// </summary>
    sealed class Kept(string data, MapView? view = null) : ToolBase(view)
    {
        public string Data => data;
        public bool WasActive { get; private set; }
        public override void Initialize() => WasActive = View?.ActiveTool == this;
        public override object? Save() => data;
    }

    /// <summary>
    /// Writes its hooks to the list of the test. "gone" marks the moment its forms are removed, and
    /// IsSetUp becomes true only if Initialize ran.
    /// </summary>
    sealed class Told(ToolTests test, string name) : ToolBase(null)
    {
        public override void OnBeforeChildRemoved(ToolBase child) => test.heard.Add($"{name} before {((Told)child).Name}");
        public override void OnChildRemoved() => test.heard.Add($"{name} without child");
        public override void RemoveAllForms() => test.heard.Add($"{name} gone");
        public override void Initialize() => IsSetUp = true;

        public bool IsSetUp { get; private set; }

        string Name => name;
    }

    sealed class Page : UIBase
    {
        public List<string> Heard { get; set; } = [];

        /// <summary>
        /// Looks up Heard when the event comes, not when it subscribes, so the test can set the
        /// list after the page was created.
        /// </summary>
        protected override void OnCreated() => Subscribe(Row.PressedEvent, time => Heard.Add($"{Object.Name} {time}"));
    }

    sealed class Row : UIBase
    {
        /// <summary>
        /// One static event serves all rows. Who hears a press is decided by where the row lies in
        /// the scene.
        /// </summary>
        public static readonly UIAction<int> PressedEvent = new();

        public void Press(int time) => InvokeUIAction(PressedEvent, time);
    }

    sealed class ThreeForms : ToolBase
    {
        public ThreeForms() : base(null)
        {
            // The handler is attached to the form it is given, so a form that is made anew gets
            // its own.
            HasForm<UIFormBackButton>(form => Subscribe(form.BackClickEvent, _ => Clicks++));
            HasForm<UIFormGoToFullScreenButton>();
            HasForm<UIFormBlurScreen>();
        }

        public int Clicks { get; private set; }
    }
}
