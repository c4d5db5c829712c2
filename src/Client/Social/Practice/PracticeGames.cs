using Ending = Vantorel.Practice.Ending;

namespace Vantorel;

/// <summary>A games service for practice. It keeps what was reached, and shows it as a list.</summary>
public sealed class PracticeGames(Practice practice) : IGamesService
{
    const string Network = "gc", Session = "practice_gc";

    public Action<AchievementStep, string, bool>? AchievementTaken { get; set; }
    public Action<AchievementStep, string, string>? AchievementRefused { get; set; }
    public Action<string, JsonMap>? ScoreTaken { get; set; }
    public Action<string, string>? ScoreRefused { get; set; }
    public Action<string>? SharingDone { get; set; }
    public Action<bool>? PlayersInvited { get; set; }

    public bool IsAvailable => true;
    public bool IsSignedIn => PlayerPrefsManager.HasKey(Session);
    public GamesPlayer Player => new(practice.Person, practice.Person, "");

    public Reply<string> SignIn() => practice.Ask($"Sign in to the games service as {practice.Person}?").As(ending =>
    {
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
            if (error == null)
                AchievementTaken?.Invoke(AchievementStep.Unlock, achievement, answer!.Get("new", false));
            else
                AchievementRefused?.Invoke(AchievementStep.Unlock, achievement, error);
        });

    public void Submit(string leaderboard, long score, string tag) =>
        practice.Call(Network, "POST", "/me/scores", Score(leaderboard, score), (error, answer) =>
        {
            if (error == null)
                ScoreTaken?.Invoke(leaderboard, answer!);
            else
                ScoreRefused?.Invoke(leaderboard, error);
        });

    public void Increment(string gameEvent, int steps) =>
        practice.Call(Network, "POST", "/me/posts", new Dictionary<string, string> { ["text"] = $"event {gameEvent} +{steps}" }, static (_, _) => { });

    /// <summary>Nobody here waits for them.</summary>
    public void LoadEvents() { }

    public void ShowAchievements() => practice.ShowRecords(Network, "achievement", "Achievements");

    public void ShowLeaderboards() => practice.ShowRecords(Network, "score", "Leaderboards");

    public void ShareDialog(string text, string url) => practice.Ask($"Show to players:\n{text}\n{url}").Then(ending =>
        SharingDone?.Invoke(Practice.ErrorOf(ending)));

    static Dictionary<string, string> Score(string leaderboard, long score) => new() { ["name"] = leaderboard, ["score"] = SocialAPI_Impl_Base.Text(score) };
}
