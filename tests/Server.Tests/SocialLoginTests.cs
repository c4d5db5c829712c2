/*
 * Plays logins through a practice social network against a running server. A player first gets a
 * proof for a person with Prove, then hands it to the server with Tell, which binds the person to
 * the player's account or answers with a list of accounts to choose from. ForTesters switches the
 * practice network on and comes before anybody enters; without it both steps are refused.
 */
namespace Vantorel.Tests;

public sealed class SocialLoginTests : IDisposable
{
    const string Person = "Lena";

    readonly ServerFixture fixture = new();

    public void Dispose() => fixture.Dispose();

    [Fact]
    public void A_login_leads_from_another_machine_to_the_account_that_had_it_first()
    {
        ForTesters();
        using var home = fixture.Enter("home");
        home.ChooseName();
        // Nobody else has claimed Lena yet, so the first proof simply binds her to this account.
        Assert.Equal("true", Tell(home, "home", Prove(home)).Get("action", ""));

        using var away = fixture.Enter("away");
        // Prove speaks for Lena by default, so this is the same person on a second machine, and
        // the server offers a choice: her older account first, then the one of this machine.
        var answer = Tell(away, "away", Prove(away));
        var accounts = ((List<object?>)answer["users"]!).Cast<JsonMap>().ToList();
        Assert.Equal(("list", 2), (answer["action"], accounts.Count));
        Assert.Equal("away", accounts[1]["uid"]);
        // A new key to the older account. The identifier "home" itself must not show up anywhere
        // in the answer, as checked below.
        var identifier = accounts[0].Get("uid", "");
        Assert.Equal((home.Rules.User.userName, Person), (accounts[0]["name"], accounts[0]["fb_id"]));
        Assert.DoesNotContain("home", Json.Write(answer));

        // The same ship, so the connection that had it before ends. Both identifiers open it from now on.
        using var later = fixture.Enter(identifier);
        Assert.Equal(home.Rules.User.userName, later.Rules.User.userName);
        // The first connection has been replaced, so whatever it asks now must fail.
        Assert.ThrowsAny<Exception>(() => home.Ask(GamePaths.SUGGEST_NAME, "{}"));
        // The key was used before the restart, so it outlives the two days after which an unused
        // one opens nothing.
        fixture.Restart(later: TimeSpan.FromDays(3));
        using (var again = fixture.Enter(identifier))
            Assert.Equal(home.Rules.User.userName, again.Rules.User.userName);
        using var old = fixture.Enter("home");
        Assert.Equal(home.Rules.User.userName, old.Rules.User.userName);
    }

    [Fact]
    public void A_key_to_an_account_that_nobody_uses_opens_nothing_two_days_later()
    {
        ForTesters();
        using var home = fixture.Enter("home");
        home.ChooseName();
        Tell(home, "home", Prove(home));
        using var away = fixture.Enter("away");
        var key = ((JsonMap)((List<object?>)Tell(away, "away", Prove(away))["users"]!)[0]!).Get("uid", "");
        // The key was handed out but never used to enter.
        fixture.Restart(later: TimeSpan.FromDays(2));
        using var late = fixture.Enter(key);
        // The expired key is no error: whoever brings it gets in, but to a different account.
        Assert.NotEqual(home.Rules.User.userName, late.Rules.User.userName);
    }

    [Fact]
    public void Nobody_gets_an_account_by_a_name_without_a_proof_of_his_own()
    {
        ForTesters();
        using var home = fixture.Enter("home");
        var proof = Prove(home);
        Tell(home, "home", proof);
        using var thief = fixture.Enter("thief");
        // An empty action means that nothing was bound or offered. The default "?" would show up
        // if the field were missing.
        Assert.Equal("", Tell(thief, "thief", "").Get("action", "?"));
        // A proof counts for the player who asked for it: the one made for home is worth nothing
        // in the thief's hands.
        Assert.Equal("", Tell(thief, "thief", proof).Get("action", "?"));
        // Even with a proof of his own, the thief can't speak for an identifier other than the one
        // he entered with.
        Assert.Throws<InvalidDataException>(() => Tell(thief, "home", Prove(thief)));
    }

    [Fact]
    public void A_server_for_players_has_no_practice_networks_and_believes_no_login()
    {
        // ForTesters is left out on purpose, so the fixture runs with its usual settings.
        using var player = fixture.Enter();
        Assert.Throws<InvalidDataException>(() => Prove(player));
        Assert.Throws<InvalidDataException>(() => Tell(player, "somebody", "proof"));
    }

    [Fact]
    public void Friends_meet_in_a_practice_network_page_by_page_and_learn_who_they_are_here()
    {
        ForTesters();
        using var lena = fixture.Enter("lena");
        Tell(lena, "lena", Prove(lena));
        foreach (var name in (string[])["Ada", "Ben", "Cem"])
            using (var friend = fixture.Enter(name))
            {
                // Every friend proves to be the person of that name, which makes the account
                // findable by it. Ada alone gets a name and a squad, to be looked up below.
                Tell(friend, name, Prove(friend, name));
                if (name != "Ada")
                    continue;
                friend.ChooseName();
                friend.Do(new SquadCreateAction(friend.Rules, "Wind Otters", "", 0, new() { badge_packed = "AgED/81a" }, SquadType.closed));
                friend.Send();
            }
        var first = Ask(lena, Person, "GET", "/me/friends");
        // The link to the next page is a whole address, but the practice network takes a path, so
        // host and scheme are cut off.
        var second = Ask(lena, Person, "GET", new Uri(first.Map("paging")!.Get("next", "")).PathAndQuery);
        // Two friends fit on a page: Ada and Ben, then Cem. The last page has no "paging", which
        // is how a reader knows to stop.
        Assert.Equal(("Ada Ben", "Cem", false), (Names(first), Names(second), second.ContainsKey("paging")));

        // Of the three asked for, Nobody has no account and Lena is the one who asks, so a single
        // record comes back. It tells Ada's squad but not her uid, which would be a key to her
        // account.
        var bound = Json.ParseMap(lena.Ask(GamePaths.BIND_FRIENDS, """{"fb_ids":["Ada","Nobody","Lena"]}"""));
        var record = Assert.IsType<JsonMap>(Assert.Single((List<object?>)bound["records"]!));
        Assert.Equal(("Ada", false, "Wind Otters"), (record["fb_id"], record.ContainsKey("uid"), record["squad_name"]));

        static string Names(JsonMap page) => string.Join(' ', ((List<object?>)page["data"]!).Cast<JsonMap>().Select(static friend => friend["name"]));
    }

    [Theory]
    [InlineData("http://[", Person)]
    [InlineData("/me", "\ud800")]
    [InlineData("/me", "\0")]
    [InlineData("/me", null)]
    [InlineData("/elsewhere", Person)]
    public void A_senseless_question_is_refused_like_any_other(string path, string? person)
    {
        ForTesters();
        using var player = fixture.Enter();
        // A bad address, half a surrogate pair, a null character, no person and an unknown path
        // must each be refused with a reason, not end in the general message for an unexpected
        // failure.
        Assert.NotEqual("the server failed", Assert.Throws<InvalidDataException>(() => Ask(player, person, "GET", path)).Message);
    }

    /// <summary>
    /// The settings are replaced as a whole and count from the restart on, so the order of the two
    /// lines matters.
    /// </summary>
    void ForTesters()
    {
        fixture.Settings = fixture.Settings with { ForTesters = true, StartingWorld = "practised" };
        fixture.Restart();
    }

    static string Prove(HeadlessPlayer player, string person = Person) => Ask(player, person, "POST", "/prove").Get("proof", "");

    static JsonMap Ask(HeadlessPlayer player, string? person, string method, string path) => Json.ParseMap(player.Ask(GamePaths.PRACTICE,
        Json.Write(new JsonMap { ["network"] = "fb", ["person"] = person, ["method"] = method, ["path"] = path })));

    static JsonMap Tell(HeadlessPlayer player, string identifier, string proof) => Json.ParseMap(player.Ask(GamePaths.SOCIAL_STATUS,
        Json.Write(new JsonMap { ["uid"] = identifier, ["proofs"] = new JsonMap { ["fb"] = proof } })));
}
