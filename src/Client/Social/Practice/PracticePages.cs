/*
 * Records the addresses, review pages and scripts it is given in one list, in the order of the
 * calls, and opens none of them. Open also shows the player a message; Run only records.
 */
namespace Vantorel;

/// <summary>Pages for practice: nothing opens, and all is remembered.</summary>
public sealed class PracticePages : IStorePages
{
    public List<string> Opened { get; } = [];

    public bool OpenReview(Platforms store)
    {
        Open($"review page of {store}");
        return true;
    }

    public void Open(string url)
    {
        Opened.Add(url);
        App.get.ShowMessage($"{Practice.Notice}. Would open: {url}");
    }

    public void Run(string script) => Opened.Add(script);
}
