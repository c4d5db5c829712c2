namespace Vantorel;

/// <summary>The service in which a platform gathers what players reach in their games; data and commands call it "gc".</summary>
public interface IGamesService : ISignInNetwork
{
    /// <summary>Tells of an achievement by its name, and whether that is news.</summary>
    News<(AchievementStep Step, string Id, bool IsNew)> AchievementTaken { get; }

    News<(AchievementStep Step, string Id, string Error)> AchievementRefused { get; }
    News<(string Board, JsonMap Data)> ScoreTaken { get; }
    News<(string Board, string Error)> ScoreRefused { get; }

    /// <summary>With an error, or nothing.</summary>
    News<string> SharingDone { get; }

    /// <summary>Whether anybody was invited.</summary>
    News<bool> PlayersInvited { get; }

    bool IsSignedIn { get; }

    /// <summary>Who has signed in.</summary>
    GamesPlayer Player { get; }

    /// <summary>Answers why the player is not in; empty when he is.</summary>
    Reply<string> SignIn();

    void SignOut();

    void Unlock(string achievement);
    void Submit(string leaderboard, long score, string tag);
    void Increment(string gameEvent, int steps);
    void LoadEvents();

    void ShowAchievements();
    void ShowLeaderboards();
    void ShareDialog(string text, string url);
}

public enum AchievementStep { Reveal, Unlock, Increment }

/// <param name="AvatarUrl">Empty without a picture.</param>
public readonly record struct GamesPlayer(string Id, string Name, string AvatarUrl);
