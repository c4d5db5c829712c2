namespace Vantorel;

/// <summary>The links that somebody has opened: the one that this program was started with, and those of programs started after it.</summary>
public sealed class LinkSource : ClassSingleton<LinkSource>
{
    string last = "";

    /// <summary>There is another link to take. Told on the main thread.</summary>
    public News Opened { get; } = new();

    public void Open(string link)
    {
        last = link;
        Opened.Tell();
    }

    /// <summary>The last link; empty when there is none, or it was taken.</summary>
    public string TakeLast()
    {
        var taken = last;
        last = "";
        return taken;
    }
}
