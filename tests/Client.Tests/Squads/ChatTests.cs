/*
 * Tests chat at three depths. WaitingChatTests drives the global chat in the whole game while the
 * player waits for an opponent. SquadLinesTests takes SquadLines and the chat helpers alone: its
 * messages go into the connection's own list, from which Rebuild works out the shown lines, while
 * Add takes one more. ChatRowsTests looks at the scrolling windows when rows shrink, a menu is
 * open or the connection drops.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Somebody waits for an opponent and talks meanwhile, in the whole game.</summary>
public sealed class WaitingChatTests : StartedGameTest
{
    const double Frame = 0.01;

    static UIChatDisplayManager Display => Scene.First<UIFormVorrakBattleStart>()!.ChatsDisplayManager;
    static UIGlobalChatContentWidget Chat => Scene.First<UIGlobalChatContentWidget>()!;

    [Fact]
    public void Whoever_waits_reads_and_writes_and_keeps_what_was_not_sent()
    {
        // An hour's wait for an opponent keeps a battle from starting in the middle of the talk.
        using var server = StartGameOn(folder => new(folder) { StartingWorld = "practised", OpponentWait = TimeSpan.FromHours(1) });
        ChooseName();
        Await(() => GlobalChatHelper.GlobalChatIsAvailable, Frame);
        // Waited for, so that the False after EnterVorrakBattle is the effect of that call and not
        // of a lobby that was still busy.
        Await(static () => IncomingLinks.LobbyIsFree, Frame);
        App.get.EnterVorrakBattle(scan: true);
        // A link that came now would ask its question on a Bridge that is just being left.
        Assert.False(IncomingLinks.LobbyIsFree);
        AwaitBattle();
        OpenChat();
        // The connection counts as talking only while the chat is open; the same flag is False
        // again once the window has closed.
        Assert.True(Network.Connection.IsTalking);
        foreach (var line in (string[])["Ahoy <b>#G</b> ds_yes", "Жук", "3", "4", "5", "6"])
        {
            Chat.Input.Message = line;
            Chat.SendButtonClicked();
        }
        // The last one was too fast, and comes back.
        Await(() => Chat.Input.Message == "6", Frame);
        // Five lines sent without a pause get through and the sixth does not. It must be missing
        // here, because it went back into the input field.
        Assert.Equal(["Ahoy <b>#G</b> ds_yes", "Жук", "3", "4", "5"], GlobalChatHelper.get.Messages.Select(message => message.message));
        // Tags, colour code and all, the line is shown letter for letter and not read as markup.
        Assert.Equal("Ahoy <b>#G</b> ds_yes", Chat.Rows().First().Part<ChatLinePart>()!.MessageTextSprite.Object.Get<TextLabel>()!.Text);

        MapView.CloseWhatIsInFront();
        Await(() => Scene.First<UIGlobalChatContentWidget>() == null, Frame);
        Assert.False(Network.Connection.IsTalking);
        // The small display outside the window holds the five accepted lines, without the one that
        // came back.
        Assert.Equal(5, Display.Display.ChatScroll.ItemsData!.Count);
        OpenChat();
        // The unsent text outlives the window in which it was typed.
        Assert.Equal("6", Chat.Input.Message);

        // Whoever goes on hammering reads why there is no field any more, and finds it again after the rest.
        for (var i = 0; i < 9; i++)
        {
            Chat.Input.Message = "6";
            Chat.SendButtonClicked();
        }
        Await(() => Chat.BannedTextSprite.Object.Active && !Chat.InputTextGroup.Active, Frame);
        // Ends the ban from the server's side, so the test need not sit it out.
        Rules.User.RestVoice(1);
        Await(() => Chat.InputTextGroup.Active && !Chat.BannedTextSprite.Object.Active, Frame);
        Assert.Equal("6", Chat.Input.Message);

        // In a squad one day, he still finds the chat that he knows.
        MapView.CloseWhatIsInFront();
        ((MainVorrakTool)App.get.VorrakMapView!.ActiveTool!).EndBattleClickedHandler();
        Await(static () => App.get.VorrakBuilderMapView != null, Frame);
        Assert.Equal((int)UIChatDisplayManager.ChatMode.GlobalChat, PlayerPrefsManager.GetInt("last_opened_chat_mode", 0));
    }

    static void OpenChat()
    {
        // The button can exist before it is visible, and a click needs it active in the tree.
        Await(() => Scene.First<UIFormVorrakBattleStart>() != null && Display.OpenChatButton.Object.ActiveInTree, Frame);
        Click(Display.OpenChatButton.Object);
        Await(() => Scene.First<UIGlobalChatContentWidget>()?.Object.ActiveInTree == true, Frame);
        Frames(50, Frame);
    }
}

/// <summary>Which lines of all that a squad has said are shown.</summary>
public sealed class SquadLinesTests : EngineTest
{
    const ChatMessageMode Friendly = ChatMessageMode.FriendlyBattleMessage, Asking = ChatMessageMode.DonateMessage;

    readonly SquadLines lines = new(() => { });
    /// <summary>
    /// The connection's own list, not a copy: what Say adds here is what Rebuild and
    /// SquadChatHelper read.
    /// </summary>
    readonly List<SyncData.ChatMessage> heard;
    /// <summary>
    /// Counts up with each message and online state. It serves as id and timestamp, so whatever is
    /// said later is also newer.
    /// </summary>
    int now;

    public SquadLinesTests()
    {
        Services.StartWithContent();
        heard = Network.Connection.Chat.SquadMessages;
    }

    static RulesContext Rules => RulesContext.Client;

    [Fact]
    public void Of_what_a_member_wants_only_the_newest_word_counts()
    {
        var (first, second, other) = (Say("Bo", Asking), Say("Bo", Asking), Say("Al", Asking));
        var (begun, over) = (Fight(7, SyncData.ChatMessage.FriendlyBattleState.STARTED), Fight(7, SyncData.ChatMessage.FriendlyBattleState.ENDED));
        lines.Rebuild();
        // Askings replace each other by sender, fights by battle id. Of the messages 1 to 5,
        // number 1 gives way to 2 and number 4 to 5; the losers are marked with ignore.
        Assert.Equal([second, other, over], lines.Shown);
        Assert.True(first.ignore && begun.ignore);

        // A state that comes late does not drive out a newer one.
        var late = Fight(7, SyncData.ChatMessage.FriendlyBattleState.STARTED, at: over.timestamp - 1);
        // Its id is the highest so far but its timestamp lies one below that of the ended fight,
        // so the time decides and not the order of arrival.
        lines.Add(late);
        Assert.Equal([second, other, over], lines.Shown);
        var again = Say("Bo", Asking);
        lines.Add(again);
        // The new Asking takes no place over from the old one: second vanishes and again stands at
        // the end.
        Assert.Equal([other, over, again], lines.Shown);

        // What was called off is gone at once.
        lines.Add(Fight(7, SyncData.ChatMessage.FriendlyBattleState.CANCELED));
        Assert.Equal([other, again], lines.Shown);
        // Rebuilding from everything heard must give the same lines as adding them one by one.
        lines.Rebuild();
        Assert.Equal([other, again], lines.Shown);
    }

    [Fact]
    public void An_Asking_goes_when_it_is_full_and_not_when_somebody_has_only_promised()
    {
        var asking = Say("Bo", Asking);
        // Nothing is left to give, but one card is only promised, so the Asking stays. It goes
        // when both numbers are 0.
        Tell(left: 0, promised: 1);
        lines.Rebuild();
        Assert.Equal([asking], lines.Shown);
        Tell(left: 0, promised: 0);
        lines.Rebuild();
        Assert.Empty(lines.Shown);
        // Whoever was away hears the next one before how far it has got.
        var next = Say("Bo", Asking);
        // Rebuilt while the old state still says full, so that hiding the new Asking for good at
        // this moment would show up below.
        lines.Rebuild();
        Tell(left: 10, promised: 0);
        lines.Rebuild();
        Assert.Equal([next], lines.Shown);

        // The rising number marks each state as newer than the last, and "pt" lies a minute ahead
        // of the server's time.
        void Tell(int left, int promised) => Rules.Onlines.UpdateOnlineState("Bo", new()
        {
            ["dnts"] = new JsonMap { ["cc"] = 150009, ["l"] = 10, ["ll"] = left, ["pl"] = promised, ["pt"] = Rules.ServerTimeSec + 60 },
        }, ++now, force: true);
    }

    [Fact]
    public void Members_fight_until_their_battle_ends_or_the_player_leaves_the_squad()
    {
        Tell(7, SyncData.ChatMessage.FriendlyBattleState.STARTED);
        Assert.Equal([7], Fighting());
        Tell(7, SyncData.ChatMessage.FriendlyBattleState.ENDED);
        Tell(8, SyncData.ChatMessage.FriendlyBattleState.STARTED);
        Assert.Equal([8], Fighting());
        // An emptied list stands for leaving the squad: battle 8 never ended, yet it must go.
        heard.Clear();
        Assert.Empty(Fighting());

        // Changes the type after Say has stored the line, which works because the list holds the
        // same object. The time is near the server's present instead of the small numbers that Say
        // gives.
        void Tell(int battle, SyncData.ChatMessage.FriendlyBattleState state) =>
            Fight(battle, state, at: Rules.ServerTimeSec + now).type = ChatMessageMode.SquadMemberBattleMessage;

        static IEnumerable<int> Fighting()
        {
            SquadChatHelper.get.UpdateSquadBattleMessages();
            return SquadChatHelper.get.BattleMessages.Keys;
        }
    }

    [Fact]
    public void Nobody_hears_whom_they_have_muted_not_even_among_everybody()
    {
        // As the game is served, nobody finds whom they have muted after a new start.
        ChatMuteHelper.Mute("Al");
        // Clearing the names in memory and refreshing them plays a new start of the game, which
        // knows only what was saved.
        ChatMuteHelper.PlayerNames.Clear();
        ChatMuteHelper.Refresh();
        Assert.Empty(ChatMuteHelper.PlayerNames);
        // From here on mutes are saved. Al was muted before that and is heard again, so only Bo
        // stays silent.
        Rules.Config.Value<JsonMap>("features")!["save_muted_players_in_chat"] = new JsonMap { [Feature.GetKey()] = 0 };
        ChatMuteHelper.Mute("Bo");
        Say("Bo", ChatMessageMode.Message);
        var heard = Say("Al", ChatMessageMode.Message);
        lines.Rebuild();
        Assert.Equal([heard], lines.Shown);
        // Without this reset, lines already counted as read could be missing from the number. Two
        // are there and only Al's counts.
        SquadChatHelper.ResetLastChatMessageTimestamp();
        Assert.Equal(1, SquadChatHelper.GetNewMessagesOrReplays());
        Assert.True(ChatMuteHelper.IsMuted(new SyncData.ChatMessage { sender_name = "Bo" }));
        ChatMuteHelper.PlayerNames.Clear();
        ChatMuteHelper.Refresh();
        Assert.Equal(["Bo"], ChatMuteHelper.PlayerNames);
        // The names are static and would otherwise reach the tests that follow.
        ChatMuteHelper.PlayerNames.Clear();
    }

    /// <summary>
    /// An at of 0 means the time that Say has given, so a fight at time 0 can't be made. The sender
    /// is the same each time; only the battle id tells fights apart.
    /// </summary>
    SyncData.ChatMessage Fight(int battle, SyncData.ChatMessage.FriendlyBattleState state, int at = 0)
    {
        var line = Say("Bo", Friendly);
        line.msg_data = new() { battle_id = battle, msg_state = state };
        line.timestamp = at == 0 ? line.timestamp : at;
        return line;
    }

    /// <summary>
    /// Only stores the message; it reaches lines when a test calls Add or Rebuild.
    /// </summary>
    SyncData.ChatMessage Say(string who, ChatMessageMode kind)
    {
        var line = new SyncData.ChatMessage { id = ++now, type = kind, sender_name = who, sender_uid = who, timestamp = now };
        heard.Add(line);
        return line;
    }
}

/// <summary>The squad's chat in its window.</summary>
public sealed class ChatRowsTests : FormTest
{
    [Fact]
    public void A_row_that_is_taken_from_a_full_Asking_breaks_no_list()
    {
        new SquadChatShot().Build();
        Settle();
        var chat = Scene.First<UISquadControlContentWidget>()!;
        var lines = Enumerable.Range(0, 60).Select(i => new SyncData.ChatMessage
        {
            id = i,
            sender_name = "Ferry Ann",
            sender_uid = "Ferry Ann",
            message = $"{i}",
            type = i == 57 ? ChatMessageMode.DonateMessage : ChatMessageMode.Message,
        }).ToList();
        // The Asking leaves the data only when its row has finished fading, so until then list and
        // rows still count 60 lines.
        chat.FadeoutCompletedEvent.Subscribe(_ =>
        {
            lines.RemoveAll(line => line.type == ChatMessageMode.DonateMessage);
            Show();
        });
        Show();
        chat.ChatScrollList.JumpTo(59);
        Settle();
        chat.FadeoutChatMessage(lines[57]);
        // 75 frames of a sixtieth are 1.25 seconds, which ends while the row is still shrinking.
        Frames(75, 1 / 60.0);
        // Somebody reads elsewhere while it shrinks.
        chat.ChatScrollList.JumpTo(20);
        Frames(1);
        Check();
        Settle();
        Check();
        // Shows that the fading did finish and the line was removed; otherwise the checks above
        // would have tested nothing.
        Assert.DoesNotContain(lines, line => line.type == ChatMessageMode.DonateMessage);

        void Show() => chat.UpdateChatScrollList(lines, dontCheckSpinner: true, canShareContentWithOthers: true);

        void Check()
        {
            // The rows must show consecutive lines: if the first is 17 and there are eight, they
            // are 17 to 24. A gap or a line shown twice fails.
            var shown = chat.ChatScrollList.GetAllScrollWidgets().ConvertAll(chat.ChatScrollList.GetDataIndex);
            Assert.Equal(Enumerable.Range(shown[0], shown.Count), shown);
        }
    }

    [Fact]
    public void A_chat_holds_still_behind_the_menu_of_a_line_and_catches_up_when_that_closes()
    {
        ChatExamples.ComeAboard();
        GlobalChatHelper.get.Initialize();
        new GlobalChatTool(null).SetupTool();
        Settle();
        Say(40);
        var chat = Scene.First<UIGlobalChatContentWidget>()!;
        chat.Rows().ElementAt(3).Part<ChatLinePart>()!.Sender.OnMenuClick();
        Say(5);
        // All lines are shown anew whenever somebody joins or changes his hat.
        GlobalChatHelper.get.OnHistoryLoadedEvent.Tell();
        Settle();
        // 40 lines end at index 39. The five new ones stay out while the menu is open, and after
        // it closes the last index is 44.
        Assert.Equal(39, chat.ChatScrollList.GetLastVisibleWidgetDataIndex());
        App.get.HideUniversalPopup();
        Settle();
        Assert.Equal(44, chat.ChatScrollList.GetLastVisibleWidgetDataIndex());

        // Whoever loses the connection gets the lines anew, and somebody else's may come there.
        chat.Rows().ElementAt(3).Part<ChatLinePart>()!.Sender.OnMenuClick();
        Settle();
        Assert.True(App.get.MessagesTool!.UniversalPopupShowed());
        // The menu belongs to a row that may soon show another speaker, so the lost connection has
        // to close it.
        GlobalChatHelper.get.OnSmartfoxDisconnectEvent.Tell();
        Settle();
        Assert.False(App.get.MessagesTool.UniversalPopupShowed());

        void Say(int lines)
        {
            for (var i = 0; i < lines; i++)
                Network.Connection.onNewGlobalChatPublicMessage.Tell(new() { sender_name = "Ferry Ann", message = "Ahoy", type = ChatMessageMode.GlobalChatMessage });
            Settle();
        }
    }
}
