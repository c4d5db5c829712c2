using Vantorel.Engine;

namespace Vantorel;

/// <summary>Asks the friends' network for a list that comes in pages, and collects them all.</summary>
public sealed class FbPaginator(string path, IReadOnlyDictionary<string, string> parameters)
{
    /// <summary>Whoever leads in circles is not followed for ever.</summary>
    const int MostPages = 100;

    readonly List<JsonMap> pages = [];

    public FbPaginator(string path) : this(path, SocialAPI_Impl_Base.EmptyParameters) { }

    public string FBRequest => path;

    /// <summary>The first page first.</summary>
    public IReadOnlyList<JsonMap> response => pages;

    /// <summary>Empty when nothing was wrong. The pages before a fault are there.</summary>
    public string Error { get; private set; } = "";

    public bool Success => Error == "";

    public IEnumerator<Wait?> request(Action<string, IReadOnlyList<JsonMap>>? cb)
    {
        yield return Wait.For(fetch(path, parameters));
        cb?.Invoke(Error, pages);
    }

    /// <summary>One page and those after it.</summary>
    public IEnumerator<Wait?> fetch(string request, IReadOnlyDictionary<string, string> param)
    {
        for (var next = request; next != null && pages.Count < MostPages; param = SocialAPI_Impl_Base.EmptyParameters)
        {
            (string? Error, JsonMap? Page)? answer = null;
            OutsideNetworks.get.Friends.Graph("GET", next, param, (error, page) => answer = (error, page as JsonMap));
            yield return Wait.While(() => answer == null);
            var (error, page) = answer!.Value;
            if (!string.IsNullOrEmpty(error))
            {
                Error = error;
                wzLog.Warn(nameof(FbPaginator), error);
            }
            if (!Success || page == null)
                yield break;
            pages.Add(page);
            next = page.Map("paging")?.GetValueOrDefault("next") is string address ? PathOf(address) : null;
        }
    }

    // The address names the network's own host, and carries the first request's parameters.
    static string PathOf(string address) => Uri.TryCreate(address, UriKind.Absolute, out var url) && !url.IsFile ? url.PathAndQuery : address;
}
