namespace Vantorel;

/// <summary>The pages around the game: the one of its store, and the one that holds it in a browser.</summary>
public interface IStorePages
{
    /// <summary>Opens the page on which players say what they think of the game.</summary>
    /// <returns>False without such a page.</returns>
    bool OpenReview(Platforms store);

    /// <summary>Opens another page of the game's own.</summary>
    void Open(string url);

    /// <summary>Runs a script in the page that holds the game.</summary>
    void Run(string script);
}
