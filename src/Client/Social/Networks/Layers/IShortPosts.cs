namespace Vantorel;

/// <summary>The network of short posts; data and commands call it "twitter". Each answer is an error, or empty.</summary>
public interface IShortPosts
{
    bool IsLoggedIn { get; }

    void Init(string consumerKey, string consumerSecret);
    Reply<string> Login();
    Reply<string> Post(string status);
}
