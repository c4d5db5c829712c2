/*
 * Opens links in a running game and watches what follows: a question, a toast, a squad joined or a
 * replay shown. Links go in through LinkSource or, where the lookup has to overlap a battle,
 * through a LinkFollower job; Agree presses Yes on the question and Toasts reads the messages on
 * the screen. As the game works on over many frames, the tests wait for a visible sign before they
 * take the next step.
 */
using System.Net;
using System.Text;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>Where a link leads that somebody opens while the game runs.</summary>
public sealed class OpenedLinkTests : StartedGameTest
{
    /// <summary>Frames must not run far ahead of the server, which lives in real time.</summary>
    const double Frame = 0.01;

    /// <summary>
    /// Settle copies this into the server's settings, so a test sets it before StartGame.
    /// </summary>
    bool isForTesters;

    public override void Dispose()
    {
        // These outlive a game.
        StatUtils.DisableStats = wzLog.Provider.ShowMemoryUsage = false;
        base.Dispose();
    }

    protected override ServerSettings Settle(ServerSettings usual) => usual with { ForTesters = isForTesters, StartingWorld = "practised" };

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_a_testers_game_heeds_switches_and_asks_first(bool isTester)
    {
        isForTesters = isTester;
        StartGame();
        // Both cases carry the two switches, but only the one that is not for testers names an
        // admin. It is turned away as a whole, so the switches stay off and admin_id stays empty.
        LinkSource.get.Open("vantorel://?data=" + Sealed.Write(new()
        {
            ["admin_uid"] = isTester ? "" : "somebody",
            ["flags"] = new JsonMap { ["benchmark"] = true, ["mem_in_logs"] = true },
        }));
        if (isTester)
            Agree();
        else
            Await(static () => Toasts.Contains(GlobalConstants.ShareStrings.LinkLeadsNowhere), 0.05);
        Assert.Equal((isTester, isTester, ""), (StatUtils.DisableStats, wzLog.Provider.ShowMemoryUsage, UserInfo.Instance.admin_id));
    }

    [Fact]
    public void A_friends_invitation_leads_aboard_and_is_remembered()
    {
        var folder = "";
        // The folder is kept because the friend needs the certificate and the cipher's secrets
        // that belong to this very server.
        using var server = StartGameOn(place => Settle(new(folder = place)));
        // Port 0 lets the system choose a free one; the friend and the later restart take the real
        // port from the address returned.
        var address = server.Listen(new(IPAddress.Loopback, 0));
        using var friend = new HeadlessPlayer(() => new TcpRoute(LinkCertificate.TrustedIn(folder)).Connect("127.0.0.1", address.Port, default).Result,
            new Secrets(folder).ProtocolCipher(), new(ContentParts.Read().ToConfig()), "the friend");
        friend.ChooseName();
        friend.Do(new SquadCreateAction(friend.Rules, "Wind Otters", "", 0, new() { badge_packed = "AgED/81a" }, SquadType.closed));
        var squad = friend.Send().system!.squad_id;
        // In the text with two dollar signs only {{squad}} is filled in; single braces are plain
        // JSON.
        var link = Json.ParseMap(friend.Ask(GamePaths.CREATE_LINK, Json.Write(new JsonMap
        {
            ["query"] = "",
            ["info"] = $$"""{"af": {"pid": "join_squad", "squad_id": {{squad}}, "af_squad_invite": ""} }""",
        }))).Get("short_url", "");

        LinkSource.get.Open(link);
        Agree();
        // Squads take nobody without a name, and the game starts anew with one.
        Await(static () => Scene.First<UIFormLoginInput>()?.IsIdleState() == true, 0.05);
        var form = Scene.First<UIFormLoginInput>()!;
        form.LoginWidgetText = "Odile";
        Click(form.OkButton.Object);
        Agree();
        Await(() => Rules.Model.Squad.squadId == squad, Frame);

        // Whoever opens it once more hears why nothing comes of it, also when another program has added something.
        LinkSource.get.Open(link + "/?from=elsewhere");
        Await(static () => Toasts.Contains(GlobalConstants.FormSquadsConstants.AlreadyInSquad), 0.05);

        // Who has brought him stands in his world from the next start on.
        Network.End();
        // The server outlives Network.End, so this start reaches the same world by its address.
        StartGame($"sf://{address}");
        Assert.NotEqual(0, Rules.Model.GetFromOurWorldNoDry("user", "soc", "ref"));
        Network.End();
    }

    [Fact]
    public void A_link_that_is_looked_up_slowly_waits_for_the_end_of_a_battle()
    {
        StartGame();
        AwaitLobby();
        App.get.Enter(new() { IsOffline = true });
        // The lookup begins only after the battle has been entered, so its question has to wait
        // until ToBuilder ends the battle.
        Job.make(LinkFollower.FetchLinkAndHandle("vantorel://?af_id=1&af_name=Ada&af_squad=Wind%20Otters&squad_id=5&af_squad_invite=x"));
        AwaitBattle();
        App.get.ToBuilder();
        Await(static () => Scene.First<UIFormMessageBox>()?.IsIdleState() == true, 0.05);
        Assert.Contains("Wind Otters", Scene.First<UIFormMessageBox>()!.MessageText.text);
    }

    [Fact]
    public void A_replay_that_comes_slowly_waits_for_the_end_of_a_battle()
    {
        StartGame();
        AwaitLobby();
        // The last real answer serves as a template: without a world and with a replay, it is
        // handed to the response handler by hand while the battle begins.
        var answer = App.get.LastResponse!;
        (answer.world, answer.replay) = (null, ReplayExamples.Make(seed: 1));
        App.get.Enter(new() { IsOffline = true });
        Network.Requests.ServerResponse!(answer, QueueStatus.Completed);
        AwaitBattle();
        // The replay has arrived by now and must not have replaced the player's own battle.
        Assert.False(App.get.VorrakMapView!.ReplayMode);
        App.get.ToBuilder();
        Await(static () => App.get.VorrakMapView.OrNull() is { ReplayMode: true }, 0.05);
    }

    [Fact]
    public void A_link_that_says_too_much_leads_nowhere_and_starts_nothing_anew()
    {
        StartGame();
        AwaitLobby();
        // Kept for the comparison at the end: a game started anew would have another view here.
        var bridge = App.get.VorrakBuilderMapView;
        LinkSource.get.Open("vantorel://?af_id=1&af_name=" + new string('x', 300));
        Await(static () => Toasts.Contains(GlobalConstants.ShareStrings.LinkLeadsNowhere), 0.05);
        // Both links end in the same toast, so the first one has to go, or the next wait would be
        // over at once.
        App.get.ClearAllMessages();
        var account = Convert.ToBase64String(Encoding.UTF8.GetBytes(Json.Write(new JsonMap { ["uid"] = new string('x', 300) })));
        LinkSource.get.Open("vantorel://?external_uid=" + CryptoUtils.ConvertBase64ToUrlFriendly(account));
        Await(static () => Toasts.Contains(GlobalConstants.ShareStrings.LinkLeadsNowhere), 0.05);
        LinkSource.get.Open("vantorel://?af_id=1&af_ident=" + new string('x', 200));
        Await(static () => Toasts.Contains("This evening is not kept any more."), 0.05);
        // Gives a restart that was wrongly set off time to show itself before the views are
        // compared.
        Frames(200);
        Assert.Same(bridge, App.get.VorrakBuilderMapView);
    }

    /// <summary>
    /// Empty while the form of messages is missing; children without a text message are dropped.
    /// </summary>
    static IEnumerable<string> Toasts =>
        Scene.First<UIFormMessages>()?.Object.Childrens().Select(static one => one.Get<UITextMessage>()?.message).OfType<string>() ?? [];

    /// <summary>
    /// Waits until the box is idle before it clicks, then runs ten frames so that the answer can
    /// take effect.
    /// </summary>
    static void Agree()
    {
        Await(static () => Scene.First<UIFormMessageBox>()?.IsIdleState() == true, 0.05);
        Click(Scene.First<UIFormMessageBox>()!.ButtonYes.Object);
        Frames(10);
    }
}
