/*
 * Follows links from the player who makes one to the player who opens it, through a running game
 * server. Make asks the server for a link and LookUp asks what a link leads to, while Find goes on
 * to the parameters within that answer. Request is for the cases in which no link is given, as it
 * returns the whole answer with its error. The server is restarted or edited in between to show
 * which links outlast that.
 */
namespace Vantorel.Tests;

/// <summary>Links that players share: to a battle, to a squad, to the game.</summary>
public sealed class SharedLinkTests : SquadPlayers
{
    [Fact]
    public void A_link_to_a_battle_leads_there_for_others_also_after_a_restart_and_many_battles()
    {
        // Settings count only from a restart on. With one battle kept, the two further ones below
        // would push out the shared battle if its link didn't hold it.
        game.Settings = game.Settings with { KeptBattles = 1 };
        game.Restart();
        var ada = Enter("Ada");
        ada.Report(ada.Fight());
        var replay = Ask(ada, "load_replays").replays![0];
        // Sends a wrong name on purpose: the link must later say Ada, so the server has to fill in
        // the name itself.
        var link = Make(ada, """{"pid": "battle_log_replay", "af_name": "Somebody else", "af_ident": "IDENT"}""".Replace("IDENT", replay.ident));
        Assert.StartsWith("vantorel://link/", link);
        for (var i = 0; i < 2; i++)
            ada.Report(ada.Fight());
        game.Restart();

        var bob = Enter("Bob");
        var found = Find(bob, link);
        Assert.Equal("Ada", found["af_name"]);
        Assert.NotNull(found["af_id"]);
        var query = ReplayQuery.Write((string)found["af_ident"]!, game.Cipher);
        Assert.Equal(replay.battle_id, Ask(bob, "process_url", ("query", query)).replay!.battle_id);

        // By other rules than then it would end otherwise.
        game.Edit(static store => store.Write("UPDATE battles SET content = 'older'"));
        // The edit has started another server, so Bob needs a new connection. He still uses the
        // query from before.
        bob = Enter("Bob");
        Assert.Equal("unknown replay", Refusal(bob, new ProcessUrlAction(bob.Rules, query, query)));

        // Moves the clocks of server and players 31 days ahead, by which time the link has run
        // out.
        game.Restart(TimeSpan.FromDays(31));
        Assert.Equal("shs_link_leads_nowhere", LookUp(Enter("Bob"), link).Get("error", ""));
    }

    [Theory]
    [InlineData("""{"pid": "battle_log_replay", "af_ident": "no such battle"}""")]
    [InlineData("""{"pid": "join_squad", "squad_id": 1, "af_squad_invite": ""}""")]
    [InlineData("""{"pid": "nowhere"}""")]
    [InlineData("""{"pid": "top_players", "uid": "secret"}""")]
    public void What_leads_nowhere_gets_no_link(string parameters)
    {
        // Ada founds the squad but Bob asks, so the link to a squad is refused to somebody who
        // isn't its founder.
        Found(Enter("Ada"), "Wind Otters");
        Assert.Equal("shs_no_link", Request(Enter("Bob"), parameters).Get("error", ""));
    }

    [Fact]
    public void An_invitation_opens_a_closed_door_as_long_as_it_holds()
    {
        var (ada, bob, cyd) = (Enter("Ada"), Enter("Bob"), Enter("Cyd"));
        var squad = Found(ada, "Wind Otters", SquadType.closed);
        // The name sent here is wrong and the invitation is empty. The answer must have the
        // squad's real name and a word that the server has made.
        var invitation = Find(bob, Make(ada, $$"""{"pid": "join_squad", "squad_id": {{squad}}, "af_squad": "Renamed", "af_squad_invite": ""}"""));
        Assert.Equal(("Wind Otters", $"{squad}"), (invitation["af_squad"], invitation["squad_id"]));
        var word = (string)invitation["af_squad_invite"]!;
        Assert.Equal("squad_invitation_void", Refusal(bob, Join(bob, "forged")));
        Assert.Equal(squad, Do(bob, Join(bob, word)).system!.squad_id);
        // The word still holds, but Bob is in the squad by now, so the refusal is another than for
        // a forged word.
        Assert.Equal("fsqc_squad_already_in_squad_msg", Refusal(bob, Join(bob, word)));

        // A recruit shows nobody a closed door, and whoever has left doesn't either.
        Assert.Equal("shs_no_link", Request(bob, $$"""{"pid": "join_squad", "squad_id": {{squad}}, "af_squad_invite": ""}""").Get("error", ""));
        // The word came from Ada, so it must lose its force for Cyd as soon as she has left.
        Do(ada, new SquadLeaveAction(ada.Rules));
        Assert.Equal("squad_invitation_void", Refusal(cyd, Join(cyd, word)));

        JoinSquadByLinkAction Join(HeadlessPlayer player, string invite) => new(player.Rules, $"{squad}", invite);
    }

    [Fact]
    public void The_first_who_invites_somebody_is_remembered()
    {
        var (ada, bob, cyd) = (Enter("Ada"), Enter("Bob"), Enter("Cyd"));
        Assert.Equal("nobody else of that name", Refusal(bob, Referrer("Bob")));
        Do(bob, Referrer("Ada"));
        Assert.Equal("somebody was first", Refusal(bob, Referrer("Cyd")));
        // Loads the world anew, so that the next line sees what the server has kept.
        bob.LoadWorld();
        Assert.NotEqual(0, bob.Rules.Model.Get("user", "soc", "ref"));

        SetReferrerAction Referrer(string name) => new(bob.Rules, name);
    }

    [Fact]
    public void Squads_that_a_player_keeps_an_eye_on_come_as_they_are_now()
    {
        // Otherwise the harbour folk might join the squad, and its count of members would not stay
        // at 1. This restarts the server, so it comes before anybody enters.
        game.OnlyPeople();
        var (ada, bob) = (Enter("Ada"), Enter("Bob"));
        var squad = Found(ada, "Wind Otters");
        Do(bob, new AddFavouriteSquadAction(bob.Rules, squad));
        // There is no squad 999: adding it is accepted, but the answer must leave it out.
        Do(bob, new AddFavouriteSquadAction(bob.Rules, 999));
        var answer = Json.ParseMap(bob.Ask(GamePaths.BIND_FRIENDS, "{}"));
        var favourite = (JsonMap)Assert.Single((List<object?>)answer["favorite_squads"]!)!;
        Assert.Equal(("Wind Otters", 1), (favourite["name"], favourite["members_count"]));
    }

    static SyncData Ask(HeadlessPlayer player, string command, params (string, object?)[] parameters) =>
        Do(player, new BasicAction(player.Rules, GlobalConstants.CommandCenterCode, 1, -1, new(parameters.ToDictionary()), command));

    /// <summary>
    /// The parameters travel as a text of JSON within the JSON of the request, so they are encoded
    /// twice.
    /// </summary>
    static JsonMap Request(HeadlessPlayer player, string parameters) => Json.ParseMap(player.Ask(GamePaths.CREATE_LINK, Json.Write(new JsonMap
    {
        ["query"] = "",
        ["info"] = $$"""{"af": {{parameters}}}""",
    })));

    /// <summary>
    /// Gives an empty text when the server refuses, so tests of a refusal read the error from
    /// Request.
    /// </summary>
    static string Make(HeadlessPlayer player, string parameters) => Request(player, parameters).Get("short_url", "");

    static JsonMap LookUp(HeadlessPlayer player, string link) =>
        Json.ParseMap(player.Ask(GamePaths.LINK_DATA, Json.Write(new JsonMap { ["code"] = GameLink.CodeIn(link) })));

    /// <summary>
    /// Only for links that lead somewhere. Where an error is expected, tests use LookUp.
    /// </summary>
    static JsonMap Find(HeadlessPlayer player, string link) => LookUp(player, link).Map("info")!.Map("af")!;
}
