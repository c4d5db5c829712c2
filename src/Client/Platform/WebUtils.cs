using System.Text.RegularExpressions;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Queries of web addresses, and pictures behind them.</summary>
public static partial class WebUtils
{
    const int LargestPicture = 8 << 20;

    static readonly HttpClient Web = new() { Timeout = TimeSpan.FromSeconds(30), MaxResponseContentBufferSize = LargestPicture };

    /// <summary>The parameters of a query. Of a key that comes twice the first value counts.</summary>
    public static Dictionary<string, string> parse_query(string queryString)
    {
        var parameters = new Dictionary<string, string>();
        foreach (var pair in queryString.Split('&'))
        {
            var parts = pair.Split('=');
            parameters.TryAdd(parts[0].Trim('?', ' '), parts.Length == 2 ? Uri.UnescapeDataString(parts[1].Trim()) : "");
        }
        return parameters;
    }

    /// <summary>The parameters behind the question mark of an address.</summary>
    public static Dictionary<string, string> parseURL(string url) => url.Split('?') is [_, var query] ? parse_query(query) : [];

    public static string toQueryString(IEnumerable<KeyValuePair<string, string>> query) =>
        string.Join('&', query.Select(p => $"{Uri.EscapeDataString(p.Key)}={Uri.EscapeDataString(p.Value)}"));

    /// <summary>A file of the web, which fails when it is very large or takes very long.</summary>
    public static Task<byte[]> Fetch(string url) => Web.GetByteArrayAsync(url);

    /// <summary>Sends a form, and brings what the server answers.</summary>
    public static async Task<byte[]> Post(string url, IEnumerable<KeyValuePair<string, string>> fields)
    {
        using var form = new FormUrlEncodedContent(fields);
        using var answer = await Web.PostAsync(url, form);
        return await answer.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync();
    }

    public static bool check_supported_external_image(string? url) => !string.IsNullOrEmpty(url) && Picture().IsMatch(url);

    /// <summary>Downloads a picture and hands it over, or null when there is none.</summary>
    public static IEnumerator<Wait?> fetchImageAtUrl(string url, Action<Texture?> completionHandler)
    {
        if (!check_supported_external_image(url))
        {
            wzLog.Error("WebUtils -> fetchImageAtUrl", "External image must be png or jpeg!");
            completionHandler(null);
            yield break;
        }
        wzLog.Debug(nameof(WebUtils), "Downloading image for url: " + url);
        var download = Download(url);
        yield return Wait.While(() => !download.IsCompleted);
        completionHandler(download.Result is { } file ? Read(file) : null);
    }

    static async Task<byte[]?> Download(string url)
    {
        try
        {
            return await Web.GetByteArrayAsync(url);
        }
        catch (Exception e)
        {
            wzLog.Debug(nameof(WebUtils), "Error attempting to load profile image: " + e.Message);
            return null;
        }
    }

    static Texture? Read(byte[] file)
    {
        try
        {
            return Texture.Read(file);
        }
        catch (Exception e)
        {
            wzLog.Debug(nameof(WebUtils), "This is no picture: " + e.Message);
            return null;
        }
    }

    [GeneratedRegex(@"\b((png)|(jpg)|(jpeg))\b")]
    private static partial Regex Picture();
}
