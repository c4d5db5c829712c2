/*
 * Runs the client's social code where no real network answers and feeds it literal input for the
 * rest. The login test starts the whole game and lets frames pass, because its failures come back
 * through events and callbacks. The request, quest and console tests only call Services.Start
 * first, and the friend and percent tests need no set-up. The console test is one sequence on the
 * shared XboxLiveManager, so its later assertions build on the events told before them.
 */
using System.Globalization;
using Friend = Vantorel.SocialAPI.Friend;

namespace Vantorel.Tests;

/// <summary>What a player's game does without any network, and what it makes of the words of one.</summary>
public sealed class SocialNetworkTests : StartedGameTest
{
    static SocialAPI Social => SocialAPI.get;

    [Fact]
    public void Without_networks_every_login_fails_once_and_nothing_else_happens()
    {
        StartGame();
        var failures = new List<string>();
        SocialAPI.get.fbFailEvent.Subscribe(_ => failures.Add("fb"));
        SocialAPI.get.gcFailEvent.Subscribe(_ => failures.Add("gc"));
        Social.initializeFacebook(requestPublishPermissions: true);
        Social.initializeGC();
        Social.SignInWithApple(null, _ => failures.Add("swa"));
        Social.showTwitterLoginDialog(_ => failures.Add("twitter"));
        Social.GCShareReplay("", "", "ident");
        Social.repostAllAchivements();
        Frames(20);
        // Sorted, because the order in which the failures arrive does not matter. Comparing the
        // whole list also shows that no login failed twice within the twenty frames.
        Assert.Equal(["fb", "gc", "swa", "twitter"], failures.Order());
        Assert.False(Social.has_twitter() || Social.fbHasPublishPermissions() || SocialAPI.SignInWithAppleAvailable);
        Assert.False(wzSupportManager.get.askForReview("", "", "", "", "", "", out var error));
        Assert.NotEqual("", error);
    }

    [Fact]
    public void A_friend_known_from_two_networks_is_one_and_keeps_the_better_picture()
    {
        List<Friend> friends =
        [
            new() { name = "Ada", fb_id = "1", IsBinded = true },
            new() { name = "Ada", gc_id = "2", IsBinded = true },
            new() { name = "Ben", gc_id = "3", IsBinded = true },
            new() { name = "Ben", fb_id = "4", pic_url = "ben.png", IsBinded = true },
            new() { name = "Cem", fb_id = "5" },
        ];
        // Entries with the same name are merged. Neither Ada has a picture and the second, "2",
        // stays; of the two Bens the one with ben.png wins, so "4". Cem is not bound and drops
        // out.
        Assert.Equal(["2", "4"], friends.Unique().Select(static friend => friend.ident));
    }

    /// <summary>
    /// Fractions are cut off, not rounded: 7 of 9 is 77.7 and gives 77. The result stays within 0
    /// and 100, and a target of 0 gives 0 instead of a division by zero.
    /// </summary>
    [Theory]
    [InlineData(7, 9, 77)]
    [InlineData(12, 10, 100)]
    [InlineData(-3, 10, 0)]
    [InlineData(5, 0, 0)]
    public void Progress_is_told_in_whole_percent(int progress, int target, int percent) => Assert.Equal(percent, SocialProgress.Percent(progress, target));

    /// <summary>
    /// The data field is JSON inside a JSON string, so it is parsed a second time. An unknown "t"
    /// or unreadable text gives UNKNOWN, while an empty or absent field counts as an invitation.
    /// </summary>
    [Theory]
    [InlineData("""{"id":"1","data":"{\"t\":\"r\",\"ri\":\"evening\"}"}""", EFBRequestsTypes.SHARE_REPLAY, "evening")]
    [InlineData("""{"id":"1","data":"{\"t\":\"x\"}"}""", EFBRequestsTypes.UNKNOWN, null)]
    [InlineData("""{"id":"1","data":"nonsense"}""", EFBRequestsTypes.UNKNOWN, null)]
    [InlineData("""{"id":"1","data":""}""", EFBRequestsTypes.INVITE, null)]
    [InlineData("""{"id":"1"}""", EFBRequestsTypes.INVITE, null)]
    public void A_friends_request_says_what_it_wants(string request, EFBRequestsTypes type, string? replay)
    {
        Services.Start();
        var read = new FriendsRequests(Social.Phone!).Read(Json.ParseMap(request));
        Assert.Equal(("1", type, replay), (read.request_id, read.type, read.data_replayId));
    }

    // A quest that began before the last look into the post is news as long as it runs.
    [Theory]
    [InlineData(1, 500, 2000, 1000, 1001)]
    [InlineData(1, 500, 2000, 400, 500)]
    [InlineData(2, 500, 900, 1000, 500)]
    public void A_quest_of_the_games_service_comes_as_a_letter(int state, int start, int end, int lastSeen, int appliesAt)
    {
        Services.Start();
        var quest = new PhoneGifts.GamesQuest { state = state, startTimestamp = Time(start), expirationTimestamp = Time(end) };
        // A running quest applies from its start or from one second after the last look, whichever
        // is later: start 500 gives 1001 after a look at 1000, but 500 after one at 400. The quest
        // in state 2, over at 900, keeps its start.
        var letter = PhoneGifts.Letter(quest, lastSeen, now: 1000);
        Assert.Equal(((long)appliesAt, state == 2 ? "fi_quest_show" : "fi_quest_accept"), (letter["apply_at"], letter.Map("inbox_params")!["button_text"]));

        static string Time(int seconds) => DateTimeOffset.FromUnixTimeSeconds(seconds).ToString("O", CultureInfo.InvariantCulture);
    }

    [Fact]
    public void A_console_says_whom_its_user_wants_to_hear()
    {
        Services.Start();
        // Must come before XboxLiveManager.get, which creates the instance; these two static
        // properties can be read without doing so.
        Assert.Equal((null, false), (XboxLiveManager.XboxTagName, XboxLiveManager.isInstantinated));
        var console = XboxLiveManager.get;
        console.OnXboxLiveSignInEventHandler("Tag", "7", "249");
        Assert.Equal(("Tag", true, false), (XboxLiveManager.XboxTagName, console.CanViewOtherUsersProfile, console.CanShareContentWithOthers));
        console.OnXboxLiveGotAvoidUsersEventHandler([""]);
        Assert.Null(console.BattleAvoidUsers);
        // Empty ids are skipped. A list of nothing else, as above, leaves BattleAvoidUsers null.
        console.OnXboxLiveGotAvoidUsersEventHandler(["1", "", "2"]);
        Assert.Equal([new(1, "1"), new(1, "2")], console.BattleAvoidUsers!);
        console.OnCheckedPermissionsCommunicateUsingTextEventHandler(["1", "2"], [true, false]);
        Assert.Equal((true, false), (console.CanCommunicateUsingTextWith("1"), console.CanCommunicateUsingTextWith("2")));
        // Two ids but one answer: "2" was refused a moment ago and now has no answer, which counts
        // as allowed.
        console.OnCheckedPermissionsCommunicateUsingTextEventHandler(["1", "2"], [false]);
        Assert.True(console.CanCommunicateUsingTextWith("2"));
        console.ResetXBoxLiveUserInfo();
        Assert.False(XboxLiveManager.IsSignedIn);
    }
}
