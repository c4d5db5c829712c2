using System.Net;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Two players on one server, over the network: one before the screen, the other without one.</summary>
public sealed class TwoPlayersTests : PlayedGameTest
{
    const int Porter = 150001;

    [Fact]
    public void Two_friends_talk_send_a_card_and_fight()
    {
        var folder = "";
        using var server = StartGameOn(place => Settle(new(folder = place)) with { StartingWorld = "practised", OpponentWait = TimeSpan.FromHours(1) });
        ChooseName();
        var address = server.Listen(new(IPAddress.Loopback, 0));
        using var friend = new HeadlessPlayer(() => new TcpRoute(LinkCertificate.TrustedIn(folder)).Connect("127.0.0.1", address.Port, default).Result,
            new Secrets(folder).ProtocolCipher(), new(ContentParts.Read().ToConfig()), "the friend");
        friend.Rules.ServerTime = Rules.ServerTime;
        friend.ChooseName();
        friend.Do(new SquadCreateAction(friend.Rules, "Wind Otters", "", 0, new() { badge_packed = "AgED/81a" }, SquadType.open));
        friend.Send();
        JoinSquad("Wind Otters");

        Press("SquadButton");
        Talk(friend);
        var cards = Rules.Cards.GetCardsCountFromOurWorld(Porter);
        friend.Do(new SendRequestAction(friend.Rules, Porter));
        friend.Send();
        Press<ChatAskingPart>(static asking => asking.CardCode == Porter ? asking.DonateButton : null);
        Watch("the card to leave", () => Rules.Cards.GetCardsCountFromOurWorld(Porter) < cards);
        Watch("the card to arrive", () =>
        {
            friend.Listen(TimeSpan.Zero);
            return friend.Rules.Onlines.GetOnline(friend.Rules.User.userName)?.GetUserUnitsToDonated(Rules.User.userName) == 1;
        });
        GoToBridge();

        HeadlessFight? fought = null;
        var sailing = new Thread(() => fought = friend.Fight());
        sailing.Start();
        Press("BattleButton");
        Watch("the end of the battle", static () => Scene.First<UIFormVorrakBattleResult>() != null);
        sailing.Join();
        Assert.Equal(Stars(fought!.Processor.AIInst), Stars(App.get.VorrakMapView!.AIInst));
        Press("Home");
        AwaitLobby();
        Network.End();
    }

    static (int, int) Stars(AI battle) => (battle.GetStarsBySide(ActorSide.b), battle.GetStarsBySide(ActorSide.r));

    static void Talk(HeadlessPlayer friend)
    {
        LinkMessage? heard = null;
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
}
