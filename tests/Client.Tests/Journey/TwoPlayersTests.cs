/*
 * Lets the real game and a player without a screen meet on one local server. Meet starts the
 * server, connects the other player over TCP, has a squad founded and joins it, and the tests go
 * on from there. The game on the screen moves by the frames that Watch passes, but the other
 * player takes in messages only when a test calls Listen. One test covers chat, a donated card and
 * a battle, the other translation, reporting and muting.
 */
using System.Net;
using Vantorel.Engine;
using Vorrak;
using Questions = Vantorel.GlobalConstants.DialogStrings;

namespace Vantorel.Tests;

/// <summary>Two players on one server, over the network: one before the screen, the other without one.</summary>
public sealed class TwoPlayersTests : PlayedGameTest
{
    const int Porter = 150001;

    [Fact]
    public void Two_friends_talk_send_a_card_and_fight()
    {
        using var server = Meet(out var friend, reads: "en", static settings => settings);
        // An out variable cannot be declared with using, so a second name sees to its disposal. It
        // is declared after the server and therefore goes before it.
        using var end = friend;
        Press("SquadButton");
        Talk(friend);
        var cards = Rules.Cards.GetCardsCountFromOurWorld(Porter);
        friend.Do(new SendRequestAction(friend.Rules, Porter));
        friend.Send();
        Press<ChatAskingPart>(static asking => asking.CardCode == Porter ? asking.DonateButton : null);
        Watch("the card to leave", () => Rules.Cards.GetCardsCountFromOurWorld(Porter) < cards);
        // The friend has no frames of its own, so each pass has it take in what has arrived before
        // its own rules are asked about the card.
        Watch("the card to arrive", () =>
        {
            friend.Listen(TimeSpan.Zero);
            return friend.Rules.Onlines.GetOnline(friend.Rules.User.userName)?.GetUserUnitsToDonated(Rules.User.userName) == 1;
        });
        GoToBridge();

        HeadlessFight? fought = null;
        // The friend fights on a second thread, because this one has to keep passing frames for
        // the battle on the screen. The result may be read only after Join.
        var sailing = new Thread(() => fought = friend.Fight());
        sailing.Start();
        Press("BattleButton");
        Watch("the end of the battle", static () => Scene.First<UIFormVorrakBattleResult>() != null);
        sailing.Join();
        // Each side has computed the battle for itself, and both must come to the same stars for
        // both players.
        Assert.Equal(Stars(fought!.Processor.AIInst), Stars(App.get.VorrakMapView!.AIInst));
        friend.Do(new SendMessageToSquadAction(friend.Rules, "Well sailed", null));
        friend.Send();
        Press("Home");
        AwaitLobby();
        Watch("the letter that came meanwhile", static () => Rules.Model.Inbox.InboxActions.Exists(static letter => letter.text == "Well sailed"));
        Network.End();
    }

    [Fact]
    public void Who_bothers_others_is_understood_reported_and_not_heard_until_the_next_start()
    {
        const string Words = "Купите мои чайники", More = "Дёшево!";
        // Another test may have been told what its machine shall do, and this server has a translator to offer.
        DeviceFeatures.resetDeviceStatReceived();
        using var server = Meet(out var nuisance, reads: "ru", static settings => settings with { ForTesters = true });
        using var end = nuisance;
        var name = nuisance.Rules.User.userName;
        var log = new Complaints();
        // Registered before anything is reported, so that the complaint cannot be missed.
        wzLog.RegisterLog(wzLogLevels.WARN, log);
        Press("SquadButton");
        // Say takes the room from our own connection, so it must be there before the first line is
        // sent.
        Watch("the squad's room", static () => Network.Connection.isSquadChatAvailable());
        Say(nuisance, Words);
        Press<ChatLinePart>(static line => line.TranslateButton);
        Watch("a translation", static () => OnScreen().Contains($"[en, practice] {Words}"));

        Choose(Questions.ReportPlayerDialogTitle);
        Watch("the server's word", static () => OnScreen().Contains(L10N.GetLocalizedL10NInfo("chat_report_noted")));
        // There must be exactly one complaint, and it has to end with who reports, who is reported
        // and the words themselves.
        Assert.EndsWith($"{Rules.User.userName} reports {name}: {Words}", Assert.Single(log.Lines));
        Choose(Questions.MutePlayerDialogTitle);
        Watch("silence", static () => !Shows(Words));
        Say(nuisance, More);
        // The line has to be among the received messages first. Otherwise the next check would
        // hold merely because it had not arrived yet.
        Watch("the line to come", static () => Network.Connection.Chat.SquadMessages.Any(static line => line.message == More));
        Assert.False(Shows(More));

        ComeBackAfter(TimeSpan.FromMinutes(1), ServerAddress.get.Url);
        // In tests the program itself lives on.
        ChatMuteHelper.PlayerNames.Clear();
        Press("SquadButton");
        Watch("both lines", static () => Shows(Words) && Shows(More));
        Network.End();
        // The log outlives this test, so the collector is taken out again.
        wzLog.Provider.RemoveLoggerClass(typeof(Complaints));

        void Choose(string entry)
        {
            // The menu is opened on a line of this sender, found by name, since the chat may hold
            // lines of others.
            Press<UIChatSenderWidget>(sender => sender.Message?.sender_name == name ? sender.Menu.Get<UITrigger>() : null);
            Press(entry);
            Press<UIFormMessageBox>(static question => question.ButtonYes);
        }

        // Without an open squad screen the comparison is with null and gives false, so this may be
        // asked at any time.
        static bool Shows(string words) => Scene.First<UISquadControlContentWidget>()?.Rows().Any(row => row.ChatMessage?.message == words) == true;
    }

    static void Say(HeadlessPlayer player, string words) => player.Tell(LinkMessage.RoomText(
        Network.Connection.currentSquadRoom()!.Id, Json.Write(new JsonMap { ["tp"] = (int)ChatMessageMode.Message, ["msg"] = words })));

    /// <summary>Starts the game on a server where somebody has founded a squad, and joins that.</summary>
    /// <param name="reads">The other's language.</param>
    LocalServer Meet(out HeadlessPlayer friend, string reads, Func<ServerSettings, ServerSettings> change)
    {
        var folder = "";
        // The server's folder is known only inside this callback and is kept for below, where the
        // friend needs it for the certificate and the cipher.
        var server = StartGameOn(place => change(Settle(new(folder = place)) with { StartingWorld = "practised", OpponentWait = TimeSpan.FromHours(1) }));
        ChooseName();
        var address = server.Listen(new(IPAddress.Loopback, 0));
        // The friend gets a configuration of its own, so that its language does not change the one
        // on the screen.
        var config = ContentParts.Read().ToConfig();
        config.CurrentLocale = reads;
        friend = new HeadlessPlayer(() => new TcpRoute(LinkCertificate.TrustedIn(folder)).Connect("127.0.0.1", address.Port, default).Result,
            new Secrets(folder).ProtocolCipher(), new(config), "the friend");
        friend.Rules.ServerTime = Rules.ServerTime;
        friend.ChooseName();
        // The squad must be founded and sent to the server before JoinSquad looks for its row in
        // the list.
        friend.Do(new SquadCreateAction(friend.Rules, "Wind Otters", "", 0, new() { badge_packed = "AgED/81a" }, SquadType.open));
        friend.Send();
        JoinSquad("Wind Otters");
        return server;
    }

    static (int, int) Stars(AI battle) => (battle.GetStarsBySide(ActorSide.b), battle.GetStarsBySide(ActorSide.r));

    static void Talk(HeadlessPlayer friend)
    {
        LinkMessage? heard = null;
        // Subscribed before the line is written, so it cannot slip by. Other messages leave the
        // one already found in place.
        friend.Received += message => heard = message.Kind == LinkKind.RoomText && message.Values.Get("message", "").Contains("Ahoy, friend") ? message : heard;
        Press<UISquadControlContentWidget>(static chat => chat.Input);
        Write("Ahoy, friend");
        Press("ChatMessageSendButton");
        Watch("the friend to hear it", () =>
        {
            friend.Listen(TimeSpan.Zero);
            return heard != null;
        });
        var answer = new JsonMap { ["tp"] = (int)ChatMessageMode.Message, ["msg"] = "Ahoy yourself" };
        friend.Tell(LinkMessage.RoomText(heard!.Values.Get("room", 0), Json.Write(answer)));
        Watch("the answer", static () => OnScreen().Contains("Ahoy yourself"));
    }

    sealed class Complaints : wzLogInterface
    {
        public List<string> Lines { get; } = [];

        public void log(wzLogLevels log_level, string message)
        {
            // Log lines may come from several threads, and a List bears only one writer at a time.
            lock (Lines)
                if (message.Contains(" reports "))
                    Lines.Add(message);
        }
    }
}
