/*
 * Stands in for a friends' network by putting its dialogs to the tester and its requests to the
 * shared practice object. A login that succeeds stores the allowed permissions as one
 * comma-separated text in the player preferences, and the session state, the permissions and the
 * access token are all worked out from that text. Requests go through Graph, which reports an
 * error to RequestFailed before it hands the result to its caller.
 */
using Ending = Vantorel.Practice.Ending;

namespace Vantorel;

/// <summary>A friends' network for practice: everybody who has logged in to it on the same server is a friend.</summary>
public sealed class PracticeFriends(Practice practice) : IFriendsNetwork
{
    const string Network = "fb", Session = "practice_fb", MayRead = "public_profile", MayWrite = "publish_actions";

    public News<WzError> RequestFailed { get; } = new();
    public News<string> ShareSucceeded { get; } = new();
    public News<WzError> ShareFailed { get; } = new();

    public bool IsAvailable => true;

    /// <summary>What was allowed at the login; it outlives the program.</summary>
    public IReadOnlyList<string>? Permissions => IsSessionValid ? PlayerPrefsManager.GetString(Session).Split(',') : null;

    /// <summary>
    /// The stored text is both the session and its permissions, so Logout ends the session by
    /// storing an empty one.
    /// </summary>
    public bool IsSessionValid => PlayerPrefsManager.GetString(Session) != "";

    public string AccessToken => IsSessionValid ? "practice" : "";

    public void Init() { }

    public Reply<WzError?> Login(bool publish)
    {
        var wish = publish ? ", and let the game write there" : "";
        return practice.Ask($"Log in to the friends' network as {practice.Person}{wish}?").As(ending =>
        {
            if (ending != Ending.Succeed)
                return Refusal(ending);
            // Replaces what was stored: a later login without publish drops the permission to
            // write. A refused login returns earlier and leaves the old session as it was.
            Remember(publish ? $"{MayRead},{MayWrite}" : MayRead);
            return null;
        });
    }

    public void Logout() => Remember("");

    public void Prove(Action<string?> take) => practice.Prove(Network, IsSessionValid, take);

    public void Graph(string method, string path, IReadOnlyDictionary<string, string> parameters, Action<string?, object?> answer) =>
        practice.Call(Network, method, path, parameters, (error, result) =>
        {
            if (error != null)
                RequestFailed.Tell(new() { message = error });
            answer(error, result);
        });

    public void Batch(string method, IReadOnlyList<string> paths, Action<string?> answer)
    {
        // The callbacks share both variables. Each answer lowers the count, and the one that
        // brings it to zero passes on the first error that came, or null. With three paths of
        // which the second to answer fails, the caller hears that error once, after the third.
        var (left, fault) = (paths.Count, (string?)null);
        foreach (var path in paths)
            Graph(method, "/" + path, SocialAPI_Impl_Base.EmptyParameters, (error, _) =>
            {
                fault ??= error;
                if (--left == 0)
                    answer(fault);
            });
    }

    /// <summary>Sends a request to every friend, as the network's own dialog does.</summary>
    public void SendToAll(string data, Action<int> done) => practice.SendToAll(Network, data, friends => done(friends.Count));

    public void ShareDialog(string url, string quote) => practice.Ask($"Show to friends:\n{quote}\n{url}").Then(ending =>
    {
        if (ending != Ending.Succeed)
        {
            ShareFailed.Tell(Refusal(ending));
            return;
        }
        // Only an agreed dialog gets here. If the post then fails, Graph tells RequestFailed
        // first, and ShareFailed hears the same error after it.
        Graph("POST", "/me/posts", new Dictionary<string, string> { ["text"] = $"{quote} {url}" }, (error, answer) =>
        {
            if (error == null)
                ShareSucceeded.Tell($"{{\"post_id\": {Json.Write(((JsonMap)answer!).Get("id", ""))}}}");
            else
                ShareFailed.Tell(new() { message = error });
        });
    });

    public void LogEvent(string name, double? valueToSum, IReadOnlyDictionary<string, object?> parameters) =>
        wzLog.Debug(this, $"{name} {valueToSum} {Json.Write(parameters)}");

    static void Remember(string allowed)
    {
        PlayerPrefsManager.SetString(Session, allowed);
        PlayerPrefsManager.Save();
    }

    /// <summary>
    /// A cancelled dialog gives code 1, and any other ending passed here gives 2.
    /// </summary>
    static WzError Refusal(Ending ending) => new() { code = ending == Ending.Cancel ? 1 : 2, domain = "practice", message = Practice.ErrorOf(ending) };
}
