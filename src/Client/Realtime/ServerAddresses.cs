namespace Vantorel;

/// <summary>
/// Where the next attempt to connect goes. At the game's own harbour the ports take turns through the whole run, and from the third on
/// a second host helps out. Any other server listens where its address says.
/// </summary>
sealed class ServerAddresses(Random random)
{
    const int AttemptsAtFirstHost = 2;

    readonly List<int> productionPorts = [7, 161, 554];
    readonly List<int> stagePorts = [9443];
    int choices;

    /// <param name="backupHost">A second machine for the same server; null without one.</param>
    public (string Host, int Port) Next(string serverUrl, bool stage, string? backupHost)
    {
        var address = new Uri(serverUrl);
        if (serverUrl != BuildSettings.SERVER_URL)
            return (address.Host, address.Port);
        var ports = stage ? stagePorts : productionPorts;
        if (!ports.Contains(address.Port))
            ports.Add(address.Port);
        var port = ports[choices++ % ports.Count];
        var host = !stage && backupHost != null && choices > AttemptsAtFirstHost && random.NextDouble() > 0.5 ? backupHost : address.Host;
        wzLog.Info(this, $"Choosing {host}:{port} on attempt {choices} (from: {string.Join(", ", ports)})");
        return (host, port);
    }
}
