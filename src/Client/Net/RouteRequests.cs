using System.Text;

namespace Vantorel;

/// <summary>Posts texts to the routes of a server, and knows whether an answer is still to come.</summary>
sealed class RouteRequests(RulesContext rules)
{
    const int IdentifierBeyondPlatform = 7;

    public int Waiting { get; private set; }

    /// <param name="route">Such as "/tv".</param>
    public HttpRequest Make(string serverUrl, string route, string json) =>
        new(new Uri(serverUrl.TrimEnd('/') + SetRouteSecurity(route)), Encoding.UTF8.GetBytes(json));

    public void Post(IHttpTransport transport, HttpRequest request, Action<string?, string?> callback)
    {
        Waiting++;
        transport.sendRest(request, (error, text) =>
        {
            Waiting--;
            callback(error, text);
        });
    }

    // The route ends with the letter for enciphered requests, then with the beginning of the player's identifier.
    string SetRouteSecurity(string route)
    {
        var identifier = rules.User.uniqueIdentifier ?? "";
        var beginning = identifier[..Math.Min(identifier.Length, $"{rules.Application.Platform}".Length + IdentifierBeyondPlatform)];
        return route + "g" + (beginning == "" ? "" : "?" + beginning);
    }
}
