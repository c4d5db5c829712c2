/*
 * Gathers measurements in a list for each tag and posts them in batches, one at a time. AddEvents
 * fills a list, and Check has it flushed once it is long enough; Flush queues it at any length and
 * starts the job Steps, which empties the queue. A batch that was not taken goes back to its list,
 * and the job then pauses by the count of failures in a row. Callers and job share the lists, the
 * queue and that count.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Gathers what is measured often, and sends it in batches to a collector: the server's own route, unless the configuration names another.</summary>
[Given]
public sealed class FluentSender : MonoSingleton<FluentSender>
{
    public enum TAGS { CLIENT_STATS_BATTLE }

    const int MIN_EVENTS_COUNT_NEEDED_TO_BE_SENT = 50;

    /// <summary>While nobody takes them, the oldest give way.</summary>
    const int MostWaiting = 1000;

    const string Route = "/telemetry/";

    static readonly Dictionary<TAGS, string> URL_TAGS = new() { [TAGS.CLIENT_STATS_BATTLE] = "client.stats.battle_arena_prod" };

    readonly Dictionary<TAGS, List<JsonMap>> events = [];
    readonly Queue<(TAGS Tag, List<JsonMap> Events)> batches = [];
    Job? sending;
    int failures;

    /// <summary>Takes a batch to its address, then calls back with an error, empty when all went well.</summary>
    internal Action<string, List<JsonMap>, Action<string?>> Post { get; set; } = Send;

    public void AddEvent(TAGS tag, JsonMap? item) => AddEvents(tag, item == null ? null : [item]);

    public void AddEvents(TAGS tag, IEnumerable<JsonMap>? itemsList)
    {
        Waiting(tag).AddRange(itemsList ?? []);
        Check(tag);
    }

    /// <summary>Sends what there is, however little.</summary>
    public void Flush(TAGS tag)
    {
        if (Waiting(tag) is not { Count: > 0 } waiting)
            return;
        batches.Enqueue((tag, [.. waiting]));
        waiting.Clear();
        // A job that is under way finds the new batch in the queue by itself; a second one would
        // post side by side with it.
        if (!JobHelper.is_running(sending))
            sending = Job.make(Steps());
    }

    public void FlushAll()
    {
        foreach (var tag in events.Keys)
            Flush(tag);
    }

    /// <summary>Forgets everything that has not been sent.</summary>
    public void Break()
    {
        JobHelper.kill_job(sending);
        (sending, failures) = (null, 0);
        batches.Clear();
        events.Clear();
    }

    List<JsonMap> Waiting(TAGS tag) => events.TryGetValue(tag, out var waiting) ? waiting : events[tag] = [];

    /// <summary>
    /// With 49 events nothing happens, with 50 a batch goes off. During the pause after a failure
    /// the list may grow to 1000; at 1003 the first 3 are dropped.
    /// </summary>
    void Check(TAGS tag)
    {
        // After a failure the next try has its time; until then events only gather.
        if ((failures == 0 || !JobHelper.is_running(sending)) && Waiting(tag).Count >= MIN_EVENTS_COUNT_NEEDED_TO_BE_SENT)
            Flush(tag);
        else if (Waiting(tag) is { Count: > MostWaiting } waiting)
            waiting.RemoveRange(0, waiting.Count - MostWaiting);
    }

    IEnumerator<Wait?> Steps()
    {
        while (batches.TryDequeue(out var batch))
        {
            var (isAnswered, error) = (false, (string?)null);
            Post(Address(batch.Tag), batch.Events, said => (isAnswered, error) = (true, said));
            yield return Wait.While(() => !isAnswered);
            if (string.IsNullOrEmpty(error))
                failures = 0;
            else
            {
                wzLog.Warn(this, $"{batch.Events.Count} events were not taken: {error}");
                failures++;
                Waiting(batch.Tag).AddRange(batch.Events);
                // The failure count is above zero and the job is running, so this call can't
                // flush; it only cuts the list to its limit.
                Check(batch.Tag);
                yield return Wait.Real(SyncQueue.Fibonacci(failures));
            }
            if (batches.Count > 0)
                continue;
            // Check held back whatever filled up during a pause, so full lists are queued here;
            // otherwise they would lie until the next event arrives.
            foreach (var (tag, waiting) in events)
                if (waiting.Count >= MIN_EVENTS_COUNT_NEEDED_TO_BE_SENT)
                {
                    batches.Enqueue((tag, [.. waiting]));
                    waiting.Clear();
                }
        }
    }

    /// <summary>
    /// By default this gives "/telemetry/client.stats.battle_arena_prod". A collector from the
    /// configuration counts only once that is loaded, and gets a slash at its end if it has none.
    /// </summary>
    static string Address(TAGS tag)
    {
        var config = RulesContext.Client.Config;
        var collector = config.ConfigLoaded && config.Value<string>("fluent", "urls", "http") is { Length: > 0 } own ? own : Route;
        return (collector.EndsWith('/') ? collector : collector + "/") + URL_TAGS[tag];
    }

    static void Send(string address, List<JsonMap> batch, Action<string?> answered)
    {
        if (address.StartsWith('/'))
            TallyFiles.get.Send(address, TallyFiles.Telemetry, batch, answered);
        else
            HelpDesk.Post(address, Json.Write(batch), (error, _) => answered(error));
    }
}
