/*
 * Builds the testers' panel as folders of buttons, one folder for each group of networks. A button
 * calls the game's own social classes, or plays the outside world through Practice and the
 * console's event handlers, so that the game reacts as it would to a real event. Most results are
 * shown by Say. Buttons that need a replay or a sign-in carry a condition that gives the reason
 * why they can't be used, or null when they can. Rows is the way in, and it needs the practice
 * networks and the Android side to be there.
 */
using static Vantorel.UIDebugPanelItem;

namespace Vantorel;

/// <summary>What no screen of the game begins, though it has an effect there: testers set it going from their panel.</summary>
static class PracticeEntries
{
    /// <summary>
    /// Stand for two console users. Muting and the question about writing use the same two, so
    /// their effects can be seen on the same people.
    /// </summary>
    static readonly string[] Strangers = ["11", "12"];

    static SocialAPI Social => SocialAPI.get;
    /// <summary>
    /// Neither this nor Practice below may be null when a row uses it; the exclamation marks
    /// silence the compiler and check nothing. Both are looked up anew at each use.
    /// </summary>
    static SocialAPI_Android Phone => Social.Phone!;
    static Practice Practice => OutsideNetworks.get.Practice!;
    static XboxLiveManager Console => XboxLiveManager.get;

    /// <summary>The newest replay that this machine knows of.</summary>
    static string LastReplay =>
        ReplayHelper.instance.Replays.Select(static replay => replay.ident).FirstOrDefault(static ident => !string.IsNullOrEmpty(ident)) ?? "";

    /// <summary>
    /// Folders get the methods, not their rows, so that Rows itself runs none of them.
    /// </summary>
    public static IEnumerable<UIDebugPanelItem> Rows() =>
    [
        Folder("FRIENDS", Friends),
        Folder("GAMES SERVICE", Games),
        Folder("SHORT POSTS", Posts),
        Folder("CONSOLE", OfConsole),
        Folder("OUTSIDE", Outside),
    ];

    /// <summary>
    /// The replay is looked up when a button is pressed and again in its condition, so one recorded
    /// after the rows were built still counts. The invitation to all takes the data prepared for
    /// the dialog and sends it without opening one.
    /// </summary>
    static IEnumerable<UIDebugPanelItem> Friends() =>
    [
        Button("LOG IN, TO READ", () => Social.initializeFacebook(requestPublishPermissions: false), closes: true),
        Button("LOG IN, TO WRITE", () => Social.initializeFacebook(requestPublishPermissions: true), closes: true),
        Button("LOG OUT", () => Social.DisconnectFB(null)),
        Button("SHOW THEM THE GAME", Social.FbShareInGame, closes: true),
        Button("INVITE THEM ALL", () => Phone.fbWithInviteDialogFbParam(request => SendToAll(request["data"]))),
        Button("SEND THEM A REPLAY", () => Phone.FbSerializeRequestData(new() { type = FBRequestData.Replay, replay_ident = LastReplay }, SendToAll))
            .Unless(static () => LastReplay == "" ? "No replays" : null),
        Button("WRITE TO ONE", WriteToOne, closes: true),
        Button("TAKE THEIR REQUESTS", () => Practice.Friends.Graph("GET", "/me/apprequests", SocialAPI_Impl_Base.EmptyParameters,
            Phone.processFbResponseOnAppRequests), closes: true),
        Button("FIND THEM HERE", () => Social.bindFriends(() => Say($"{Social.binded_friends_cnt()} of {Social.friends.Count} friends play here"))),
    ];

    /// <summary>
    /// Practice.Phone answers in the place of the system, while Phone is the game's own side that
    /// hears it; the quest goes through the first so that the game receives it as an answer from
    /// outside.
    /// </summary>
    static IEnumerable<UIDebugPanelItem> Games() =>
    [
        Button("SIGN IN", Social.initializeGC, closes: true),
        Button("SIGN OUT", () => Social.DisconnectGC(null)),
        SignedIn(Button("ACHIEVEMENTS", Social.showAchievementGUI, closes: true)),
        SignedIn(Button("LEADERBOARDS", Social.showLeaderboardGUI, closes: true)),
        Button("SHOW PLAYERS THE GAME", Social.GCShareInGame, closes: true),
        Button("SHOW PLAYERS A REPLAY", () => Social.GCShareReplay("", "", LastReplay), closes: true)
            .Unless(static () => LastReplay == "" ? "No replays" : null),
        SignedIn(Button("INVITE FRIENDS", RulesContext.Client.Social.sendAndroidInviteFromCurrentUser, closes: true)),
        SignedIn(Button("SEND A GIFT", () => Phone.sendGPSGift("tea", "A pot of tea"), closes: true)),
        SignedIn(Button("TAKE INVITATIONS AND GIFTS", Social.checkAndroidInvites)),
        Button("BRING A QUEST", () => Practice.Phone.Answer(nameof(SocialAPI.android_allQuestsLoaded), Quest())),
        Button("PAY IN EUR", () => Social.SocialUser.SetUserCurrency("EUR")),
    ];

    /// <summary>
    /// The condition is a function, not a value, so that it can be asked again after the player has
    /// signed in or out.
    /// </summary>
    static UIDebugPanelItem SignedIn(UIDebugPanelItem item) => item.Unless(static () => Phone.IsSignedIn ? null : "Sign in first");

    /// <summary>
    /// Both hand Say over as the callback, which shows the text it gets, or "Done" for an empty
    /// one.
    /// </summary>
    static IEnumerable<UIDebugPanelItem> Posts() =>
    [
        Button("LOG IN", () => Social.showTwitterLoginDialog(Say), closes: true),
        Button("POST A REPLAY", () => Social.TwitterShareReplay("", "", LastReplay, Say), closes: true)
            .Unless(static () => LastReplay == "" ? "No replays" : null),
    ];

    static IEnumerable<UIDebugPanelItem> OfConsole() =>
    [
        Button("SIGN IN", () => Console.SignInToXboxLive(user => Say($"{user.xbox_name} plays"), error => Say($"{error.message}")), closes: true),
        Button("SIGN OUT", () => Leave(signedOut: true), closes: true),
        Button("ANOTHER TAG", () => Leave(signedOut: false), closes: true),
        Button("MUTE AND AVOID TWO", () =>
        {
            Console.OnXboxLiveGotMutedUsersEventHandler(Strangers);
            // This handler also rebuilds BattleAvoidUsers before it returns, which is why the next
            // line may read it at once. Two identifiers that aren't empty give two entries, so 2
            // is shown; the muted ones don't count there.
            Console.OnXboxLiveGotAvoidUsersEventHandler(Strangers);
            Say($"{Console.BattleAvoidUsers!.Length} are avoided");
        }),
        Button("MAY NOT WRITE TO ONE OF TWO", () =>
        {
            // Must be in place before the practice console works out its answer. It stays refused
            // after the button is done, and pressing again adds nothing, as Refused is a set.
            Practice.Console.Refused.Add(Strangers[0]);
            Console.RequestCheckPermissionsCommunicateUsingText(Strangers);
            // The console answers a frame later, so the result is read in a step queued after that
            // answer. For 11 and 12 the answer is false and true, which leaves 11 refused and
            // shows 1.
            wzTimer.SkipFrame(() => Say($"{Console.UsersNotAllowedToCommunicateWith?.Length ?? 0} may not be written to"));
        }),
        Button("AN ACHIEVEMENT IS UNLOCKED", () =>
        {
            // The handler clears the list before it adds, so the count is 1 however often this is
            // pressed. With false for the second argument the list would stay empty.
            Console.OnGotXboxLiveAchievementsEventHandler(["1"], unlockedOnlyAchievements: true);
            Say($"{Console.UnlockedAchievementsIds.Count} is unlocked");
        }),
        Button("FORGET THE USER", Console.ResetXBoxLiveUserInfo),
    ];

    /// <summary>
    /// The choice between the two buttons for an address is made when the rows are built, whereas
    /// the condition of "NO ADDRESS" is a function. The texts for the review may be empty because
    /// askForReview doesn't use them. The advertisement gets a new af_id at each press.
    /// </summary>
    static IEnumerable<UIDebugPanelItem> Outside() =>
    [
        Button("PAY WHAT WAITS", Practice.Store.Settle),
        Button("ASK FOR STARS", () => Say(wzSupportManager.get.askForReview("", "", "", "", "", "", out var error) ? "The store's page is open" : error)),
        PlatformHelper.IsAmazon
            ? Button("AN ADDRESS FOR MESSAGES", static () => AmazonHelper.get.__java_onAdmIDReceived("practice"))
            : Button("AN ADDRESS FOR MESSAGES", static () => Practice.Pushes.Register("practice")),
        Button("NO ADDRESS", static () => AmazonHelper.get.__java_onADMRegistrationError("practice"))
            .Unless(static () => PlatformHelper.IsAmazon ? null : "Only --platform amazon hears of it"),
        Button("A MESSAGE, FOR THE LOG", static () => Practice.Pushes.Send("practice")),
        Button("A CAMPAIGN", () => Practice.Reminders.Click("""{"type":"xtea","i":"1"}""")),
        Folder("REMINDERS", Reminders),
        Button("AN ADVERTISEMENT LED HERE", () => AppsFlyerTrackerCallbacks.get.didReceiveConversionData(
            Json.Write(new JsonMap { ["af_id"] = $"{Guid.NewGuid()}", ["af_name"] = "Practice" })), closes: true),
    ];

    // As if the game had just been put away. Whoever comes back by one of them needs no other.
    static IEnumerable<UIDebugPanelItem> Reminders()
    {
        // Comes before Waiting is read, so that the list shows what the game plans at this moment.
        // A delay of 26 hours and 5 minutes reads "1d 02h 05m".
        PushManager.get.processPushes();
        return Practice.Reminders.Waiting.Select(static reminder => Button($"{reminder.Delay:d'd 'hh'h 'mm'm'} {reminder.Text}", () =>
        {
            // The clicked reminder's data goes to the game first; then all local ones are removed,
            // the others included.
            Practice.Reminders.Click(reminder.Data);
            Push.get.removeAllLocalPushes();
        }, closes: true));
    }

    /// <summary>
    /// Signed out passes true, false and no tag, and the window says that the user has left;
    /// otherwise it passes false, true and "Other", and the window says that he has changed. The
    /// manager's User is not touched by either.
    /// </summary>
    static void Leave(bool signedOut) => Console.OnXboxLiveUserSigndOutOrGamerTagChangedEventHandler(signedOut, !signedOut, signedOut ? null : "Other");

    static void SendToAll(string data) => Practice.Friends.SendToAll(data, count => Say($"{count} friends got it"));

    static void WriteToOne()
    {
        // The same texts as in the game's own share dialog, so these five keys must be among them.
        var game = Phone.fbGenerateShareInGameDialogOpts();
        Phone.shareWithMessages(game["link"], game["name"], game["caption"], game["description"], game["picture"]);
    }

    /// <summary>
    /// A list with one quest that began an hour ago and ends in a day, so it is running whenever
    /// the button is pressed. Its new questId keeps it apart from those brought before. The times
    /// are in UTC and in the round-trip format.
    /// </summary>
    static string Quest() => Json.Write(new List<object?>
    {
        new JsonMap
        {
            ["questId"] = $"{Guid.NewGuid()}",
            ["name"] = "Three quiet evenings",
            ["state"] = 1,
            ["startTimestamp"] = $"{DateTimeOffset.UtcNow.AddHours(-1):O}",
            ["expirationTimestamp"] = $"{DateTimeOffset.UtcNow.AddDays(1):O}",
        },
    });

    /// <summary>
    /// Callbacks that report an error leave the text empty on success, which would make an empty
    /// window; "Done" takes its place.
    /// </summary>
    static void Say(string what) => App.get.ShowMessage(what == "" ? "Done" : what);
}
