using System.Text;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The ways in which players reach the makers of the game.</summary>
sealed class HelpDesk
{
    static readonly Lazy<HttpClient> web = new(static () => new() { Timeout = TimeSpan.FromSeconds(30) });

    FeedbackTool? stars;
    CustomSupportTool? letter;

    public bool AsksForStars => stars != null;

    public void AskForStars()
    {
        if (stars != null)
            return;
        stars = new(null);
        stars.SetupTool();
    }

    public void StopAskingForStars()
    {
        stars?.Destroy();
        stars = null;
    }

    public void ShowLetter(IReadOnlyDictionary<string, string> dataToSend)
    {
        letter?.Destroy();
        // It is no screen of the Bridge, whose hints would lie over it.
        App.get.GetCurrentMapView()?.ActiveTool?.DestroyTutorialBuilderTool();
        letter = new(null, dataToSend);
        letter.SetupTool();
    }

    /// <summary>Posts JSON to an address of the configuration. One without a server is a route of the game's own.</summary>
    public static void Post(string address, string json, Action<string?, string?> answered)
    {
        if (address.StartsWith('/'))
            Network.Requests.requestRoute(address, json, answered);
        else if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https")
            new PlainHttpTransport(web.Value, Routines.Post).sendRest(new(uri, Encoding.UTF8.GetBytes(json)), answered);
        else
            answered("there is no such address", null);
    }

    /// <summary>Sends a letter to where the configuration says.</summary>
    public static void Send(string data, Action<bool>? arrived)
    {
        var address = RulesContext.Client.Config.Constants.custom_support_url;
        wzLog.Info(nameof(HelpDesk), "Support data go to " + address);
        Post(address, data, Hear);

        void Hear(string? error, string? answer)
        {
            if (!string.IsNullOrEmpty(error))
                wzLog.Error(nameof(HelpDesk), "Support data were not taken: " + error);
            arrived?.Invoke(string.IsNullOrEmpty(error));
        }
    }
}
