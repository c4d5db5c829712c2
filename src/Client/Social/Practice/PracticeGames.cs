/*
 * Stands in for a games service: achievements, scores and events are sent as requests through the
 * shared practice object, and its lists are shown from the records kept there. Unlock and Submit
 * return nothing; their outcome comes later through one News for success and another for refusal.
 * Signing in and sharing ask the tester first, and the session is a key in the player preferences.
 */
using Ending = Vantorel.Practice.Ending;

namespace Vantorel;

/// <summary>A games service for practice. It keeps what was reached, and shows it as a list.</summary>
public sealed class PracticeGames(Practice practice) : IGamesService
{
    const string Network = "gc", Session = "practice_gc";

    public News<(AchievementStep Step, string Id, bool IsNew)> AchievementTaken { get; } = new();
    public News<(AchievementStep Step, string Id, string Error)> AchievementRefused { get; } = new();
    public News<(string Board, JsonMap Data)> ScoreTaken { get; } = new();
    public News<(string Board, string Error)> ScoreRefused { get; } = new();
    public News<string> SharingDone { get; } = new();
    public News<bool> PlayersInvited { get; } = new();

    public bool IsAvailable => true;
    /// <summary>
    /// Only the presence of the key counts, not its value, so SignOut has to delete it; storing 0
    /// would still read as signed in.
    /// </summary>
    public bool IsSignedIn => PlayerPrefsManager.HasKey(Session);
    public GamesPlayer Player => new(practice.Person, practice.Person, "");

    public Reply<string> SignIn() => practice.Ask($"Sign in to the games service as {practice.Person}?").As(ending =>
    {
        // A refusal changes nothing here, so a session from before stays, while the reply still
        // carries the text for that ending.
        if (ending == Ending.Succeed)
        {
            PlayerPrefsManager.SetInt(Session, 1);
            PlayerPrefsManager.Save();
        }
        return Practice.ErrorOf(ending);
    });

    public void SignOut() => PlayerPrefsManager.DeleteKey(Session);

    public void Prove(Action<string?> take) => practice.Prove(Network, IsSignedIn, take);

    public void Unlock(string achievement) =>
        practice.Call(Network, "POST", "/me/achievements", new Dictionary<string, string> { ["name"] = achievement }, (error, answer) =>
        {
            // The answer is read only when there is no error. If it has no "new" entry, the
            // achievement counts as one that was taken before.
            if (error == null)
                AchievementTaken.Tell((AchievementStep.Unlock, achievement, answer!.Get("new", false)));
            else
                AchievementRefused.Tell((AchievementStep.Unlock, achievement, error));
        });

    public void Submit(string leaderboard, long score, string tag) =>
        practice.Call(Network, "POST", "/me/scores", Score(leaderboard, score), (error, answer) =>
        {
            if (error == null)
                ScoreTaken.Tell((leaderboard, answer!));
            else
                ScoreRefused.Tell((leaderboard, error));
        });

    /// <summary>
    /// Events are written as posts, so 3 steps of "wave" become the text "event wave +3". The
    /// answer is dropped, and no News tells of a failure.
    /// </summary>
    public void Increment(string gameEvent, int steps) =>
        practice.Call(Network, "POST", "/me/posts", new Dictionary<string, string> { ["text"] = $"event {gameEvent} +{steps}" }, static (_, _) => { });

    /// <summary>Nobody here waits for them.</summary>
    public void LoadEvents() { }

    public void ShowAchievements() => practice.ShowRecords(Network, "achievement", "Achievements");

    public void ShowLeaderboards() => practice.ShowRecords(Network, "score", "Leaderboards");

    public void ShareDialog(string text, string url) => practice.Ask($"Show to players:\n{text}\n{url}").Then(ending =>
        SharingDone.Tell(Practice.ErrorOf(ending)));

    static Dictionary<string, string> Score(string leaderboard, long score) => new() { ["name"] = leaderboard, ["score"] = SocialAPI_Impl_Base.Text(score) };
}
