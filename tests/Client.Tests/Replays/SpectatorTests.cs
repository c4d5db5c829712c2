/*
 * Lets the game watch battles on a server started inside the test, while headless players fight
 * them over the same server. A test starts the server, enters its players, has them find a battle,
 * and joins that battle by its id as a spectator. The battle clock is a delegate the test
 * controls, so minutes of battle pass without waiting. Await and Idle let the game run on between
 * the steps, and AwaitLobby ends each test where the watcher must land.
 */
using System.Net;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Watching a battle that goes on, in the whole game and over the network.</summary>
public sealed class SpectatorTests : StartedGameTest
{
    // Nobody plays against the rival, who can have won within a minute.
    const int SecondsLate = 45, TicksLate = SecondsLate * 20;

    static VorrakMapView? Battle => App.get.VorrakMapView;

    [Fact]
    public void Who_comes_late_is_there_at_once_talks_and_leaves_without_a_trace()
    {
        // The folder is known only when StartGameOn calls back with its place. The callback stores
        // it, because Enter needs the same folder to make the cipher the server uses.
        var (leaps, folder) = (new Leaps(), "");
        using var server = StartGameOn(place => Settle(new(folder = place)) with
        {
            ForTesters = true,
            StartingWorld = "practised",
            OpponentWait = TimeSpan.Zero,
            BattleClock = () => leaps.Seconds,
        });
        using var player = Enter(server, folder);
        var battle = player.FindBattle().battleId;
        // The battle must have been confirmed by the server before the clock leaps, so that the 45
        // seconds fall into the battle.
        AwaitConfirmed(0);
        leaps.Add(SecondsLate);
        AwaitConfirmed(TicksLate);

        // The player's own figures are written out before and after, so anything the watching
        // changed in them would show as a different text.
        var before = Json.Write(Rules.Model.our_world!.Map("user")!.Map("stats"));
        Assert.True(App.get.EnterVorrakFriendlyBattle(new() { ["battle_id"] = battle, ["custom_action_name"] = "spectator_join" }));
        // One tick of grace: 45 seconds at 20 ticks are 900, and the watcher may stand at 899.
        Await(() => Battle is { ActiveTool: SpectatorTool } && Battle.AIInst.CurrentTick >= TicksLate - 1, 0.05);
        Frames(10);
        var screen = Scene.First<UIFormSpectator>()!;
        Assert.Equal(player.Rules.User.userName, screen.Player2.PlayerName.text);
        Assert.InRange(Battle!.TimeLeft(), 125, 135);
        // The rival has played since the beginning, and each card is turned over once.
        Assert.InRange(screen.Player1Cards.Count(card => !card.CardShirt.Active), 1, 8);
        Assert.DoesNotContain(screen.Player2Cards, card => !card.CardShirt.Active);

        EmoticonData? seen = null;
        Battle.EmotionReceivedEvent.Subscribe(emoticon => seen = emoticon);
        player.Tell(Say(battle));
        Await(() => seen != null);
        Assert.Equal(player.Rules.User.userName, seen!.Value.From);

        screen.OnClose();
        AwaitLobby();
        Assert.Equal(before, Json.Write(Rules.Model.our_world!.Map("user")!.Map("stats")));
        leaps.Add(1);
        // One second more is 20 ticks, so the server must confirm tick 920: the battle goes on
        // after its watcher has left.
        AwaitConfirmed(TicksLate + 20);

        // Sends one SYNC and waits for an OK whose t has reached the tick. An answer without t
        // counts as 0, which is enough for the first call but not for the later ones.
        void AwaitConfirmed(long tick)
        {
            player.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = battle, ["lt"] = 0L }));
            player.Await(message => message.Name == LinkCommands.OK && message.Values.Get("t", 0L) >= tick);
        }
    }

    [Fact]
    public void Who_watches_two_players_hears_both_and_sees_the_result_without_rewards()
    {
        var (now, folder) = (0.0, "");
        using var server = StartGameOn(place => Settle(new(folder = place)) with
        {
            ForTesters = true,
            StartingWorld = "practised",
            OpponentWait = TimeSpan.FromMinutes(5),
            BattleClock = () => now,
        });
        using HeadlessPlayer one = Enter(server, folder, "one"), other = Enter(server, folder, "other");
        // FindBattle holds its caller until a battle is found, and here each player is the other's
        // rival, so the two searches must run at the same time. The Join makes sure that the first
        // player has finished before this thread uses him.
        var search = new Thread(() => one.FindBattle());
        search.Start();
        var battle = other.FindBattle().battleId;
        search.Join();

        Assert.True(App.get.EnterVorrakFriendlyBattle(new() { ["battle_id"] = battle, ["custom_action_name"] = "spectator_join" }));
        Await(() => Battle is { ActiveTool: SpectatorTool }, 0.05);
        // A set, because the order in which the two greetings arrive does not matter.
        HashSet<string?> heard = [];
        Battle!.EmotionReceivedEvent.Subscribe(emoticon => heard.Add(emoticon.From));
        foreach (var player in (HeadlessPlayer[])[one, other])
        {
            player.Tell(Say(battle));
            player.Tell(LinkMessage.Command(LinkCommands.SYNC, new() { ["bid"] = battle, ["lt"] = 0L }));
        }
        Await(() => heard.SetEquals([one.Rules.User.userName, other.Rules.User.userName]));

        // However fast the server's clock runs, the watcher sees the end.
        Await(() =>
        {
            // The clock moves two seconds each time the condition is looked at, so the battle runs
            // out after a number of looks and not after real minutes.
            now += 2;
            return Scene.First<UIFormVorrakBattleResult>() != null;
        });
        Idle(20);
        var result = Scene.First<UIFormVorrakBattleResult>()!;
        Assert.DoesNotContain(result.RewardItems, item => item.Works);
        result.ReturnHomeClicked();
        AwaitLobby();
    }

    [Fact]
    public void Who_watches_reads_why_there_is_no_more_to_see_when_the_server_has_closed()
    {
        var settings = Settle(new("")) with { ForTesters = true, StartingWorld = "practised", OpponentWait = TimeSpan.Zero };
        // The end of this block closes the player and then the server while the game is still
        // watching. The callback also writes the real folder into settings, so that the next
        // server starts from the same data.
        using (var server = StartGameOn(place => settings = settings with { DataFolder = place }))
        {
            using var player = Enter(server, settings.DataFolder);
            var battle = player.FindBattle().battleId;
            Assert.True(App.get.EnterVorrakFriendlyBattle(new() { ["battle_id"] = battle, ["custom_action_name"] = "spectator_join" }));
            Await(() => Battle is { ActiveTool: SpectatorTool }, 0.05);
        }
        using var next = new LocalServer(settings);
        // The next server listens where the game already looks for one; the slice cuts the scheme
        // off, since IPEndPoint.Parse takes just address and port.
        next.Listen(IPEndPoint.Parse(App.customServerUrlFromURLSCHEME!["sf://".Length..]));
        Await(static () => Scene.First<UIFormMessages>()?.Object.Childrens().Select(static one => one.Get<UITextMessage>()?.message)
            .Contains(L10N.GetLocalizedL10NInfo("watched_evening_lost", keyIfNotFound: true)) == true, 0.01);
        AwaitLobby();
    }

    /// <summary>
    /// The folder must be the one the server runs on, since the cipher is made from the secrets in
    /// it. Names must differ when two players enter the same server.
    /// </summary>
    static HeadlessPlayer Enter(LocalServer server, string folder, string name = "player")
    {
        var player = new HeadlessPlayer(() => server.Connect("", 0, default).Result, new Secrets(folder).ProtocolCipher(),
            new(ContentParts.Read().ToConfig()), name);
        player.Rules.ServerTime = static () => ServerNow.ToUnixTimeMilliseconds();
        return player;
    }

    static LinkMessage Say(int battle) =>
        LinkMessage.Command(LinkCommands.BATTLE_MESSAGE, new() { ["battle_id"] = battle, ["emoji"] = (int)Emotions.GoodGame, ["disconnect"] = false });
}
