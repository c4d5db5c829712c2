/*
 * Stands in for a service of short posts: the tester answers each dialog, and accepted posts are
 * kept in a list in memory. Replies carry the text that Practice.ErrorOf gives for the ending.
 */
using Ending = Vantorel.Practice.Ending;

namespace Vantorel;

/// <summary>Short posts for practice: they stay in this program.</summary>
public sealed class PracticePosts(Practice practice) : IShortPosts
{
    public bool IsLoggedIn { get; private set; }

    /// <summary>What was posted.</summary>
    public List<string> Outbox { get; } = [];

    /// <summary>Everybody may practise.</summary>
    public void Init(string consumerKey, string consumerSecret) { }

    public Reply<string> Login() => practice.Ask($"Log in to the short posts as {practice.Person}?").As(ending =>
    {
        // Set by the latest answer, so refusing a second login also ends the first.
        IsLoggedIn = ending == Ending.Succeed;
        return Practice.ErrorOf(ending);
    });

    public Reply<string> Post(string status) => practice.Ask($"Post:\n{status}").As(ending =>
    {
        if (ending == Ending.Succeed)
            Outbox.Add(status);
        return Practice.ErrorOf(ending);
    });
}
