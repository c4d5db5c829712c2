using Vantorel.Engine;

namespace Vantorel;

/// <summary>What this machine writes down of its own counting, a line for each record, in files of the player's data folder.</summary>
sealed class TallyFiles : ClassSingleton<TallyFiles>
{
    /// <summary>The server inside the program keeps its records under the same names.</summary>
    public const string Stats = "stats.jsonl", Telemetry = "telemetry.jsonl", Downloads = "downloads.jsonl";

    public const string Events = "events.jsonl";

    readonly Dictionary<string, LineFile> files = [];

    public void Add(string file, object record)
    {
        if (!files.TryGetValue(file, out var lines))
            files[file] = lines = new(Path.Combine(Device.DataFolder, file));
        lines.Add(Json.Write(record));
    }

    /// <summary>
    /// Asks the server to keep records. Only the one in this program is asked: what a machine counts does not leave it, so with any other server the
    /// records are kept here.
    /// </summary>
    /// <param name="answered">Gets an error, empty when all went well.</param>
    public void Send(string route, string file, object records, Action<string?> answered)
    {
        if (!ServerAddress.get.IsElsewhere)
        {
            Network.Requests.requestRoute(route, Json.Write(records), (error, _) => answered(error));
            return;
        }
        Add(file, records);
        answered(null);
    }

    /// <summary>Waits until everything is written. The program is ending.</summary>
    public void Finish()
    {
        foreach (var file in files.Values)
            file.Dispose();
    }
}
