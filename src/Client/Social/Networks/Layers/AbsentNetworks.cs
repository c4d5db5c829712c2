/*
 * Fills all six places of OutsideNetworks with one instance until Practise replaces them, so
 * callers need no null checks. A login gets a ready Reply and a request gets its callback at once;
 * other calls are refused through News, answer with a plain value or do nothing. Refusals that
 * carry a text share Absent.
 */
namespace Vantorel;

/// <summary>The networks of an edition that has none: whoever asks for something hears once that it has failed.</summary>
sealed class AbsentNetworks : IFriendsNetwork, IGamesService, IShortPosts, IMakersSignIn, IConsole, IStorePages
{
    const string Absent = "This edition of the game knows no such network";

    static readonly WzError Error = new() { message = Absent };

    public bool IsAvailable => false;

    public void Prove(Action<string?> take) => take(null);

    // Friends

    public News<WzError> RequestFailed { get; } = new();
    /// <summary>
    /// Nothing here tells it, but SocialAPI_Android.OnCreated subscribes to it all the same.
    /// </summary>
    public News<string> ShareSucceeded { get; } = new();
    public News<WzError> ShareFailed { get; } = new();
    public bool IsSessionValid => false;
    public string AccessToken => "";
    /// <summary>
    /// Null means unknown; an empty list would say that the player allows nothing.
    /// </summary>
    public IReadOnlyList<string>? Permissions => null;

    public void Init() { }

    public Reply<WzError?> Login(bool publish) => new(Error);
    public void Logout() { }
    /// <summary>
    /// The answer runs before Graph returns, so a caller must have its state ready beforehand.
    /// </summary>
    public void Graph(string method, string path, IReadOnlyDictionary<string, string> parameters, Action<string?, object?> answer) => answer(Absent, null);
    public void Batch(string method, IReadOnlyList<string> paths, Action<string?> answer) => answer(Absent);
    /// <summary>
    /// Bound to its interface because IGamesService has a ShareDialog with the same parameter
    /// types, and each must tell its own News.
    /// </summary>
    void IFriendsNetwork.ShareDialog(string url, string quote) => ShareFailed.Tell(Error);
    public void LogEvent(string name, double? valueToSum, IReadOnlyDictionary<string, object?> parameters) { }

    // Games

    public News<(AchievementStep Step, string Id, bool IsNew)> AchievementTaken { get; } = new();
    public News<(AchievementStep Step, string Id, string Error)> AchievementRefused { get; } = new();
    public News<(string Board, JsonMap Data)> ScoreTaken { get; } = new();
    public News<(string Board, string Error)> ScoreRefused { get; } = new();
    public News<string> SharingDone { get; } = new();
    public News<bool> PlayersInvited { get; } = new();
    public bool IsSignedIn => false;
    public GamesPlayer Player => new("", "", "");

    /// <summary>
    /// C# can't tell methods apart by return type alone, so the parameterless SignIn methods are
    /// bound to their interfaces.
    /// </summary>
    Reply<string> IGamesService.SignIn() => new(Absent);
    public void SignOut() { }
    public void Unlock(string achievement) => AchievementRefused.Tell((AchievementStep.Unlock, achievement, Absent));
    public void Submit(string leaderboard, long score, string tag) => ScoreRefused.Tell((leaderboard, Absent));
    public void Increment(string gameEvent, int steps) { }
    public void LoadEvents() { }
    public void ShowAchievements() { }
    public void ShowLeaderboards() { }
    /// <summary>
    /// An empty text would mean success here; this one makes PhoneShares.onSharingDone warn and
    /// count no share.
    /// </summary>
    void IGamesService.ShareDialog(string text, string url) => SharingDone.Tell(Absent);

    // Short posts

    public bool IsLoggedIn => false;

    void IShortPosts.Init(string consumerKey, string consumerSecret) { }
    Reply<string> IShortPosts.Login() => new(Absent);
    public Reply<string> Post(string status) => new(Absent);

    // Maker's sign-in, console, pages

    Reply<MakersAnswer> IMakersSignIn.SignIn() => new(new MakersAnswer("", "", "", Absent));

    public string? Privileges => null;
    bool IConsole.SignIn() => false;
    public void AskMayWrite(string[] ids) { }

    public bool OpenReview(Platforms store) => false;
    /// <summary>
    /// Unlike its neighbours this does its work: the page opens in a web view.
    /// </summary>
    public void Open(string url) => Etcetera.showWebView(url);
    public void Run(string script) { }
}
