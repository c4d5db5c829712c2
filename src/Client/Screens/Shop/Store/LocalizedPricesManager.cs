using System.Globalization;

namespace Vantorel;

/// <summary>Asks the server what the store's products cost in the player's own currency.</summary>
public static class LocalizedPricesManager
{
    const string Route = "/store_prices/prices";

    /// <summary>The server's last answer.</summary>
    public static JsonMap LocalizedPrices { get; private set; } = [];

    /// <summary>Begins to listen for the player's currency.</summary>
    public static void Initialize() => SocialAPI.User.OnUserCurrencyChangedEvent.Subscribe(static user =>
    {
        if (user == SocialAPI.get.SocialUser)
            OnUserCurrencyChangedEventHandler(user.currency);
    });

    /// <summary>A social network has told in which currency its present user pays.</summary>
    public static void OnUserCurrencyChangedEventHandler(string? currency)
    {
        if (!string.IsNullOrEmpty(currency) && PlatformHelper.currentPlatform() != Platforms.steam)
            RequestLocalizedPrices(currency, GotLocalizedPricesCallback);
    }

    /// <param name="completedCallback">Gets null on any failure.</param>
    public static void RequestLocalizedPrices(string currency, Action<StorePricesResponse?> completedCallback) => Ask(currency, (error, answer) =>
    {
        if (error == "")
            error = answer!.error ?? "";
        if (error != "")
            Network.Complain(nameof(LocalizedPricesManager), "RequestLocalizedPrices -> requestRoute -> error: ", error);
        completedCallback(error == "" ? answer : null);
    });

    public static void GotLocalizedPricesCallback(StorePricesResponse? response)
    {
        if (response != null)
            LocalizedPrices = response.result ?? [];
    }

    /// <summary>Nothing: shelves show the price that the store itself has told.</summary>
    public static string TryGetLocalizedPrice(int code) => "";

    /// <summary>Asks the server's store, which may have a reason not to sell.</summary>
    /// <param name="callback">Gets an error of the line, or the answer.</param>
    internal static void Ask(string currency, Action<string, StorePricesResponse?> callback)
    {
        var request = new JsonMap
        {
            ["v"] = 1,
            ["locale"] = L10N.Localization.ToLowerInvariant(),
            ["currency"] = currency,
            ["country"] = Country(),
            ["platform"] = $"{PlatformHelper.currentPlatform()}",
        };
        // Without the identifier, which opens the account.
        wzLog.Debug(nameof(LocalizedPricesManager), "RequestLocalizedPrices ->  " + Json.Write(request));
        (request["uid"], request["steam_id"]) = (UserInfo.Instance.uniqueIdentifier, null);
        Network.Requests.requestRoute(Route, Json.Write(request), (error, text) =>
        {
            if (!string.IsNullOrEmpty(error))
            {
                callback(error, null);
                return;
            }
            wzLog.Debug(nameof(LocalizedPricesManager), $"{Route}:\n{text}");
            var answer = Json.TryRead<StorePricesResponse>(text, wzLog.Error);
            callback(answer == null ? "unreadable answer" : "", answer);
        });
    }

    static string? Country()
    {
        try
        {
            return RegionInfo.CurrentRegion.TwoLetterISORegionName is { Length: 2 } region && region != "IV" ? region : null;
        }
        catch (ArgumentException e)
        {
            wzLog.Error(e);
            return null;
        }
    }

    public sealed class StorePricesResponse
    {
        public JsonMap? result;
        public string? error;
    }
}
