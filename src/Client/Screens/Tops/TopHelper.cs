using Vantorel.Engine;

namespace Vantorel;

/// <summary>Fetches the lists of the best, and keeps each of them for as long as the server says that it holds.</summary>
public sealed class TopHelper : MonoSingleton<TopHelper>
{
    readonly Listing<TopResponse> players = new("Players", GamePaths.TOP_PLAYERS);
    readonly Listing<TopSquadsResponse> squads = new("Squads", GamePaths.TOP_SQUADS);

    /// <summary>Asks the server for what lies at a path, and hears an error or a text.</summary>
    internal Action<string, Action<string?, string?>> Request { get; set; } = static (path, callback) => Network.Requests.RequestFile(path, callback);

    /// <summary>Null before the first answer, while a new one is fetched, and when there was none.</summary>
    public TopResponse? TopPlayers => players.Record;

    public TopSquadsResponse? TopSquads => squads.Record;

    /// <summary>Makes sure that the list is current, then calls back once. Of several who wait only the last one is told.</summary>
    public void GetTop(Action cb) => players.Get(cb, ShouldDownloadNewTop, Request);

    public void GetSquadsTop(Action cb) => squads.Get(cb, ShouldDownloadNewSquadsTop, Request);

    public bool ShouldDownloadNewTop() => TopPlayers is not { top100.Length: > 0 } top || HasPassed(top.next);

    public bool ShouldDownloadNewSquadsTop() => TopSquads is not { } top || HasPassed(top.next);

    /// <summary>The place of somebody who is not in the list; -1 when it can't be guessed.</summary>
    public int EvaluatePlaceOnTopCurve(int fame) => TopPlayers is { } top ? new TopCurve(top.top_points ?? []).PlaceOf(fame) : -1;

    /// <summary>Fetches both lists before anybody asks.</summary>
    [Given]
    public IEnumerator<Wait?> TopPreloader(float seconds)
    {
        yield return Wait.Game(seconds);
        GetSquadsTop(() => wzLog.Debug(this, $"Top preloading squads after {seconds} complete"));
        GetTop(() => wzLog.Debug(this, $"Top preloading players after {seconds} complete"));
    }

    static bool HasPassed(int next) => next < RulesContext.Client.ServerTimeSec;

    sealed class Listing<T>(string who, string path) where T : class
    {
        Action? waiting;
        bool isOnItsWay;

        public T? Record { get; private set; }

        public void Get(Action cb, Func<bool> isOutdated, Action<string, Action<string?, string?>> request)
        {
            waiting = cb;
            if (isOnItsWay)
                return;
            if (!isOutdated())
            {
                Complete();
                return;
            }
            (Record, isOnItsWay) = (null, true);
            wzLog.Debug(nameof(TopHelper), $"Fetching {who} top");
            request(path, (error, text) =>
            {
                isOnItsWay = false;
                Record = Read(error, text);
                Complete();
            });
        }

        // Whoever is told may ask again at once.
        void Complete()
        {
            var told = waiting;
            waiting = null;
            told?.Invoke();
        }

        T? Read(string? error, string? text)
        {
            if (string.IsNullOrEmpty(error))
                return Json.TryRead<T>(text, static e => Tell(e.Message));
            Tell(error);
            return null;

            static void Tell(string fault) => Network.Complain(nameof(TopHelper), "Error while getting top: ", fault);
        }
    }
}
