namespace Vantorel;

/// <summary>The network in which friends find each other; data and commands call it "fb".</summary>
public interface IFriendsNetwork : ISignInNetwork
{
    News<WzError> RequestFailed { get; }

    /// <summary>With what the dialog says of its end.</summary>
    News<string> ShareSucceeded { get; }

    News<WzError> ShareFailed { get; }

    bool IsSessionValid { get; }

    /// <summary>Empty without a session.</summary>
    string AccessToken { get; }

    /// <summary>What the player allows; null when that is unknown.</summary>
    IReadOnlyList<string>? Permissions { get; }

    void Init();

    /// <summary>Answers why the player is not in; null when he is.</summary>
    /// <param name="publish">Asks to be allowed to write there, too.</param>
    Reply<WzError?> Login(bool publish);

    void Logout();

    /// <summary>Asks for or changes something by its path.</summary>
    /// <param name="answer">Gets an error, or what came.</param>
    void Graph(string method, string path, IReadOnlyDictionary<string, string> parameters, Action<string?, object?> answer);

    /// <summary>The same with many paths at once.</summary>
    void Batch(string method, IReadOnlyList<string> paths, Action<string?> answer);

    void ShareDialog(string url, string quote);

    void LogEvent(string name, double? valueToSum, IReadOnlyDictionary<string, object?> parameters);
}
