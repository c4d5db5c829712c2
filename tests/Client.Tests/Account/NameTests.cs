/*
 * Plays the naming of a player through the real windows against a running server, and the inbox as
 * well. The first test goes through refused names to an accepted one and on into the battle; the
 * second shows that renaming needs more than striking Enter twice. The third collects letters and
 * restarts the game to see what was kept. Windows open and answers arrive after a while, so each
 * step waits for a visible condition before the next one acts.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>A new player gets a name, in the whole game.</summary>
public sealed class NameTests : StartedGameTest
{
    /// <summary>Frames must not run far ahead of the server, which lives in real time.</summary>
    const double Frame = 0.01;

    /// <summary>
    /// The window is looked up anew at each use, because it may be replaced while a test runs and a
    /// kept reference would point to the old one.
    /// </summary>
    static UIFormLoginInput Form => Scene.First<UIFormLoginInput>()!;
    static UIFormMessageBox? Question => Scene.First<UIFormMessageBox>();

    [Fact]
    public void The_first_battle_asks_for_a_name_that_stays()
    {
        StartGame();
        Assert.Null(Rules.User.userName);
        Click(Scene.First<UIFormCentralMonitors>()!.BattleButton.Object);
        Await(() => Scene.First<UIFormLoginInput>()?.IsIdleState() == true, 0.05);

        Form.LoginWidgetText = "Ox";
        Assert.False(Form.OkButton.interactable);
        // The button is disabled for two letters, so the end of typing is reported directly to
        // reach the message that names the minimum of 3.
        Form.OnInputComplete(new("Ox", Cancelled: false));
        Assert.Contains("3", Form.ErrorMessageText.text);
        Click(Form.GoButton.Object);

        Click(Form.RandomNameButton.Object);
        // The name comes later than the click; the button becoming usable again together with a
        // longer text shows that it has arrived.
        Await(() => Form.RandomNameButton.interactable && Form.LoginWidgetText.Length > 3, Frame);
        Choose("Deckhand 3");
        Assert.Contains("Deckhand 3", Form.ErrorMessageText.text);
        Click(Form.GoButton.Object);

        // Three Cyrillic letters take six bytes in UTF-8, so this name sits exactly on the minimum
        // when letters are counted.
        Choose("Жук", formsAnew: true);
        Assert.Equal("Welcome aboard, Жук! One moment, we paint it on the ship.", Form.ErrorMessageText.text);
        var lobby = App.get.VorrakBuilderMapView;
        // The lobby is replaced after the naming. This wait also ends when there is no view for a
        // moment, which is why the next one asks for an initialized view.
        Await(() => App.get.VorrakBuilderMapView != lobby, 0.05);
        Await(() => App.get.VorrakBuilderMapView is { Initialized: true }, Frame);
        Assert.Equal(("Жук", "Жук", true), (Rules.User.userName, Scene.First<UIFormResources>()!.PlayerName.text, Rules.Model.Session.CanChangeName));
        // The battle for which he was asked
        AwaitBattle();

        // Takes a name through entry, confirmation and reply. It returns once the message is
        // neither empty nor the waiting text, so the caller can read the server's answer.
        static void Choose(string name, bool formsAnew = false)
        {
            Form.LoginWidgetText = name;
            Click(Form.OkButton.Object);
            Await(static () => Question?.IsIdleState() == true, Frame);
            Assert.Contains(name, Question!.MessageText.text);
            Click(Question.ButtonYes.Object);
            Await(static () => Question == null, Frame);
            // The answer finds whichever window is there by then.
            if (formsAnew)
                App.get.VorrakBuilderMapView!.ActiveTool!.FindToolInHierarchy<LoginInputTool>()!.AllowForms();
            Await(() => Form.ErrorMessageText.text != "" && Form.ErrorMessageText.text != GlobalConstants.FormLoginInputConstants.WaitMessage, Frame);
        }
    }

    /// <summary>The field begins with a name by chance, and the change can't be taken back.</summary>
    [Fact]
    public void Who_changes_the_name_and_strikes_Enter_without_reading_keeps_the_old_one()
    {
        StartGame();
        ChooseName();
        var lobby = App.get.VorrakBuilderMapView!.ActiveTool!;
        lobby.Open(new LoginInputTool(App.get.VorrakBuilderMapView, rename: true));
        // Keys reach the field only while an input is active, so an idle window alone is not
        // enough.
        Await(static () => Scene.First<UIFormLoginInput>()?.IsIdleState() == true && InputProxy.AnyInputIsActive, Frame);
        Form.LoginWidgetText = "Oxbow42";
        for (var i = 0; i < 2; i++)
        {
            Feed(InputEvent.Press(Key.Enter), InputEvent.Release(Key.Enter));
            // The first Enter must bring up the question, and the second must make it disappear.
            // On the first round a missing question means waiting on; on the second, a question
            // still present does.
            Await(() => Question is { } question ? i == 0 && question.IsIdleState() : i == 1, Frame);
        }
        Await(static () => InputProxy.AnyInputIsActive, Frame);
        // The refused change leaves the typed text in the field, while the player's name stays as
        // ChooseName set it.
        Assert.Equal("Oxbow42", Form.LoginWidgetText);

        // Who doesn't want to change it after all goes back by one key.
        Feed(InputEvent.Press(Key.Escape), InputEvent.Release(Key.Escape));
        Await(static () => Scene.First<UIFormLoginInput>() == null, Frame);
        Assert.Equal("Odile", Rules.User.userName);
    }

    [Fact]
    public void Letters_pay_once_and_fold_away()
    {
        StartGame();
        ChooseName();
        Assert.True(new BasicAction(Rules, GlobalConstants.CommandCenterCode, 1, -1, new() { ["coupon"] = "milk" }, "promo_coupon_use")
            .ExecuteAction(showMessage: false));
        MapView.SendActions(true);
        Frames(3);
        // The balance is read after the coupon was sent and before any letter is opened, so the
        // later difference of 10 comes from the letter alone.
        var glints = Rules.Model.Get("user", "stats", "redmin");
        App.get.VorrakBuilderMapView!.ActiveTool!.RemoveChildTool();
        ((MainVorrakBuilderTool)App.get.VorrakBuilderMapView.ActiveTool).Doors.LettersClickHandler();
        Await(() => Rows().Count == 2 && Scene.First<UIFormUniversal>()!.IsIdleState(), 0.05);
        Assert.Equal(0, Rules.Model.Inbox.GetNewInboxMessagesCount());

        Click(Rows().Single(row => row.Data!.subscription).InboxButton.Object);
        // A subscription letter keeps its row after paying and only loses its button; the other
        // letter's row vanishes below.
        Await(() => Rows().Exists(row => row.Data!.subscription && !row.InboxButton.Object.Active), Frame);
        Assert.Equal(glints + 10, Rules.Model.Get("user", "stats", "redmin"));
        Frames(60);
        Click(Rows().Single(row => !row.Data!.subscription).InboxButton.Object);
        Await(() => Rows().Count == 1, 0.05);
        // The plate still leads to the papers.
        App.get.VorrakBuilderMapView.ActiveTool.RemoveChildTool();
        ((MainVorrakBuilderTool)App.get.VorrakBuilderMapView.ActiveTool).Doors.PlayerNameClickHandler();
        Await(static () => Scene.First<UIFormUniversal>() is { TabIndex: UserProfileTool.ProfileTabIndex } window && window.IsIdleState(), 0.05);
        Network.End();

        StartGame();
        // After a new start only the subscription letter is left, so the removal reached the
        // server and not just the screen.
        Assert.True(Assert.Single(Rules.Model.Inbox.InboxActions).subscription);

        // Without an inbox on screen this gives an empty list, so conditions can be polled before
        // the window is there.
        static List<UIInboxItemWidget> Rows() =>
            Scene.First<UIInboxContentWidget>()?.InboxMessagesScrollList.GetAllScrollWidgets().ConvertAll(row => (UIInboxItemWidget)row) ?? [];
    }
}
