/*
 * Exercises what is shown above all screens: toasts, the interface lock, the spinner and the sign
 * of a lost connection, download progress, the waiting screen and the fade curtain. Calls go
 * through App.get or the messages tool, and results are read from the one messages form through
 * Form and Toasts. Many effects need time, so the tests run frames between a call and its check;
 * where none run, the effect has to be immediate.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>What lies over every screen.</summary>
public sealed class MessagesTests : FormTest
{
    static UIFormMessages Form => App.get.MessagesTool!.GetForm<UIFormMessages>()!;

    /// <summary>
    /// Takes only direct children of the form that carry a text message, in the order in which they
    /// lie there.
    /// </summary>
    static string[] Toasts => [.. Form.Object.Childrens().Select(one => one.Get<UITextMessage>()).OfType<UITextMessage>().Select(message => message.message)];

    [Fact]
    public void A_message_is_said_once_and_goes_by_itself()
    {
        App.get.ShowMessage("Deck saved. Fair winds!");
        App.get.ShowMessage("Deck saved. Fair winds!");
        Frames(5);
        Assert.Equal(["Deck saved. Fair winds!"], Toasts);
        // The same words in another tone are another message, and send the first away.
        App.get.ShowMessage("Deck saved. Fair winds!", MessageDetailsType.Critical);
        Frames(5);
        Assert.Single(Toasts);
        Frames(30);
        Assert.Empty(Toasts);
    }

    /// <summary>
    /// The length of the text decides: a hundred letters are still there after 50 frames and gone
    /// after 70, while the short message above has left within 35. A new message does not wait for
    /// a long one but replaces it.
    /// </summary>
    [Fact]
    public void A_long_message_stays_until_it_can_have_been_read()
    {
        App.get.ShowMessage(new string('a', 100));
        Frames(50);
        Assert.Single(Toasts);
        Frames(20);
        Assert.Empty(Toasts);
        App.get.ShowMessage(new string('a', 100));
        Frames(10);
        App.get.ShowMessage("Deck saved. Fair winds!");
        Frames(3);
        Assert.Equal(["Deck saved. Fair winds!"], Toasts);
    }

    [Fact]
    public void In_a_battle_a_hint_lies_over_the_hand_and_not_on_the_field()
    {
        App.get.CreateMessagesTool();
        // Has to be set before the message is shown. An anchor of 0 ties the hint to the lower
        // edge of the screen.
        Form.IsInBattle = static () => true;
        App.get.ShowMessage<UITextMessage>(message => message.message = "Sudden death!");
        Assert.Equal(0, Form.Object.GetBelow<UITextMessage>()!.Object.Get<UIRect>()!.AnchorMin.Y);
    }

    [Fact]
    public void Clearing_drops_messages_that_are_still_to_come()
    {
        App.get.ShowMessage<UITextMessage>(message => message.message = "now");
        App.get.ShowMessage<UITextMessage>(message => message.message = "later", delay: 0.5f);
        App.get.ClearAllMessages();
        // Gives the delayed message time to appear, so the check covers both the one on show and
        // the one still waiting.
        Frames(10);
        Assert.Empty(Toasts);
    }

    /// <summary>A toast during a lock can be read, and nothing under the lock can be clicked.</summary>
    [Fact]
    public void A_lock_swallows_clicks_on_any_screen()
    {
        var clicks = 0;
        // The box stays open after Yes, so the same button can be clicked three times: under the
        // lock, under the screen's hold, and when both have gone.
        var box = new EmptyTool().AddMessageBoxTool(form => form.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "title", "?"), yes: _ => clicks++,
            destroyOnYes: false);
        App.get.CreateMessagesTool();
        Settle();
        var yes = box.GetForm<UIFormMessageBox>()!.ButtonYes.Object;
        App.get.LockInterface();
        App.get.ShowMessage("One moment, please.");
        Frames(3);
        Click(yes);
        Assert.Equal((0, 1), (clicks, Toasts.Length));

        // Nobody frees what another holds, and whoever has gone holds nothing.
        var screen = new EmptyTool();
        InterfaceHold.On(screen);
        App.get.UnlockInterface();
        Click(yes);
        Assert.Equal(0, clicks);
        // Destroying the screen ends its hold with no call to release it.
        screen.Destroy();
        Click(yes);
        Assert.Equal(1, clicks);
    }

    /// <summary>
    /// A lost connection first shows the spinner and only later its own sign. So when the waiting
    /// screen lets go of the spinner, it stays on for the connection's sake, until the sign takes
    /// its place within 15 more frames. The last swap happens without a frame.
    /// </summary>
    [Fact]
    public void The_spinner_serves_a_waiting_screen_and_a_lost_connection()
    {
        var tool = App.get.CreateMessagesTool();
        tool.SetActiveToConnectionLostIcon(true);
        tool.SetSpinner(true);
        Frames(20);
        Assert.Equal((true, false), (Form.Spinner.Active, Form.Connection.ConnectionLostGrop.Active));
        tool.SetSpinner(false);
        Assert.True(Form.Spinner.Active);
        Frames(15);
        Assert.Equal((false, true), (Form.Spinner.Active, Form.Connection.ConnectionLostGrop.Active));
        tool.SetSpinner(true);
        tool.SetActiveToConnectionLostIcon(false);
        Assert.Equal((true, false), (Form.Spinner.Active, Form.Connection.ConnectionLostGrop.Active));
    }

    [Fact]
    public void The_sign_of_a_lost_connection_stands_on_the_wheel_of_a_search_and_covers_no_button()
    {
        var search = Open<UIFormVorrakBattleStart>();
        search.CurrentMode = UIFormVorrakBattleStart.Mode.ChatWithOpenChatButon;
        var tool = App.get.CreateMessagesTool();
        // The search has a wheel of its own, so the common spinner stays off and the sign appears
        // in the middle of that wheel. Once the search is hidden, the sign moves to where the
        // spinner stands.
        tool.LetSignStandOn(search.WaitingWheel);
        tool.SetActiveToConnectionLostIcon(true);
        Frames(20);
        Assert.False(Form.Spinner.Active);
        Frames(15);
        var sign = Form.Connection.ConnectionLostGrop.Get<UIRect>()!;
        Assert.InRange(Vector2.Distance(search.WaitingWheel.MiddleOnScreen(), sign.MiddleOnScreen()), 0, 1);
        search.Object.Active = false;
        Frames(11);
        Assert.Equal(Form.Spinner.Get<UIRect>()!.MiddleOnScreen(), sign.MiddleOnScreen());
    }

    /// <summary>
    /// After 3 of 4, the lower 2 of 4 leaves 75% on show, while 1 of 4 rises to 50%. With a total
    /// of 0 the counter reads 0%, even after 25%.
    /// </summary>
    [Theory]
    [InlineData(3, 4, 2, 4, "75%")]
    [InlineData(1, 4, 2, 4, "50%")]
    [InlineData(1, 4, 0, 0, "0%")]
    public void The_share_of_what_has_arrived_never_falls(int first, int total, int next, int nextTotal, string shown)
    {
        var tool = App.get.CreateMessagesTool();
        tool.ShowDownloadsSpinner(first, total);
        tool.UpdateDownloadsSpinner(next, nextTotal);
        Assert.Equal(shown, Form.BundleSpinner.Counter.text);
    }

    /// <summary>Only those who have learned to play may give up waiting.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_waiting_screen_covers_all_until_the_world_is_there(int tutorialCompleted)
    {
        // The button to return depends on this value: 1 shows it, 0 leaves it out. Pressing it
        // hides it again and changes the hint, but the form stays until DisableBlurScreen is
        // called.
        LibModel.Instance.our_world = LibModel.Instance.world =
            new JsonMap { ["user"] = new JsonMap { ["tutor"] = new JsonMap { ["completed"] = tutorialCompleted } } };
        App.get.IsSyncInProgress = false;
        App.get.SetBlurScreen("One moment", disableCurrentView: false, showButton: true);
        Settle();
        var form = Shown<UIFormBlurScreen>()!;
        Assert.Equal(("One moment", tutorialCompleted == 1), (form.hintText.text, form.returnHomeButton.Active));
        if (tutorialCompleted == 1)
        {
            Click(form.returnHomeButton);
            Assert.Equal((GlobalConstants.LoadingTextStrings.ReturningHome, false), (form.hintText.text, form.returnHomeButton.Active));
        }
        App.get.DisableBlurScreen();
        Settle();
        Assert.Null(Shown<UIFormBlurScreen>());
        Assert.Equal(0, UIScreenshoter.ScreenshotCounter);
    }

    [Fact]
    public void The_curtain_covers_the_screen_and_opens_again()
    {
        // A fade of no length covers the screen within the call. The half second back must be
        // partly done after two frames and finished after seven.
        App.get.FadeOut(0);
        Assert.Equal(1, Form.canvasGroup.Alpha);
        App.get.FadeIn(0.5f);
        Frames(2);
        Assert.InRange(Form.canvasGroup.Alpha, 0.5f, 0.9f);
        Frames(5);
        Assert.Equal(0, Form.canvasGroup.Alpha);
    }

    /// <summary>The tutorial names the forms that there may be; messages are not its affair.</summary>
    [Fact]
    public void Messages_come_whatever_the_world_allows()
    {
        // Allows a single form that is not the messages form, and the toast must appear all the
        // same.
        LibModel.Instance.our_world = LibModel.Instance.world =
            new JsonMap { ["user"] = new JsonMap { ["allowed_forms"] = new JsonMap { ["UIFormTutorial"] = 1 } } };
        App.get.ShowMessage("Hello");
        Frames(3);
        Assert.Single(Toasts);
    }
}
