namespace Vantorel;

/// <summary>
/// Keeps what the players' machines count and measure, a line for each record. Whoever runs the server may read them; nobody waits for them, and the game
/// itself never looks.
/// </summary>
sealed class Tallies(string dataFolder) : IDisposable
{
    const int MostOfRequest = 500, LongestLine = 16 << 10;

    /// <summary>Characters that one player may add in a day, so that there is room for everybody's.</summary>
    const int MostOfPlayer = 256 << 10;

    readonly LineFile stats = new(Path.Combine(dataFolder, "stats.jsonl"));
    readonly LineFile telemetry = new(Path.Combine(dataFolder, "telemetry.jsonl"));
    readonly LineFile downloads = new(Path.Combine(dataFolder, "downloads.jsonl"));

    readonly Dictionary<int, int> written = []; // today, by accounts
    int day;

    /// <summary>Records that came with a batch of commands.</summary>
    public void Keep(Account from, IEnumerable<Stat> collected) => Keep(stats, from, collected);

    /// <summary>Records that could not wait for one.</summary>
    public JsonMap KeepUrgent(Account from, JsonMap request) => Keep(stats, from, request.GetValueOrDefault("stats") as List<object?> ?? []);

    public JsonMap KeepTelemetry(Account from, List<object?> events) => Keep(telemetry, from, events);

    public JsonMap KeepDownload(Account from, JsonMap state) => Keep(downloads, from, [state]);

    public void Dispose()
    {
        stats.Dispose();
        telemetry.Dispose();
        downloads.Dispose();
    }

    JsonMap Keep(LineFile file, Account from, IEnumerable<object?> records)
    {
        if (from.Rules.ServerTimeSec / DateTimeUtils.SecondsOfDay is var today && today != day)
        {
            day = today;
            written.Clear();
        }
        foreach (var record in records.Take(MostOfRequest))
        {
            if (written.GetValueOrDefault(from.Id) >= MostOfPlayer)
                break;
            if (Json.Write(record) is not { Length: <= LongestLine } text)
                continue;
            written[from.Id] = written.GetValueOrDefault(from.Id) + text.Length;
            file.Add($$"""{"account":{{from.Id}},"record":{{text}}}""");
        }
        return [];
    }
}
