namespace Vantorel;

/// <summary>
/// Keeps what the players' machines count and measure, a line for each record. Whoever runs the server may read them; nobody waits for them, and the game
/// itself never looks.
/// </summary>
sealed class Tallies(string dataFolder) : IDisposable
{
    /// <summary>Records that are kept of one request.</summary>
    public const int MostOfRequest = 500;

    const int LongestLine = 16 << 10;

    /// <summary>Characters that one player may add in a day, so that there is room for everybody's.</summary>
    const int MostOfPlayer = 256 << 10;

    readonly LineFile stats = new(Path.Combine(dataFolder, "stats.jsonl"));
    readonly LineFile telemetry = new(Path.Combine(dataFolder, "telemetry.jsonl"));
    readonly LineFile downloads = new(Path.Combine(dataFolder, "downloads.jsonl"));

    readonly Dictionary<int, int> written = []; // today, by accounts
    int day;

    /// <summary>The records as they are kept, a line for each. That takes longer than to keep them, and any thread may do it.</summary>
    public static List<string> Write(IEnumerable<object?>? records) =>
        [.. (records ?? []).Take(MostOfRequest).Select(static record => Json.Write(record)).Where(static line => line.Length <= LongestLine)];

    public JsonMap KeepStats(Account from, List<string> records) => Keep(stats, from, records);

    public JsonMap KeepTelemetry(Account from, List<string> events) => Keep(telemetry, from, events);

    public JsonMap KeepDownload(Account from, List<string> state) => Keep(downloads, from, state);

    public void Dispose()
    {
        stats.Dispose();
        telemetry.Dispose();
        downloads.Dispose();
    }

    JsonMap Keep(LineFile file, Account from, List<string> records)
    {
        if (from.Rules.ServerTimeSec / DateTimeUtils.SecondsOfDay is var today && today != day)
        {
            day = today;
            written.Clear();
        }
        foreach (var record in records)
        {
            if (written.GetValueOrDefault(from.Id) >= MostOfPlayer)
                break;
            written[from.Id] = written.GetValueOrDefault(from.Id) + record.Length;
            file.Add($$"""{"account":{{from.Id}},"record":{{record}}}""");
        }
        return [];
    }
}
