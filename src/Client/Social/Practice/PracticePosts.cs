using Ending = Vantorel.Practice.Ending;

namespace Vantorel;

/// <summary>Short posts for practice: they stay in this program.</summary>
public sealed class PracticePosts(Practice practice) : IShortPosts
{
    public Action<string>? LoggedIn { get; set; }
    public Action<string>? LoginFailed { get; set; }
    public Action? Posted { get; set; }
    public Action<string>? PostFailed { get; set; }

    public bool IsLoggedIn { get; private set; }

    /// <summary>What was posted.</summary>
    public List<string> Outbox { get; } = [];

    /// <summary>Everybody may practise.</summary>
    public void Init(string consumerKey, string consumerSecret) { }

    public void Login() => practice.Ask($"Log in to the short posts as {practice.Person}?", ending =>
    {
        IsLoggedIn = ending == Ending.Succeed;
        if (IsLoggedIn)
            LoggedIn?.Invoke(practice.Person);
        else
            LoginFailed?.Invoke($"The tester has said: {ending}");
    });

    public void Post(string status) => practice.Ask($"Post:\n{status}", ending =>
    {
        if (ending == Ending.Succeed)
        {
            Outbox.Add(status);
            Posted?.Invoke();
        }
        else
            PostFailed?.Invoke($"The tester has said: {ending}");
    });
}
