namespace Vantorel;

/// <summary>Knows what the player has reached in partner games. It asks the server until it has an answer.</summary>
public sealed class DeepIntegrationHelper : MonoSingleton<DeepIntegrationHelper>
{
    const float RECONNECT_WAITING_TIME = 60;
    const string Route = "/external_game_status_request";

    readonly Dictionary<string, IntegrationStatusData> data = [];

    // Only the newest question for a game may go on asking.
    readonly Dictionary<string, object> running = [];

    /// <summary>The status of a game is known now.</summary>
    public News<string> ConnectEvent { get; } = new();

    /// <summary>Makes the status of that game known, at once if it is already.</summary>
    /// <param name="uid">The player's identifier. It travels enciphered, never in an address.</param>
    public void Connect(string locale, string uid, string game)
    {
        if (DataDownloadedForGame(game))
        {
            OnConnect(game);
            return;
        }
        var mine = running[game] = new();
        var question = Json.Write(new JsonMap { ["locale"] = locale, ["uid"] = uid, ["game"] = game });
        Network.Requests.requestRoute(Route, question, (error, text) =>
        {
            if (running.GetValueOrDefault(game) != mine)
                return;
            if (Read(error, text) is { } status)
            {
                data[game] = status;
                OnConnect(game);
            }
            else
            {
                wzTimer.Wait(RECONNECT_WAITING_TIME, () =>
                {
                    if (running.GetValueOrDefault(game) == mine)
                        Connect(locale, uid, game);
                });
            }
        });
    }

    public IntegrationStatusData? GetIntegrationStatusData(string game) => data.GetValueOrDefault(game);

    public bool DataDownloadedForGame(string game) => data.ContainsKey(game);

    public void Reset() => data.Clear();

    public void OnConnect(string game) => ConnectEvent.Tell(game);

    IntegrationStatusData? Read(string? error, string? text)
    {
        if (!string.IsNullOrEmpty(error))
        {
            wzLog.Error(this, $"Error while getting game status: {error};{text}");
            return null;
        }
        wzLog.Debug(this, "Connect data: " + text);
        return Json.TryRead<IntegrationStatusData>(text, _ => wzLog.Error(this, "Error while getting game status: Deserialize error, data:" + text));
    }
}
