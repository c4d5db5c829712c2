/*
 * Plays a tester's evening against the practice networks, which stand in for the games service,
 * the friends' network, purchases of attention and reminders outside the game. Settle switches
 * practice on while the server is being set up, and Start then makes Practice answer its questions
 * with the current ending. Tests act through the game's own classes and check the result in the
 * player's model, in the records that a network returns, or among the waiting reminders. Much of
 * what is touched is static, so Dispose puts it back after each test.
 */
using Ending = Vantorel.Practice.Ending;

namespace Vantorel.Tests;

/// <summary>A tester's evening with the practice networks, as <c>--tester --platform android:Lena</c> begins it.</summary>
public sealed class PracticeTests : StartedGameTest
{
    /// <summary>
    /// Read anew at each question by the function that Start hands over, so a test can change it
    /// while the game runs.
    /// </summary>
    Ending ending = Ending.Succeed;
    /// <summary>
    /// Goes into the server's settings through Settle, so it has to be set before Start.
    /// </summary>
    string startingWorld = "new";

    static SocialAPI Social => SocialAPI.get;
    static Practice Practice => OutsideNetworks.get.Practice!;

    public override void Dispose()
    {
        // These outlive a game.
        (PlatformHelper.debugPlatform, wzKestrixAds.Client, wzSupport.instance.PlugIn) = (Platforms.unknown, null, new NoPhone());
        (wzActivity.instance.Notifications, wzActivity.instance.RemotePushes) = (new DesktopNotifications(), new NoRemotePushes());
        base.Dispose();
    }

    /// <summary>
    /// Practice is switched on here, before the settings are returned, and the server shares the
    /// data folder of the game's device.
    /// </summary>
    protected override ServerSettings Settle(ServerSettings usual)
    {
        LaunchOptions.get.Practise("android:Lena");
        return usual with { DataFolder = Vantorel.Engine.Device.DataFolder, ForTesters = true, StartingWorld = startingWorld };
    }

    [Fact]
    public void Logins_fail_once_or_succeed_and_the_server_knows()
    {
        Start();
        var heard = new List<string>();
        SocialAPI.get.fbFailEvent.Subscribe(error => heard.Add($"fb {error.code}"));
        SocialAPI.get.gcFailEvent.Subscribe(_ => heard.Add("gc"));
        ending = Ending.Cancel;
        Social.initializeFacebook(requestPublishPermissions: false);
        Social.initializeGC();
        Frames(30);
        // Sorted, because the two failures may come in either order.
        Assert.Equal(["fb 1", "gc"], heard.Order());
        Assert.Equal((false, false), (Social.SocialUser.has_fb(), Social.SocialUser.has_gc()));

        ending = Ending.Succeed;
        LogIn();
        // The count is still 2, from the two cancelled logins: the successful ones reported no
        // failure.
        Assert.Equal(("Lena", "Lena", 2), (Social.SocialUser.fb_name, Social.SocialUser.gc_name, heard.Count));
        Assert.Equal((1, 1), (Rules.Model.GetFromOurWorldNoDry("user", "social", "fb_id"), Rules.Model.GetFromOurWorldNoDry("user", "social", "gps_id")));

        // They are still good at the next start, and gone after the player has left.
        Network.End();
        Start();
        Await(static () => Social.SocialUser.has_fb() && Social.SocialUser.has_gc(), 0.05);
        var isOut = false;
        // The second farewell begins only when the first has called back, so isOut stands for
        // both.
        Social.DisconnectGC(() => Social.DisconnectFB(() => isOut = true));
        Await(() => isOut, 0.05);
        Assert.Equal((false, false, ""), (Social.SocialUser.has_fb(), Social.SocialUser.has_gc(), Social.SocialUser.name));
    }

    // The games service, the friends' network, short posts
    [Theory]
    [InlineData("gc")]
    [InlineData("fb")]
    [InlineData("posts")]
    public void Whoever_logs_in_again_ends_the_login_that_still_asks(string network)
    {
        // Not Start, which would have the questions answered: here they must stay open on the
        // screen.
        StartGame();
        var heard = new List<string>();
        SocialAPI.get.fbFailEvent.Subscribe(_ => heard.Add("failed"));
        SocialAPI.get.gcFailEvent.Subscribe(_ => heard.Add("failed"));
        LogIn();
        Until(static () => Questions().Count == 1);
        var first = Questions()[0];
        LogIn();
        // Holds only when a single question is left and it is not the first one, so the old one
        // has gone and the new one has come.
        Until(() => Questions() is [var next] && next != first);
        Assert.True(first.IsDestroying);

        // Closing the screen below is an answer, too.
        first = Questions()[0];
        App.get.VorrakBuilderMapView!.ActiveTool!.RemoveChildTool();
        Frames(3);
        // Short posts report the replaced login as "asked again" before the closed one fails. The
        // other two stay silent about the replaced login, so a single "failed" is heard.
        Assert.Equal((network == "posts" ? "asked again, " : "") + "failed", string.Join(", ", heard));
        Frames(60);
        Assert.Empty(Questions());

        // Hides the class's LogIn, which waits for success and would never return while a question
        // is open.
        void LogIn()
        {
            if (network == "gc")
                Social.initializeGC();
            else if (network == "fb")
                Social.initializeFacebook(requestPublishPermissions: false);
            else
                Social.showTwitterLoginDialog(error => heard.Add(error == "asked again" ? error : "failed"));
        }

        // Follows the chain of child tools up from the active one, so the lowest question comes
        // first.
        static List<PracticeDialogTool> Questions()
        {
            var found = new List<PracticeDialogTool>();
            for (var tool = App.get.VorrakBuilderMapView!.ActiveTool; tool != null; tool = tool.ChildTool)
                if (tool is PracticeDialogTool question)
                    found.Add(question);
            return found;
        }
    }

    [Fact]
    public void What_was_reached_is_posted_once_however_often_the_player_logs_in()
    {
        Start();
        LogIn();
        // The progress is written straight into the model: quest 1001 finished and a fame of 7 are
        // what the records below must show.
        Rules.Model.Set("quests", "1001", "status", (int)QuestStatus.Finished);
        Rules.Model.Set("user", "stats", "fame", 7);
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
        var isNew = new List<bool>();
        Practice.Games.AchievementTaken.Subscribe(one => isNew.Add(one.IsNew));
        for (var i = 0; i < 2; i++)
        {
            Social.repostAllAchivements();
            Social.repostAllLeaderboards();
            // Round i waits for its own event, so the second posting begins after the first has
            // been taken.
            Await(() => isNew.Count > i, 0.05);
        }
        Assert.Equal([true, false], isNew);
        Assert.Equal(["achievement medal_1001", "score fame 7"], Records("gc"));
        // The loop waited for the games service alone; the friends' network takes its posts in its
        // own time.
        Await(() => Records("fb").Count == 2, 0.05);
        Assert.Equal(["achievement 1001", "score score 7"], Records("fb"));
    }

    [Fact]
    public void A_login_of_an_earlier_run_shows_how_far_the_player_is()
    {
        // A practised world has a score to post, and has to be chosen before the first start.
        startingWorld = "practised";
        Start();
        Social.initializeGC();
        Await(static () => Social.SocialUser.has_gc(), 0.05);
        // Logging in has posted no fame score so far; the next start must do it without a login
        // call from the test.
        Assert.False(IsPosted());
        Network.End();
        Start();
        Await(IsPosted, 0.05);

        static bool IsPosted() => Records("gc").Exists(static record => record.StartsWith("score fame", StringComparison.Ordinal));
    }

    [Fact]
    public void Invitations_and_gifts_name_their_sender_and_hand_over_nothing()
    {
        Start();
        ChooseName();
        LogIn();
        var sent = new List<string>();
        // Put in after the login, so that the list holds just what follows, in order: the gift,
        // the invitation's link and the data of the friends' request.
        wzSupport.instance.PlugIn = new Ear(sent);
        Social.Phone!.sendGPSGift("tea", "A pot of tea");
        Rules.Social.sendAndroidInviteFromCurrentUser();
        Social.Phone.fbWithInviteDialogFbParam(request => sent.Add(request["data"]));

        // The service wraps a gift once more on its way.
        Dictionary<string, string>? gift = null;
        // Base64 is laid around the gift as the service would do it, and decryptData has to undo
        // that as well as the game's own sealing. It calls back before it returns, since gift is
        // read right after.
        new SocialAPI.GPSGameRequest { Data = Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes(sent[0])) }.decryptData((_, content) => gift = content);
        Assert.Equal(("Odile", "tea"), (gift!["uid"], gift["type"]));
        Assert.Equal("""{"inviter_uid":"Odile"}""", Sealed.Read(sent[1].Split("data=")[1]));
        Assert.Equal("""{"t":"i","u":"Odile","ri":null}""", Sealed.Read(sent[2]));
    }

    [Fact]
    public void A_campaign_pays_once_however_often_its_notification_is_clicked()
    {
        Start();
        Await(static () => Rules.Model.GetFromOurWorldNoDry("user", "other", "tester") == 1, 0.05);
        var had = Glints();
        // Two clicks on campaign 1 must add 5 in all, not 10.
        for (var i = 0; i < 2; i++)
            Practice.Reminders.Click("""{"type": "xtea", "i": "1"}""");
        Frames(30);
        Assert.Equal(had + 5, Glints());

        static int Glints() => Rules.Model.GetFromOurWorldNoDry("user", "stats", "redmin");
    }

    [Fact]
    public void Reminders_tell_of_crates_and_are_silent_at_night()
    {
        Start();
        // Of the two times, the one for Stars is nearer, and still the first reminder waiting must
        // speak of the free pack.
        Rules.Model.Set("vx_packs", "free", "at", Rules.ServerTimeSec + 120);
        Rules.Model.Set("vx_packs", "stars", "at", Rules.ServerTimeSec + 60); // its pause, without any Stars yet
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
        foreach (var (name, hour) in new[] { ("night", 3.5), ("noon", 12) })
            PushManager.get.RegisterPush(new()
            {
                ["id"] = name,
                ["text"] = name,
                ["at"] = Rules.ServerTimeSec + (int)(DateTime.Today.AddDays(1).AddHours(hour) - DateTime.Now).TotalSeconds,
            });
        // Somebody has looked into the file of preferences with an editor.
        PlayerPrefsManager.SetString(PushAndroidBase.PREFS_LOCAL_NOTIFICATIONS, ",7,x");
        // Must get past the empty entry and the word in the stored list and still set up the new
        // reminders.
        PushManager.get.processPushes();
        var waiting = Practice.Reminders.Waiting;
        Assert.Equal(GlobalConstants.PushManagerMessages.FreePackIsReady, waiting[0].Text);
        Assert.Equal((false, true), (SoundOf("night"), SoundOf("noon")));
        Push.get.removeAllLocalPushes();
        Assert.Empty(Practice.Reminders.Waiting);

        // Single throws when the reminder is missing or there twice, so this also proves that it
        // waits exactly once.
        bool SoundOf(string text) => waiting.Single(reminder => reminder.Text == text).HasSound;
    }

    /// <summary>
    /// Used for later starts in the same test too, so that each run of the game gets its answers
    /// from ending.
    /// </summary>
    void Start()
    {
        StartGame();
        Practice.Answers = _ => ending;
    }

    /// <summary>
    /// Needs an ending that succeeds, as it waits for both accounts; the further frames leave room
    /// for what follows a login.
    /// </summary>
    static void LogIn()
    {
        Social.initializeFacebook(requestPublishPermissions: true);
        Social.initializeGC();
        Await(static () => Social.SocialUser.has_fb() && Social.SocialUser.has_gc(), 0.05);
        Frames(30);
    }

    /// <summary>
    /// Asks the practice network itself rather than the game. A row becomes "kind name value", as
    /// in "score fame 7"; where the value is empty, Trim takes off the space left at the end, as in
    /// "achievement medal_1001".
    /// </summary>
    static List<string> Records(string network)
    {
        List<string>? rows = null;
        Practice.Call(network, "GET", "/me/records", null, (_, answer) =>
            rows = [.. Practice.Rows(answer).Select(static row => $"{row["kind"]} {row["name"]} {row["value"]}".Trim())]);
        Await(() => rows != null, 0.05);
        return rows!;
    }

    /// <summary>A phone that only listens.</summary>
    sealed class Ear(List<string> sent) : IPhonePlugIn
    {
        public News<(string Operation, string Text)> Answered { get; } = new();

        public bool canPresentMessageDialog() => false;
        public void shareWithMessageDialog(string link, string name, string caption, string description, string picture) { }
        public void showShareDialog(string text, string url) { }
        /// <summary>
        /// Of an invitation only the link is kept, and of a gift only the data, as these carry the
        /// sealed sender.
        /// </summary>
        public void sendInvite(string title, string message, string deepLinkUrl, string imageUrl, string callToActionText) => sent.Add(deepLinkUrl);
        public void checkAndroidInvites() { }
        public void sendGift(string data, string description) => sent.Add(data);
        public void sendTelegramUrl(string text) { }
        public bool isAppAvailable(string package) => false;
    }
}
