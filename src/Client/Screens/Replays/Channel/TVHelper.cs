using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Fetches the replays of the channels and keeps them until the server says that there may be others. A channel is an arena, or with a code below 0 a
/// league of that level.
/// </summary>
public sealed class TVHelper : MonoSingleton<TVHelper>
{
    const string Route = "/tv";

    readonly Dictionary<int, List<SyncData.TVReplay>> attacks = [];
    readonly Queue<(int Arena, int? League)> waiting = [];
    Job? download;
    int next;

    /// <summary>Answers every fetch, with the channel's code and its replays, or with null when the server has not told them.</summary>
    public News<(int Arena, List<SyncData.TVReplay>? Replays)> ReplaysFetchedCallback { get; } = new();

    /// <summary>How many have come since the player last looked.</summary>
    [Given] public int NewAttacksCount => attacks.Values.Sum(static list => list.Count(static replay => replay.new_attack));

    static int Now => RulesContext.Client.ServerTimeSec;

    /// <param name="league">The level of a league, whose channel has it below 0.</param>
    public void FetchReplays(int arena, int? league)
    {
        if (Now < next && attacks.TryGetValue(league is { } level ? -level : arena, out var known) && known.Count > 0)
        {
            ReplaysFetchedCallback.Tell((arena, known));
            return;
        }
        waiting.Enqueue((arena, league));
        if (!JobHelper.is_running(download))
            download = Job.make(Download());
    }

    public void IncreaseSharingReplayCount(string ident)
    {
        if (FindAttack(ident) is { } replay)
            replay.sharing_count++;
    }

    public void IncreaseViewCount(string ident)
    {
        if (FindAttack(ident) is not { } replay)
            return;
        replay.viewed = true;
        replay.view_count++;
    }

    [Given]
    public void ResetNewAttacks()
    {
        foreach (var replay in attacks.Values.SelectMany(static list => list))
            replay.new_attack = false;
    }

    /// <summary>What comes from now on is new.</summary>
    [Given]
    public void SaveTimestamp()
    {
        if (!JobHelper.is_running(download) && attacks.Count > 0)
            PlayerPrefsManager.SetInt(TVTool.TVTimeStampPrefsName, Now);
    }

    // One after the other, so that the answers come in the order of the questions
    IEnumerator<Wait?> Download()
    {
        while (waiting.TryDequeue(out var channel))
        {
            wzLog.Debug(this, "Fetching TV replays");
            var isAnswered = false;
            Network.Requests.requestRoute(Route, Json.Write(new TVRequestBody { arena = channel.Arena, league = channel.League }), (error, text) =>
            {
                isAnswered = true;
                if (!string.IsNullOrEmpty(error))
                    Fail(channel.Arena, error);
                else if (!TryTake(text ?? "", out var fault))
                    Fail(channel.Arena, fault);
            });
            yield return Wait.While(() => !isAnswered);
        }
    }

    bool TryTake(string text, out string fault)
    {
        var reason = "the answer is empty";
        var response = Json.TryRead<TVResponse>(text, e => reason = e.Message);
        fault = reason;
        if (response?.result == null)
            return false;
        var canShare = ReplayScreens.CanShare;
        var seen = PlayerPrefsManager.GetInt(TVTool.TVTimeStampPrefsName, 0);
        foreach (var replay in response.result)
        {
            (replay.ShowShareButton, replay.new_attack) = (canShare, seen < replay.replay?.created_at);
            replay.viewed = ViewedReplays.Contains(replay.replay?.ident);
            replay.replay?.watched |= replay.viewed;
        }
        PlayerPrefsManager.SetInt(TVTool.NextTVRequestTimestampKey(response.arena), response.next);
        (attacks[response.arena], next) = (response.result, response.next);
        ReplaysFetchedCallback.Tell((response.arena, response.result));
        return true;
    }

    void Fail(int arena, string error)
    {
        Network.Complain(nameof(TVHelper), "Error while fetching TV replays: ", error);
        ReplaysFetchedCallback.Tell((arena, null));
    }

    SyncData.TVReplay? FindAttack(string ident) => attacks.Values.SelectMany(static list => list).FirstOrDefault(one => one.replay?.ident == ident);

    /// <summary>What is asked of the server.</summary>
    public sealed class TVRequestBody
    {
        public int arena;
        public int? league;
    }

    public sealed class TVResponse
    {
        public List<SyncData.TVReplay>? result;

        /// <summary>The server's second until which nobody needs to ask again.</summary>
        public int next;

        public int arena;
    }
}
