namespace Vantorel;

/// <summary>The network of short posts; data and commands call it "twitter".</summary>
public interface IShortPosts
{
    Action<string>? LoggedIn { get; set; }
    Action<string>? LoginFailed { get; set; }
    Action? Posted { get; set; }
    Action<string>? PostFailed { get; set; }

    bool IsLoggedIn { get; }

    void Init(string consumerKey, string consumerSecret);
    void Login();
    void Post(string status);
}
