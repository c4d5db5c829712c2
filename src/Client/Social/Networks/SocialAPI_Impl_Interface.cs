using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// All that <see cref="SocialAPI"/> wants of an edition's networks. What takes time is a routine, which does nothing until somebody runs it.
/// </summary>
public interface SocialAPI_Impl_Interface
{
    /// <summary>Finds the logins that are still good, and brings who the player is there.</summary>
    IEnumerator<Wait?> onStartCheck(Action<SocialAPI.User> cb);

    /// <param name="cb">Gets an error or what the friends' network knows of the player.</param>
    [Given] IEnumerator<Wait?> fetchMe(Action<string?, JsonMap?> cb);

    // Logins

    IEnumerator<Wait?> initializeGC(Action<SocialAPI.User> cb, Action<string> onFail);
    IEnumerator<Wait?> signInWithApple(Action<SocialAPI.User> cb, Action<string> onFail);
    IEnumerator<Wait?> initializeFB(bool requestPublishPermissions, Action<SocialAPI.User> cb, Action<WzError> onFail);
    void initializeTwitter();
    IEnumerator<Wait?> disconnectGC(Action done);
    IEnumerator<Wait?> disconnectFB(Action done);
    void showTwitteLoginDialog(Action<string>? cb);
    bool twitterIsLoggedIn();
    bool fbHasPublishPermissions();

    // Friends. Null when they cannot be had.

    IEnumerator<Wait?> getFriendsGC(Action<List<SocialAPI.Friend>?> cb);
    IEnumerator<Wait?> getFriendsFB(Action<List<SocialAPI.Friend>?> cb);
    IEnumerator<Wait?> fbInviteDialog();
    void processFbAppRequests();
    void findMatch();

    // What the player has reached

    IEnumerator<Wait?> postAchievement(string id, JsonMap quest_config);
    IEnumerator<Wait?> reportProgress(string achievementID, double progress);
    IEnumerator<Wait?> postLeaderboardScore(SocialAPI.Leaderboards board, string leaderboard_id, long score);
    IEnumerator<Wait?> showAchievementsGUI();
    IEnumerator<Wait?> showLeaderboardsGUI();
    void issueAchievementChallenge(string id, string[] friends, string message);
    void logFbEvent(string eventName, double? valueToSum, IReadOnlyDictionary<string, object?> parameters);

    // What the player shows to others

    IEnumerator<Wait?> fbRequestShareReplay(string replay_ident);
    IEnumerator<Wait?> fbShareReplay(string shareString, string replay_ident);
    IEnumerator<Wait?> gcShareReplay(string shareString, string replay_ident);
    IEnumerator<Wait?> gcShareGameDialog();
    IEnumerator<Wait?> fbShareGameDialog();
    IEnumerator<Wait?> fbShareInGame();
    IEnumerator<Wait?> gcShareInGame();
    bool canPresentMessageDialog();
    void twitterShareReplay(string shareString, string replay_ident, Action<string>? cb);
}
